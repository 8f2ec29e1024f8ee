/*
 * Hands server messages straight to the message manager and checks what the dungeon tracker and
 * the windows around it make of them. Most tests enter through Arrive; those that depend on a
 * run's start time send their own ResInstanceInfoMessage. Further change messages and Seconds then
 * move the run on, and labels and visibility are read by path. Inspiration counts and
 * DelegateManager callbacks are static, so a test that relies on them sets them before it acts.
 */
using com.proto;

namespace Kel.Tests;

public sealed class DungeonTrackerTests : DungeonWindowTest
{
    private static UIDungeonLeft Tracker => UIQuestTrackNew.Instance!.uiDungeon!;

    /// <summary>
    /// Arrive sends the same stars and end times for each row, so the differences come from the
    /// type alone: TEAM gets a clock but no stars from a message that carries both.
    /// </summary>
    [Theory]
    [InlineData(DungeonType.EQUIP, true, true, true)]
    [InlineData(DungeonType.TEAM, true, false, true)]
    [InlineData(DungeonType.NEWROLE, true, false, false)]
    [InlineData(DungeonType.PARTY, false, false, false)]
    [InlineData(DungeonType.DFZC, false, false, false)]
    [InlineData(DungeonType.TianYiBattle, false, false, false)]
    public void Each_kind_has_its_bars(DungeonType type, bool tracker, bool stars, bool time)
    {
        Arrive(type);
        Assert.Equal((tracker, stars, time), (Shows(Tracker, "content"), Shows(Tracker, "ProgressBar"), Shows(Tracker, "ProgressTime")));
    }

    [Fact]
    public void The_clock_stars_and_drops_follow_the_server_and_the_clock_ends_by_itself()
    {
        // 65,500 ms is 1 minute 5.5 seconds, and the label drops the half second. Drops are
        // written as goods id, colon, count.
        Arrive(DungeonType.EQUIP, left: 65_500, record: Objective(drops: ["1103001:5", "1400001:1"]));
        Assert.True(Shows(Tracker, "ProgressBar/StarList/star3/star")
            && Shows(Tracker, "AwardeItemList/ScrollView/Grid/AwardItem_1400001"));
        Assert.Equal(
            ("副本", "剩余 01:05"), (TextOf(Tracker, "content/Name"), TextOf(Tracker, "ProgressTime/Lb_Remaining")));

        // The unreadable count must empty the drop list, not leave the two earlier drops standing.
        // Of the 65.5 s, 60 are taken off by lessChallengeTime and 2.1 pass, so 3.4 s remain and
        // read 00:03, while the time used still counts from arrival and reads 00:02.
        Hub.ResInstanceInfoChangeMessage(new() { taskRecord = Objective(drops: "1103001:many"), star = 1, lessChallengeTime = 60_000 });
        Seconds(2.1f);
        Assert.False(Shows(Tracker, "ProgressBar/StarList/star2/star") || Shows(Tracker, "AwardeItemList"));
        Assert.Equal(("已用 00:02", "剩余 00:03"), (TextOf(Tracker, "ProgressTime/Lb_Runing"), TextOf(Tracker, "ProgressTime/Lb_Remaining")));

        // No message is sent here: the last 3.4 s run out and the label has to empty itself.
        Seconds(5);
        Assert.Equal("", TextOf(Tracker, "ProgressTime/Lb_Remaining"));
    }

    [Fact]
    public void A_stage_that_ends_during_a_roll_asks_once_when_that_roll_is_over()
    {
        Arrive(DungeonType.TEAM, record: Objective());
        Opened<Window>(UI_ID_ENUM.UI_Roll);
        Ui.ShowRollUI();
        // The end of the stage is reported twice while the roll is open. Neither report may send a
        // request yet, and the repeat must not queue a second one.
        for (int i = 0; i < 2; i++) Hub.ResInstanceInfoChangeMessage(new() { taskRecord = Objective(), process = 7 });
        Assert.Empty(Sent<ReqNextStageMessage>());

        // The first of these releases the waiting request; the second must find nothing left to
        // send.
        for (int i = 0; i < 2; i++) GameObjectManager.Instance.ResRollOverMessage(new() { rollOver = true });
        Assert.Equal((Instance, 3), Assert.Single(Sent<ReqNextStageMessage>().Select(request => (request.id, request.instanceType))));
    }

    [Fact]
    public void A_roll_of_the_last_map_whose_end_never_came_holds_up_no_stage()
    {
        Opened<Window>(UI_ID_ENUM.UI_Roll);
        // Clearing the scene's windows has to forget the open roll as well. Otherwise the stage
        // below would wait for a roll-over message that belongs to the map just left.
        Ui.ClearCurSceneUI();

        Arrive(DungeonType.TEAM, record: Objective());
        Hub.ResInstanceInfoChangeMessage(new() { taskRecord = Objective(), process = 7 });
        Assert.Single(Sent<ReqNextStageMessage>());
    }

