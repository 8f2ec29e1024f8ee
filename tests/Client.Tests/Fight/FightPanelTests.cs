/*
 * Checks the fight display: skill buttons, cooldowns, the target's bar, buffs, the quick item and
 * the notices of gains and deaths. The tests play the server by handing messages to the managers
 * or changing the player, then read labels and visibility. What the client would send is read back
 * through Sent. Cooldowns and countdowns are set relative to GameApp.ServerTime and run off as the
 * tests let seconds pass.
 */
using com.proto;

namespace Kel.Tests;

public sealed class FightPanelTests : HudTest
{
    private static UIBottomRight Panel => Main.uiBottomRight!;

    [Fact]
    public void A_chain_cools_together_a_higher_level_keeps_the_cooldown_and_a_refusal_gives_the_button_back()
    {
        Learn(10001, 10002, 10003, 10101);
        // Only the middle step gets a cooldown, but the whole chain 10001 to 10003 must take it,
        // which leaves 10101 as the one skill that is ready.
        Me.SetCDEndTime(10002, GameApp.ServerTime + 500);
        Assert.All([10001, 10002, 10003], id => Assert.NotEqual(0, Me.GetLearnedSkill(id)!.CDEndTime));
        Assert.Equal([10101], Me.GetUnCoolDownSkillModel().Select(skill => skill.q_skillID));

        GameObjectManager.Instance.OnResSkillCooling(new ResSkillCoolingMessage { skillId = 10101, endTime = GameApp.ServerTime + 2500 });
        GameObjectManager.Instance.OnResLearnSkill(new ResLearnSkillMessage { SkillID = 10101, SkillLevel = 3 });
        Me.AddSkillInfo(10101, 2);
        // Level 3 survives the later call with level 2, and the cooldown set before the learning
        // is still running: 2.5 seconds are shown as 2.
        Assert.Equal(
            (3, "2"), (Panel.skillItems[1].SkillModel!.q_skill_level, TextOf(Panel.skillItems[1], "Label_showTime")));

        MsgManager.Instance.ResCanUserSkillMessage(new ResCanUserSkillMessage { skillID = 10101, type = 7 });
        Assert.Equal("", TextOf(Panel.skillItems[1], "Label_showTime"));
        Assert.Contains(Me.GetLearnedSkill(10101), Me.GetUnCoolDownSkillModel());
    }

