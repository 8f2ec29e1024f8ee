/*
 * Draws the list page and the detail page from the state that ChapterManager keeps. Opening, the
 * UpdateChapterBaseUI event and the reply to a claim all go through UpdateChapterUI, which redraws
 * the page noted in CurrentPageType. Rows carry the id of their chapter or quest as index, and
 * _OnClick uses it to open a chapter or to act on a sub-quest. A claim only sends a request; the
 * page changes when the reply has been handed to QuestManager.
 */
using com.proto;

namespace Kel;

/// <summary>The list of chapters, and one chapter with its sub-quests and rewards.</summary>
public sealed class UIChapter : Window
{
    private const int ByLevel = 1;
    private const int ByChapter = 2;
    private const int LineDistance = 88;
    /// <summary>
    /// A condition that asks for more than this isn't shown as a count.
    /// </summary>
    private const int LargestShownCount = 1000;
    private const float RewardScale = 0.57f;
    private static readonly Color Dimmed = new(0.8235294f, 0.8156863f, 0.8156863f, 1);
    private static readonly Color OpenColor = new(0.84705883f, 0.3647059f, 0.011764706f, 1);

    private GridLayout Chapters => field ??= Find<GridLayout>("MainPage/MainPageView/ChapterList");
    private GridLayout SubQuests => field ??= Find<GridLayout>("DetailPage/Quest/QusetList");
    /// <summary>
    /// The main quest of the chapter on the detail page, which ComplteBtn claims. It is null on the
    /// list page, and also while the store has no such quest.
    /// </summary>
    private TaskInfo? CurChapterTask;

    private static ChapterManager Store => ChapterManager.Instance;

    public static bool IsAchieveCondition(int level) => Player.MainPlayer.Level >= level;

    /// <summary>
    /// The type decides whether the value is read as a chapter's id or as a level; any other type
    /// gives the plain text for locked.
    /// </summary>
    public static string GetUnlockCondition(int type, int value) => type switch
    {
        ByChapter => QuestText.AfterChapter.Format(NameOf(value)),
        ByLevel => QuestText.AtLevel.Format(value),
        _ => QuestText.Locked.Format(),
    };

    public override void Open(params object?[] args)
    {
        base.Open(args);
        UpdateChapterUI();
        // Removing first keeps a second Open without a Close between from leaving two
        // registrations.
        NetManager.RemoveOn<ResClickSectionAwardMessage>(OnResClickSectionAwardMessage);
        NetManager.On<ResClickSectionAwardMessage>(OnResClickSectionAwardMessage);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The page and the chapter lie in the manager, which outlives the window. Without this
        // reset the next opening would start on the last chapter's details.
        CurChapterTask = null;
        Store.CurrentPageType = ChapterPageType.MainPage;
        Store.CurChapterIndex = 0;
        NetManager.RemoveOn<ResClickSectionAwardMessage>(OnResClickSectionAwardMessage);
        base.Close(showLastWindow, hideBySelf);
    }

    [Hears(nameof(DelegateManager.UpdateChapterBaseUI))]
    public void UpdateChapterUI() => ShowChapterUI(Store.CurrentPageType);

    public void ShowChapterUI(ChapterPageType page)
    {
        // The detail page needs a chapter; with index 0 the list is drawn instead.
        if (page == ChapterPageType.DetailPage && Store.CurChapterIndex > 0) SetDetailChapterInfo(Store.CurChapterIndex);
        else SetMainChapterList();
    }

    /// <summary>
    /// Notes the page as well as showing it, so that a later UpdateChapterUI redraws the same one.
    /// </summary>
    public void ShowPage(ChapterPageType page)
    {
        Find("MainPage").SetActive(page == ChapterPageType.MainPage);
        Find("DetailPage").SetActive(page == ChapterPageType.DetailPage);
        Store.CurrentPageType = page;
    }

    public void SetMainChapterList()
    {
        ShowPage(ChapterPageType.MainPage);
        CurChapterTask = null;
        // Only chapters whose main quest is in the store get a row, and DrawChapter relies on
        // that.
        Chapters.ShowRows(Array.FindAll(ChapterTemplateData.Rows, row => Store.MainQuestOf(row) is not null), DrawChapter);
    }

