/*
 * Shows the menu message stored in QuestManager as one of two pages, chosen by its uiType. On the
 * menu page each taskitem row holds a choice, and a click on it sends that choice. On the quest
 * page ReciveTask answers with the message's first choice, whether the button is clicked or the
 * countdown runs out. Both pages close when the player walks away. The message must be stored
 * before Open, which reads it once.
 */
using com.proto;

namespace Kel;

/// <summary>
/// An NPC's menu, or the page of the one quest that it gives or takes back. That page's button presses
/// itself after a while.
/// </summary>
public sealed class UINPCTalk : Window
{
    private const int Seconds = 5;
    private const float LeaveDistance = 6;
    private const string RewardName = "paygood_";

    private SceneObject MenuPage => field ??= Find("TaskMenu_01");
    private SceneObject QuestPage => field ??= Find("TaskMenu_02");
    private MenuChoice? questmenu1;
    private Quest? quest;
    /// <summary>
    /// Where the player stood when the window opened. CountTime measures from here, not from the
    /// NPC.
    /// </summary>
    private Vector3 openPos;
    private long _npcId;

    /// <summary>
    /// A quest's page is up. Whoever clicked through the talk before it clicks on, which must not lead
    /// away from the quest.
    /// </summary>
    public static bool AsksAboutQuest =>
        UIManager.Instance.GetInstantiateWindow(UI_ID_ENUM.UINPCTalk) is UINPCTalk { Object.IsShown: true, QuestPage.ActiveSelf: true };

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ResMapObjectMenuMessage menu = QuestManager.Instance.SelectObjectMenuMessage ?? new();
        // Both are reset because the window object may be opened again, and the menu page does not
        // set them. A leftover quest would otherwise be answered by ReciveTask.
        quest = null;
        questmenu1 = null;
        openPos = Player.MainPlayer.Position;
        // Must be set before a page is filled, since ShowNpc looks the NPC up by it.
        _npcId = menu.mapObjectID;

        bool isQuest = menu.uiType == (int)NpcPage.Quest;
        MenuPage.SetActive(!isQuest);
        QuestPage.SetActive(isQuest);
        if (isQuest) ShowQuestMenu(menu);
        else ShowNPCMenu(menu);
        AnswerIn(isQuest ? Seconds : 0, ReciveTask, left =>
            Find<Label>("TaskMenu_02/btn_reciveTask/Label_time").Text = QuestText.Countdown.Format(left));
        StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // OnDisable cancels the distance check, so showing the window again has to restart it. The
        // test avoids a second timer when one is running.
        if (!HasTimer(nameof(CountTime))) StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    public override void OnDisable() => CancelTimer(nameof(CountTime));

    public void ShowNPCMenu(ResMapObjectMenuMessage menu)
    {
        // ShowNpc fills in the name and icon and also returns the NPC's row, from which the
        // greeting is taken. Without a row the text id is 0.
        Find<Label>("TaskMenu_01/describ/Label_desc").Text = LanguageTemplateData.GetString(ShowNpc(MenuPage)?.q_dialogue ?? 0);
        Find<GridLayout>("TaskMenu_01/Panel_task/Grid").ShowRows(
            menu.menuChoices, static (row, choice) => row.Get<taskitem>()!.Setdata(choice));
        Find<ScrollArea>("TaskMenu_01/Panel_task").ResetToStart();
    }

    public void ShowQuestMenu(ResMapObjectMenuMessage menu)
    {
        ShowNpc(QuestPage);
        // A message without a task record leaves quest null. The page then has empty texts and no
        // rewards, and ReciveTask only closes the window.
        quest = menu.taskRecord is { } record ? new Quest(record) : null;
        questmenu1 = menu.menuChoices.FirstOrDefault();
        string objective = quest is null
            ? ""
            : QuestManager.Instance.ObjectiveText(quest.targetBrief, quest.Conditions, usebtn: true);
        // A finished quest shows its closing text in place of the description. If that text is
        // empty or null, epilogue is null and q_content is used below.
        string? epilogue = quest is { isComplete: true, taskTemplate.q_brief_finish: not "" }
            ? quest.taskTemplate.q_brief_finish
            : null;
        Find<Label>("TaskMenu_02/task_describ/Label_task_title").Text = quest?.taskTemplate?.q_name ?? "";
        Find<Label>("TaskMenu_02/task_describ/Label_task_desc").Text = epilogue ?? quest?.taskTemplate?.q_content ?? "";
        Find<Label>("TaskMenu_02/task_describ/Label_task_goal").Text = objective == ""
            ? ""
            : $"{QuestText.Objective.Format()}:{objective}";
        if (questmenu1 is not null)
            Find<Label>("TaskMenu_02/btn_reciveTask/Label_name").Text = taskitem.CaptionOf(questmenu1);
        Helper.Instance.ShowCostGoodsUI(
            Find("TaskMenu_02/Panel_reward/Grid"), PayGood.GetPayGoodNew(quest?.rewards ?? []));
    }

