/*
 * Plays a client against a local server and checks who has the hero in hand after something
 * happens: a quest, a dungeon, the automatic fight, a walk, or nobody. Tests call StartAt first,
 * then Prepare, which sets level, place and quests and ends by pursuing one of them. Many then
 * break that lead with a step by hand, a window or a fall, cause news through BringAbout or a
 * server command, and read Leader or LeadingQuest. Seconds lets a fixed time pass where nothing
 * may happen, while RunUntil waits for what must happen within a limit.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>Nothing that happens takes the hero out of the player's hands but the next step of the quest that he follows.</summary>
public sealed class WhoLeadsTests : PlayerTest
{
    private const int Dungeon = 1011;
    private const int FirstRound = 3002000;
    private const int Errand = 2001001;
    private const int Herbs = 1001007;
    private const int TalkToHermit = 1001009;
    private const int Hermit = 60160;
    private const int Tempering = 1001011;
    private const int FromLevel33 = 1001035;
    private const int Lesson = 11002001;
    private const int InWindow = 8002002;
    /// <summary>
    /// DoLastErrand marks this quest as finished together with 4009000 and 4009001, the two numbers
    /// before LastErrand, so that the guild's last errand comes up.
    /// </summary>
    private const int BeforeErrands = 1001025;
    private const int LastErrand = 4009002;
    private const int GuildHall = 650;
    private const int Hollow = 640;
    private const int Clam = 64050;
    private const int Tortoise = 60150;
    private const int Chart = 1490001;
    /// <summary>
    /// Prepare teleports to X and Z of this place again, so tests that begin on another map have to
    /// go back there after it.
    /// </summary>
    private static readonly Vector3 Start = new(192, 0, 22);

    /// <summary>
    /// Prepare takes one of these to set the stage and BringAbout takes one to cause it. The two
    /// may differ: the test in the guild's hall prepares RingClaimed and brings about HandedIn,
    /// which works because Prepare gives the hermit's quest for both.
    /// </summary>
    public enum Happens
    {
        AnotherQuestCounts,
        HandedIn,
        GivenUp,
        LessonClaimed,
        RingClaimed,
        LevelReached,
    }

    private static QuestManager Store => QuestManager.Instance;

    /// <summary>
    /// The hero as the server holds him, whereas Store is the client's view. Writing here changes
    /// the server's lists directly, so tests let some time pass or connect again before they judge
    /// the client.
    /// </summary>
    private LocalServer.Character Character => Server.Players[0].Character;

    /// <summary>
    /// The order of the cases decides. A story task with a current quest wins over fight and walk,
    /// so a hero who fights or walks for his quest reads as "quest" and not as "fight" or "walk". A
    /// story task without a current quest falls through to the next cases.
    /// </summary>
    private static string Leader => Me.AiTaskContainer switch
    {
        _ when Me.AiTaskContainer.GetTask<TaskStory>(AITaskType.AutoStory)?.CurQuest is { } quest =>
            quest.Kind == TaskType.INSTANCE ? "dungeon" : "quest",
        var tasks when tasks.ContainsAiTask(AITaskType.AutoFight) => "fight",
        var tasks when tasks.ContainsAiTask(AITaskType.AutoFindPath) => "walk",
        _ => "nobody",
    };

    /// <summary>
    /// The five words are the leaders expected for the five hands in their order: nobody, hand,
    /// fight, walk, dungeon. In "quest quest quest walk dungeon" the quest therefore takes over
    /// from an idle hero, a step by hand and an automatic fight, but not from a walk or a dungeon.
    /// </summary>
    [Theory]
    [InlineData(Happens.AnotherQuestCounts, "nobody nobody fight walk dungeon")]
    [InlineData(Happens.GivenUp, "nobody nobody fight walk dungeon")]
    [InlineData(Happens.LessonClaimed, "nobody nobody fight walk dungeon")]
    [InlineData(Happens.HandedIn, "quest quest quest walk dungeon")]
    [InlineData(Happens.RingClaimed, "quest quest quest walk dungeon")]
    [InlineData(Happens.LevelReached, "quest quest quest walk dungeon")]
    public void Three_seconds_later_the_hero_is_led_by(Happens what, string leaders)
    {
        StartAt(Heath, Start.X, Start.Z);
        (string Name, Action Begin)[] hands =
        [
            ("nobody", Me.AiTaskContainer.StopAllAI),
            ("hand", () => Robot.Play("key S 0.3")),
            ("fight", static () => Me.SetAutoFight(AutoState.Fight)),
            ("walk", static () => Me.RunToUI(new Vector3(192, 0, 150))),
            ("dungeon", EnterDungeon),
        ];
        var found = new List<string>();
        // One hero goes through all five rounds, so Prepare has to set him up afresh in each. The
        // walk's goal lies 128 units from Start, far enough that he is still walking when Leader
        // is read.
        foreach ((string name, Action begin) in hands)
        {
            Prepare(what);
            begin();
            Seconds(0.5f);
            BringAbout(what);
            Seconds(3);
            found.Add(Leader);

            // Whoever was not free then is led on as soon as he is.
            if (name == "walk" && leaders.StartsWith("quest", StringComparison.Ordinal)) RunUntil(static () => Leader == "quest", seconds: 40);
        }

        // Compared only after the last round, so that a failure shows the whole row and not just
        // its first wrong word.
        Assert.Equal(leaders, string.Join(' ', found));
        if (!leaders.StartsWith("quest", StringComparison.Ordinal)) return;

        // The last round left him in the dungeon. Once he is out of it, the quest that had to wait
        // there must take over.
        Server.Execute($"teleport {Heath}");
        WaitForMap(Heath);
        RunUntil(static () => Leader == "quest", seconds: 10);
    }

    [Theory]
    [InlineData("on a ring from a dungeon")]
    [InlineData("on a finished ring")]
    [InlineData("on a chapter's quest that is done in a window")]
    public void A_click_that_leads_nowhere_leaves_the_player_with_the_quest_that_he_follows(string click)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        // The chapter's quest is built from its template and isn't taken from Store, while the
        // other two clicks use the daily quest that the hero holds.
        Quest clicked = click.StartsWith("on a chapter", StringComparison.Ordinal)
            ? new Quest(ChapterManager.Instance.AllChapterTaskDic[InWindow])
            : Store.DailyQuest!;
        // The ring is finished, or the dungeon entered, before the click, because it is that state
        // which makes the click lead nowhere.
        if (click == "on a finished ring") FinishRing();
        else if (click == "on a ring from a dungeon") EnterDungeon();
        Robot.Play("key S 0.3");
        Store.Pursue(clicked);
        Seconds(0.5f);
        UIManager.Instance.ClearTheWay();
        BringAbout(Happens.HandedIn);
        // Brings the hero out of the dungeon in the case that entered it. In the other two it only
        // sets him down on the same map again.
        Server.Execute($"teleport {Heath}");
        WaitForMap(Heath);
        // Leader would say "quest" for the clicked ring as well, so the kind is checked to prove
        // that the main quest leads.
        RunUntil(static () => Me.AiTaskContainer.LeadingQuest is { Kind: TaskType.MASTER }, seconds: 10);
    }

    [Fact]
    public void Nothing_says_that_the_hero_is_on_his_way_while_he_rests()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Robot.Play("key S 0.3");
        BringAbout(Happens.HandedIn);
        // The quest takes the lead first and IsOnHook follows later. Checking the flag right at
        // the change catches a hero who is announced as under way while he still rests.
        RunUntil(static () => Leader == "quest", seconds: 5);
        Assert.False(Me.IsOnHook);
        RunUntil(static () => Me.IsOnHook, seconds: 4);
    }

    [Fact]
    public void The_next_ring_leads_on_also_after_a_click_on_the_main_quest_that_waits_for_a_level()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.LevelReached);
        Store.Pursue(Store.DailyQuest!);
        // Prepare left him at level 32, so this quest can't go on yet. The click on it must not
        // keep the ring pursued just before from showing its panel.
        Store.Pursue(Store.GetQuestByModelID(FromLevel33)!);
        FinishRing();
        RunUntil(static () => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask), seconds: 5);
    }

    [Fact]
    public void The_awaited_level_leads_on_also_whoever_has_left_a_finished_ring_unclaimed()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.LevelReached);
        Store.Pursue(Store.DailyQuest!);
        // The ring has to be pursued before this, since the helper waits for the panel to open by
        // itself.
        LeaveRingUnclaimed();
        Store.Pursue(Store.GetQuestByModelID(FromLevel33)!);
        BringAbout(Happens.LevelReached);
        RunUntil(static () => Me.AiTaskContainer.LeadingQuest is { Kind: TaskType.MASTER }, seconds: 5);
    }

    [Fact]
    public void A_quest_that_was_clicked_in_the_guilds_hall_leads_on_also_after_a_step_by_hand()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.RingClaimed);
        Server.Execute("guild 灯火");
        ClansmanManager.Instance.ReqEnterClansmanStation();
        WaitForMap(GuildHall);
        // The click alone must bring him out of the hall, as the wait for Heath shows. The step by
        // hand then breaks the lead, and handing in has to restore it.
        Store.Pursue(Store.GetQuestByModelID(TalkToHermit)!);
        WaitForMap(Heath);
        Robot.Play("key S 0.3");
        BringAbout(Happens.HandedIn);
        RunUntil(static () => Me.AiTaskContainer.LeadingQuest is { Kind: TaskType.MASTER }, seconds: 5);
    }

    [Fact]
    public void Whoever_takes_the_shoe_to_another_quest_goes_on_with_that_one()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Server.Execute($"give {TeleportShoe.flyGoodID} 1");
        // Kept in a variable so that the quest clicked here is compared with the one that leads
        // after the flight, even if Store has changed by then.
        Quest ring = Store.DailyQuest!;
        Robot.Play($"click Item_QuestTrack_{ring.modelID}/Btn_FlyShoe", "click UIMessageTip/*/btn_ok");
        Seconds(8);
        // Three things have to agree: the ring leads, he is on its map, and he stands within
        // SELECTDIS of its destination, measured without height.
        Assert.Equal((ring, ring.targetMapID), (Me.AiTaskContainer.LeadingQuest, Me.MapModelID));
        Assert.InRange(Me.Position.DistanceXZ(ring.destination), 0, UIManager.SELECTDIS);
    }

    [Fact]
    public void Whoever_is_refused_the_shoe_sets_out_without_it()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Seconds(3);
        // No shoe was given to him, unlike in the test before, so the request is refused and he
        // has to reach the ring's map by himself.
        MsgManager.Instance.SendTransmitMessage(Store.DailyQuest!);
        WaitForMap(Ridge);
    }

    [Fact]
    public void The_button_says_stop_only_while_a_press_stops_the_fight()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.GivenUp);
        // He is already casting for his quest here, and yet Leader must say "quest" and the button
        // must not offer to stop.
        RunUntil(static () => Me.IsCasting, seconds: 40);
        Robot.Play("unlock 226");
        // Each click makes the state that the next turn expects: from "quest" it starts the
        // automatic fight, from "fight" it stops it and leaves "nobody". The label has to read 停止
        // only in the middle turn.
        foreach ((string leader, string label) in new[] { ("quest", "自动"), ("fight", "停止"), ("nobody", "自动") })
        {
            Assert.Equal(leader, Leader);
            Robot.Play($"expect text Btn_AutoFight/Label {label}", "click Btn_AutoFight");
            Seconds(0.5f);
        }
    }

    [Theory]
    [InlineData("after a price that he wouldn't pay")]
    [InlineData("before he has claimed it")]
    public void A_finished_ring_doesnt_show_itself_again_to_whoever_has_closed_it(string closed)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.RingClaimed);
        Server.Execute("vip 1");
        bool isBeforeClaim = closed.StartsWith("before", StringComparison.Ordinal);
        Server.Execute($"give {(isBeforeClaim ? GoodsId.BoundGem : GoodsId.Gem)} 100");
        // With gems the ring is already finished and its panel closed once before the purchase is
        // tried, and the window that is closed below is the one about the price. With bound gems
        // the purchase itself finishes the ring, and its own panel is closed.
        if (!isBeforeClaim) LeaveRingUnclaimed();
        Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
        UIEveryDayTask.Instance!._OnClick("vipComplete", null);
        Seconds(1);
        UIManager.Instance.CloseWindow(isBeforeClaim ? UI_ID_ENUM.UI_everyDayTask : UI_ID_ENUM.UIReplaceMoneyTips);
        // Hands in the hermit's quest. This is news that could set the hero going again and bring
        // the closed panel back.
        Server.Execute("objective 0 60160");

        // Nor does it claim itself behind his back.
        Seconds(11);
        // The ring must still be there and complete. Had it been claimed, a new one would have
        // taken its place.
        Assert.True(Store.DailyQuest!.isComplete);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask));
    }

    [Fact]
    public void Whoever_gives_up_the_quest_that_he_is_on_the_way_to_stands_still()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.GivenUp);
        // Without this, a hero who had never set out would pass the test as well.
        Assert.True(Me.IsUnderWay);
        BringAbout(Happens.GivenUp);
        Seconds(1);
        // The client's position has to equal the server's, so that he has stopped for both and not
        // only on his own screen.
        Assert.Equal((false, Me.Position), (Me.IsUnderWay, PlaceOnServer));
    }

    [Fact]
    public void A_quest_leads_on_past_a_jump_point_as_soon_as_its_question_is_answered()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Server.Execute($"teleport {Heath} 272 52");
        Seconds(0.5f);
        Store.Pursue(Store.GetQuestByModelID(TalkToHermit)!);
        // The question at the jump point holds the quest up. Four seconds later nobody may lead
        // him and he may not move, until Escape answers it.
        RunUntil(static () => WindowMessageTips.Instance!.Current is not null, seconds: 10);
        Seconds(4);
        Assert.Equal(("nobody", false), (Leader, Me.IsUnderWay));

        Robot.Play("key Escape");
        RunUntil(static () => Me.IsUnderWay, seconds: 10);
        Assert.Equal("quest", Leader);
    }

    [Fact]
    public void Whoever_reads_a_window_after_a_dungeon_isnt_led_on_from_it()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        EnterDungeon();
        Server.Execute($"teleport {Heath}");
        WaitForMap(Heath);
        // The window opens after he is back on the heath and before the news comes, so the news
        // finds him reading.
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMail);
        BringAbout(Happens.HandedIn);
        Seconds(5);
        Assert.Equal(("nobody", false), (Leader, Me.IsUnderWay));
    }

    [Fact]
    public void Whoever_falls_in_a_dungeon_is_led_on_there_and_afterwards_by_the_quest_that_led_him_before()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        EnterDungeon();
        RunUntil(static () => Me.IsCasting, seconds: 20);
        Server.Execute("die");
        RunUntil(static () => !Me.IsAlive, seconds: 2);
        // The test sends no request to revive, so he has to rise by himself and be led by the
        // dungeon again before it sends him out.
        RunUntil(static () => Me.IsAlive && Leader == "dungeon", seconds: 15);

        Server.Execute($"teleport {Heath}");
        WaitForMap(Heath);
        RunUntil(static () => Leader == "quest", seconds: 10);
    }

    [Theory]
    [InlineData("where he lies", "quest")]
    [InlineData("at the safe point", "quest")]
    [InlineData("at the safe point after a step by hand", "nobody")]
    [InlineData("by connecting again", "quest")]
    [InlineData("in town", "nobody")]
    [InlineData("when the time is up", "nobody")]
    public void Whoever_falls_and_rises_is_led_by_what_led_him_before(string rises, string leader)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        if (rises.EndsWith("by hand", StringComparison.Ordinal)) Robot.Play("key S 0.3");
        Server.Execute("give 1260001 1");
        Server.Execute("die");
        Seconds(1);
        // Nothing may lead him while he lies there, whichever way he rises afterwards.
        Assert.Equal("nobody", Leader);

        // Connecting again replaces the request, and when the time is up nothing is sent at all.
        // Otherwise the request is PaidRevive for "where he lies", 2 for "in town" and 1 for the
        // rest, so "at the safe point after a step by hand" also sends 1.
        if (rises == "by connecting again") Server.Execute("drop");
        else if (rises != "when the time is up")
            DeathManager.Instance.OnReqReviveMessage(rises switch { "where he lies" => DeathManager.PaidRevive, "in town" => 2, _ => 1 });
        // The limit has to be long enough for the case that waits until the time is up.
        RunUntil(static () => Me.IsAlive, seconds: 40);
        Seconds(5);
        Assert.Equal(leader, Leader);
    }

    /// <summary>
    /// The number is the map on which he has to arrive, and 0 means that none is awaited because
    /// the chart may point anywhere. The optional last word tells Visit where he is when he sets
    /// out.
    /// </summary>
    [Theory]
    [InlineData("a place on the map", Heath)]
    [InlineData("a place in the chat", Ridge)]
    [InlineData("a treasure chart", 0)]
    [InlineData("the calendar", Heath)]
    [InlineData("the world map", Ridge)]
    [InlineData("a hunting ground", Ridge)]
    [InlineData("a hunting ground", Ridge, "guild")]
    [InlineData("a wild boss", Heath)]
    [InlineData("a wild boss", Heath, "boss")]
    [InlineData("town", Town)]
    [InlineData("town after a fall", Town)]
    public void Whoever_sends_himself_somewhere_stays_there_until_his_quest_has_something_new(string goal, int map, string from = "")
    {
        // A finished ring would show its panel there, claim itself, and ride off to the next.
        bool isOnRing = goal == "a wild boss";
        StartAt(Heath, Start.X, Start.Z);
        Prepare(isOnRing ? Happens.RingClaimed : Happens.HandedIn);
        Visit(from);
        // The step and the open window keep the news from leading him on, so he still belongs to
        // nobody when he chooses his goal.
        Robot.Play("key S 0.3");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMail);
        Seconds(0.5f);
        if (isOnRing) FinishRing();
        else BringAbout(Happens.HandedIn);
        Seconds(1);
        Assert.Equal("nobody", Leader);

        SetOutFor(goal);
        UIManager.Instance.ClearTheWay();
        Seconds(2);
        if (map != 0) WaitForMap(map);
        // His own order has to be over before the check. Only then does it show that the waiting
        // quest doesn't seize him on arrival.
        RunUntil(static () => !Me.AiTaskContainer.IsUnderOrders, seconds: 90);
        Seconds(2);
        Assert.Equal(("nobody", false), (Leader, UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask)));

        // Only now does the quest have something new: the ring is claimed, or the server gives him
        // the next quest. That ends his stay.
        if (isOnRing) BringAbout(Happens.RingClaimed);
        else Server.Execute($"quest {Tempering}");
        RunUntil(static () => Leader == "quest", seconds: 5);
    }

    [Theory]
    [InlineData("dungeon")]
    [InlineData("boss")]
    [InlineData("escort")]
    public void What_waits_for_an_instance_or_an_escort_leads_on_afterwards_also_whoever_has_sent_himself_about(string errand)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Visit(errand);
        BringAbout(Happens.HandedIn);
        Seconds(0.5f);
        // Three units are enough to count as an order of his own, and it is soon done.
        Me.RunToUI(Me.Position + new Vector3(0, 0, 3));
        RunUntil(static () => !Me.AiTaskContainer.IsUnderOrders, seconds: 5);
        Seconds(1);
        // Not compared with "nobody", since the dungeon may lead him itself while he is inside.
        Assert.NotEqual("quest", Leader);

        // Each errand has its own end: the escort's number goes back to 0, the boss's map is left
        // by request, and the dungeon by teleport.
        if (errand == "escort") Me.Attribute.husongtask = 0;
        else if (errand == "boss") MsgManager.Instance.SendTransmitMessage(TransmitType.OutOfMap);
        else Server.Execute($"teleport {Heath}");
        RunUntil(static () => Leader == "quest", seconds: 10);
    }

    [Theory]
    [InlineData("on the rings", "quest")]
    [InlineData("off the rings", "fight")]
    [InlineData("before claiming the first ring", "fight")]
    [InlineData("done with the guild's errands", "fight")]
    public void The_quests_of_a_new_day_lead_on_only_whoever_is_on_them(string evening, string leader)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.RingClaimed);
        // "on the rings" and "off the rings" spend the evening alike and claim the ring. They part
        // only below, where the second starts the automatic fight.
        if (evening.StartsWith("done", StringComparison.Ordinal)) DoLastErrand();
        else if (evening.StartsWith("before", StringComparison.Ordinal)) LeaveRingUnclaimed();
        else BringAbout(Happens.RingClaimed);
        Seconds(3);
        if (leader == "fight") Me.SetAutoFight(AutoState.Fight);

        Server.Execute("clock +1d");
        Seconds(5);
        Assert.Equal(leader, Leader);
        if (leader != "fight") return;

        // The new day's first ring asks for what is hunted at that level, so it is soon done. Its panel would claim it and lead him away.
        FinishRing();
        Seconds(3);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask));
    }

    [Fact]
    public void A_quest_that_vanished_during_an_outage_leads_nowhere()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.GivenUp);
        Assert.Equal("quest", Leader);

        // The errand is taken from the server's lists directly instead of being given up, so that
        // its loss falls into the outage and the client meets it only after connecting again.
        Character.Quests.RemoveAll(static quest => quest.Id == Errand);
        Character.FinishedQuests.UnionWith([Errand, Errand + 1, Errand + 2]);
        Server.Execute("drop");
        Seconds(6);
        // The count of 1 proves that the connection was really lost and made again. Otherwise
        // "nobody" would say nothing about the outage.
        Assert.Equal((1u, "nobody"), (MsgManager.Instance.reconnectCount, Leader));
    }

    [Theory]
    [InlineData("reads")]
    [InlineData("fights")]
    [InlineData("gathers")]
    public void Whoever_does_something_by_hand_is_led_on_only_afterwards(string what)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Robot.Play("key S 0.3");
        if (what == "reads") UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMail);
        Seconds(0.5f);
        if (what == "fights") Me.SetFightStatus(PersonBaseStatus.Fight);
        if (what == "gathers") Me.PlayBehaviour(10, BehaviourType.Gather, ActionID.GATHER);
        BringAbout(Happens.HandedIn);
        Seconds(3);
        Assert.Equal("nobody", Leader);

        // All three hindrances are cleared whichever was set, so the same lines end every case.
        Me.SetFightStatus(PersonBaseStatus.Nofight);
        Me.Idle();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMail);
        RunUntil(static () => Leader == "quest", seconds: 5);
    }

    [Fact]
    public void Whoever_talks_to_somebody_beside_him_before_he_is_led_on_isnt_carried_off()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Server.Execute($"teleport {Heath} 204 170");
        Seconds(1);
        // Ends the lead that Prepare began, so that he stands beside the hermit when the new quest
        // arrives.
        Me.AiTaskContainer.StopAllAI();
        Server.Execute($"quest {Herbs}");
        Character.Quests.Find(static quest => quest.Id == Herbs)!.State = QuestState.Doing;
        Server.Execute("objective 4 1270002");
        Seconds(1);
        Vector3 place = Me.Position;
        GameObjectManager.Instance.GetrMapObject<MonsterObject>(static npc => npc.Attribute.modelId == Hermit)!.OnClick();
        Seconds(1);
        // A second count is news for the quest while the talk is open. He must neither lose the
        // window nor move from the place noted before the click.
        Server.Execute("objective 4 1270002");
        Seconds(3);
        Assert.Equal((true, place), (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINPCTalk), Me.Position));

        UIManager.Instance.CloseWindow(UI_ID_ENUM.UINPCTalk);
        RunUntil(static () => Me.IsUnderWay, seconds: 5);
    }

    [Fact]
    public void The_page_of_escorts_and_the_end_of_one_wait_on_the_spot_for_whoever_writes()
    {
        const int escorts = 1026, escort = 9001001;
        StartAt(Town, 134, 106);
        Prepare(Happens.HandedIn);
        // Prepare has moved him to the heath, so he has to come back to town.
        Server.Execute($"teleport {Town} 134 106");
        WaitForMap(Town);
        Activities.TakePart(ActivityTemplateData.FindTemplate(escorts));
        BringAbout(Happens.HandedIn);
        ComesAfterTheLetter(UI_ID_ENUM.UI_Escort);

        // The escort is put straight into the client's store, with its end at the place where he
        // was set down in town.
        Store.ChangeTask(new()
        {
            addTaskInfos = new TaskInfo
            {
                modelID = escort,
                taskType = (int)TaskType.ESCORT,
                taskRecord = new TaskRecord { modelID = escort, targetMapID = Town, position = new Vector3(134, 0, 106).ToProtoVector3() },
            },
        });
        ComesAfterTheLetter(UI_ID_ENUM.UI_EscortConfirm);

        // Whoever only leaves the chat open has its caret, and doesn't write.
        QuestManager.DeliverEscort(Store.GetQuestByModelID(escort)!);
        Open<UIChatNew>(UI_ID_ENUM.UI_Chat_New);
        RunUntil(static () => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_EscortConfirm), seconds: 12);

        // Checks one window in both phases: he is on his way to it, a half-written letter stops
        // him and holds the window back, and closing the letter alone isn't yet the sign to go on.
        // After LeadOn the window has to open without a quest leading him.
        static void ComesAfterTheLetter(UI_ID_ENUM id)
        {
            Assert.True(Me.IsUnderWay);
            Open<UIMail>(UI_ID_ENUM.UIMail, "闻磬");
            RunUntil(static () => !Me.IsUnderWay);
            Seconds(1);
            Assert.False(UIManager.Instance.isActiveWindow(id));
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMail);

            // His quest has something new, but not before that.
            Store.LeadOn();
            RunUntil(() => UIManager.Instance.isActiveWindow(id));
            Assert.Equal("nobody", Leader);
            UIManager.Instance.CloseWindow(id);
        }
    }

    [Theory]
    [InlineData("好", true)]
    [InlineData("", false)]
    public void Only_who_has_sent_his_line_is_led_on_beside_the_open_chat(string line, bool isLed)
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.LevelReached);
        Store.Pursue(Store.DailyQuest!);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Chat_New);
        Robot.Play("unlock 121", "wait 0.5", "click UIChatNew/Table_channel/Item_Channel_0", "click UIChatNew/Panel_input/Sprite_input");
        // An empty line types nothing after the click into the field, so he counts as still
        // writing and the panel must stay away for the whole 15 seconds.
        if (line != "") Robot.Play($"type \"{line}\"", "key Enter");
        FinishRing();
        Seconds(15);
        Assert.Equal(isLed, UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask));
    }

    [Fact]
    public void A_guide_that_waits_behind_a_window_holds_nobody_up()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.HandedIn);
        Seconds(2);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMail);
        Robot.Play("guide 11");
        Seconds(1);
        // While the mail covers the guide, the hero walks on and nothing takes his attention. Once
        // the mail is closed the guide shows itself and he stops.
        Assert.Equal((true, false), (Me.IsUnderWay, Attention.IsTakenFrom(Urgency.Request)));

        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMail);
        Seconds(0.5f);
        Assert.Equal((false, true), (Me.IsUnderWay, WindowNoviceGuide.Instance!.Face.Object.IsShown));
    }

    [Fact]
    public void Whoever_is_led_through_a_fight_has_a_hand_free_for_an_invitation()
    {
        StartAt(Heath, Start.X, Start.Z);
        Prepare(Happens.GivenUp);
        // Waits for a real fight of the quest, since the point is that an invitation still shows
        // while FightStatus is Fight.
        RunUntil(static () => Me.IsCasting, seconds: 40);
        using HeadlessClient friend = HeadlessClient.InWorld(Server, "丙三");
        Server.Execute("@丙三 level 40");
        friend.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = Me.ID });
        Seconds(0.5f);
        Assert.Equal((PersonBaseStatus.Fight, true), (Me.FightStatus, WindowMessageTips.Instance!.Current is not null));
    }

    /// <summary>
    /// A word that it doesn't know, such as the empty one, takes him nowhere and costs only the
    /// second at the end.
    /// </summary>
    private void Visit(string whom)
    {
        if (whom == "dungeon") EnterDungeon();
        // Sets the escort on the client's attribute alone, which is why the test can end it by
        // writing 0.
        if (whom == "escort") Me.Attribute.husongtask = 9001001;
        if (whom == "boss")
        {
            new ReqGotoMessage { bossId = Clam }.Send();
            WaitForMap(Hollow);
        }

        if (whom == "guild")
        {
            Server.Execute("guild 灯火");
            ClansmanManager.Instance.ReqEnterClansmanStation();
            WaitForMap(GuildHall);
        }

        Seconds(1);
    }

    /// <summary>
    /// Returns in general as soon as he has set out, and the caller waits for his arrival. Only
    /// "town after a fall" waits here, because rising is itself the journey.
    /// </summary>
    private void SetOutFor(string goal)
    {
        switch (goal)
        {
            case "a place on the map":
                Me.RunToUI(new Vector3(192, 0, 150));
                break;
            case "a place in the chat":
                QuickLinks.UserQuickJump(70, new QuickLinkTarget(0, $"{Ridge}^200^70").ToJson());
                break;
            case "a treasure chart":
                Server.Execute($"give {Chart} 1");
                // The chart has to reach the client's bag before it can be found there.
                Seconds(0.5f);
                MsgManager.Instance.ReqUseGoodBackpack(Me.PackegGoods.Find(static item => item.goodindex == Chart)!, GoodUseType.Use);
                break;
            case "the calendar":
                Activities.TakePart(ActivityTemplateData.FindTemplate(1006));
                break;
            case "the world map":
                Open<UIWorldMap>(UI_ID_ENUM.UI_World_Map).OnReqTransmitMessage(Ridge);
                Robot.Play("click UIMessageTip/*/btn_ok");
                break;
            case "a hunting ground":
                Open<UIHangUp>(UI_ID_ENUM.UIHangUp);
                Robot.Play("click UIHangUp/*/Item_1/Btn_gogogo");
                break;
            case "a wild boss":
                Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 2, 0, Tortoise);
                Robot.Play("wait 2", "click UI_ActivityNew/*/gotoDirect");
                break;
            case "town":
                WaysOut.ReturnToTown();
                Robot.Play("click UIMessageTip/*/btn_ok");
                break;
            case "town after a fall":
                // He revives with 2, the same request that "in town" makes among the ways to rise.
                Server.Execute("die");
                Robot.Play("wait open UIDeath");
                DeathManager.Instance.OnReqReviveMessage(2);
                WaitForMap(Town);
                break;
        }
    }

    /// <summary>
    /// The order matters: level and finished quests come before the quest itself, and the quest has
    /// to have reached the client before it is looked up and pursued at the end. Level 32 is one
    /// short of what LevelReached brings about, and the other cases start at 40.
    /// </summary>
    private void Prepare(Happens what)
    {
        Character.FinishedQuests.Add(FirstRound);
        Server.Execute($"level {(what == Happens.LevelReached ? 32 : 40)}");
        Server.Execute($"teleport {Heath} {Start.X} {Start.Z}");
        Server.Execute($"quest {(what == Happens.LevelReached ? FromLevel33 : TalkToHermit)}");
        if (what == Happens.GivenUp)
        {
            // As if its giver had been asked. After it was given up it isn't listed.
            MsgManager.Instance.SendQuestNotGet(QuestAskType.QUEST_LIST);
            Seconds(0.5f);
            // The server holds the errand only after the list has been asked for, hence the half
            // second before it is looked up.
            HeldQuest errand = Character.Quests.Find(static quest => quest.Id == Errand)!;
            errand.State = QuestState.Doing;
            Server.Execute("objective 2 60102");
        }

        if (what == Happens.LessonClaimed)
        {
            Character.FinishedQuests.Remove(Lesson);
            Character.FinishedQuests.Add(1001020);
            // Replaces the level 40 set above.
            Server.Execute("level 41");
            Server.Execute("objective 26 0");
        }

        Seconds(1);
        // HandedIn, AnotherQuestCounts and LessonClaimed all follow the hermit's quest, so in the
        // last two the news comes from a quest that he isn't on.
        Store.Pursue(Store.GetQuestByModelID(what switch
        {
            Happens.GivenUp => Errand,
            Happens.RingClaimed => Store.DailyQuest!.modelID,
            Happens.LevelReached => FromLevel33,
            _ => TalkToHermit,
        })!);
        Seconds(0.5f);
    }

    private void BringAbout(Happens what)
    {
        switch (what)
        {
            case Happens.AnotherQuestCounts:
                // Adds a single count to the ring, where FinishRing adds 99.
                Server.Execute($"objective 2 {Store.DailyQuest!.Conditions[0].key}");
                break;
            case Happens.HandedIn:
                Server.Execute("objective 0 60160");
                break;
            case Happens.GivenUp:
                new ReqTaskGiveUpMessage { taskModelID = Errand }.Send();
                break;
            case Happens.LessonClaimed:
                Store.Pursue(Store.GetQuestByModelID(Lesson)!);
                break;
            case Happens.RingClaimed:
                // The panel opens by itself only if the ring may lead him on. Otherwise it is
                // opened here, so that the ring gets claimed in either case.
                FinishRing();
                Seconds(0.5f);
                if (!UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask)) Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
                UIEveryDayTask.Instance!._OnClick("gotoTakeBtn", null);
                break;
            case Happens.LevelReached:
                // Has a meaning only after Prepare with the same value, since the other cases are
                // already above 33.
                Server.Execute("level 33");
                break;
        }
    }

    /// <summary>
    /// Counts 99 at once for the ring's first condition, so that the number it asks for needn't be
    /// known. A daily quest must be held.
    /// </summary>
    private void FinishRing() => Server.Execute($"objective 2 {Store.DailyQuest!.Conditions[0].key} 99");

    /// <summary>
    /// Waits for the panel to open by itself, so the ring must be the quest that he follows or the
    /// wait runs out.
    /// </summary>
    private void LeaveRingUnclaimed()
    {
        FinishRing();
        RunUntil(static () => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask));
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_everyDayTask);
    }

    private void DoLastErrand()
    {
        Character.FinishedQuests.UnionWith([BeforeErrands, LastErrand - 2, LastErrand - 1]);
        Server.Execute("guild 灯火");
        // The errand has to be on the server's list by now, which is why its forerunners are
        // marked and the guild joined first.
        Character.Quests.Find(static quest => quest.Id == LastErrand)!.State = QuestState.Doing;
        Server.Execute("objective 2 60104 10");
        Seconds(1);
        Store.Pursue(Store.GetQuestByModelID(LastErrand)!);
        Robot.Play("wait open UINPCTalk 30\nclick UINPCTalk/*/btn_reciveTask");
        // Returns only when the client no longer holds the errand, so that the evening's work is
        // over before the clock is moved.
        RunUntil(static () => !Store.IsHeld(LastErrand));
    }

    /// <summary>
    /// Returns only once the dungeon leads the hero, so callers may act at once on his being
    /// inside.
    /// </summary>
    private void EnterDungeon()
    {
        Server.Execute($"dungeon {Dungeon}");
        RunUntil(static () => Leader == "dungeon", seconds: 20);
    }
}