    public void SetDetailChapterInfo(int chapterId)
    {
        ShowPage(ChapterPageType.DetailPage);
        Store.CurChapterIndex = chapterId;
        SubQuests.ShowRows(Store.SubQuestsOf(chapterId), DrawSubQuest);
        (float share, string percent) = Store.ProgressOf(chapterId);
        Content<Slider>("CompleteBar").Value = share;
        Content<Label>("CompleteBar/Lb_barValue").Text = percent;
        CurChapterTask = Store.AllChapterTaskDic.GetValueOrDefault(ChapterTemplateData.GetMainTaskId(chapterId));
        // Without the main quest the sub-quests and the progress are already drawn, but the rest
        // of the page keeps its earlier content.
        if (CurChapterTask is not { } main) return;

        Find<Label>("DetailPage/Quest/desc").Text = DescriptionOf(main);
        SetModel(chapterId);

        Label title = Content<Label>("Titlle");
        title.Text = main.name;
        // The width is read after the title's text is set. It is cut to a whole number and halved
        // as one: 125 gives 62, and with LineDistance the lines stand 150 to either side.
        var reach = new Vector3((int)title.Width / 2 + LineDistance, 0, 0);
        Content<Sprite>("LineRight").Object.LocalPosition = title.Object.LocalPosition + reach;
        Content<Sprite>("LineLeft").Object.LocalPosition = title.Object.LocalPosition - reach;

        // Only the first reward is named; without one the label isn't touched.
        GoodsTemplate? reward = PayGood.GetPayGoodNew(main.rewards).FirstOrDefault()?.goodsData;
        if (reward is not null) Content<Label>("TaskReward/rewardPanel/Label_Name").ShowNameOf(reward);
        Content<Label>("ComDesLable").Text = main.brief_accept;
        ShowReward(Content<RewardButton>("Claim"), main);
    }

    public void SetModel(int chapterId)
    {
        string? model = ModelTemplateData.GetModelName(Helper.Instance.GetChapterModelId(chapterId));
        // The turn waits for the callback, since it is applied to the parent of the figure that is
        // handed over there. Only Y is replaced.
        Content<ModelView>("TaskReward/ModelPos").Show(model ?? ModelManager.NoModel, EModelUIType.EMUIT_Chapter, shown: figure =>
            figure.Parent!.LocalEuler = figure.Parent.LocalEuler with { Y = Helper.Instance.GetChapterModelRot(chapterId) });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        int index = obj.Row()?.Index ?? 0;
        // A click outside a row has index 0. The names tested here are partly those that
        // DrawChapter gives its rows, so the prefix "Chapter_" must stay the same in both places;
        // the id itself comes from the index, not from the name.
        if (name is "ChildTaskBtn" or "Btn_Go") OnSubQuest(index);
        else if (name.StartsWith("Chapter_", StringComparison.Ordinal)) SetDetailChapterInfo(index);
        else if (name == "Btn_close") Close();
        else if (name == "BtnReturn") ShowChapterUI(ChapterPageType.MainPage);
        else if (name == "ComplteBtn" && CurChapterTask is { } main && ChapterManager.StateOf(main) == EQuestState.Over)
            MsgManager.Instance.SendReqClickSectionAward(main.modelID);
    }

    /// <summary>
    /// The names' text ids follow one another from FirstChapter on: chapter 1 has FirstChapter
    /// itself, chapter 3 the id two above it.
    /// </summary>
    private static string NameOf(int chapterId) => LanguageTemplateData.GetString((int)QuestText.FirstChapter + chapterId - 1);

    /// <summary>
    /// Of a name like "One-The Gate" this takes "The Gate"; a name without a hyphen is used whole.
    /// </summary>
    private static string DescriptionOf(TaskInfo main) => main.name.Split('-').ElementAtOrDefault(1) ?? main.name;

    private static void DrawChapter(UICommonItem row, ChapterTemplate chapter)
    {
        TaskInfo main = Store.MainQuestOf(chapter)!;
        bool isOpen = Store.IsOpen(chapter);
        // Two separate conditions: a chapter that isn't open is grey and can't be clicked, while
        // one that is open but above the player's level is only dimmed and can still be entered.
        bool isReached = isOpen && IsAchieveCondition(main.rewardsLevel);
        row.Object.Name = $"Chapter_{chapter.q_id}";
        row.SetIndex(chapter.q_id);
        row.Find<Label>("NameSprite").Text = NameOf(chapter.q_id);
        row.Find<Label>("DesLable").Text = DescriptionOf(main);
        // The main quest counts along with the sub-quests. Below the chapter's level the point
        // stays hidden, whatever can be claimed.
        row.Find("RedPoint").SetActive(isReached && Store.SubQuestsOf(chapter.q_id).Append(main).Any(HasReward));
        Picture scenery = row.Get<Picture>()!;
        // Chapter 1 has the picture loading_bg4.
        scenery.PictureName = $"loading_bg{chapter.q_id + 3}";
        scenery.Color = isReached ? Color.White : Dimmed;
        scenery.Grey = !isOpen;
        row.Get<HitArea>()!.Enabled = isOpen;

        Label state = row.Find<Label>("StateLable");
        state.Color = isReached ? OpenColor : Color.White;
        state.Text = !isOpen ? GetUnlockCondition(chapter.q_unlocktype, chapter.q_unlockvalue)
            : (ChapterManager.IsDone(main) ? QuestText.ChapterDone : QuestText.ChapterRunning).Format();
        Helper.Instance.ShowRewadGoodsUI(row.Find("Reward"), PayGood.GetPayGoodNew(main.rewards), limitLength: 1);
    }

