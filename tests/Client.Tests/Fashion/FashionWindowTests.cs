/*
 * Opens the character window's fashion page and hands Fashions.Instance server lists made up on
 * the spot, then reads what the page shows: the figure's model numbers, label texts and which
 * parts are visible. In these tests the window stands open before the list arrives, so they check
 * that a page already on screen follows new data. Goods and money reach the page the same way,
 * through the player's bag and a static delegate. The test on levels needs no window and asks a
 * single FashionInfo.
 */
using com.proto;

namespace Kel.Tests;

public sealed class FashionWindowTests : GrowthTest
{
    [Fact]
    public void Trying_on_dresses_the_figure_across_the_tabs_and_not_the_player()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_FASHION);
        Fashions.Instance.TakeList(new ResFashionListMessage
        {
            fashions =
            {
                new Fashion { modelID = 3411, avatar = 3411 },
                new Fashion { modelID = 3412, avatar = 3411 },
                new Fashion { modelID = 3111, avatar = 3111 },
                new Fashion { modelID = 9 },
            },
        });
        UIFashion page = window.Find<UIFashion>("UI_CharacterFashion");
        ModelView stage = page.Find<ModelView>("fashionModel");
        Assert.Equal(115, stage.Figure!.FashionModelID);

        // Entries 3411 and 3412 share avatar 3411, so they are two colours of one fashion. Child 1
        // is the second colour, which takes the figure from model 115 to 116.
        ClickOn(page.Find("UI_Fashion/colorRoot/colorTable").Children[1]);
        Click(page, "UI_Fashion/sortBtn/fashionBack");
        // The wing from the other tab joins the chosen dress instead of replacing it, and the 0
        // shows that the player's own fashion is untouched.
        Assert.Equal((116, 3120, 0), (stage.Figure!.FashionModelID, stage.Figure.WingModelID, Me.FashionID));

        // Both wings are whole, although one reaches further than the other.
        Seconds(2);
        foreach (ModelRenderer part in stage.Figure.Object.GetAllBelow<ModelRenderer>())
        {
            foreach (float side in (float[])[-1, 1])
            {
                // Centre plus or minus the half width gives the left and right end of the mesh.
                // Each goes through world space into the stage's space, where X is measured from
                // the middle.
                Vector3 end = part.Mesh!.Centre + new Vector3(side * part.Mesh.Extents.X, 0, 0);
                Assert.InRange(stage.Object.ToLocal(part.Object.ToWorld(end)).X, -178, 178);
            }
        }

        window.Close();
        // A delegate without subscribers is null, so this proves that closing the window took the
        // page's handler off the static field.
        Assert.Null(DelegateManager.FashionDataUpdate);
    }

    [Fact]
    public void What_is_tried_on_stays_chosen_when_the_cabinet_asks_for_the_list_again()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_FASHION);
        List();
        ClickOn(window.Find("UI_CharacterFashion/UI_Fashion/fashionList/FashionGrid").Children[1]);
        string chosen = TextOf(window, "UI_CharacterFashion/fashionName");

        // The second list has equal content but new Fashion objects, so a choice held by reference
        // to the old entries would be lost here.
        List();
        Assert.Equal(chosen, TextOf(window, "UI_CharacterFashion/fashionName"));

        static void List() => Fashions.Instance.TakeList(new ResFashionListMessage
        {
            fashions = { new Fashion { modelID = 3411, avatar = 3411 }, new Fashion { modelID = 3413, avatar = 3413 } },
        });
    }

    [Fact]
    public void Fragments_and_money_that_come_while_the_page_is_open_count_at_once()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_FASHION);
        Fashions.Instance.TakeList(new ResFashionListMessage
        {
            fashions =
            {
                new Fashion { modelID = 3411, avatar = 3411, conditions = { Needs(FashionInfo.Fragments, 1471001, 10) } },
                new Fashion { modelID = 3412, avatar = 3411, conditions = { Needs(FashionInfo.Purchase, GoodsId.Money, 8000) } },
            },
        });
        TableLayout conditions = window.Find<TableLayout>("UI_CharacterFashion/unLockcondition/conditionPanel/Table");
        Gain(1471001, 10);
        Assert.Equal("10/10", conditions.Object.Children[^1].Find("num")!.Get<Label>()!.Text);

        ClickOn(window.Find("UI_CharacterFashion/UI_Fashion/colorRoot/colorTable").Children[1]);
        // Looks up the last row anew on every call, so the text is that of the table as it stands
        // after the latest gain.
        string Price() => conditions.Object.Children[^1].Part<Label>("Cost/price").Text;
        Assert.Equal("售价[ff0000]8000[-]", Price());
        Gain(GoodsId.Money, 8000);
        // Exactly 8000 is enough: the colour code turns from red to green when the money equals
        // the price.
        Assert.Equal("售价[00ff00]8000[-]", Price());

        static AchCondition Needs(int type, int goods, int count) => new() { type = type, key = goods, value = count };

        static void Gain(int goods, int count)
        {
            Me.PackegGoods.Add(new Goods { goodindex = goods, Amount = count });
            DelegateManager.UpdateGoodsNum?.Invoke();
        }
    }

    [Fact]
    public void A_level_that_is_reached_since_the_servers_list_counts_too()
    {
        var fashion = new FashionInfo(
            new Fashion { modelID = 3411, conditions = { new AchCondition { type = 18, key = 1, value = 30, curValue = 29 } } });
        // The server's curValue stays at 29 of 30 throughout, so only the player's own level can
        // make the condition ready.
        foreach ((int level, bool isUnlocked) in ((int, bool)[])[(29, false), (30, true)])
        {
            Me.SetLevel(level);
            Assert.Equal((level, isUnlocked), (level, fashion.Unlock.IsReady));
        }
    }

    [Fact]
    public void A_page_is_made_when_it_is_first_shown_and_a_timed_fashion_counts_down_on_it()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_CHARACTER);
        // Inactive objects are searched too, so an empty result means that the page does not exist
        // yet, not that it is hidden.
        Assert.Empty(window.Object.GetAllBelow<UIFashion>(includeInactive: true));

        Click(window, "ChangePanelBtns/fashion");
        Fashions.Instance.TakeList(new ResFashionListMessage
        {
            fashions = { new Fashion { modelID = 3411, avatar = 3411, unlock = true, endTime = GameApp.ServerTime + 15_000 } },
        });
        Assert.True(Shows(window, "UI_CharacterFashion/lastTime"));
        // The end lies 15,000 ms ahead, so after 21 seconds the countdown must be gone.
        Seconds(21);
        Assert.False(Shows(window, "UI_CharacterFashion/lastTime"));
    }
}
