/*
 * Checks what the item tips display, and holds the fixture that the button tests use too. xUnit
 * builds the class anew for each test, so the player's job and level and the open window start out
 * alike. Item makes goods in the bag, Wear moves them to an equipment slot, and Ui.ShowGoodsTips
 * fills the one window, which is then read through Look, Buttons or a path. The rune and suit
 * tests first load small tables of their own through Init.
 */
using com.proto;
using kel.core;
using static Kel.TipsButtons;

namespace Kel.Tests;

public sealed partial class TipsTests : HudTest
{
    private const int Sword = 1301101, BetterSword = 1301112, Medicine = 1211027, Bead = 1801001, Guardian = 21102001;
    private const string Blocks = "UIGoodsInfo/center/tipsPanelCenter/Table";

    /// <summary>
    /// Item counts this up before using it, so the first ID is 101 and no two items made by it in a
    /// test share the ID by which requests are matched.
    /// </summary>
    private long _ids = 100;

    public TipsTests()
    {
        Me.Job = 1;
        Me.SetLevel(40);
        Me.Attribute.maxHp = 100;
        Tips = Open<UIGoodsTipsNew>(
            UI_ID_ENUM.UIGoodsTipNew, GoodsTemplateData.GetTemplate(Sword), ShowType.SHOW_MALL, 2, null, 0L);
    }

    private UIGoodsTipsNew Tips { get; }

    /// <summary>
    /// Folds the names of the shown children into flags. Each name must be a member of TipsButtons,
    /// because Enum.Parse throws on others. Whether a shown button is grey is not looked at.
    /// </summary>
    private TipsButtons Buttons => Tips.Find("UIGoodsInfo/rightBtnList").Children.Where(button => button.IsShown)
        .Aggregate(None, (all, button) => all | Enum.Parse<TipsButtons>(button.Name));

    /// <summary>All that a player can read or see in the window.</summary>
    private string[] Look =>
    [
        .. Tips.Object.GetAllBelow<Widget>().Where(widget => widget.Object.IsShown)
            .Select(widget => $"{widget.Size} {widget.Color} {(widget as Label)?.Text}{(widget as Sprite)?.SpriteName}"),
    ];

    [Fact]
    public void The_tips_of_every_item_lie_on_the_screen_and_show_nothing_of_the_one_before()
    {
        // Something worn gives the tips of other swords a counterpart to compare with.
        Wear(Item(Sword));
        Goods[] items = [.. GoodsTemplateData.Rows.Select(row => Item(row.q_id))];
        ShowType[] contexts = [ShowType.SHOW_PACKAGE, ShowType.SHOW_CompoundMaterial];
        Dictionary<(Goods, ShowType, bool), string[]> firstLooks = [];
        // The pointer stands at the left edge in the first round and at the right edge in the
        // second, so the window has to fit from both sides.
        foreach (float pointerX in (float[])[0, 1279])
        {
            Input.Post(InputEvent.Move(new Vector2(pointerX, 360)));
            Frames();
            // The query is lazy and runs again in each round, in the same order: by context, then
            // item, then the item itself before its kind. In the second round the tips of a kind
            // thus follow directly on those of its item.
            var shown = from context in contexts
                        from item in items
                        from isKind in (bool[])[false, true]
                        select (item, context, isKind);
            foreach (var key in shown)
            {
                // The first round comes from a plain medicine, the second from whatever was before.
                if (pointerX == 0) Ui.ShowGoodsTips(GoodsTemplateData.GetTemplate(Medicine)!, ShowType.SHOW_MALL);
                if (key.isKind) Ui.ShowGoodsTips(key.item.GoodsBaseInfo!, key.context);
                else Ui.ShowGoodsTips(key.item, key.context);

                string[] look = Look;
                // In the first round TryAdd stores the look, which is then compared with itself.
                // In the second it fails, and the look must equal the stored one, so anything left
                // over from the tips before shows up as a difference.
                Assert.Equal(firstLooks.TryAdd(key, look) ? look : firstLooks[key], look);
                // These are format marks that should have been filled in.
                Assert.DoesNotContain(look, line => line.Contains("{0}") || line.Contains("%s"));
                AssertOnScreen(key.item.goodindex);
            }
        }
    }