    [Fact]
    public void The_kill_counter_subtracts_the_deaths_that_it_has_seen()
    {
        Arrive(DungeonType.MATERIAL, 3031, record: Objective(done: 5, needed: 20));
        for (int i = 0; i < 3; i++) Main.AddDungeonDeadAmount();

        // 20 needed less 5 done gives 15, and 5 done less the 3 deaths counted here gives 2. The
        // brackets belong to the colour tags around the number, so 12 or 20 cannot pass for 2.
        Assert.Contains("]15[", TextOf(Tracker, "tips/label0"));
        Assert.Contains("]2[", TextOf(Tracker, "tips/label1"));
        Assert.False(Shows(Tracker, "content/number") || Shows(Tracker, "Grid/inspireBtn"));
    }

    [Theory]
    [InlineData(Instance, true)]
    [InlineData(0, false)]
    public void The_rune_tower_starts_the_fight_only_for_a_player_who_is_still_there(long instance, bool fights)
    {
        Global.Instance.enableskillbutton = true;
        Arrive(DungeonType.RunTower);
        // This must follow Arrive, which sets the id to Instance itself. With 0 the player has
        // left during the delay before the fight, so the id has to be looked at when the delay
        // ends.
        SceneManager.Instance.msgScene.instanceID = instance;
        Seconds(5.2f);
        Assert.Equal(fights, Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFight));
    }

    [Theory]
    [InlineData(DungeonType.TEAM, false)]
    [InlineData(DungeonType.BATTLE, true)]
    public void Whoever_has_taken_the_fight_over_keeps_it_after_a_reconnect_if_a_button_gives_it_back(DungeonType type, bool beginsAgain)
    {
        // Plays one arrival in the order of a reconnect, map first and dungeon message second. The
        // start time stays 1, so the second call continues the same run. Either automatic task
        // counts, since the type decides which one is started.
        bool FightsAfterArriving()
        {
            Tracker.OnMapLoaded(isInstance: true);
            Hub.ResInstanceInfoMessage(new()
            {
                modelID = 1011,
                type = (int)type,
                startTime = 1,
                endTime = GameApp.ServerTime + 300_000,
                taskRecord = Objective(),
            });
            Seconds(3.2f);
            return Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFight) || Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory);
        }

        Global.Instance.enableskillbutton = true;
        SceneManager.Instance.msgScene.instanceID = Instance;
        // The first arrival must start a task; without that, finding none after the second would
        // prove nothing.
        Assert.True(FightsAfterArriving());
        // Steering by hand is what takes the fight over. It has to happen between the two
        // arrivals, so that the second one meets a player who has already stopped the automatic
        // task.
        Me.AiTaskContainer.OnUserControlMove();
        Assert.Equal(beginsAgain, FightsAfterArriving());
    }

    [Theory]
    [InlineData(DungeonType.TianTiJJC, true)]
    [InlineData(DungeonType.DFZC, false)]
    public void A_battle_takes_the_buttons_away_and_may_show_its_score(DungeonType type, bool score)
    {
        Arrive(type, left: 9000);
        UITopRight corner = Main.uiTopRight!;
        // The end time is compared exactly, which works because no game time passes between Arrive
        // and this line.
        Assert.Equal(
            (false, score, GameApp.ServerTime + 9000),
            (Shows(corner, "topRight"), Shows(corner, "BattleScorePanel"), corner.BattleEndTime));
    }

    [Fact]
    public void A_match_that_another_cancels_says_so_and_frees_the_button()
    {
        List<int> states = [];
        // The recorder takes the place of the real button callback, so the list shows the states
        // in the order they were asked for: 3 for the message with state set, 1 for the one
        // without. Only one of the two may raise a toast.
        DelegateManager.SetMatchBattleBtnState = (state, _) => states.Add(state);
        Hub.ResBattleGroundMappingHintMessage(new() { state = true, cancelType = 1 });
        Hub.ResBattleGroundMappingHintMessage(new() { cancelType = 1 });
        Assert.Equal([3, 1], states);
        Assert.Contains("匹配已取消", Assert.Single(Toasts));
    }

    [Fact]
    public void A_found_match_is_stored_before_anybody_hears_of_it_and_a_score_names_both_fighters()
    {
        List<string> heard = [];
        // The handler reads the id from the manager and not from the message, so "match 8" can
        // only be heard if the manager stored it before calling out.
        DelegateManager.OnResBattleGroundMappingMessage = _ => heard.Add($"match {BattleGroundManager.Instance.BattleGroundId}");
        DelegateManager.SetBattleMatchingEnable = matching => heard.Add($"matching {matching}");
        DelegateManager.OnResBattleGroundIntegralHintMessage = _ => heard.Add("score");
        DelegateManager.ShowBattleReportInfo = (attacker, defender) => heard.Add($"{attacker} beat {defender}");

        Hub.ResBattleGroundMappingMessage(new() { battleGroundId = 8 });
        Hub.ResBattleGroundIntegralHintMessage(new() { attackerId = 1, defenderId = 2 });
        Assert.Equal(["match 8", "matching False", "score", "1 beat 2"], heard);
    }

    [Fact]
    public void A_floor_is_announced_once()
    {
        Arrive(DungeonType.LOCKDEMONTOWER);
        // A count of 2 is announced as the third floor: the label shows the count plus one.
        Hub.ResInstanceInfoChangeMessage(new() { count = 2 });
        Assert.Equal("第3层", TextOf(Opened<UILayerShow>(UI_ID_ENUM.UI_LayerShow), "layer"));

        // The announcement closes by itself within this time. The same count sent again must then
        // leave it closed, which shows that the floor is remembered and not just the open window.
        Seconds(3.1f);
        Hub.ResInstanceInfoChangeMessage(new() { count = 2 });
        Assert.False(IsOpen(UI_ID_ENUM.UI_LayerShow));

        // The next climb may begin where this one has ended.
        SceneManager.Instance.MapOnlyId++;
        Hub.ResInstanceInfoChangeMessage(new() { count = 2 });
        Assert.True(IsOpen(UI_ID_ENUM.UI_LayerShow));
    }

    [Fact]
    public void Only_one_price_of_inspiration_is_ticked_and_after_five_for_money_it_is_the_second()
    {
        UIDungeonLeft.expInspireNum = UIDungeonLeft.expCoinInspireNum = 0;
        var window = Open<UIExpInspire>(UI_ID_ENUM.UIExpInspire);
        Click(window, "Content/CostType2");
        Click(window, "Content/CostType1");
        Click(window, "Btn_Ok");
        // Five inspirations already bought for money must move the tick to the other price before
        // the next click on the button.
        window.SetInfo(10, 5);
        Seconds(2);
        Click(window, "Btn_Ok");

        // These are the costType values of the requests, not the numbers in the control names:
        // CostType1 was ticked last before the first confirmation, and that request carries 2.
        Assert.Equal([2, 1], Sent<ReqInstanceInspireMessage>().Select(request => request.costType));
        Assert.False(IsOpen(UI_ID_ENUM.UIExpInspire));
    }

    [Fact]
    public void The_count_of_inspirations_outlasts_a_reconnect_but_not_the_run()
    {
        // Plants a count of 3 before each message and returns what the message has made of it.
        int CountAfterEntering(long start, float bonus = 0)
        {
            UIDungeonLeft.expInspireNum = 3;
            Hub.ResInstanceInfoMessage(new() { modelID = 3011, type = (int)DungeonType.MATERIAL, startTime = start, value2 = bonus });
            return UIDungeonLeft.expInspireNum;
        }

        // The calls run from left to right and build on each other. Start 1 is new and clears the
        // count; the same start keeps the 3; a bonus of 0.4 overrides it with 4, one for each
        // tenth; start 2 is another run and clears it again.
        Assert.Equal([0, 3, 4, 0], [CountAfterEntering(1), CountAfterEntering(1), CountAfterEntering(1, bonus: 0.4f), CountAfterEntering(2)]);
    }

    [Fact]
    public void After_a_reconnect_the_run_goes_on_and_does_not_begin_again()
    {
        List<long> starts = [];
        DelegateManager.SetBattleStartTime = starts.Add;
        long end = GameApp.ServerTime + 300_000;

        void Enter(long start) => Hub.ResInstanceInfoMessage(
            new() { modelID = 3011, type = (int)DungeonType.MATERIAL, startTime = start, challengeEndTime = end });

        // The first time, too, it may be a game that was started anew in the middle of the run.
        long start = GameApp.ServerTime - 20_000;
        Enter(start);
        Tracker.SetTotalExp(30);
        Seconds(12);
        Tracker.OnMapLoaded(isInstance: true);
        Enter(start);
        Assert.Equal(("已用 00:32", 30ul), (TextOf(Tracker, "ProgressTime/Lb_Runing"), Tracker.TotalExpNum));
        // Twelve seconds lie between the two entries, so equal values show that the battle's start
        // is derived from the run's start and not from the moment of entering.
        Assert.Equal(starts[0], starts[1]);

        // A later start time marks a new run, and that alone must reset both the clock and the
        // experience gained.
        Enter(GameApp.ServerTime);
        Assert.Equal(("已用 00:00", 0ul), (TextOf(Tracker, "ProgressTime/Lb_Runing"), Tracker.TotalExpNum));
        Assert.True(starts[2] > starts[0]);
    }

    [Fact]
    public void A_reconnect_does_not_fill_the_bar_of_the_stars_again()
    {
        // Fixed once, outside the loop, so that both entries speak of the same deadline.
        long starEnd = GameApp.ServerTime + 20_000;
        for (int entries = 0; entries < 2; entries++)
        {
            Tracker.OnMapLoaded(isInstance: true);
            Hub.ResInstanceInfoMessage(new()
            {
                modelID = 1011,
                type = (int)DungeonType.EQUIP,
                startTime = 1,
                challengeEndTime = starEnd + 60_000,
                star = 3,
                starEndTime = starEnd,
            });
            Seconds(5);
        }

        // Two stays of 5 s leave 10 of the 20 s, a bar at 0.5. If the reconnect took the 15 s then
        // left as the full bar, it would stand at 10/15, about 0.67, and fall outside the range.
        Assert.InRange(Tracker.Find<Slider>("ProgressBar").Value, 0.4f, 0.6f);
    }

    [Fact]
    public void What_a_new_level_has_taken_counts_as_gained()
    {
        Player.MainPlayer.SetExp(60);
        Arrive(DungeonType.MATERIAL, model: 3011);
        // The experience goes from 60 to 90 and then to 20, which is lower because a level was
        // completed. Both messages add 30, so the total is 60; subtracting the old value from the
        // new would turn the second gain into a loss of 70.
        foreach (long exp in (long[])[90, 20])
        {
            GameObjectManager.Instance.OnMsgPlayerAddExp(new() { currentExp = exp, addExps = { new playerAddExp { reason = 1050030, addExp = 30 } } });
        }

        Assert.Equal(60ul, Tracker.TotalExpNum);
    }

    [Fact]
    public void Incense_that_has_burnt_down_adds_nothing()
    {
        Arrive(DungeonType.MATERIAL, model: 3011);
        Hub.ResInstanceInfoChangeMessage(new() { taskRecord = Objective(), value1 = 0.5f });
        string burning = TextOf(Tracker, "tips/label3");
        // value1 is left at its default of 0 here, which is how burnt-down incense arrives.
        Hub.ResInstanceInfoChangeMessage(new() { taskRecord = Objective() });
        Assert.Equal(burning.Replace("50%", "0%"), TextOf(Tracker, "tips/label3"));
        // Without this check a label that never named a percentage would pass the comparison
        // above, since Replace would change nothing.
        Assert.Contains("50%", burning);
    }

    [Fact]
    public void The_activity_strip_stays_hidden_when_it_opens_inside()
    {
        // Arriving comes first: the strip has to find out on opening that the player is inside, as
        // no arrival message follows to hide it.
        Arrive(DungeonType.EQUIP);
        Assert.False(Shows(Open<UIActivityTips>(UI_ID_ENUM.UI_ActivityNewTip), "Grid"));
    }

    [Fact]
    public void The_weddings_page_describes_its_goods_and_leaves_out_what_is_neither_held_nor_sold()
    {
        // The table is replaced by this one row with three offers, of which only the first may get
        // a visible cell. The second has 0 in its second field, and its missing fields come from
        // the offer before it.
        CommonTest.UseTable<GlobalConfigTemplate>(
            "name,value", "QuickYanhuaUse,\"1486001:22501:1101001:8,1486002:0,77:1\"");
        Ui.OpenWindow(UI_ID_ENUM.UI_Efficient, EfficientType.MARRAYINGLOCAL);
        var window = Opened<UIEfficient>(UI_ID_ENUM.UI_Efficient);

        SceneObject row = Assert.Single(window.Find("content/Panel/Grid").Children, cell => cell.IsShown);
        Assert.Equal(
            LanguageTemplateData.GetString(GoodsTemplateData.GetTemplate(1486001)!.q_describe), row.Find("desc")!.Get<Label>()!.Text);
        Assert.Contains("烟花", TextOf(window, "content/tips"));
    }

    /// <summary>
    /// "5:x" has an unreadable second field, which becomes 0, and takes 3 and 4 from its
    /// predecessor. "9" has no second field and is dropped. "1:7:8" replaces the first offer for
    /// key 1; its lone third field is not used, so 3 and 4 are inherited again.
    /// </summary>
    [Fact]
    public void An_offer_takes_what_it_lacks_from_the_one_before() => Assert.Equal(
        [new UIEfficient.Offer(1, 7, 3, 4), new UIEfficient.Offer(5, 0, 3, 4)],
        UIEfficient.ReadOffers("1:2:3:4,5:x,9,1:7:8").Values);
}