    /// <summary>
    /// Over is the state between done and taken; a quest whose reward has been taken is Failed and
    /// no longer counts.
    /// </summary>
    private static bool HasReward(TaskInfo quest) =>
        ChapterManager.StateOf(quest) == EQuestState.Over && IsAchieveCondition(quest.rewardsLevel);

    private static void DrawSubQuest(UICommonItem row, TaskInfo quest)
    {
        row.Object.Name = $"ChildTask_{quest.modelID}";
        row.SetIndex(quest.modelID);
        row.Find<Label>("DesLable").Text = quest.brief_accept;
        row.Find<Sprite>("Icon").SpriteName = quest.icon;
        row.Find<Sprite>("Bg").Color = IsAchieveCondition(quest.rewardsLevel) ? Color.White : Dimmed;
        row.Find<GridLayout>("Reward/rewardPanel").ShowRows(PayGood.GetPayGoodNew(quest.rewards), static (cell, reward) =>
            cell.Get<ItemQuestRewardGoods>()!.Init(reward.index, reward.nNumber, pixelPerfect: false, RewardScale));

        // Falls back to the first condition, and is null if the quest has no record or no
        // condition at all.
        TaskCondition? current = quest.taskRecord?.curCondition ?? quest.taskRecord?.conditions.FirstOrDefault();
        // A met condition of 5 reads "(5/5)". One of 3000 is above the limit, and reads "(1/1)"
        // once the quest is done.
        row.Find<Label>("CountLable").Text = current is { value: <= LargestShownCount } && current.curValue >= current.value
            ? $"({current.value}/{current.value})" : ChapterManager.IsDone(quest) ? "(1/1)" : "(0/1)";

        // While the quest is under way, its row leads to it.
        bool leads = ChapterManager.StateOf(quest) is not (EQuestState.Over or EQuestState.Failed) && !QuestManager.IsUnshown(current);
        // Btn_Go and Claim exclude each other, so a row has one of the two at a time.
        row.Find("Btn_Go").SetActive(leads);
        row.Find("Btn_Go").Offer(() => Readiness.FromLevel(quest.rewardsLevel));
        row.Find("Claim").SetActive(!leads);
        ShowReward(row.Find<RewardButton>("Claim"), quest);
    }

    /// <summary>
    /// Done, the reward is offered from the quest's level on; taken, it is shown as such; before
    /// that the button only says that the quest is running.
    /// </summary>
    private static void ShowReward(RewardButton end, TaskInfo quest)
    {
        EQuestState state = ChapterManager.StateOf(quest);
        // Done and running quests both use RewardState.Ahead, so it is this text that tells them
        // apart.
        end.Ahead = (state == EQuestState.Over ? QuestText.ClaimChapter : QuestText.Running).Format();

        // It can be taken from that level on.
        if (state == EQuestState.Over) end.Show(RewardState.Ahead, () => Readiness.FromLevel(quest.rewardsLevel));
        else end.Show(state == EQuestState.Failed ? RewardState.Taken : RewardState.Ahead);
    }

    private T Content<T>(string path) where T : class => Find<T>($"DetailPage/Content/{path}");

    private void OnSubQuest(int id)
    {
        UIManager.Instance.SetSelectObject(null);
        // An id that isn't in the store or a level that is too low ends the click here, after the
        // selection has been cleared.
        if (Store.AllChapterTaskDic.GetValueOrDefault(id) is not { } info || !IsAchieveCondition(info.rewardsLevel)) return;

        var quest = new Quest(info);
        // The same click claims a complete quest and pursues one that is under way. A quest whose
        // reward has been taken, or whose condition is unshown, does neither.
        if (quest.isComplete)
        {
            MsgManager.Instance.SendReqClickSectionAward(id);
        }
        else if (!ChapterManager.IsDone(info) && !QuestManager.IsUnshown(quest.questRecord?.taskCondition))
        {
            UIManager.Instance.ClearTheWay();
            QuestManager.Instance.Pursue(quest);
        }
    }

    private void OnResClickSectionAwardMessage(ResClickSectionAwardMessage message)
    {
        // The claimed quest is handed over before the redraw, so that the page is drawn from the
        // state after it. A reply without a quest still redraws the page and hides the waiting
        // window.
        if (message.taskInfo is { } claimed) QuestManager.Instance.AddQuestNew(claimed, panel: null);
        UpdateChapterUI();
        WindowWaitServer.HideWaitUI();
    }
}
