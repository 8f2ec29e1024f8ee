/*
 * Draws one quest, or a count of quests that can be taken, as a row of the tracker. SetData and
 * SetTrackCount build three texts and pass them to Write, which changes the labels and the row's
 * height only when a text differs. The selection frame is handed in through SetCheckEffect and
 * affects both the height and which hints show. Clicks on the row's own two buttons are handled
 * here and the others go to UIQuestTrackNew.
 */
using com.proto;

namespace Kel;

/// <summary>One row of the tracker. It is as high as its objective needs.</summary>
public sealed partial class Item_QuestTrack : UIController
{
    private const string SkipFlyQuestion = "QuestFly";
    private const int WrittenTip = 1;
    private const int HeightBesideObjective = 34;

    /// <summary>The green of progress is chosen for paper, and is lost on the rows' dark plate.</summary>
    private const string ProgressOnPlate = "[86F0A0FF]";

    public Quest? quest;
    public int groupID;

    private Label NameLabel => field ??= Find<Label>("Lable_Tip");
    private Label Tag => field ??= Find<Label>("Lable_State");
    private Label Objective => field ??= Find<Label>("Lable_Content");
    /// <summary>
    /// The frame last given to this row. It is not cleared when the frame moves to another row, so
    /// its parent must be compared with this row's Object before it counts as selected.
    /// </summary>
    private SceneObject? effect;

    /// <summary>The selection frame is on this row.</summary>
    public bool IsEffect => effect.IsActiveSelf() && effect.Parent == Object;

    private static QuestManager Store => QuestManager.Instance;

    public void SetCheck(bool isChecked) => Find("bg_check").SetActive(isChecked);

    public void SetData(Quest shown)
    {
        TryInit();
        quest = shown;
        groupID = shown.GroupID;
        Object.Name = $"Item_QuestTrack_{shown.modelID}";

        bool hasTip = shown.taskTemplate?.q_tiptype == WrittenTip;
        // The written tip gives way to the selection frame. SetRightTipsState hides the same
        // object by scale, so the tip is visible only if both allow it.
        Find("Bgtips").SetActive(hasTip && !IsEffect);
        if (hasTip)
        {
            Find<Label>("Bgtips/tips1").Text =
                LanguageTemplateData.GetString(PackedText.IntOrZero(TaskTemplateData.Gettips(shown.modelID)![0]));
        }

        Find("Btntips").SetActive(!hasTip && shown.CanContinue && !IsEffect);
        // Teleporting needs a target map, and is not offered for escorts or for a quest that still
        // waits for a level.
        Find("Btn_FlyShoe").SetActive(shown is { targetMapID: not 0, Kind: not TaskType.ESCORT, CanContinue: false });
        Find("Btn_FlyShoe").Offer(static () => TeleportShoe.Carrying);

        // Repeated quests show their rounds, such as " 2/10". A maxCount of 0 or the state None
        // shows no count.
        string rounds = shown.maxCount > 0 && shown.mQuestState != EQuestState.None
            ? $" {shown.overCount}/{shown.maxCount}"
            : "";
        Write(
            $"[F69010FF]{shown.name}{Store.GetQuestState(shown.mQuestState)}{rounds}",
            ColorOf(shown.Kind) + Store.Getquesttypestring(shown.Kind),
            ObjectiveOf(shown));
    }

    /// <summary>Makes it the row that says how many quests of a kind can be taken.</summary>
    public void SetTrackCount(string name, TaskType kind, int count)
    {
        TryInit();
        Object.Name = name;
        Find("Btn_FlyShoe").SetActive(false);
        // Other kinds have no count text, so the row keeps the texts it had.
        if (kind is not (TaskType.CAMP or TaskType.ENCOUNTER or TaskType.BRANCH)) return;

        string color = kind == TaskType.BRANCH ? "[A0FC87FF]" : "[46b5ff]";
        QuestText kindName = kind switch
        {
            TaskType.CAMP => QuestText.CampName,
            TaskType.ENCOUNTER => QuestText.GuildName,
            _ => QuestText.BranchName,
        };
        string title = LanguageTemplateData.GetString((int)QuestText.CanTakeKind, kindName.Format());
        Write(color + title, color + Store.Getquesttypestring(kind), QuestText.CanTakeCount.Format(count));
    }

