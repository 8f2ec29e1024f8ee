/*
 * Checks the activity calendar, the strip of timed activities on the main screen, the chests for
 * liveness, and the way that a row leads. Daily and Timed build activities, and Tell and Liveness
 * pass them to the store's handlers as if the server had sent them; Rows then reads back what the
 * calendar shows. Tests about opening hours first move the server clock to just before 20:00 and
 * then let seconds pass. The later tests call Activities directly and look at the walk, the toast
 * or the reason that results.
 */
using com.proto;

namespace Kel.Tests;

public sealed class CalendarTests : HudTest
{
    /// <summary>
    /// The last bracket holds seconds of the day: 36000 is 10:00 and 72000 is 20:00. The year has
    /// passed, which keeps the activity shut whatever the clock says.
    /// </summary>
    private const string Closed = "[1999][][][][36000-72000]";
    private const string AllDay = "[][][][][]";

    /// <summary>
    /// Level 20 lies between the levels that the first test asks for: 8 is reached, 25 is not.
    /// </summary>
    public CalendarTests() => Me.SetLevel(20);

    private static GameObjectManager Store => GameObjectManager.Instance;

    [Fact]
    public void Rows_are_ordered_by_what_can_be_done_and_say_what_is_in_the_way()
    {
        Tell(
            Daily(1101, level: 3, count: 20),
            Daily(1108, level: 25),
            Daily(1103, level: 8),
            Daily(77),
            Timed(1006, Closed),
            Timed(1007, AllDay));
        UIActivityNew calendar = Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 1);
        // The request names the known daily activities in the order they were told; 77 and the
        // timed ones are left out.
        Assert.Equal([1101, 1108, 1103], Assert.Single(Sent<ReqActivityListByTypeMessage>()).cacheIDs);
        // What can be done comes first, then what is locked, then what is finished.
        Assert.Equal([("Item1103", true, false, ""), ("Item1108", false, false, "25级开启"), ("Item1101", false, true, "")], Rows(calendar));

        // A list with one activity changes that one and leaves the others: 1101 goes from 20
        // rounds to 2 and so from the last row to the first, while 1108 is still there below.
        Tell(new ActivityInfo { modelID = 1101, type = 1, count = 2, update = true });
        Assert.Equal(("Item1101", true, false, ""), Rows(calendar)[0]);

        // No message follows the new level, so the open calendar has to notice it by itself.
        Me.SetLevel(25);
        Assert.Contains(("Item1108", true, false, ""), Rows(calendar));

        Click(calendar, "switchPanel/limitTimeBtn");
        Assert.Equal([("Item1007", true, false, ""), ("Item1006", false, false, "1999年10:00-20:00")], Rows(calendar));

