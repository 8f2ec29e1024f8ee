/*
 * Exercises the forge and the windows around it, such as the incinerator, the compose window, the
 * item tips and the character window. A test usually prepares goods with Give, Do or OnServer,
 * opens a window or Tab, drives it through Press, Operate or _OnClick, and compares what is
 * displayed with the goods the client holds. The waits in between matter, since answers arrive
 * only while frames run. Slot levels and stars written straight to OnServer are fetched with
 * SendAllEquipPos before the window is read.
 */
using com.proto;
using kel.core;

namespace Kel.Tests;

public sealed class ForgeWindowTests : ForgeTest
{
    [Fact]
    public void Tabs_that_are_opened_again_listen_once_and_not_at_all_after_closing()
    {
        UIForge forge = Open<UIForge>(UI_ID_ENUM.UI_Forge, EForgeType.EFT_STRENGTHEN, 301);
        // Each tab is pressed twice, so that a handler added again on a repeated opening would
        // show up as a second entry in the invocation list.
        foreach (SceneObject tab in forge.Find("switchPanel").Children.Reverse())
        {
            for (int click = 0; click < 2; click++) Press(forge, $"switchPanel/{tab.Name}");
        }

        Assert.Single(DelegateManager.StrengthUp!.GetInvocationList());
        Press(forge, "Frame/Btn_Close");
        // A delegate without subscribers is null, so null here means that closing the window has
        // removed the handlers.
        Assert.All<Delegate?>([DelegateManager.StrengthUp, DelegateManager.StrengthUpItem, DelegateManager.UpdateUpStarInfo,
            DelegateManager.UpdateRecastInfo, DelegateManager.UpdateInlayInfo], Assert.Null);
    }

    [Fact]
    public void A_slot_at_its_top_or_behind_a_realm_shows_no_price_and_nothing_of_the_slot_before()
    {
        // Slot 301 stands at its top level, while slot 309 at 50 is held back and reports
        // ERT_RoleLv, so both ways of having no next level are covered.
        OnServer.SlotLevels[301] = 150;
        OnServer.SlotLevels[309] = 50;
        OnServer.SlotStars[301] = 30;
        MsgManager.Instance.SendAllEquipPos();
        Frames(4);
        UIStrong strong = Tab<UIStrong>(EForgeType.EFT_STRENGTHEN);
        string[] parts =
        [
            "consume", "detailAtt/succesRate", "detailAtt/Level/Arrow", "equipBseAtt/equipStrongLvMaxTip", "detailAtt/maxLvTipLabel",
        ];
        bool[] Shown() => Array.ConvertAll(parts, part => strong.Find($"EquipDetail/{part}").IsShown);

        // The flags follow the order of parts. At the top only equipStrongLvMaxTip shows; behind
        // the limit the arrow and maxLvTipLabel show. The price and the success rate stay hidden
        // in both, and choosing 309 second proves that the tip of 301 is taken away again.
        strong.SetSelectItem(301);
        Assert.Equal([false, false, false, true, false], Shown());
        Assert.Equal("+ 150", strong.Find("EquipDetail/detailAtt/Attributes").Children[0].Part<Label>("Now").Text);
        strong.SetSelectItem(309);
        Assert.Equal([false, false, true, false, true], Shown());
        Assert.Equal(EReasonType.ERT_RoleLv, strong.reasonType);

        // With no star entry under 306 the bar has to read 0 of 30, and not the 30 stars that were
        // set for slot 301.
        Me.PlayerEquipPosStarLvDics.Remove(306);
        UIUpStar stars = Tab<UIUpStar>(EForgeType.EFT_UPSTAR);
        Assert.Equal("0/30", TextOf(stars, "EquipDetail/equipBseAtt/StarBar/Lb_barValue"));
    }