    public void SetCheckEffect(SceneObject frame)
    {
        effect = frame;
        frame.SetParentWithLayer(Object);
        frame.SetActiveScale(true);
        // The frame has just been attached, so its "select" sprite must be fitted to this row's
        // height.
        ResetAnchors();
    }

    public void SetRightTipsState(bool show) => Find("Bgtips").LocalScale = show ? Vector3.One : Vector3.Zero;

    public void ResetAnchors()
    {
        Widget row = Get<Widget>()!;
        // An objective 40 high gives a row of 74. This has to run after the objective's text is
        // set, because its height is the one part that varies.
        row.Height = Find<Sprite>("BgSprite").Height = HeightBesideObjective + Objective.Height;
        if (effect?.Parent == Object) effect.Part<Sprite>("select").Height = row.Height;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Without a quest these two buttons also fall through to the tracker.
        if (name == "Btntips" && quest is not null) UIQuestTrackNew.Instance?.UpdateBtnGroup(quest.modelID);
        else if (name == "Btn_FlyShoe" && quest is not null) AskToFly(quest);
        else UIQuestTrackNew.Instance?._OnClick(name, obj);
    }

    private static string ColorOf(TaskType kind) => kind switch
    {
        TaskType.MASTER => "[FBFF00FF]",
        TaskType.TEACHING or TaskType.ESCORT => "[FF5AEDFF]",
        TaskType.DAY => "[08D01AFF]",
        TaskType.CAMP => "[FD4920FF]",
        TaskType.BRANCH => "[00DFFFFF]",
        TaskType.EPIC => "[04FBF1FF]",
        TaskType.PARTY => "[FD8709FF]",
        TaskType.ENCOUNTER => "[F8C1E8FF]",
        _ => "[FFF4D6FF]",
    };

    /// <summary>
    /// A quest that waits for a level names that level. One in NeeDTalk shows only the current
    /// condition from its record, or nothing if there is none, and other states show the full
    /// objective.
    /// </summary>
    private static string ObjectiveOf(Quest quest)
    {
        if (quest.CanContinue) return QuestText.NeedsLevel.Format(quest.taskTemplate!.limitLevel);
        if (quest.mQuestState != EQuestState.NeeDTalk)
            return Store.ObjectiveText(quest.targetBrief, quest.Conditions, usebtn: false);

        return quest.questRecord?.taskCondition is TaskCondition current
            ? Store.ShowQuestDist([current], usebtn: false)
            : "";
    }

    private static void AskToFly(Quest quest)
    {
        Player player = Player.MainPlayer;
        player.Idle();
        // A stored 1 means the player asked not to be questioned again, so the request goes out at
        // once.
        if (LocalSetting.GetOnlineSetting(SkipFlyQuestion) == 1)
        {
            MsgManager.Instance.SendTransmitMessage(quest);
            return;
        }

        int free = GameObjectManager.Instance.VipTranTimes;
        string question = player.VipLevel == 0 ? QuestText.FlyQuestionPlain.Format()
            : free < 0 ? RechargeText.TeleportIsFree.Format(player.VipLevel)
            : QuestText.FlyQuestion.Format(player.VipLevel, free);
        WindowMessageTips.Confirm(question, () =>
        {
            // Checked again on confirmation, since the quest may have lost its target map while
            // the question was open.
            if (quest.targetMapID != 0) MsgManager.Instance.SendTransmitMessage(quest);
        });
    }

    private void Write(string name, string tag, string objective)
    {
        // The colour must be swapped before the comparison. The label holds the swapped text, so
        // an unswapped objective with progress in it would differ each time and force a new
        // layout.
        objective = objective.Replace(QuestManager.ProgressColor, ProgressOnPlate);
        if ((name, tag, objective) == (NameLabel.Text, Tag.Text, Objective.Text)) return;

        NameLabel.Text = name;
        Tag.Text = tag;
        Objective.Text = objective;
        ResetAnchors();
    }
}