    [Fact]
    public void The_book_lists_the_occupation_once_it_is_known_and_takes_only_skills_as_hotkeys()
    {
        UserSkillManager book = UserSkillManager.Instance;
        // The occupation must be set first, because it decides the list. 20201 is on that list and
        // gets its key, while 10201 and 60 are not and leave 0.
        Me.Job = 2;
        book.AddNewHotKey(1, 20201);
        book.AddNewHotKey(2, 10201);
        book.AddNewHotKey(31, 60);
        Assert.Equal([20101, 20201, 20301, 20401], book.GetUserActiveSkill());
        Assert.Equal([20201, 0, 0], new[] { 1, 2, 31 }.Select(book.GetSkillIdByKet));

        SkillTemplate fire = Me.AddSkillInfo(20101, 1)!;
        Me.SetLevel(6);
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Money, Amount = 200 });
        // The money alone is not enough. The upgrade becomes possible only once the cultivation
        // goods are there as well.
        Assert.False(book.IsCanUpGrade(fire));
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Cultivation, Amount = 20 });
        Assert.True(book.IsCanUpGrade(fire));
    }

    [Fact]
    public void The_target_s_panel_names_the_new_owner_of_a_boss_at_once()
    {
        const long Id = 5;
        const int Tortoise = 60150;
        GameObjectManager registry = GameObjectManager.Instance;
        registry.MonsterObjectHandler(new com.proto.MapObject
        {
            id = Id,
            type = (int)ObType.Monster,
            monsterType = (int)MonsterType.BOSS,
            person = new PlayerAttribute { modelId = Tortoise, hp = 9, maxHp = 9 },
        });
        // The boss is selected before its owner is known, so the panel has to follow the later
        // attribute message by itself.
        UIManager.Instance.SetSelectObject(registry.FindMapObject<Monster>(Id));
        registry.ResPersonAttributeChangeMessage(new ResPersonAttributeChangeMessage
        {
            personId = Id,
            ability = { new AttributeChanged { type = (int)AttributeCode.OwnerName, value = "远客" } },
        });
        Assert.Equal("归属：远客", Main.uiTop!.Find<Label>("Objeact_headUI/belongPlayerName").Text);
    }

    [Fact]
    public void The_bar_drains_layer_by_layer_and_a_gain_is_drawn_at_once()
    {
        var bar = Main.uiTop!.Find<LayeredBar>("Objeact_headUI/BloodBar");
        // 1000 points in 10 layers make 100 a layer. At 950 the bar stands at x9 and half full, at
        // 720 at x7 and 0.2.
        bar.Show(1000, 1000, 10, atOnce: true);
        Assert.Equal(("x10", 1), Drawn());
        bar.Show(950, 1000, 10, atOnce: false);
        Seconds(0.6f);
        Assert.Equal(("x9", 0.5), Drawn());

        bar.Show(720, 1000, 10, atOnce: false);
        Seconds(0.75f);
        // The way from 950 down to 720 leads through the eighth layer, and the bar must be seen
        // there before it reaches x7.
        Assert.Equal("x8", Drawn().Label);
        Seconds(0.9f);
        Assert.Equal(("x7", 0.2), Drawn());

        bar.Show(100, 1000, 10, atOnce: false);
        Seconds(0.2f);
        // This gain breaks into the running drain and is drawn at once: 4.5 of 5 billion is 0.9,
        // with values beyond 32 bits, and 0 layers give no label. The next call has a maximum of 0
        // and must leave the picture as it is.
        bar.Show(4_500_000_000, 5_000_000_000, 0, atOnce: false);
        bar.Show(5, 0, 1, atOnce: false);
        Seconds(1);
        Assert.Equal(("", 0.9), Drawn());

        (string Label, double Fill) Drawn() =>
            (bar.bloodValue.Text, Math.Round((bar.sp_bg1.Enabled ? bar.sp_bg1 : bar.sp_bg).FillAmount, 3));
    }

    [Fact]
    public void An_endless_buff_in_the_place_of_a_timed_one_stays_and_an_unknown_one_has_no_tip()
    {
        var row = Main.uiTopLeft!.Find<UIBuff>("buff");
        Me.AddBuff(Buff(1, 10301, GameApp.ServerTime + 2500));
        // An end of -1 marks a buff without a time limit, whose icon shows no number.
        Me.AddBuff(Buff(2, 6010, -1));
        Me.AddBuff(Buff(3, 30101, GameApp.ServerTime + 2500));
        Me.AddBuff(Buff(4, 404, -1));
        Assert.Equal("2", TextOf(row, "buffList/Grid/buffItem1/num"));
        Click(row, "buffList/Grid/buffItem4");
        Assert.False(Shows(row, "dragZone"));
        Click(row, "buffList/Grid/buffItem3");
        Assert.True(Shows(row, "dragZone"));

        // Buff 1 is removed by hand and buff 3 runs out during the wait, which must also close its
        // open tip. The two endless ones remain.
        Me.RemoveBuff(1);
        Seconds(3);
        Assert.Equal(["buffItem2", "buffItem4"], row.Find("buffList/Grid").Children.Where(icon => icon.IsShown).Select(icon => icon.Name));
        Assert.Equal("", TextOf(row, "buffList/Grid/buffItem2/num"));
        Assert.False(Shows(row, "dragZone"));

        static BasicBuff Buff(long id, int model, long end) =>
            BasicBuff.From(new BuffAttribute { buffId = id, modelId = model, bufflv = 1, remain = end });
    }

    [Fact]
    public void The_map_decides_the_modes_on_offer_and_a_second_choice_must_wait()
    {
        PKStateTemplateData.PKStates[0] = 1;
        PKStateTemplateData.PKStates[1] = 4;
        PKStateTemplateData.PKStates[2] = 9;
        var list = Open<UIChoisePK>(UI_ID_ENUM.UIPkChange);
        Assert.Equal(
            ["Btn_Choise1", "Btn_Choise4"], list.Find("table").Children.Where(button => button.IsShown).Select(button => button.Name));
        Click(list, "table/Btn_Choise1");
        Seconds(9.3f);

        // The window is opened again, and list is still used afterwards, so the test relies on
        // getting the same object back.
        Open<UIChoisePK>(UI_ID_ENUM.UIPkChange);
        Click(list, "table/Btn_Choise4");
        // 9.3 seconds after the first choice about one second of waiting is left. The click is
        // answered with a notice and sends no request; one second later the same click goes
        // through.
        Assert.StartsWith("1秒", Assert.Single(Toasts));
        Assert.Empty(Sent<ReqChangePKStateMessage>());

        Seconds(1);
        Click(list, "table/Btn_Choise4");
        Assert.Equal(4, Assert.Single(Sent<ReqChangePKStateMessage>()).pkState);
    }

    [Fact]
    public void A_short_press_uses_the_quick_item_and_a_cooldown_that_begins_meanwhile_ends_the_hold()
    {
        Window chooser = StandIn(UI_ID_ENUM.UI_Primering);
        Me.PrimerGoods = new Goods { ID = 5, goodindex = 1211027, Amount = 2 };
        Press(Key.Q);
        Frames();
        Assert.Equal(5, Assert.Single(Sent<ReqUseGoodBackpackMessage>()).gID);

        Input.Post(InputEvent.KeyDown(Key.Q));
        Seconds(0.3f);
        // The cooldown starts while the key is down. After that neither the release may use the
        // item nor the elapsed time open the chooser.
        Me.AddNewGoodCD(1211027, GameApp.ServerTime);
        Input.Post(InputEvent.KeyUp(Key.Q));
        Seconds(13);
        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());
        Assert.False(chooser.Object.IsShown);

        // With the cooldown over, a hold of one second opens the chooser, which shows that the
        // hold interrupted before left nothing behind.
        Input.Post(InputEvent.KeyDown(Key.Q));
        Seconds(1);
        Assert.True(chooser.Object.IsShown);
    }

    [Fact]
    public void The_quick_item_is_ready_when_its_own_kind_is_also_in_place_of_another_and_after_a_talk()
    {
        Me.PrimerGoods = new Goods { ID = 5, goodindex = 1210001, Amount = 1 };
        Me.AddNewGoodCD(1210001, GameApp.ServerTime);
        Press(Key.Q);
        Frames();
        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());

        // The cooldown of 1210001 belongs to the item that was in the slot before and must not
        // block the new one.
        Panel.UpdatePrimerUI(Me.PrimerGoods = new Goods { ID = 6, goodindex = 1211027, Amount = 2 });
        Press(Key.Q);
        Frames();
        Assert.Equal(6, Assert.Single(Sent<ReqUseGoodBackpackMessage>()).gID);

        Me.AddNewGoodCD(1211027, GameApp.ServerTime);
        Main.Hide(false, false);
        // The cooldown runs out while the display is hidden, so the slot must be found ready on
        // return although nobody watched it end.
        Seconds(12.5f);
        Main.Show();
        Me.PrimerGoods = new Goods { ID = 7, goodindex = 1211027, Amount = 2 };
        Press(Key.Q);
        Frames();
        Assert.Equal(7, Sent<ReqUseGoodBackpackMessage>()[^1].gID);
    }

    [Fact]
    public void A_lock_names_the_level_of_the_quest_or_the_stars_that_are_lacking()
    {
        Learn(10001, 10301, 10401, 10101);
        Me.HotKey_[HotKetType.Skill_3] = 10301;
        Me.HotKey_[HotKetType.Skill_4] = 10401;
        Me.SetLevel(8);
        Panel.SetSkillData();
        // The player has reached level 8, yet the first lock stays: what it names is the main
        // quest of that level, not the level itself.
        Assert.Equal(["8级主线", "13级主线"], Locks());

        HeroManager.Instance.AddNewHero(new() { modelId = 1008, star = 3 });
        Panel.OnUserTransforHero(1008);
        Assert.Equal(["5星开启"], Locks());

        Item_Skill locked = Panel.skillItems.First(cell => Shows(cell, "Sprite_lock"));
        // A button that is locked must not get a cooldown text when its skill is refused.
        locked.CantUseSkill(canuse: false);
        Assert.Equal("", TextOf(locked, "Label_showTime"));

        static string[] Locks() =>
            [.. Panel.skillItems.Where(cell => Shows(cell, "Sprite_lock")).Select(cell => TextOf(cell, "Sprite_lock/Label"))];
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_death_in_a_battle_is_counted_down_without_the_window(int dungeon, bool showsWindow)
    {
        int? counted = null;
        DelegateManager.SetBattleResurgenceRemainTime = seconds => counted = seconds;
        DungeonManager.Instance.CurrentModelId = dungeon;
        DungeonManager.Instance.CurrentType = DungeonType.BATTLE;
        // Where the window stays away, the 2500 ms reach the delegate as whole seconds, 3. In the
        // other case the delegate is not called and counted stays null.
        DeathManager.Instance.DeathMsg = new PersonDieInfo { time = GameApp.ServerTime, needTime = 2500 };
        Seconds(0.5f);
        Assert.Equal((showsWindow, showsWindow ? null : 3), (Ui.isActiveWindow(UI_ID_ENUM.UIDeath), counted));
    }

    [Fact]
    public void Gains_come_one_by_one_and_none_is_lost()
    {
        // All six gains come before the window exists, so they have to be kept for it. They then
        // appear in order, and the last one also fades.
        for (int gain = 0; gain < 6; gain++) Me.SetCultivation(gain);
        var window = Open<UIProceeds>(UI_ID_ENUM.UI_UIProceed);
        Seconds(0.7f);
        Assert.Equal(["修为 +0", "修为 +1"], Lines());
        Seconds(2.5f);
        Assert.Contains("修为 +5", Lines());
        Seconds(1.5f);
        Assert.Empty(Lines());

        string[] Lines() =>
            [.. window.Object.GetAllBelow<Label>().Where(line => line.Object.IsShown).Select(line => line.Text)];
    }

    /// <summary>
    /// There is no ground ahead, so the search gives back the object's own place instead of a point
    /// 5 away.
    /// </summary>
    [Fact]
    public void The_search_for_ground_ahead_ends_over_a_void() =>
        Assert.Equal(Me.Position, UIBottomRight.GetValidPointInDistance(Me.Object, 5));

    /// <summary>
    /// Opens the skill function, puts the first skill on the normal key and the last on Skill_1,
    /// and only then delivers the learned list at level 1. Skills in between get no key here.
    /// </summary>
    private static void Learn(params int[] skills)
    {
        GameApp.Account.SelectPlayer =
            GameApp.Account.UpdatePlayerAttribute(new PlayerAttribute { id = Me.ID, functionValue = { Player.FirstSkillFunction } });
        Me.HotKey_[HotKetType.SkillNorml] = skills[0];
        Me.HotKey_[HotKetType.Skill_1] = skills[^1];
        var list = new ResLearnedSkillMessage();
        list.skillList.AddRange(skills.Select(id => new SkillInfo { skillID = id, skillLv = 1 }));
        GameObjectManager.Instance.OnSetSkillInfo(list);
    }
}
