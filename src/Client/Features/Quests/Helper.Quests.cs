/*
 * Picks the icon for an NPC's quest mark and reads chapter models from one packed config text.
 * Both chapter readers go through ReadChapter, which finds the chapter's entry and hands its
 * fields to them: id first, then model, then rotation.
 */
namespace Kel;

public sealed partial class Helper
{
    private const string ChapterModelsKey = "ChapterModelId";

    /// <summary>The quest mark over that object's head.</summary>
    public string GetQuestStateIconName(long id) =>
        DataManager.Instance.ObjectHeadIcon.GetValueOrDefault(id)?.state switch
        {
            1 => "task_dengjibuzu",
            2 => "task_kejiequ",
            3 => "task_jinxingzhong",
            4 => "task_yiwancheng",
            _ => "",
        };

    /// <summary>The model that stands for a chapter, for this player; 0 without one.</summary>
    public int GetChapterModelId(int chapterid) => ReadChapter(chapterid, minFields: 2, static fields =>
    {
        // The model field is either a plain id or choices by gender and job. From
        // 1_2_5001|0_2_5002, a player of gender 1 and job 2 gets 5001; with no match the result is
        // 0.
        if (!fields[1].Contains('|')) return int.Parse(fields[1]);

        Player player = Player.MainPlayer;
        foreach (string choice in fields[1].Split('|'))
        {
            if (choice.Split('_') is not [var gender, var job, var model, ..]) throw new FormatException();
            if (int.Parse(gender) == player.Gender && int.Parse(job) == player.Job && int.TryParse(model, out int id))
                return id;
        }

        return 0;
    });

    public float GetChapterModelRot(int chapterid) =>
        ReadChapter(chapterid, minFields: 3, static fields => PackedText.StrictFloat(fields[2]));

    private static T ReadChapter<T>(int chapter, int minFields, Func<string[], T> read) where T : struct
    {
        try
        {
            // FirstOrDefault runs the lazy query inside the try, so number faults in the read
            // callback are caught as well. A missing chapter gives the default of T, just as
            // malformed data does.
            return PackedText.Entries(GlobalConfigTemplateData.GetStr(ChapterModelsKey), ',', ':', minFields)
                .Where(fields => int.Parse(fields[0]) == chapter).Select(read).FirstOrDefault();
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Error("章节模型数据异常！！");
            return default;
        }
    }
}
