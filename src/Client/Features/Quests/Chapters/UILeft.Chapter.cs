namespace Kel;

// The block under the tracker that shows the running chapter, and opens the chapters' window.
public sealed partial class UILeft
{
    private const int ChapterFunction = 308;

    private SceneObject chapterObj => field ??= Find("UITaskAndTeam/chapter");

    public void ShowQuestTrack() => uiQuestTrack?.showQuest();

    [Hears(nameof(DelegateManager.OnSetChapterBaseUI))]
    public void SetChapterBaseInfoUI(bool visiable)
    {
        if (visiable && DataManager.Instance.FunctionCanUse(ChapterFunction)) Faults.Guard("显示主界面章节信息异常!详细信息：", SetChapterInfo);
        else chapterObj.SetActiveScale(false);
    }

    // The block may be hidden only because no chapter was open, or the function was locked.
    [Hears(nameof(DelegateManager.UpdateChapterBaseUI))]
    public void UpdateChapterBaseUI() => SetChapterBaseInfoUI(ScreenSituation.Now.Parts.HasFlag(ScreenParts.Chapter));

    /// <summary>Shows the first open chapter that is under way, else the last open one.</summary>
    public void SetChapterInfo()
    {
        ChapterManager chapters = ChapterManager.Instance;
        ChapterTemplate[] open =
            Array.FindAll(ChapterTemplateData.Rows, row => chapters.IsOpen(row) && chapters.MainQuestOf(row) is not null);
        chapterObj.SetActiveScale(open.Length > 0);
        if (open.Length == 0) return;

        ChapterTemplate chapter =
            Array.Find(open, row => ChapterManager.StateOf(chapters.MainQuestOf(row)!) == EQuestState.Doing) ?? open[^1];
        com.proto.TaskInfo main = chapters.MainQuestOf(chapter)!;
        GoodsTemplate? reward = PayGood.GetPayGoodNew(main.rewards).FirstOrDefault()?.goodsData;
        Part<UIGoodsItem>("RewardPanel/GoodsItem").SetActiveScale(Part<UIGoodsItem>("RewardPanel/GoodsItem").SetData(reward, 1));
        Part<Label>("rewardName").Text = reward is null ? "" : $"可获得{reward.DisplayName}";
        Part<Label>("desc").Text = main.name;
        (float share, string percent) = chapters.ProgressOf(chapter.q_id);
        Part<Slider>("ComProgressBar").Value = share;
        Part<Label>("LbProgress").Text = percent;

        T Part<T>(string path) where T : class => Find<T>($"UITaskAndTeam/chapter/{path}");
    }
}