    [Fact]
    public void Differences_from_the_worn_item_are_marked()
    {
        // Attributes are matched by type: 401 rises from 30 to 80 and shows 50 up, 405 falls from
        // 50 to 20 and shows 30 down, 407 stays at 5 and gets no mark.
        Wear(Item(Sword, "401_30_30,405_50_50,407_5_5"));
        Ui.ShowGoodsTips(Item(BetterSword, "401_80_80,405_20_20,407_5_5"), ShowType.SHOW_PACKAGE);

        const string Row = $"{Blocks}/baseAtt/baseAttGrid/baseAttItem_";
        Assert.True(Shows(Tips, "UI_GoodsComper"));
        Assert.Equal(("50", "30"), (TextOf(Tips, $"{Row}0/upObj/upValue"), TextOf(Tips, $"{Row}1/downObj/downValue")));
        // The values come in pairs of up and down, one pair for each of the rows 0, 1 and 2.
        Assert.Equal(
            [true, false, false, true, false, false],
            from row in "012" from mark in (string[])["up", "down"] select Shows(Tips, $"{Row}{row}/{mark}Obj"));

        // The arrow of the fight value says what the bag's says, and leaves out what the brackets show apart.
        const string Power = "tipsPanelTop/BaseInfo/goodInfo/fightValue";
        Me.PlayerEquipPosStarLvDics[(int)EquipPos.WEAPON] = new GoodsItemUpStar();
        Wear(Item(Sword, "401_30_30"));
        Goods weaker = Item(Sword, "401_20_20");
        weaker.recastInfoData.curAtt = [new UpAddonRandom { type = 401, value = 15 }];
        Ui.ShowGoodsTips(weaker, ShowType.SHOW_PACKAGE);
        // Each point of 401 counts twice here: 20 gives 40, and the recast 15 gives the (+30) in
        // brackets. The worn sword has 30, or 60, so the arrow says 20 down. Had the brackets been
        // counted, 70 against 60 would have pointed up.
        Assert.Equal(
            ["40", "(+30)", "20"],
            from label in (string[])["Label_value", "Label_AddValue", "downObj/downValue"] select TextOf(Tips, $"UIGoodsInfo/{Power}/{label}"));
        Assert.Equal(
            ("(+0)", false), (TextOf(Tips, $"UI_GoodsComper/{Power}/Label_AddValue"), Shows(Tips, $"UI_GoodsComper/{Power}/upObj")));
    }

    [Fact]
    public void A_runes_tips_show_its_level_for_the_players_job_and_leave_the_row_alone()
    {
        var rune = new GoodsTemplate { q_id = 9, c_displayname = 400, q_describe = 400, s_type = GoodsKind.Rune + 1, s_level = 2 };
        rune.Init();
        // The entry belongs to the rune because runeitemid 9 and level 2 equal its q_id and
        // s_level.
        new RuneItemTemplateData { data = [new() { id = 1, runeitemid = 9, level = 2, attribute = "402_7_7,401_8_8" }] }.Init();
        Ui.ShowGoodsTips(rune, ShowType.SHOW_MALL);

        // Of the two attributes only the line for job 1 is left, which is 401 with its 8; the 7 of
        // type 402 must not appear.
        SceneObject row = Assert.Single(Tips.Find($"{Blocks}/baseAtt/baseAttGrid").Children, row => row.IsShown);
        Assert.Equal("+8", row.Find("Label_Value")!.Get<Label>()!.Text);
        // The template is a shared row: attributes written into it while showing the tips would
        // still be there the next time it is used.
        Assert.Empty(rune.additionIndex);
    }

    [Fact]
    public void A_cost_cell_follows_the_bag_and_opens_tips_unless_it_is_unchecked()
    {
        // The fixture opened the tips, so they are closed first; otherwise the click on the
        // checked cell would prove nothing.
        Tips.Close();
        Goods held = Item(Medicine);
        SceneObject? template = null;
        AssetLoader.LoadAsset<SceneObject>("CostItemShow", loaded => template = loaded);
        // The asset may arrive in a later frame, so the test waits for the callback before it
        // clones.
        RunUntil(() => template is not null);
        UICostItemShow cell = template!.Clone(Ui.GetUIRoot(), active: true).Get<UICostItemShow>()!;
        int clicks = 0;
        cell.SetData(Medicine, showNum: true, needNum: 2, clickCallback: (_, _, _) => clicks++);
        // The 1 is counted from the bag and the 2 is needNum; the text is red as long as the bag
        // holds too little.
        Assert.Equal("[FF0000]1/2[-]", TextOf(cell, "Label_num"));

        // What has changed while it was off is caught up with.
        cell.Object.SetActive(false);
        held.Amount = 2;
        cell.Object.SetActive(true);
        Assert.Equal("[FFFFFF]2/2[-]", TextOf(cell, "Label_num"));

        foreach (bool isChecked in (bool[])[true, false])
        {
            // SetCheck flips the mark and returns the new state, on in the first round and off in
            // the second. The callback runs in both rounds, hence the two clicks at the end, but
            // the tips open only in the first.
            Assert.Equal((isChecked, isChecked), (cell.SetCheck(), Shows(cell, "check")));
            cell._OnClick(cell.Name, cell.Object);
            Assert.Equal(isChecked, Tips.Object.ActiveSelf);
            Tips.Close();
        }

        Assert.Equal(2, clicks);
    }

