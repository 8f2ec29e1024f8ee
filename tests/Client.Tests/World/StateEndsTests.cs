/*
 * Checks that whatever was started for one map, quest or role doesn't outlive it. Each test starts
 * something that waits or runs, such as a question, a countdown, a walk or a held-back answer,
 * then ends its owner by changing the map, the task list or the role. Frames or seconds then pass
 * where late effects need time to show, and the interface or the list of AI tasks is inspected.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>What belongs to a map, a quest or a role is gone with it.</summary>
public sealed class StateEndsTests : HudTest
{
    private const int Station = 2;

    private static MsgManager Hub => MsgManager.Instance;

    private static SceneManager Maps => SceneManager.Instance;

    private static QuestManager Quests => QuestManager.Instance;

    [Fact]
    public void A_question_about_a_map_goes_with_it_and_the_next_one_comes()
    {
        Maps.MapOnlyId = 5;
        WaysOut.LeaveDungeon(static () => { });
        // This question isn't tied to the map; it waits behind the first and has to come up once
        // that one is withdrawn.
        WindowMessageTips.Confirm("下一个？", static () => { });
        Frames();
        string about = Box.Current!.Text;

        Maps.MapOnlyId = 6;
        Frames(2);
        Assert.NotEqual(about, Box.Current?.Text);
        Assert.Equal("下一个？", Box.Current?.Text);

        WindowMessageTips.ConfirmHere((int)DungeonUiText.LeaveQuestion, static () => { });
        Maps.MapOnlyId = 7;
        // The click comes before any frame has run on the new map, so the question is answered
        // while its map is already gone.
        Box._OnClick("btn_ok", null);
        Frames();
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIMessageTip));
    }

    [Fact]
    public void The_count_to_a_fight_ends_with_the_dungeon_and_gives_the_jump_back()
    {
        GameApp.Account.SelectPlayer = new PlayerAttribute { functionValue = { 151, 237 } };
        Me.SetHotKey(HotKetType.Skill_6, 10601);
        UIBottomRight buttons = Main.uiBottomRight!;
        buttons.SetDodgeSetActive(true);
        Assert.True(Shows(buttons, "haveTween/Skills/Item_Skill6"));

        buttons.SetDodgeSetActive(false);
        // The count would run for five seconds. The dungeon is left after one, and the eight that
        // follow reach well past the planned end, so a leftover timer would show itself.
        DelegateManager.SetBattleStartTime!(GameApp.ServerTime + 5000);
        Seconds(1);
        Hub.Raise(new MapLeaving(null));
        Seconds(8);
        Assert.True(Shows(buttons, "haveTween/Btn_Jump"));
        Assert.False(Shows(buttons, "haveTween/Skills/Item_Skill6"));
        Assert.False(WindowEffectCenter.Instance!.Find("BattleStartCD").IsShown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_main_quest_goes_on_after_a_dungeon_but_not_after_one_that_was_refused(bool isAdmitted)
    {
        Hub.TaskListMessage(new() { taskInfos = { new TaskInfo { modelID = 1001006, taskType = (int)TaskType.MASTER } } });
        Quests.Follow(Quests.GetQuestByModelID(1001006)!);
        Quests.NeedAutoMasterQuest = true;
        // Admission means entering map 3 and then returning to 0. After a refusal only the second
        // event arrives, and the quest must not start by itself.
        if (isAdmitted) Hub.Raise(new MapEntered(3));
        Hub.Raise(new MapEntered(0));
        Seconds(1);
        Assert.Equal(isAdmitted, Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory));
    }

    [Fact]
    public void The_walk_of_an_escort_ends_when_it_is_given_up()
    {
        const int Escort = 9001001;
        Quests.ChangeTask(new() { addTaskInfos = new TaskInfo { modelID = Escort, taskType = (int)TaskType.ESCORT } });
        // The walk starts within the call itself; no frame has to pass.
        Assert.True(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath));

        Quests.ChangeTask(new() { delTaskIDs = { Escort } });
        Assert.False(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath));
    }

    [Fact]
    public void An_npcs_answer_that_waits_for_a_guide_or_a_window_stays_with_the_npc()
    {
        Maps.MapOnlyId = 5;
        // The guide holds the answer back. The map changes before the guide ends, so the answer
        // has lost its NPC by the time it could be shown.
        NoviceGuideManager.Instance.IsOnGuiding = true;
        Hub.MapObjectMenuMessage(new() { uiType = (int)NpcPage.Menu });
        Maps.MapOnlyId = 6;
        NoviceGuideManager.Instance.IsOnGuiding = false;
        Me.PauseAI(false);
        Seconds(1);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UINPCTalk));

        Window window = Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        Hub.MapObjectMenuMessage(new() { uiType = (int)NpcPage.Menu });
        // Here an open window holds the answer back, and leaving the role closes that window. The
        // closing must not release the answer.
        App.ReturnLogin(selectRole: true, sendLoginOutMsg: false, CallSdkLoginOut: false);
        Seconds(1);
        Assert.False(window.Object.IsShown);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UINPCTalk));
    }

    [Fact]
    public void What_the_server_says_of_a_role_that_has_left_reaches_nobody()
    {
        // With id 0 no role is being played, so the fight value and the team below have nobody to
        // belong to.
        Me.ID = 0;
        Hub.Raise(new MapEntered(0));
        GameObjectManager registry = GameObjectManager.Instance;
        registry.OnRoleFightInfo(new() { ability = new() { fight = 9 }, reason = Station });
        registry.OnResTeamInfo(new() { id = 4, captainName = "别人" });
        // Gives a window that opens with a delay the time to appear, so its absence means
        // something.
        Seconds(0.5f);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIFightValue));
        Assert.Null(TeamManagerNew.Instance.uti);
    }
}
