using com.proto;

namespace Kel;

public enum ChapterPageType
{
    None = 0,
    MainPage = 1,
    DetailPage = 2,
}

/// <summary>The chapters' quests, which are in no quest list, and which chapters are open.</summary>
public sealed class ChapterManager : Singleton<ChapterManager>
{
    private const int Unlocked = 1;
    private const int GuideTrigger = 12;

    /// <summary>The chapter on the detail page; 0 for none.</summary>
    public int CurChapterIndex;
    public ChapterPageType CurrentPageType = ChapterPageType.MainPage;

    public readonly Dictionary<int, TaskInfo> AllChapterTaskDic = [];

    /// <summary>By the id of the chapter's main quest.</summary>
    public readonly Dictionary<int, SectionTasks> SectionTaskDic = [];

    /// <summary>For a chapter's quest, <see cref="EQuestState.Failed"/> means that its reward has been taken.</summary>
    public static EQuestState StateOf(TaskInfo quest) => (EQuestState)(quest.taskRecord?.state ?? 0);

    public static bool IsDone(TaskInfo quest) => StateOf(quest) is EQuestState.Over or EQuestState.Failed;

    public void AddChapterTask(TaskInfo info)
    {
        AllChapterTaskDic[info.modelID] = info;

        TriggerTransmitManager.Instance.ShowTTsByMessage(info.taskRecord?.triggerSwitch ?? "");
        NoviceGuideManager.Instance.TriggerNoviceGuide(GuideTrigger, info.modelID);
    }

    public void UpdateChapterTask(int modelId, TaskRecord record)
    {
        if (!AllChapterTaskDic.TryGetValue(modelId, out TaskInfo? info)) return;

        info.taskRecord = record;
        WindowMain.UpdateChapterUI();
    }

    public bool IsOpen(ChapterTemplate chapter) => SectionTaskDic.GetValueOrDefault(chapter.q_maintarget)?.@lock == Unlocked;

    public TaskInfo? MainQuestOf(ChapterTemplate chapter) => AllChapterTaskDic.GetValueOrDefault(chapter.q_maintarget);

    /// <summary>The chapter's side quests that the server has described, in the table's order.</summary>
    public List<TaskInfo> SubQuestsOf(int chapterId) =>
        [.. ChapterTemplateData.GetChildTaskIdList(chapterId, isMainId: false)
            .Select(AllChapterTaskDic.GetValueOrDefault).OfType<TaskInfo>()];

    /// <summary>The share of its sub-quests that are done, and that as a text.</summary>
    public (float Share, string Percent) ProgressOf(int chapterId)
    {
        List<TaskInfo> quests = SubQuestsOf(chapterId);
        float share = quests.Count == 0 ? 0 : (float)quests.Count(IsDone) / quests.Count;
        return (share, $"{Helper.Instance.GetSiSheWuRu(share * 100)}%");
    }
}