    /// <summary>Accepts the quest or hands it in.</summary>
    public void ReciveTask()
    {
        // The player's own record of this quest, which is null if he does not hold it yet. Its
        // state decides what the button does, while quest is only what the message described.
        Quest? held = quest is null ? null : QuestManager.Instance.GetQuestByModelID(quest.modelID);
        // A quest still in progress has nothing to accept or hand in, so the NPC is only
        // deselected. A quest not yet held is not Doing, so its choice is sent.
        if (held?.mQuestState == EQuestState.Doing) UIManager.Instance.SetSelectObject(null);
        else if (quest is not null) MsgManager.Instance.SendMenuQuest(questmenu1);

        // Only a quest already held in one of these two states is reported. isComplete then tells
        // completion from acceptance.
        if (held is { mQuestState: EQuestState.NeeDTalk or EQuestState.Over } && AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(
                held.isComplete ? SubmitType.CompleteMission : SubmitType.AcceptMission,
                new SubmitDataInfo { myPlayer = Player.MainPlayer, missionName = held.name });
        }

        Close();
    }

    public void CountTime()
    {
        // Height is ignored, and exactly 6 units still keeps the window open.
        if (Player.MainPlayer.Position.DistanceXZ(openPos) > LeaveDistance) Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name.StartsWith(RewardName, StringComparison.Ordinal))
        {
            // The reward's id follows the prefix, so "paygood_12" asks for item 12. An id without
            // a template shows nothing.
            GoodsTemplate? reward = GoodsTemplateData.FindTemplate(PackedText.IntOrZero(name[RewardName.Length..]));
            if (reward is not null) UIManager.Instance.ShowGoodsTips(reward, ShowType.SHOW_OTHER);
        }
        else if (name == "btn_reciveTask")
        {
            ReciveTask();
        }
        else if (name is "btn_close" or "Btn_OK")
        {
            // Automatic questing passes over an NPC that is selected already.
            UIManager.Instance.CancelSelectObject(_npcId);
            Close();
        }
        else if (obj?.Get<taskitem>()?.GetMenuchoice() is { } choice)
        {
            // The choice is sent with the NPC's id in it, so this must come before the request.
            choice.id = _npcId;
            MsgManager.Instance.SendReqMenuChoice(choice, server: -1);
            Close();
        }
    }

    private MonsterTemplate? ShowNpc(SceneObject page)
    {
        MonsterTemplate? row = MonsterTemplateData.FindTemplate(GameObjectManager.Instance.GetMapObjectData(_npcId)?.person?.modelId ?? 0);
        page.Write("npcName", Helper.Instance.RemoveStrColor(LanguageTemplateData.GetString(row?.q_showname ?? 0)));
        page.Part<Sprite>("npcPos").SpriteName = row?.q_HeadIcon ?? "";
        return row;
    }
}

/// <summary>A row of an NPC's menu.</summary>
public sealed class taskitem : Component
{
    private MenuChoice? menuchoice;

    /// <summary>
    /// Text sent with the choice wins, and labelID is used only when label is empty. The quest
    /// page's button takes its caption from here too.
    /// </summary>
    public static string CaptionOf(MenuChoice choice) =>
        choice.label != "" ? choice.label : LanguageTemplateData.GetString(choice.labelID);

    public MenuChoice? GetMenuchoice() => menuchoice;

    public void Setdata(MenuChoice choice)
    {
        menuchoice = choice;
        Find<Label>("Label_taskItemDesc").Text = CaptionOf(choice);
        Find<Sprite>("item_icon").SpriteName = choice.icon;

        // Only the first cost is shown. Without one the cost block is hidden, which also clears
        // what a reused row showed before.
        PayGood? cost = PayGood.ListOf(choice.cost).FirstOrDefault();
        Find("cost").SetActive(cost is not null);
        if (cost is null) return;

        Find<Sprite>("cost/icon").SpriteName = cost.goodsData!.c_icon;
        Find<Label>("cost/num").Text = Helper.Instance.SetNummberFormat(cost.nNumber, 1);
    }
}
