namespace Kel;

/// <summary>A chapter of the story, with its main and child quests.</summary>
[ConfigStructAttr]
public sealed class ChapterTemplate : ITemplate<int>
{
    public int q_id;
    public int q_unlocktype;
    public int q_unlockvalue;
    [Holds("Task")] public int q_maintarget;
    [Holds("Task,...")] public string q_childtarger = "";

    public int GetKey() => q_id;
}

public sealed class ChapterTemplateData : TemplateDict<int, ChapterTemplate>
{
    public static int GetMainTaskId(int id) => GetTemplate(id)?.q_maintarget ?? 0;

    public static int GetIndexByMainId(int mainId) => WithMainQuest(mainId)?.q_id ?? 0;

    /// <param name="isMainId">Whether <paramref name="id"/> names the chapter's main quest instead of the
    /// chapter.</param>
    public static List<int> GetChildTaskIdList(int id, bool isMainId) =>
        PackedText.LenientInts((isMainId ? WithMainQuest(id) : GetTemplate(id))?.q_childtarger ?? "");

    private static ChapterTemplate? WithMainQuest(int mainId) => Array.Find(Rows, row => row.q_maintarget == mainId);
}