    /// <summary>
    /// The flag staysAtSlot tells two kinds of tab apart. The first three keep the slot chosen, so
    /// the choice passes to the new robe; recast and inlay keep the piece chosen, so they fall back
    /// to the first row once it is gone.
    /// </summary>
    [Theory]
    [InlineData(EForgeType.EFT_STRENGTHEN, true)]
    [InlineData(EForgeType.EFT_UPSTAR, true)]
    [InlineData(EForgeType.EFT_SUIT, true)]
    [InlineData(EForgeType.EFT_RECAST, false)]
    [InlineData(EForgeType.EFT_INLAY, false)]
    public void A_tab_follows_what_is_put_on_and_thrown_away_meanwhile(EForgeType type, bool staysAtSlot)
    {
        UIForge forge = Open<UIForge>(UI_ID_ENUM.UI_Forge, type, (int)EquipPos.CLOTHES);
        Goods old = Worn;
        Press(Rows().Single(row => row.equipData == old), ".");

        Do($"wear {Robe + 1}");
        // The old robe is dropped only after the new one has taken its place, so it must vanish
        // from the list both as a worn piece and as one in the bag.
        Use(old, GoodUseType.Drop);
        Frames(2);

        UIEquipItem[] rows = Rows();
        UIEquipItem chosen = Assert.Single(rows, row => row.Get<Toggle>()!.Value);
        Assert.Contains(Worn.ID, rows.Select(row => row.equipData!.ID));
        Assert.DoesNotContain(old.ID, rows.Select(row => row.equipData!.ID));
        Assert.Equal(staysAtSlot ? Worn : rows[0].equipData, chosen.equipData);

        // The rows are read anew on each call, because the list differs before and after the
        // change of robe.
        UIEquipItem[] Rows() => [.. forge.Object.GetAllBelow<UIEquipItem>().Where(row => row.Object.IsShown)];
    }

    [Theory]
    [InlineData(EForgeType.EFT_RECAST)]
    [InlineData(EForgeType.EFT_INLAY)]
    public void What_is_put_on_in_a_free_slot_is_marked_as_worn_in_its_place_of_the_list(EForgeType type)
    {
        UIForge forge = Open<UIForge>(UI_ID_ENUM.UI_Forge, type, (int)EquipPos.CLOTHES);
        Do("wear 1304043");
        Frames(2);

        // Single also fails if the piece is listed twice, once as worn and once as lying in the
        // bag.
        UIEquipItem row = forge.Object.GetAllBelow<UIEquipItem>().Single(row => row.Object.IsShown && row.goodsData!.q_id == 1304043);
        Assert.True(row.isEquip);
    }

    [Fact]
    public void An_impatient_second_click_waits_for_the_answer_to_the_first()
    {
        const int materialOfNextTier = 1400006;
        Do($"wear {Robe + 1}");
        Give(GoodsId.Money, 90_000);
        Give(materialOfNextTier, 9);
        UISuit tab = Tab<UISuit>(EForgeType.EFT_SUIT);
        UIEventSend button = tab.Find("EquipDetail/right/ActiveBtn").Get<UIEventSend>()!;
        // OnClick is called twice with no frame in between, so the second click surely comes
        // before the answer to the first. Press would not do here, since it runs six frames after
        // its click.
        button.OnClick();
        button.OnClick();
        Frames(6);
        // A suitType of exactly 1 means that one click counted, and AwaitsAnswer must have been
        // taken back once the answer was there.
        Assert.Equal(1, Worn.suitType);
        Assert.False(button.Get<FollowsReadiness>()!.AwaitsAnswer);
    }

    [Fact]
    public void The_chosen_gem_stays_so_while_the_bag_is_sorted()
    {
        // The gems are given out of numeric order, so that sorting can move the chosen cell. The
        // choice has to follow the gem and not its position.
        Give(RedGem);
        Give(GreenGem + 1);
        Give(GreenGem);
        UIInlayNew tab = Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        Press(tab.Object.GetAllBelow<UIGemItem>().First(cell => cell.Object.IsShown && cell.goods?.goodindex == GreenGem), ".");
        Send(new ReqClearUpBackpackMessage());
        Seconds(0.5f);
        Assert.Equal(GreenGem, tab.selecGem?.goodindex);
    }

    [Fact]
    public void Whoever_has_no_gem_is_led_to_where_the_mall_sells_them()
    {
        Press(Tab<UIInlayNew>(EForgeType.EFT_INLAY), "EquipDetail/goToShop");
        Robot.Play($"wait shown UI_Mall/*/GoodsItem_{GreenGem}");
    }