    [Fact]
    public void An_item_without_a_row_closes_the_tips()
    {
        // The window still shows the Sword from the fixture; for an item without a row it must
        // close, not keep that.
        Ui.ShowGoodsTips(new Goods { goodindex = 5 }, ShowType.SHOW_PACKAGE);
        Assert.False(Tips.Object.ActiveSelf);
    }

    [Fact]
    public void A_long_card_scrolls_and_a_wrong_suit_slot_costs_only_its_own_line()
    {
        int[] pieces = [301, 999, 305, 306];
        LoadSuit(string.Join(',', pieces.Select(slot => $"{slot}:400")));
        Goods sword = Item(BetterSword, "401_80_80,405_20_20,407_5_5");
        // Five recast attributes, 403 to 407, and six holes come on top of three base attributes
        // and the suit, which makes the card too long for the window, so that More appears.
        sword.recastInfoData.curAtt = [.. Enumerable.Range(403, 5).Select(
            type => new UpAddonRandom { type = type, value = 7, quality = 2 })];
        sword.SetInlayInfo(Enumerable.Range(0, 6).Select(hole => new com.proto.InlaysInfo { holeNum = hole, holetype = 701 }));
        sword.suitType = 1;
        Wear(sword);
        Ui.ShowGoodsTips(sword, ShowType.SHOW_EQUIP);

        // The title counts all four pieces, one of them worn. Only three rows are shown: slot 999
        // loses its line and the others keep theirs.
        Assert.EndsWith("(1/4)", TextOf(Tips, $"{Blocks}/suitAtt/attTitle"));
        Assert.Equal(3, Tips.Find($"{Blocks}/suitAtt/suitAttGrid").Children.Count(row => row.IsShown));
        // One worn piece reaches the stage for 1 but not the stage for 3, so their colours must
        // differ.
        Assert.NotEqual(StageColor(1), StageColor(3));
        Assert.True(Shows(Tips, "UIGoodsInfo/center/More"));
        AssertOnScreen(BetterSword);

        Color StageColor(int stage) =>
            Tips.Find<Label>($"{Blocks}/suitAtt/suitEffectTable/Active{stage}/attItem").Color;
    }

    /// <summary>
    /// Loads a suit of type 1 with stages at one and at three worn pieces, ids 1001 and 1003. An
    /// item joins it through a suitType of 1. The pieces are pairs of slot and text id, such as
    /// "301:400,999:400", and both stages get the same list.
    /// </summary>
    private static void LoadSuit(string pieces)
    {
        SuitTemplate[] stages =
            [.. ((int[])[1, 3]).Select(count => new SuitTemplate
            {
                q_id = 1000 + count,
                q_suittype = 1,
                q_suitnumber = count,
                q_suitproperty = "400_9_9",
                q_suititem = pieces,
            })];
        new SuitTemplateData { data = stages }.Init();
    }

    /// <summary>
    /// The slot comes from the item's row, so the item must have one. Whatever was in the slot is
    /// replaced and does not go back to the bag.
    /// </summary>
    private static void Wear(Goods item)
    {
        Me.PackegGoods.Remove(item);
        Me.Equipment[(EquipPos)item.GoodsBaseInfo!.q_Equiptype] = item;
    }

    private void AssertOnScreen(int itemId)
    {
        Sprite[] frames = [.. Tips.Object.GetAllBelow<Sprite>()
            .Where(sprite => sprite is { SpriteName: "win_tips", Object.IsShown: true })];
        // Assert.All passes on an empty sequence, so without this a window with no frame at all
        // would count as being on the screen.
        Assert.NotEmpty(frames);
        // World positions start from the middle of a screen of 1280 by 720, hence the limits of
        // 640 and 360.
        Assert.All(frames.SelectMany(frame => frame.WorldCorners), corner =>
            Assert.True(Math.Abs(corner.X) <= 640 && Math.Abs(corner.Y) <= 360, $"{itemId}: {corner}"));
    }

    /// <summary>
    /// Returns the very object that it adds to the bag, so a test can change it afterwards and the
    /// tips see that. Without attributes the item takes those of its row, which must then exist.
    /// </summary>
    private Goods Item(int kind, string? attributes = null)
    {
        Goods item = Goods.From(new ItemAttribute
        {
            id = ++_ids,
            modelId = kind,
            count = 1,
            equipAttr = attributes ?? GoodsTemplateData.GetTemplate(kind)!.s_attributeindex,
        });
        Me.PackegGoods.Add(item);
        return item;
    }

    /// <summary>
    /// The button's name is also the name of its scene object. The press must close the tips, so a
    /// button that asks a question first needs AskToWear instead.
    /// </summary>
    private void Do(Goods item, ShowType context, TipsButtons button)
    {
        Ui.ShowGoodsTips(item, context);
        Click(Tips, $"UIGoodsInfo/rightBtnList/{button}");
        Assert.False(Tips.Object.ActiveSelf);
    }
}