        var detail = Open<UIActiveDetail>(UI_ID_ENUM.UI_ActiveDetail, Store.FindActivity(1108));
        Assert.True(Shows(detail, "Box/takeBtn"));
    }

    [Fact]
    public void An_activity_that_begins_before_the_open_calendar_can_be_joined_at_once()
    {
        // 44 hours are 20:00 of the next day, so the jump goes forward at any time of day: at
        // 15:00 it is 29 hours. The 2500 ms taken off leave the clock 2.5 seconds before the
        // opening.
        GameApp.ServerTime += (long)(TimeSpan.FromHours(44) - Helper.GetServerUTCTime().TimeOfDay).TotalMilliseconds - 2500;
        UIActivityNew calendar = Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 1);
        Tell(Timed(1006, "[][][][][72000-75600]"));
        Click(calendar, "switchPanel/limitTimeBtn");
        Assert.Equal([("Item1006", false, false, "20:00-21:00")], Rows(calendar));

        // Four seconds carry the clock past 20:00 without a further message.
        Seconds(4);
        Assert.Equal([("Item1006", true, false, "")], Rows(calendar));
    }

    [Fact]
    public void Chests_are_merged_and_sorted_and_only_an_earned_one_is_claimed()
    {
        // The threshold 20 comes twice here and once more in the next message, which also marks it
        // as taken and adds 80. One chest for each threshold must remain.
        Liveness(10, (60, false), (20, false), (40, false), (20, false));
        Liveness(45, (20, true), (80, false));
        UIActivityNew calendar = Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 1);
        SceneObject[] chests = [.. calendar.Find("content/liveness/Grid").Children.Where(chest => chest.IsShown)];
        Assert.Equal(["gift20", "gift40", "gift60", "gift80"], chests.Select(chest => chest.Name));
        // The bar is measured against the highest threshold, 80.
        Assert.Equal(45f / 80, calendar.Find<Slider>("content/liveness/bar").Value);

        // 20 is taken and 60 and 80 lie above the 45 points, so of four clicks only the one on 40
        // sends a request. Its index is the threshold, not the place in the row.
        foreach (SceneObject chest in chests) calendar._OnClick(chest.Name, null);
        Assert.Equal(40, Assert.Single(Sent<ReqGetActivityRewardMessage>()).index);
    }

    [Fact]
    public void An_activity_without_hours_of_the_day_stays_in_the_strip_and_one_that_is_over_leaves_it()
    {
        GameApp.ServerTime += (long)(TimeSpan.FromHours(44) - Helper.GetServerUTCTime().TimeOfDay).TotalMilliseconds - 2500;
        // 1007 is open for three seconds only, from 20:00:00 to 20:00:03.
        Tell(Timed(1006, AllDay), Timed(1007, "[][][][][72000-72003]"));
        // The clock now stands about 1.4 seconds before 20:00, so the second entry still announces
        // its beginning and a click on it is refused.
        Seconds(1.1f);
        SceneObject[] entries = [.. UIActivityTips.Instance!.Find("Grid").Children];
        Assert.Equal("20:00开始", entries[1].Find("time")!.Get<Label>()!.Text);
        entries[1].Get<HitArea>()!.Click();
        Assert.Equal([ActivityText.NotBegun.Format()], Toasts);

        // It is now more than five seconds past 20:00 and 1007 is over. 1006 has no hours, so its
        // time runs to midnight, just under four hours away.
        Seconds(7);
        Assert.Equal([1006], Main.infoData.Keys);
        Assert.Equal([true, false], entries.Select(entry => entry.IsShown));
        Assert.StartsWith("剩余03:59", entries[0].Find("time")!.Get<Label>()!.Text);

        // Emptying the list makes the store hold a new object for the same id. The entry must take
        // that one over instead of keeping the old.
        Store.activeList.Clear();
        Tell(Timed(1006, AllDay));
        Seconds(1.1f);
        Assert.Same(Store.FindActivity(1006), entries[0].Get<UIActivityTipItem>()!.itemData);
    }

    [Fact]
    public void The_guilds_boss_gets_a_button_that_the_next_character_does_not_inherit()
    {
        MsgManager.Instance.ResUnionBossBtnMessage(new() { isOpen = true, monsterId = 9001 });
        UIActivityTips strip = UIActivityTips.Instance!;
        Click(strip, "clasmanBoss");
        Assert.Equal((UnionBase.CLICKBTN, "9001"), Sent<ReqUnionBaseMessage>().Select(sent => (sent.baseType, sent.param1)).Single());

        Tell(Daily(1101));
        Liveness(45, (20, true));
        // Both the store and the strip are cleared, since the button belongs to the strip and the
        // lists to the store.
        Store.Clear();
        strip.Clear();
        Assert.False(Shows(strip, "clasmanBoss"));
        Assert.Empty(Store.activeList);
        Assert.Empty(Store.livenessAwardMsg.activityRewards);
    }

    [Fact]
    public void A_row_does_not_lead_past_the_lock_of_its_function()
    {
        Activities.TakePart(ActivityTemplateData.GetTemplate(1103));
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_Forge));
        Assert.Contains("主线", Assert.Single(Toasts));
    }

    [Fact]
    public void During_an_escort_the_calendar_leads_to_no_other()
    {
        ActivityTemplate row = ActivityTemplateData.GetTemplate(1026)!;
        Assert.True(Activities.WayTo(row).IsReady);

        Me.Attribute.husongtask = 1;
        Assert.Equal(QuestText.StillEscorting.Format(), Activities.WayTo(row).Reason);
    }

    [Fact]
    public void The_place_by_camp_needs_a_camp()
    {
        // The places are listed by camp, so faction 2 gets the second, map 602. The further part
        // after its point must not disturb that.
        var row = new ActivityTemplate { q_finding_type = 2, finding = "601:10,0,20;602:30,0,40:55" };
        Activities.TakePart(row);
        Assert.Contains("还没有加入阵营", Assert.Single(Toasts));
        Assert.False(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath));

        Me.Attribute.faction = 2;
        Activities.TakePart(row);
        Assert.Equal(
            602, Me.AiTaskContainer.GetTask<TaskFindPath>(AITaskType.AutoFindPath)?.GetAIBase<AIFindPath>(AIType.FindPath)?.TargetMap);
    }

    [Theory]
    [InlineData(MapType.INSTANCE, false)]
    [InlineData(MapType.PersonBoss, false)]
    [InlineData(MapType.Boss, true)]
    public void No_way_to_an_activity_and_none_on_the_world_map_gives_up_a_dungeon(MapType map, bool leads)
    {
        // The same dungeon number is set in each case; only the type of the map decides whether
        // the player may leave.
        SceneManager.Instance.msgScene.instanceID = 7;
        SceneManager.Instance.CurMapType = (int)map;
        Me.MapModelID = 610;
        var row = new ActivityTemplate { finding = "601:10,0,20" };
        Assert.Equal(leads, Activities.WayTo(row).IsReady);

        Activities.TakePart(row);
        Assert.Equal(leads, Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath));
        Assert.Equal(leads ? [] : [QuestText.LeaveFirst.Format()], Toasts);

        // The world map must agree with the calendar: a box comes up only where leaving is
        // allowed.
        Open<UIWorldMap>(UI_ID_ENUM.UI_World_Map).OnReqTransmitMessage(601);
        Assert.Equal(leads, Box.Current is not null);
    }

    /// <summary>
    /// The result is an index into the places. In the last case "broken" is no number and 77 is
    /// passed over as well, which leaves index 2.
    /// </summary>
    [Theory]
    [InlineData("601:0;602:0;640:0", 18, 2)]
    [InlineData("602:0;603:0", 15, 0)]
    [InlineData("broken;77:0;640:0", 1, 2)]
    public void The_place_by_level_is_the_first_usable_one_that_is_nearest(string places, int level, int chosen) =>
        Assert.Equal(chosen, Activities.GetMapFitLevel(places.Split(';'), level));

    /// <summary>
    /// Type 1 puts it on the daily page; the level is the one needed to join.
    /// </summary>
    private static ActivityInfo Daily(int id, int level = 1, int count = 0) =>
        new() { modelID = id, type = 1, level = level, count = count, timeLimit = "0" };

    /// <summary>
    /// Type 2 puts it on the page for limited time. The hours are five brackets, and an empty one
    /// sets no limit.
    /// </summary>
    private static ActivityInfo Timed(int id, string hours) =>
        new() { modelID = id, type = 2, level = 1, timeLimit = hours };

    private static void Tell(params ActivityInfo[] activities)
    {
        var list = new ResActivityListByTypeMessage();
        list.activityInfos.AddRange(activities);
        Store.ResActivityListByTypeMessage(list);
    }

    private static void Liveness(int points, params (int Threshold, bool IsTaken)[] chests)
    {
        var message = new ResActivityActiveMessage { curActive = points };
        message.activityRewards.AddRange(
            chests.Select(chest => new ActivityRewards { active = chest.Threshold, hasGot = chest.IsTaken, rewards = "1103001:5" }));
        Store.ResActivityActiveMessage(message);
    }

    /// <summary>
    /// Reads the shown rows from top to bottom, so a comparison also checks their order.
    /// </summary>
    private static (string Name, bool CanTake, bool IsFinished, string Condition)[] Rows(UIActivityNew calendar) =>
    [
        .. calendar.Find("content/List/Grid").Children.Where(row => row.IsShown).Select(row =>
            (row.Name, row.Find("takeBtn")!.IsShown, row.Find("finished")!.IsShown, row.Find("condition")!.Get<Label>()!.Text)),
    ];
}