    /// <summary>
    /// A null tab stands for the hero window: kind 1482040 must end there with hero model 1040
    /// chosen, while both gems must end at the inlay tab.
    /// </summary>
    [Theory]
    [InlineData(GreenGem, EForgeType.EFT_INLAY)]
    [InlineData(RedGem, EForgeType.EFT_INLAY)]
    [InlineData(1482040, null)]
    public void What_is_used_leads_to_the_page_where_it_is_spent(int kind, EForgeType? tab)
    {
        Give(kind);
        foreach (int function in (int[])[2, 213, 233]) DataManager.Instance.SendFunctionValues(function);
        UIManager.Instance.ShowGoodsTips(Held(kind), ShowType.SHOW_PACKAGE);
        Press(UIGoodsTipsNew.Instance!, "UIGoodsInfo/rightBtnList/use");
        if (tab is null)
        {
            RunUntil(() => IsOpen(UI_ID_ENUM.UI_Hero));
            Seconds(0.5f);
            Assert.Equal(1040, UIHero.Instance!.NowClickHeroItem!.GetItemHeroModelId());
        }
        else
        {
            RunUntil(() => IsOpen(UI_ID_ENUM.UI_Forge));
            Assert.True(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Forge)!.Object.GetBelow<UIInlayNew>()!.Object.IsShown);
        }
    }

    [Fact]
    public void The_last_groove_opens_with_the_VIP_level_and_a_piece_that_is_put_on_shows_its_attributes_in_their_colours()
    {
        // The bolt is looked up once and read again after the command, so the tab has to react to
        // the VIP level while it stays open.
        SceneObject bolt = Tab<UIInlayNew>(EForgeType.EFT_INLAY).Find("EquipDetail/inlayTrench/InlayGroove5/lock");
        Assert.True(bolt.IsShown);
        Do("vip 3");
        Assert.False(bolt.IsShown);

        UIUpStar stars = Tab<UIUpStar>(EForgeType.EFT_UPSTAR);
        Do("wear 1306044");
        // The expected colour is worked out from the quality of the new piece's first attribute,
        // so the test holds whichever attribute the piece carries.
        Assert.Equal(
            Helper.Instance.GetNameColorByQuality(Worn.recastInfoData.curAtt[0].quality),
            stars.Find<Label>("EquipDetail/detailAtt/curAtt/Grid/AttItem0/attLabel").Color);
    }

    [Fact]
    public void The_character_window_behind_the_forge_and_the_recharge_shows_what_they_have_raised()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_BACKPACKAGE);
        // The window is opened before the two changes and is not opened again, so its labels can
        // only be right if it refreshes itself when the new values arrive.
        Send(new ReqStrengthenUpMessage { ID = (int)EquipPos.CLOTHES });
        Do("vip 3");
        Assert.Equal("VIP3", TextOf(window, "UI_CharacterEquip/LbVip"));
        Assert.EndsWith("+1", TextOf(window, "UI_CharacterEquip/Btn_BuffInfo/Label_Level"));
    }

    [Fact]
    public void One_attribute_stays_unlocked_and_a_number_of_locks_without_a_rate_has_no_price()
    {
        UIRecast tab = Tab<UIRecast>(EForgeType.EFT_RECAST);
        string Lock(int row) => $"EquipDetail/detailAtt/curAtt/Grid/AttItem{row}/toggle";
        // Four presses lock rows 0 to 2 only. The fourth is refused, which leaves row 3 free to be
        // changed.
        for (int row = 0; row < 4; row++) Press(tab, Lock(row));
        Assert.Equal((true, false, true), (tab.Find<Toggle>(Lock(2)).Value, tab.Find<Toggle>(Lock(3)).Value, tab.CanAfford(Worn)));

        // This leaves a rate for zero locks alone. Unlocking row 0 then brings three locks down to
        // two, a number without a rate: the cost reads 0, yet CanAfford must say false, so that a
        // missing price is not taken for a free recast.
        RecastqualityTemplateData.GetTemplate(3)!.q_qualitygold = "0:1";
        Press(tab, Lock(0));
        Assert.Equal((0, false), (tab.GetCostNum(UIRecast.CostEnum.Gold, Worn), tab.CanAfford(Worn)));
        Assert.DoesNotContain(tab.Find("EquipDetail/consume/consumeGrid").Children, cell => cell.IsShown);
    }

    [Fact]
    public void A_weapon_glows_from_its_tenth_level_and_sparkles_from_its_twentieth()
    {
        // Levels 9, 10 and 20 stand at the edges of the steps, and going back to 0 at the end
        // proves that the lights are taken off again.
        foreach ((int level, int lights) in new[] { (9, 0), (10, 1), (20, 2), (0, 0) })
        {
            OnServer.SlotLevels[301] = level;
            MsgManager.Instance.SendAllEquipPos();
            Seconds(0.5f);
            Assert.Equal(lights, Me.Weapon!.MainModel!.GetAllBelow<MeshRenderer>()
                .Count(part => part.Enabled && part.SharedMaterial!.Shader == ShaderLibrary.Halo));
        }
    }

    [Fact]
    public void The_tips_list_only_holes_that_can_open_and_the_gems_in_a_bloodstone()
    {
        Give(Bloodstone);
        Give(RedGem);
        // The red gem goes into the bloodstone first, and the filled stone then goes into hole 4
        // of the robe; the stone must still be in the bag when both messages name it by its ID.
        Send(new ReqBloodStoneOperMessage { goodsId = Held(Bloodstone).ID, jewesId = Held(RedGem).ID });
        Tab<UIInlayNew>(EForgeType.EFT_INLAY).Operate(InlayOperation.Inlay, 4, Held(Bloodstone).ID);
        Frames(6);

        // A hole gives one row, and a bloodstone is followed by a row for the gem in it. Hole 4 is
        // therefore row 4, with the red gem in row 5, which is what the range 4..6 takes.
        Assert.Equal(
            [.. ((int[])[Bloodstone, RedGem]).Select(stone => GoodsTemplateData.GetTemplate(stone)!.DisplayName)],
            Rows(Worn)[4..6].Select(row => row.Part<Label>("Label_Name").Text));
        // The weapon lists two holes, the first open and the second still locked. A hole that
        // cannot open would add a row and break the comparison.
        Assert.Equal([false, true], Rows(Me.GetEquip(EquipPos.WEAPON)!).Select(row => row.Find("lock")!.IsShown));

        // Shows the tips afresh for the item and returns the visible rows of its gem grid. Both
        // the grid and the rows are tested for being shown, since hidden ones would upset the row
        // numbers.
        static SceneObject[] Rows(Goods item)
        {
            UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_STRENGHTHEN);
            Seconds(0.5f);
            return [.. WidgetScreen.Root!.GetAllBelow<GridLayout>()
                .First(grid => grid.Name == "gemAddAttGrid" && grid.Object.IsShown).Object.Children.Where(row => row.IsShown)];
        }
    }

    [Fact]
    public void A_locked_groove_lists_the_gems_of_its_colour()
    {
        Give(RedGem);
        UIInlayNew tab = Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        // Tab starts with the robe chosen, so the weapon has to be pressed before its own groove
        // can be.
        Press(tab.Object.GetAllBelow<UIEquipItem>().First(cell => cell.equipData == Me.GetEquip(EquipPos.WEAPON)), ".");
        Press(tab, "EquipDetail/inlayTrench/InlayGroove2");
        // The groove stays locked after the press, and yet the press picks the red gem, so
        // choosing by colour does not depend on the groove being open.
        Assert.True(tab.Find("EquipDetail/inlayTrench/InlayGroove2/lock").IsShown);
        Assert.Equal(RedGem, tab.selecGem?.goodindex);
    }

    // The robe's holes are green, yellow, blue, green, and two for any stone.
    [Fact]
    public void One_click_plans_each_stone_once_and_a_bloodstone_takes_its_gems_in_and_out()
    {
        Give(GreenGem, 2);
        Give(Bloodstone);
        Give(RedGem, 2);
        // One of the two red gems goes into the stone and the other stays loose, which is the
        // single red gem counted further down.
        Send(new ReqBloodStoneOperMessage { goodsId = Held(Bloodstone).ID, jewesId = Held(RedGem).ID });
        UIInlayNew tab = Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        Press(tab, "EquipDetail/changeBtn");
        Give(GreenGem + 1);

        Press(tab, "EquipDetail/AllInlay");
        // Hole 0 takes the better green gem, holes 1 and 2 find no yellow or blue one, hole 3
        // takes a plain green gem and hole 4 the bloodstone. Hole 5 stays empty because its groove
        // opens only with the VIP level. One green and one loose red gem are left in the bag, so
        // no stone was planned twice.
        Assert.Equal(
            [GreenGem + 1, 0, 0, GreenGem, Bloodstone, 0], Worn.EquipInlayInfo.Values.Select(hole => hole.modeID));
        Assert.Equal((1, 1), (Me.GetGoodsNum(GreenGem), Me.GetGoodsNum(RedGem)));
        Assert.Equal(RedGem, Assert.Single(Worn.EquipInlayInfo[4].inlay).Value.modelID);

        Give(GreenGem + 2);
        // The button swaps the green gem in hole 3 for the better one that has just come into the
        // bag, and must leave the other holes as they were.
        Press(tab, "EquipDetail/inlayTrench/InlayGroove3/upLevelBtn");
        Assert.Equal([GreenGem + 1, 0, 0, GreenGem + 2], Worn.EquipInlayInfo.Values.Take(4).Select(hole => hole.modeID));

        tab.Operate(InlayOperation.Inlay, 4, Held(RedGem).ID);
        Frames(6);
        // The red gem takes the place of the bloodstone, so nothing may be left in the hole's
        // inlay. The stone returns to the bag with its own gem still inside, hence one filled
        // hole.
        Assert.Equal((RedGem, 0, 4), (Worn.EquipInlayInfo[4].modeID, Worn.EquipInlayInfo[4].inlay.Count, Worn.EquipInlayInfo[4].level));
        Assert.Equal(1, Held(Bloodstone).FilledHoles);
    }

    [Fact]
    public void A_bloodstone_is_worth_what_is_in_it()
    {
        Give(GreenGem + 3);
        Give(Bloodstone);
        Give(RedGem);
        Send(new ReqBloodStoneOperMessage { goodsId = Held(Bloodstone).ID, jewesId = Held(RedGem).ID });
        UIInlayNew tab = Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        tab.Operate(InlayOperation.Inlay, 4, Held(GreenGem + 3).ID);
        Frames(6);
        // For a hole that holds a plain gem FindInlayTypeGem gives null; once the bloodstone sits
        // there it gives a value.
        Assert.Null(Helper.Instance.FindInlayTypeGem(Worn.EquipInlayInfo[4]));

        int withGem = Worn.GetAdditionAttackValue();
        tab.Operate(InlayOperation.Inlay, 4, Held(Bloodstone).ID);
        Frames(6);
        // The bloodstone with its plain red gem must count for less than the GreenGem + 3 it has
        // replaced, while the total stays above zero.
        Assert.InRange(Worn.GetAdditionAttackValue(), 1, withGem - 1);
        Assert.NotNull(Helper.Instance.FindInlayTypeGem(Worn.EquipInlayInfo[4]));
    }

    [Fact]
    public void The_bloodstone_tab_sets_no_gem_into_equipment_and_knows_when_three_holes_are_full()
    {
        Give(GreenGem, 5);
        Give(Bloodstone);
        Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        UIBloodStone tab = Tab<UIBloodStone>(EForgeType.EFT_BLOODSTONE);
        Press(tab, "EquipList/bloodstonePackage/bloodstonePanel/Grid/bloodstoneItem0");
        const string Gem = "EquipList/gemPackage/gemPanel/Grid/gemItem0";
        int sent = 0;
        // Counts the answers to inlay operations. It must still be 0 at the end, which shows that
        // the gem's inlayBtn does nothing to the equipment while this tab is open.
        NetManager.On<ResInlayOperateMessage>(_ => sent++);
        tab.Find<UIGemItem>(Gem)._OnClick("inlayBtn", null);

        for (int hole = 0; hole < 3; hole++)
        {
            // The test needs three successes in a row, so the luck is raised before each attempt.
            OnServer.Bag.Find(Held(Bloodstone).ID)!.Luck = 100;
            Press(tab, Gem);

            // Medicine that is drunk meanwhile is no success.
            GoodsManager.Instance.OnShowGoods(new() { equip = { new ItemAttribute { id = 1, modelId = GreenGem } } });
            Seconds(0.5f);
            Press(tab, "EquipDetail/goToCompound");
            Seconds(0.5f);
        }

        // With holes 0 to 2 filled GemPos stands at 3, one past the last hole. A further press on
        // a gem must then choose nothing, although green gems are left.
        Press(tab, Gem);
        Assert.Equal(
            (0, 3, null, false), (sent, tab.GemPos, tab.selecGem, tab.Find("EquipDetail/CompoundMessage").IsShown));
    }

    // The stone with a gem in it moves behind the two empty ones.
    [Fact]
    public void The_list_of_bloodstones_marks_the_chosen_one_wherever_a_gem_has_moved_it()
    {
        const string first = "EquipList/bloodstonePackage/bloodstonePanel/Grid/bloodstoneItem0";
        Give(Bloodstone, 3);
        Give(RedGem);
        UIBloodStone tab = Tab<UIBloodStone>(EForgeType.EFT_BLOODSTONE);
        Press(tab, first);
        Press(tab, "EquipList/gemPackage/gemPanel/Grid/gemItem0");
        Press(tab, "EquipDetail/goToCompound");
        Seconds(0.5f);

        Press(tab, "EquipList/bloodstoneBtn");
        // The stone was chosen as item 0, but its gem has moved it. The mark must be on the stone
        // that holds the gem and not on whatever now stands first.
        Assert.Equal(1, Marked().goods!.FilledHoles);
        // Item 0 is now one of the empty stones, so choosing it must set GemPos back to 0.
        Press(tab, first);
        Press(tab, "EquipList/bloodstoneBtn");
        Assert.Equal((tab.selectBloodstone, 0), (Marked().goods, tab.GemPos));

        // A chosen cell is known by its disabled HitArea, and Single makes sure that exactly one
        // visible cell is marked.
        UIBloodstoneItem Marked() =>
            Assert.Single(tab.Object.GetAllBelow<UIBloodstoneItem>(), static cell => cell.Object.IsShown && !cell.Get<HitArea>()!.Enabled);
    }

    // As what has been composed in the window above it.
    [Fact]
    public void The_bloodstone_tab_lets_go_of_what_has_left_the_bag()
    {
        Give(Bloodstone);
        Give(RedGem);
        UIBloodStone tab = Tab<UIBloodStone>(EForgeType.EFT_BLOODSTONE);
        Press(tab, "EquipList/bloodstonePackage/bloodstonePanel/Grid/bloodstoneItem0");
        Press(tab, "EquipList/gemPackage/gemPanel/Grid/gemItem0");
        // The warehouse takes the gem out of the bag without using it up. The tab has to clear
        // both the chosen gem and the groove that displayed it; the stone follows in a second
        // move, so the two are checked apart.
        Send(Move(tab.selecGem!, intoWarehouse: true));
        Assert.False(tab.Find("EquipDetail/bloodstoneTrench/gemGroove0/removeBtn").IsShown);
        Assert.Null(tab.selecGem);

        Send(Move(tab.selectBloodstone!, intoWarehouse: true));
        Assert.Null(tab.selectBloodstone);
    }

    [Fact]
    public void The_resolve_panel_follows_its_limits_its_clicks_and_the_bag_also_when_opened_again()
    {
        const int upgrade = 1301142, purpleStaff = Staff + 1, fashionPattern = 1453001;
        Give(Staff, 2);
        Give(purpleStaff);
        Give(PurpleSword);
        Give(upgrade);
        Give(fashionPattern);
        Give(Bloodstone);
        UIIncinerator window = Incinerator("resolveBtnR");
        UIResolve panel = window.Find<UIResolve>("UI_resolve");
        // The list is fetched once and read throughout, so the counts below hold only if the bag
        // goes on using this same list object and does not put a new one in its place.
        List<long> marked = UIPackage.Instance!.ResolveList;
        foreach ((string limit, int chosen) in new[] { ("redBtn", 3), ("purpleBtn", 3), ("blueBtn", 2) })
        {
            panel._OnClick(limit, null);
            Assert.Equal(chosen, marked.Count);
        }

        Press(window, "Frame/Btn_Close");
        Open<UIIncinerator>(UI_ID_ENUM.UI_Incinerator);
        Frames(2);
        // Two are chosen under the blue limit, so taking out the first leaves one. This also shows
        // that the choice is there again after the window has been closed and opened.
        Press(panel, "mianUI/topPanel/Container/Panel/Grid/goodsItem0");
        Assert.Single(marked);

        // What was taken out by hand stays out.
        panel._OnClick("purpleBtn", null);
        panel._OnClick("blueBtn", null);
        Assert.Single(marked);
        Press(window, "Frame/Btn_Close");
        Open<UIIncinerator>(UI_ID_ENUM.UI_Incinerator);
        Frames(2);
        Assert.Single(marked);

        // The sword is chosen and then dropped before resolving, so the panel must go on without
        // it. One of the two staffs goes, the one taken out by hand stays, and the list of what
        // would be obtained is empty afterwards.
        PickInBag(PurpleSword);
        Use(Held(PurpleSword), GoodUseType.Drop);
        Press(panel, "resolveBtn");
        Assert.Equal((1, 0), (Me.GetGoodsNum(Staff), panel.obtainGoodsDic.Count));
    }

    [Fact]
    public void A_pile_that_grows_while_it_is_chosen_for_resolving_says_how_much_of_it_goes()
    {
        Give(Staff);
        UIResolve panel = Incinerator("resolveBtnR").Find<UIResolve>("UI_resolve");
        // The message carries the new total and not the difference: a pile of 1 that is told 3
        // must read 3, where adding would give 4.
        OnServer.Send(new ResAddBackpackMessage { countChange = { new AmountChanged { GoodID = Held(Staff).ID, Amount = 3 } } });
        Frames(4);
        Assert.Equal("3", TextOf(panel, "mianUI/topPanel/Container/Panel/Grid/goodsItem0/num"));
    }

    [Fact]
    public void The_compose_menu_holds_only_usable_recipes_and_forgets_a_chosen_item_that_has_gone()
    {
        Give(1307023, 4);
        // No entry is numbered 999, and the window must still open, with SelectTips shown because
        // no recipe is chosen.
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose, 2, 999);
        string[] Entries(string grid) =>
            [.. window.Find(grid).Children.Where(entry => entry.IsActiveSelf()).Select(entry => entry.Name)];
        Assert.Equal(["composeItem_211", "composeItem_212", "composeItem_213", "composeItem_214"], Entries("ComposeList/Panel/Table"));
        Assert.True(window.Find("SelectTips").IsShown);

        Press(window, "ComposeList/Panel/Table/composeItem_212");
        Assert.Equal((Me.Job, 3), (window.selectData!.q_job, Entries("ComposeList/Panel/Table/composeItem_212/Tween/Grid").Length));
        // Four pieces give 75 %, and after one of them is dropped the three that remain give 50 %.
        // The odds must be worked out anew whenever a chosen piece disappears.
        Press(window, "ComposeContent/operatorBtn/addAllBtn");
        Assert.Matches(@"75\s?%", TextOf(window, "ComposeContent/composeOdds"));

        Use(Held(1307023), GoodUseType.Drop);
        Assert.Equal(3, window.selectGoodsList.Count);
        Assert.Matches(@"50\s?%", TextOf(window, "ComposeContent/composeOdds"));
    }

    [Fact]
    public void The_compose_bench_offers_first_what_can_be_made_on_the_open_page()
    {
        foreach (int material in (int[])[1701001, 1702001, 1703001, 1704001, 1705001, 1400001]) Give(material, 9);
        Give(GoodsId.Money, 9000);
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose);
        string First() => TextOf(window, "SelectTips/Ready/ReadyRecipe/name");
        string gem = First();

        // Another page must put another recipe first, and going back to page 1 must bring the
        // first name again. As the window was opened without naming a page, this also shows that
        // it begins on page 1.
        Press(window, "SwitchBtnList/SwitchBtnItem_3");
        Assert.NotEqual(gem, First());
        Press(window, "SwitchBtnList/SwitchBtnItem_1");
        Assert.Equal(gem, First());
    }

    [Theory]
    [InlineData(GreenGem, GreenGem + 1)]
    [InlineData(Stone, Sand)]
    public void The_tips_bring_their_item_to_the_composing_page_and_offer_it_to_no_shop(int material, int product)
    {
        Give(material, 9);
        OpenBag();
        UIManager.Instance.ShowGoodsTips(Held(material), ShowType.SHOW_PACKAGE);
        Press(UIGoodsTipsNew.Instance!, "UIGoodsInfo/rightBtnList/CompoundBtn");
        Assert.True(UICompose.Instance!.Find("ComposeContent").IsShown);
        // The product's number stands before the first comma in q_goods; the comma in the expected
        // text keeps a longer number from matching.
        Assert.StartsWith($"{product},", UICompose.Instance.selectData!.q_goods);
        // The bag is open behind the tips, so a value left here would mean that the item had been
        // handed to the bag's own selection as well.
        Assert.Null(UIPackage.Instance!.packageSelectGoods);
    }

    [Fact]
    public void What_is_better_than_the_worn_piece_is_the_last_to_be_put_into_a_recipe()
    {
        const int purpleTrousers = 1307023;
        GainRolled(purpleTrousers, "400_150_150");
        Use(Held(purpleTrousers), GoodUseType.EquipMent);
        // The worn pair was rolled with 150. The pair with 900 comes into the bag first, so
        // filling the recipe in bag order would take it; the five places must go to the five pairs
        // with 10.
        foreach (int hitPoints in (int[])[900, 10, 10, 10, 10, 10]) GainRolled(purpleTrousers, $"400_{hitPoints}_{hitPoints}");
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose, 2);
        Press(window, "ComposeList/Panel/Table/composeItem_212");
        Press(window, "ComposeContent/operatorBtn/addAllBtn");
        Assert.Equal(5, window.selectGoodsList.Count);
        Assert.DoesNotContain(Held(purpleTrousers).ID, window.selectGoodsList);
    }

    [Fact]
    public void A_placed_material_whose_stack_grows_can_be_compounded_at_once()
    {
        const int marrow = 1400004;
        Give(marrow, 4);
        UICompound panel = Incinerator("compoundBtn").Find<UICompound>("UI_compound");
        PickInBag(marrow);
        Assert.False(IsOffered(panel, "mianUI/compoBtn"));

        // Four marrow are too few for one stone. Six more make ten, for which the panel allows two
        // at most, so each stone costs five.
        Give(marrow, 6);
        Frames(2);
        Press(panel, "mianUI/numZone/maxNumBtn");
        // Other goods that arrive must leave the chosen number at 2 instead of setting it back.
        Give(Stone, 1);
        Give(Staff);
        Frames(2);
        Assert.Equal("2", TextOf(panel, "mianUI/numZone/numBg/num"));

        Press(panel, "mianUI/compoBtn");
        Assert.Equal(2, Me.GetGoodsNum(Bloodstone));
    }

    [Fact]
    public void A_price_turns_red_and_its_button_grey_as_soon_as_the_money_is_gone()
    {
        Give(GreenGem, 3);
        // Reads the price and the state of the button together, so that a change of one without
        // the other fails.
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose, 1, 11, 111, 1111);
        (string, bool) Offer() =>
            (TextOf(window, "ComposeContent/consume/value"), IsOffered(window, "ComposeContent/operatorBtn/composeBtn"));
        Assert.Equal(("50", true), Offer());

        // The price is 50, so 49 is the largest amount that falls short. It is set on the client's
        // own goods without a message, so the window has to notice it by itself.
        Held(GoodsId.Money).Amount = 49;
        Seconds(0.2f);
        Assert.Equal(("[FF6A5AFF]50[-]", false), Offer());
    }
}
