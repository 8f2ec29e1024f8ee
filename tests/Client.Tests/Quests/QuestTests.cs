/*
 * Checks the client's quests by handing server messages to MsgManager and reading what
 * QuestManager, the windows and the outgoing requests make of them. Info and Condition build the
 * quests; TaskListMessage sets the whole list, while Change and Menu send one change or one page
 * of an NPC. Time must then pass, because windows open and countdowns run over frames. Sent yields
 * the requests made since it was last asked, so its place among the steps matters. Store and Hub
 * are singletons, so the steps of a test build on the state that the earlier ones have left.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>
/// A quest's id holds its chain and its step: the GroupID of 1001029 is 1001, so 1001006 and
/// 1001007 are two steps of one chain.
/// </summary>
public sealed class QuestTests : HudTest
{
    private const int Gnat = 60101;
    private const int Oil = 1270001;

    private static QuestManager Store => QuestManager.Instance;

    private static MsgManager Hub => MsgManager.Instance;

    /// <summary>
    /// Names of the shown rows from the 17th character on, which is where the quest's id stands.
    /// Hidden rows are left out, and a shown one with a name under 16 characters would throw.
    /// </summary>
    private static string[] Rows =>
        [.. Main.Find("UILeft/UITaskAndTeam/UIS/Panel/Grid").Children.Where(row => row.IsShown).Select(row => row.Name[16..])];

    [Fact]
    public void The_tracker_has_one_live_row_for_each_chain_in_order()
    {
        // Sent out of order on purpose: the main quest comes first in the tracker, then branch and
        // activity, and the camp quest gets no row.
        Hub.TaskListMessage(new()
        {
            taskInfos = { Info(2001001, TaskType.BRANCH), Info(1001006), Info(5001001, TaskType.CAMP), Info(12001001, TaskType.ACTIVITY) },
        });
        Assert.Equal(["1001006", "2001001", "12001001"], Rows);

        // One message ends a step and brings the next, so the chain keeps its row. The ids 77000
        // and 88000 belong to no known quest and must be passed over without harm.
        Change(new()
        {
            finishTaskIDs = { 1001006, 77000 },
            addTaskInfos = Info(1001007),
            taskRecord = { new TaskRecord { modelID = 88000 } },
        });
        // An escort goes to the top, above the main quest. The branch that ends next has no
        // successor, so its row disappears.
        Change(new() { addTaskInfos = Info(9001001, TaskType.ESCORT) });
        Change(new() { finishTaskIDs = { 2001001 } });
        Assert.Equal(["9001001", "1001007", "12001001"], Rows);

        // Though it arrives last, the branch quest is placed by its kind, behind the main quest
        // and before the activity.
        Change(new() { addTaskInfos = Info(2002001, TaskType.BRANCH) });
        Assert.Equal(["9001001", "1001007", "2002001", "12001001"], Rows);
    }

    [Fact]
    public void The_side_panels_take_the_lists_place_and_coming_back_opens_no_log()
    {
        UIQuestTrackNew tracker = UIQuestTrackNew.Instance!;
        SceneObject team = tracker.Find("Panel_team");
        // Grow supplies the panels that may be missing from the tree, so that each mode has
        // something to show or hide.
        SceneObject battle = Grow(tracker.Object, "UIBattle");
        SceneObject bosses = Grow(tracker.Object.Parent!, "Boss/boosList/Panel");
        SceneObject bossTab = Grow(tracker.Object.Parent!, "Boss/ButtonBoss/Btn_Boss/Sp_selected");
        SceneObject teamTab = Grow(tracker.Object.Parent!, "Boss/ButtonBoss/Btn_Team/Sp_selected");
        SceneObject list = tracker.Find("UIS");
        SceneObject tabs = tracker.Find("BtnPanel");
        (Action Change, SceneObject[] Shown)[] modes =
        [
            (() => tracker.ShowBossUI(showTeam: false), [bosses, bossTab]),
            (() => tracker.ShowBossUI(showTeam: true), [team, teamTab]),
            (tracker.ShowTianYiBattleLeft, [battle]),
            (() => tracker._OnClick("Btn_Team", null), [team, tabs]),
            (() => tracker.showDungeonLeft(true), [tabs]),
            (() => tracker.showDungeonLeft(false), [list, tabs]),
            (() => tracker.showDungeonLeft(false), [list, tabs]),
        ];
        // The modes run one after another on the same tracker, so each must also hide what the one
        // before has shown. The last is repeated to prove that a second return changes nothing.
        foreach ((Action change, SceneObject[] shown) in modes)
        {
            change();
            Seconds(0.2f);
            // The parts are compared in the order of this array, so the expected lists above must
            // keep to it, as in team before tabs.
            Assert.Equal(
                shown, new[] { team, battle, bosses, bossTab, teamTab, list, tabs }.Where(part => part.IsShown));
        }

        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIQuest));

        // Walks down the path, takes a child that exists and makes one that does not, and returns
        // the last. It may therefore be called twice for paths that share their beginning.
        static SceneObject Grow(SceneObject parent, string path)
        {
            foreach (string name in path.Split('/'))
            {
                SceneObject child = parent.Find(name) ?? new SceneObject(name);
                child.SetParent(parent, keepWorld: false);
                parent = child;
            }

            return parent;
        }
    }

    [Fact]
    public void Captions_follow_each_other_by_their_time_and_end_by_themselves()
    {
        // The first caption carries its speaker's name and the second only a roleID, yet both must
        // show the same name. Their lines are found through dialogueID.
        Store.dialogueModel =
        [
            new() { roleName = "葛伯", dialogueID = 600045, timelimit = 2 },
            new() { roleID = 60060, dialogueID = 600046, timelimit = 2 },
        ];
        DelegateManager.OnQuestTalk!(true);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
        Window talk = Ui.GetActiveWindow(UI_ID_ENUM.UI_QuestTalk)!;
        foreach (string line in new[] { "目标", "进行中" })
        {
            Assert.Equal(("葛伯", line), (talk.Find<Label>("Anchor/bgfilm/flimname").Text, talk.Find<Label>("Anchor/bgfilm/filmtalk").Text));
            // Slightly more than the 2 s of a caption, so the next look falls on the following
            // one, and after the second on a closed window. No key is pressed.
            Seconds(2.3f);
        }

        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
    }

    [Fact]
    public void A_description_without_a_record_keeps_its_quest_and_keyless_objectives_stay_apart()
    {
        // Both objectives have key 0 and differ only in type. Were they matched by key alone, the
        // progress of 2 for type 33 could land on the first; the expected values are 0 and 2.
        var quest = new Quest(Info(1001028, TaskType.MASTER, Condition(32, 0), Condition(33, 0)));
        quest.UpdateTaskRecord(new TaskRecord { modelID = 1001028, conditions = { Condition(33, 0, reached: 2) } });
        Assert.Equal([0, 2], quest.Conditions.Select(objective => objective.curValue));

        // This description brings neither a record nor a type. The quest must take the new id and
        // work out its group, 1001029 / 1000 = 1001, without them.
        quest.UpdateData(new TaskInfo { modelID = 1001029 });
        Assert.Equal((1001029, 1001), (quest.modelID, quest.GroupID));
    }

    /// <summary>
    /// Condition sets a target of 5 with nothing reached, hence (0/5). An unknown way for type 4
    /// empties the whole text, while an unknown key for type 44 drops just the name and keeps the
    /// count.
    /// </summary>
    [Theory]
    [InlineData(2, Gnat, 0, "击败萤蚋[1CA252FF](0/5)[-]")]
    [InlineData(4, 1270002, 60180, "采集萤草[1CA252FF](0/5)")]
    [InlineData(4, 1270002, 1, "")]
    [InlineData(12, Oil, 0, "使用灯油[1CA252FF](0/5)")]
    [InlineData(29, 0, 0, "通关副本(0/5)")]
    [InlineData(44, 1, 0, "[1CA252FF](0/5)")]
    public void Objectives_read(int type, int key, int way, string text) =>
        Assert.Equal(text, Store.ShowQuestDist([Condition(type, key, way)], usebtn: false));

    /// <summary>
    /// The target is 5 for both. With 0 and 5 the first is missing, so its count and the BRANCH tab
    /// are used; with 5 and 3 the first is done, so text and click move on to the second and CAMP.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "(0/5)", TaskType.BRANCH)]
    [InlineData(0, 5, "(0/5)", TaskType.BRANCH)]
    [InlineData(5, 3, "(3/5)", TaskType.CAMP)]
    public void Of_several_objectives_text_and_click_are_for_the_first_that_is_missing(int first, int second, string progress, TaskType tab)
    {
        TaskInfo info = Info(1001028, TaskType.MASTER, Condition(1, 214, reached: first), Condition(33, 0, reached: second));
        // The entries between semicolons match the objectives by position: the first leads to the
        // BRANCH tab, the second to CAMP.
        info.function = "15|20;15|11";
        var quest = new Quest(info);
        Assert.Equal($"洗炼[1CA252FF]{progress}[-]", Store.ObjectiveText("洗炼{0}", quest.Conditions, usebtn: false));
        Assert.True(quest.OnClick(null, EQuestState.Doing, runTo: true));
        Assert.Equal((int)tab, Store.OpenQuestPanelEQuestType);
    }

    /// <summary>
    /// With the single argument 1, {0} becomes 1 and {1} becomes nothing, while {x} and the lone
    /// brace stay as they are. string.Format would throw on such a text.
    /// </summary>
    [Fact]
    public void No_marker_is_left_unfilled_and_no_brace_throws() =>
        Assert.Equal("a1b{x}{", QuestTexts.Fill("a{0}b{1}{x}{", 1));

    [Fact]
    public void A_played_chapter_quest_hears_of_its_end_and_the_login_page_forgets_everything()
    {
        Store.SetCurQestAndAutoAI(new Quest(Info(8001001, TaskType.SECTION)));
        // A second object with the same id as the current quest, as a message from the server
        // would bring it; the end has to reach the one that CurQuest holds.
        TaskInfo done = Info(8001001, TaskType.SECTION);
        done.taskRecord!.state = (int)EQuestState.Over;
        Hub.ResSectionChangeMessage(new() { taskInfos = { done, Info(3002001, TaskType.DAY) } });
        Assert.True(Store.CurQuest!.isComplete);
        // The chapter quest is followed but not listed, so the daily one is alone in the list.
        Assert.Same(Store.DailyQuest, Assert.Single(Store.AllQuestList));
        // Zero must find nothing, although a quest without a trigger is in the list.
        Assert.Null(Store.GetQuestByTriggerID(0));

        Store.Clear();
        Assert.Equal((null, null, 0), (Store.DailyQuest, Store.CurQuest, Store.selectTaskGroupID));
    }

    [Fact]
    public void The_countdown_answers_only_the_quest_page_that_is_shown()
    {
        // The first page is replaced after 3 s, before its countdown has run out. If that went on,
        // it would send an answer during the 6 s on the menu page.
        Menu(NpcPage.Quest, 2001001);
        Seconds(3);
        Menu(NpcPage.Menu, 0);
        Seconds(6);
        Assert.True(Ui.isActiveWindow(UI_ID_ENUM.UINPCTalk));
        Assert.Empty(Sent<ReqTaskMenuClickMessage>());

        Menu(NpcPage.Quest, 2002001);
        // The countdown ends between the 3 s that passed above without an answer and these 4.5 s,
        // and it must answer for the quest now on the page.
        Seconds(4.5f);
        Assert.Equal(2002001, Assert.Single(Sent<ReqTaskMenuClickMessage>()).menuChoice!.modelID);
    }

    [Fact]
    public void A_talk_without_lines_answers_at_once_and_a_films_talk_answers_nobody()
    {
        // Menu sends no dialogue lines, so there is nothing to show: the answer goes out without a
        // window being opened.
        Menu(NpcPage.Story, 1001004);
        Seconds(1);
        Assert.Single(Sent<ReqTaskMenuClickMessage>());
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));

        // This talk is started through the delegate and not by an NPC's message, so no menu is
        // waiting for an answer when Space ends it.
        Store.dialogueModel = [new DialogueModel { roleID = 60060, dialogueTxt = "夜还长" }];
        DelegateManager.OnQuestTalk!(false);
        Seconds(1);
        Press(Key.Space);
        Assert.Empty(Sent<ReqTaskMenuClickMessage>());
        Assert.True(WindowMain.isShow);
    }

    [Fact]
    public void An_Escape_meant_for_a_window_leaves_the_talk_alone_that_waits_behind_it()
    {
        Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        Hub.MapObjectMenuMessage(new() { uiType = (int)NpcPage.Story, dialogueModels = { new DialogueModel { roleID = 60060, dialogueTxt = "夜还长" } } });
        Seconds(1);
        Press(Key.Escape);
        // The first Escape closes the front window only; the talk behind it has not opened yet but
        // is still being loaded.
        Assert.Equal((false, true), (Ui.isActiveWindow(UI_ID_ENUM.UI_Achievement), Ui.IsLoadingWindows));

        // Once while the talk is on its way, and once just after it has come.
        Press(Key.Escape);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
        Strike(Key.Escape);
        // Neither key may close the new talk, nor fall through it and bring up a dialog box.
        Assert.Equal((true, null), (Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk), Box.Current));

        // After a second on the screen the talk takes Escape as its own.
        Seconds(1);
        Press(Key.Escape);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
    }

    [Fact]
    public void A_talk_waits_for_whoever_is_writing_as_its_pages_turn_by_letters()
    {
        // The open text input has to hold the talk back, or letters meant for the text would turn
        // its pages. Escape closes the input, and only then may the talk come.
        WindowInputTips.Instance!.ShowInputTip("", "", 9, static _ => { });
        Frames();
        Hub.MapObjectMenuMessage(new() { uiType = (int)NpcPage.Story, dialogueModels = { new DialogueModel { roleID = 60060, dialogueTxt = "夜还长" } } });
        Seconds(1);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));

        Press(Key.Escape);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
    }

    [Fact]
    public void A_talk_that_a_guide_has_kept_back_waits_for_the_window_to_which_the_guide_has_led()
    {
        NoviceGuideManager.Instance.IsOnGuiding = true;
        Hub.MapObjectMenuMessage(new() { uiType = (int)NpcPage.Story, dialogueModels = { new DialogueModel { roleID = 60060, dialogueTxt = "夜还长" } } });
        Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        // The window is opened while the guide still holds the talk back. Once the guide has
        // ended, that window must take over as the reason to wait, until Escape closes it.
        NoviceGuideManager.Instance.IsOnGuiding = false;
        Me.PauseAI(false);
        Seconds(1);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));

        Press(Key.Escape);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_QuestTalk));
    }

    [Fact]
    public void The_idle_check_takes_the_main_quest_unless_the_level_holds_it_back()
    {
        Me.SetHotKey(HotKetType.AutoOnHook, 1);
        ArriveOn(MapType.PUBLIC);
        // Main quest and expected choice: 1001006 is open to the player and wins over the daily
        // one, while 1001040 asks for a higher level, so the daily 3002001 is taken.
        foreach ((int main, int chosen) in new[] { (1001006, 1001006), (1001040, 3002001) })
        {
            // The list is sent anew in each round and takes the place of the last one, so the main
            // quest of the first round is no longer there to be chosen.
            Hub.TaskListMessage(new() { taskInfos = { Info(3002001, TaskType.DAY), Info(main) } });
            Store.StartRegularlyCheck(updateLevel: true);
            Store.RegularlyCheckAutoTask();
            Assert.Equal(chosen, Store.CurQuest?.modelID);
        }
    }

    /// <summary>
    /// Following the main quest keeps the panel shut; following the ring itself opens it, even out
    /// of an automatic fight.
    /// </summary>
    [Theory]
    [InlineData(1001006, false, false)]
    [InlineData(3002001, false, true)]
    [InlineData(3002001, true, true)]
    public void A_finished_ring_opens_its_panel_only_for_whoever_is_after_no_other_quest(int chosen, bool fights, bool opens)
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(1001006), Info(3002001, TaskType.DAY) } });
        // The quest must be chosen before the fight is set and the ring ends, because the choice
        // at that moment decides whether the panel opens.
        Store.SetCurQestAndAutoAI(Store.GetQuestByModelID(chosen));
        if (fights) Me.SetAutoFight(AutoState.Fight);
        Change(new() { taskRecord = { new TaskRecord { modelID = 3002001, state = (int)EQuestState.Over } } });
        Seconds(1);
        Assert.Equal((opens, chosen), (Ui.isActiveWindow(UI_ID_ENUM.UI_everyDayTask), Store.CurQuest!.modelID));
    }

    [Fact]
    public void A_new_days_ring_in_the_open_panel_announces_no_claim()
    {
        TaskInfo done = Info(3002005, TaskType.DAY);
        done.taskRecord!.state = (int)EQuestState.Over;
        // The count stays at 0 of 20, so there are rings to come and the panel counts down to
        // claiming this one.
        done.maxCount = 20;
        Hub.TaskListMessage(new() { taskInfos = { done } });
        var panel = Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
        Seconds(1.5f);
        Assert.NotEqual("", TextOf(panel, "Right/Countdown"));

        // Each ring has all of its seconds, whoever has claimed the last one.
        Seconds(5);
        Click(panel, "Right/gotoTakeBtn");
        // Claimed by hand about 6.5 s after opening, before the countdown would have done it.
        Assert.Single(Sent<ReqFastTaskMessage>());
        // Each opening starts a full countdown: nothing is sent in the first 8 s and exactly one
        // claim by 10 s. A rest of the earlier countdown would send too early in one of the two
        // rounds.
        for (int ring = 0; ring < 2; ring++)
        {
            Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
            Seconds(8);
            Assert.Empty(Sent<ReqFastTaskMessage>());

            Seconds(2);
            Assert.Single(Sent<ReqFastTaskMessage>());
        }

        Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
        Assert.NotEqual("", TextOf(panel, "Right/Countdown"));

        // The new ring is not finished, so the panel has nothing to claim and its countdown must
        // vanish while it stays open.
        Change(new() { addTaskInfos = Info(3002001, TaskType.DAY) });
        Assert.Equal("", TextOf(panel, "Right/Countdown"));
    }

    [Fact]
    public void Finishing_all_rings_at_once_takes_a_vip()
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(3002001, TaskType.DAY) } });
        Click(Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask), "Left/akeyComplete");
        // Toasts must hold this one message and nothing else; the test's player has no VIP rank by
        // default.
        Assert.Equal([QuestText.OneKeyLocked.Format()], Toasts);
    }

    [Fact]
    public void The_reward_for_all_rings_can_be_taken_once()
    {
        TaskInfo last = Info(3002005, TaskType.DAY);
        last.taskRecord!.state = (int)EQuestState.Over;
        // With count equal to maxCount the last ring is done, which is what makes the reward for
        // all of them claimable.
        last.maxCount = last.taskRecord.count = 20;
        Hub.TaskListMessage(new() { taskInfos = { last } });
        var panel = Open<UIEveryDayTask>(UI_ID_ENUM.UI_everyDayTask);
        Click(panel, "Left/Claim/claimAll");
        Assert.Equal(2, Assert.Single(Sent<ReqFastTaskMessage>()).type);

        // The server's word, not the click, turns the button's label to "claimed".
        Hub.ResIsReceRewardMessage(new() { isReceReward = true });
        Assert.Equal("已领取", TextOf(panel, "Left/Claim/claimAll/Label"));
    }

    [Fact]
    public void A_chapters_reward_can_be_taken_from_its_level_on()
    {
        const int Chapter = 8001000;
        TaskInfo main = Info(Chapter, TaskType.SECTION), part = Info(Chapter + 1, TaskType.SECTION);
        // One level too high for the player, while chapter and part are both finished, so the
        // level is all that is missing.
        main.rewardsLevel = Me.Level + 1;
        main.taskRecord!.state = part.taskRecord!.state = (int)EQuestState.Over;
        Hub.TaskListMessage(new() { taskInfos = { main, part } });
        var chapters = Open<UIChapter>(UI_ID_ENUM.UIChapter);
        chapters.SetDetailChapterInfo(1);
        Assert.False(IsOffered(chapters, "DetailPage/Content/Claim/ComplteBtn"));

        // The window stays open as the level rises, so the offer has to appear without opening it
        // again.
        Me.SetLevel(Me.Level + 1);
        Assert.True(IsOffered(chapters, "DetailPage/Content/Claim/ComplteBtn"));
    }

    [Fact]
    public void Whoever_steers_is_led_on_only_by_the_next_step_of_the_quest_that_he_follows()
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(1001006), Info(2001001, TaskType.BRANCH) } });
        Store.SetCurQestAndAutoAI(Store.GetQuestByModelID(1001006));
        // From here the player counts as steering by hand, so news of quests must not simply take
        // over his way.
        Me.RunByHand(default);
        Change(new() { taskRecord = { new TaskRecord { modelID = 1001006, state = (int)EQuestState.Doing } } });
        // The followed quest has only reported progress, and the new step belongs to the other
        // chain: neither may start an automatic walk.
        Change(new() { finishTaskIDs = { 2001001 }, addTaskInfos = Info(2001002, TaskType.BRANCH) });
        Assert.False(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory));

        // Now a step of the followed chain ends and the next begins in the same message, which
        // does lead on.
        Change(new() { finishTaskIDs = { 1001006 }, addTaskInfos = Info(1001007) });
        Assert.True(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory));
    }

    [Theory]
    [InlineData(1001006, true)]
    [InlineData(1001040, false)]
    public void An_automatic_fight_is_left_for_the_followed_quest_alone_and_not_while_that_waits_for_a_level(int followed, bool leaves)
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(followed), Info(3002001, TaskType.DAY) } });
        Store.SetCurQestAndAutoAI(Store.GetQuestByModelID(followed));
        Me.SetAutoFight(AutoState.Fight);
        // Progress and even the end of a quest that is not followed leave the fight alone, and the
        // ring's panel stays shut.
        Change(new() { taskRecord = { new TaskRecord { modelID = 3002001, state = (int)EQuestState.Doing } } });
        Change(new() { taskRecord = { new TaskRecord { modelID = 3002001, state = (int)EQuestState.Over } } });
        Seconds(1);
        Assert.Equal((true, false), (Me.IsAutoFight, Ui.isActiveWindow(UI_ID_ENUM.UI_everyDayTask)));

        Change(new() { taskRecord = { new TaskRecord { modelID = followed, state = (int)EQuestState.Over } } });
        // The end of the followed quest breaks off the fight for 1001006, but 1001040 still waits
        // for a level, so the fight goes on.
        Assert.Equal(leaves, !Me.IsAutoFight);
    }

    [Fact]
    public void A_quest_that_leads_nowhere_announces_no_walk()
    {
        Store.SetCurQestAndAutoAI(new Quest(Info(1001011)));
        Seconds(1);
        // A second after the quest is chosen, the player must not be marked as under way to it.
        Assert.False(Me.IsOnHook);
    }

    [Fact]
    public void The_log_leads_on_as_the_tracker_does()
    {
        ArriveOn(MapType.PUBLIC);
        TaskInfo ring = Info(3002001, TaskType.DAY);
        ring.taskRecord!.state = (int)EQuestState.Over;
        TaskInfo lesson = Info(11001001, TaskType.TEACHING);
        lesson.taskRecord!.state = (int)EQuestState.Over;
        Hub.TaskListMessage(new() { taskInfos = { Info(1001040), ring, lesson } });

        // The goal tells from which level the quest goes on, and the click brings up the tracker's
        // tips in place of a walk.
        Assert.Contains("级后继续", Go(1001040));
        Assert.True(Shows(UIQuestTrackNew.Instance!, "tipsBtnGroup"));

        Go(3002001);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_everyDayTask));
        Ui.CloseWindow(UI_ID_ENUM.UI_everyDayTask);

        // A finished lesson is handed in with a request at once, without a walk to anyone.
        Go(11001001);
        Assert.Equal(11001001, Assert.Single(Sent<ReqTaskMenuClickMessage>()).menuChoice!.modelID);
        Change(new() { finishTaskIDs = { 11001001 } });
        // A row may be hidden and still hold its old quest, so just the shown ones count.
        Assert.DoesNotContain(
            Ui.GetActiveWindow(UI_ID_ENUM.UIQuest)!.Object.GetAllBelow<ItemQuestList>(), row => row.quest?.modelID == 11001001 && row.Object.IsShown);

        // Opens the log, selects the quest's row, and reads the goal before pressing the button,
        // since the press may change or close what is shown. First throws if the log has no row
        // for the quest.
        static string Go(int quest)
        {
            var log = Open<UIQuest>(UI_ID_ENUM.UIQuest);
            log._OnClick("", log.Object.GetAllBelow<ItemQuestList>().First(row => row.quest?.modelID == quest).Object);
            string goal = TextOf(log, "QuestDetail/task_detail/Label_task_goal");
            Click(log, "QuestDetail/gotoBtn");
            Seconds(0.3f);
            return goal;
        }
    }

    [Fact]
    public void The_row_that_was_clicked_in_the_log_stays_chosen_whatever_the_log_was_opened_for()
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(1001006), Info(3002001, TaskType.DAY) } });
        Store.OpenQuestPanelEQuestType = (int)TaskType.DAY;
        var log = Open<UIQuest>(UI_ID_ENUM.UIQuest);
        Assert.Equal(3002001, log.SelecQuestID);

        log._OnClick("", log.Object.GetAllBelow<ItemQuestList>().First(static row => row.quest?.modelID == 1001006).Object);
        // Another quest arriving makes the log refresh, and this must not throw the choice back to
        // the daily one.
        Change(new() { addTaskInfos = Info(2001001, TaskType.BRANCH) });
        Assert.Equal(1001006, log.SelecQuestID);

        // A new opening goes by the wanted type again, which is still DAY, so the clicked row
        // lasts only as long as the open log.
        Assert.Equal(3002001, Open<UIQuest>(UI_ID_ENUM.UIQuest).SelecQuestID);
    }

    [Fact]
    public void The_open_log_follows_a_quest_that_gets_on()
    {
        Hub.TaskListMessage(new() { taskInfos = { Info(1001006), Info(2001001, TaskType.BRANCH) } });
        var log = Open<UIQuest>(UI_ID_ENUM.UIQuest);
        // The row is looked up once and read again after the change, so the log must update this
        // very object and not put another in its place.
        ItemQuestList row = log.Object.GetAllBelow<ItemQuestList>().First(static row => row.quest?.modelID == 1001006);
        Assert.False(Shows(log, "QuestDetail/flyBtn"));
        // The finished quest now names a target map, which Info leaves out; with it the button for
        // flying there appears.
        Change(new() { taskRecord = { new TaskRecord { modelID = 1001006, state = (int)EQuestState.Over, targetMapID = 601 } } });
        Assert.Equal(QuestText.Done.Format(), TextOf(row, "TypeLabel"));
        Assert.True(Shows(log, "QuestDetail/flyBtn"));
    }

    [Fact]
    public void Out_of_a_dungeon_leads_only_what_is_done_in_a_window()
    {
        const int Dungeon = 610;
        // Both the scene and the player's own map are set to the dungeon, while the quests below
        // point to map 601, outside it.
        SceneManager.Instance.msgScene.instanceID = Dungeon;
        Player.MainPlayer.MapModelID = Dungeon;
        // A finished ring and a finished lesson are dealt with in a window and so are ready even
        // here. A finished branch quest or an unfinished ring would need a walk out and must wait.
        foreach ((TaskType kind, EQuestState state, bool leads) in ((TaskType, EQuestState, bool)[])
            [
                (TaskType.BRANCH, EQuestState.Over, false),
                (TaskType.DAY, EQuestState.Doing, false),
                (TaskType.DAY, EQuestState.Over, true),
                (TaskType.TEACHING, EQuestState.Over, true),
            ])
        {
            TaskInfo info = Info(3002001, kind);
            info.taskRecord = new TaskRecord { modelID = 3002001, state = (int)state, targetMapID = 601 };
            // Kind and state are compared with themselves merely so that a failure names the case
            // it belongs to.
            Assert.Equal((kind, state, leads), (kind, state, QuestManager.WayTo(new Quest(info)).IsReady));
        }
    }

    [Fact]
    public void Nobody_who_escorts_is_sent_to_fight_where_only_a_mirror_would_count()
    {
        ArriveOn(MapType.PUBLIC);
        var quest = new Quest(Info(1001030)) { function = "-1" };
        // The escort comes first, for the walk started in the second round would otherwise still
        // be there when its absence is checked.
        foreach (bool escorts in (bool[])[true, false])
        {
            Me.Attribute.husongtask = escorts ? 9001001 : 0;
            Store.SetCurQestAndAutoAI(quest);
            Assert.Equal(
                (!escorts, !escorts), (QuestManager.WayTo(quest).IsReady, Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory)));
        }
    }

    [Fact]
    public void Whoever_stands_idle_with_an_escort_delivers_it_where_it_bars_the_way_to_the_main_quest()
    {
        Me.SetHotKey(HotKetType.AutoOnHook, 1);
        Me.Attribute.husongtask = 9001001;
        ArriveOn(MapType.PUBLIC);
        TaskInfo mirrored = Info(1001030);
        mirrored.function = "-1";
        // The main quest has the same function as the one above that an escort bars, so the idle
        // check has to pass over it and choose the escort itself.
        Hub.TaskListMessage(new() { taskInfos = { mirrored, Info(9001001, TaskType.ESCORT) } });
        Store.StartRegularlyCheck(updateLevel: true);
        Store.RegularlyCheckAutoTask();
        Assert.Equal(9001001, Store.CurQuest?.modelID);
    }

    [Fact]
    public void The_catch_button_presses_itself_once_for_the_latest_target()
    {
        // The latest target is the last in the list: 42 is clicked and taken out, and 41 remains.
        Global.Instance.CatchTargetId.AddRange([41, 42]);
        Global.Instance.uiquestdealshow = new Quest(Info(2001001, TaskType.BRANCH, Condition(44, Gnat, Gnat)))
        {
            // The goal is where he stands already, so no walk delays the button.
            destination = Me.Position,
        };
        Ui.OpenWindow(UI_ID_ENUM.UIQuestDealShow);
        // Long enough for the button to press itself and for a second press, if there were one, to
        // be seen.
        Seconds(6);
        Assert.Equal(42, Assert.Single(Sent<ReqMapObjectClickMessage>()).mapObjectID);
        Assert.Equal([41], Global.Instance.CatchTargetId);
    }

    /// <summary>
    /// The target is fixed at 5, so a reached value of 5 makes a finished objective and anything
    /// lower a missing one.
    /// </summary>
    private static TaskCondition Condition(int type, int key, int way = 0, int reached = 0) =>
        new() { type = type, key = key, wayKey = way, value = 5, curValue = reached };

    /// <summary>
    /// A quest in progress, with the same id in the description and its record. Tests that need
    /// another state change the record before they send it.
    /// </summary>
    private static TaskInfo Info(int id, TaskType kind = TaskType.MASTER, params TaskCondition[] objectives)
    {
        var record = new TaskRecord { modelID = id, state = (int)EQuestState.Doing };
        record.conditions.AddRange(objectives);
        return new TaskInfo { modelID = id, taskType = (int)kind, taskRecord = record };
    }

    private static void Change(ResTaskChangeMessage message)
    {
        Hub.ChangeTaskMessage(message);
        // Gives the tracker and open windows a few frames to take in the change before a test
        // looks at them.
        Seconds(0.3f);
    }

    /// <summary>
    /// Offers a single choice with the quest's own id, which is the id that the answer sent back
    /// must carry.
    /// </summary>
    private static void Menu(NpcPage page, int quest) => Hub.MapObjectMenuMessage(new()
    {
        uiType = (int)page,
        taskRecord = new TaskRecord { modelID = quest, state = (int)EQuestState.NeeDTalk },
        menuChoices = { new MenuChoice { modelID = quest, label = "接下" } },
    });
}
