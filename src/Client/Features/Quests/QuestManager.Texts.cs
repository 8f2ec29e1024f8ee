/*
 * Turns quest objectives, kinds and states into the text that the player reads. ObjectiveText
 * fills the server's brief with the progress of one objective, or falls back on ShowQuestDist,
 * which joins a piece from Describe for each objective. The wording comes from QuestText, the
 * names of monsters and goods from their templates. The methods keep no state, so they can be
 * called in any order.
 */
using com.proto;

namespace Kel;

// How objectives, kinds and states read.
public sealed partial class QuestManager
{
    internal const string ProgressColor = "[1CA252FF]";

    /// <summary>What the objectives ask for, with their progress.</summary>
    /// <param name="usebtn">A line ends after each kill objective.</param>
    public string ShowQuestDist(IEnumerable<TaskCondition> conditions, bool usebtn)
    {
        string text = "";
        foreach (TaskCondition condition in conditions)
        {
            // Null gives up the whole text, while an empty piece only adds nothing.
            if (Describe(condition, usebtn) is not { } piece)
            {
                Log.Error("策划配置有问题");
                return "";
            }

            // An unshown objective wipes what was gathered before it: kill, unshown, collect
            // leaves the collect piece alone.
            text = IsUnshown(condition) ? "" : text + piece;
        }

        return text;
    }

    /// <summary>The progress of the last objective alone.</summary>
    public string ShowQuestDistNew(IEnumerable<TaskCondition> conditions) =>
        conditions.LastOrDefault() is { } last && !IsUnshown(last) ? $"{OpenProgress(last)}[-]" : "";

    /// <summary>
    /// The server's own wording with the progress of what is missing filled in, or else what the objectives say.
    /// </summary>
    public string ObjectiveText(string targetBrief, IReadOnlyList<TaskCondition> conditions, bool usebtn, string progressColor = "")
    {
        if (targetBrief == "") return ShowQuestDist(conditions, usebtn);

        // The first objective still short of its goal is picked: 3/3, 1/5, 0/2 gives (1/5). When
        // none is short, the full list goes on and its last objective is used. An unshown last
        // objective takes that path too, and then no numbers appear.
        TaskCondition? missing = IsUnshown(conditions.LastOrDefault()) ? null : conditions.FirstOrDefault(QuestRecord.IsMissing);
        // Only one value is passed, so {0} takes the progress and markers from {1} up vanish.
        return QuestTexts.Fill(targetBrief, progressColor + ShowQuestDistNew(missing is null ? conditions : [missing]));
    }

    public string Getquesttypestring(TaskType type) => NamesOf(type).Tag?.Format() ?? "";

    /// <summary>
    /// A kind without a name, such as ESCORT, gives the suffix alone.
    /// </summary>
    public string GetQuestTypeName(TaskType type) => NamesOf(type).Name?.Format() + QuestText.KindSuffix.Format();

    public string GetQuestState(EQuestState state) => state switch
    {
        EQuestState.None => $"({QuestText.StateNone.Format()})",
        EQuestState.NeeDTalk or EQuestState.Doing => $"({QuestText.StateDoing.Format()})",
        EQuestState.Over => $"({QuestText.StateOver.Format()})",
        _ => "",
    };

    /// <summary>
    /// Null counts as shown, so the last of an empty list can be passed as it is.
    /// </summary>
    internal static bool IsUnshown(TaskCondition? condition) =>
        condition?.type == (int)StoryType.Quest_PLAYER_FINISH_NOSHOWCONDITION;

    /// <summary>
    /// Leaves the colour open; ShowQuestDistNew and the kill piece add the [-] that ends it.
    /// </summary>
    private static string OpenProgress(TaskCondition condition) =>
        $"{ProgressColor}({condition.curValue}/{condition.value})";

    private static string? MonsterName(int id) =>
        MonsterTemplateData.FindTemplate(id) is { } row ? LanguageTemplateData.GetString(row.q_showname) : null;

    /// <returns>Null for a gathering objective whose rows are missing.</returns>
    private static string? Describe(TaskCondition condition, bool usebtn)
    {
        // The key is looked up both as a monster and as goods, because only the kind, tested
        // below, tells which of the two it means.
        string? monster = MonsterName(condition.key);
        string? source = MonsterName(condition.wayKey);
        string? item = GoodsTemplateData.FindTemplate(condition.key)?.DisplayName;
        string progress = OpenProgress(condition);
        // The arms are tried in order, so a guarded one must stand before the looser one of its
        // kind. A talk or kill objective without its row falls through to the empty text; Collect
        // returns null instead, which stops ShowQuestDist.
        return (StoryType)condition.type switch
        {
            StoryType.Quest_TalkWithSB when monster is not null => QuestText.TalkTo.Format(monster),
            StoryType.Quest_KillMonster when monster is not null => $"{QuestText.Seek.Format(monster)}{progress}[-]{(usebtn ? "\n" : "")}",
            StoryType.Quest_Collect when item is null || source is null => null,
            StoryType.Quest_Collect =>
                (item == source ? QuestText.Gather.Format(item) : QuestText.GatherFrom.Format(source, item)) + progress,
            StoryType.Quest_Talk when monster is not null => QuestText.Seek.Format(monster),
            StoryType.Quest_PLAYER_USE_ITEM_COUNT when item is not null && condition.wayKey == 0 => QuestText.Use.Format(item) + progress,
            StoryType.Quest_PLAYER_USE_ITEM_COUNT when item is not null && source is not null =>
                QuestText.UseAt.Format(source, item) + progress,
            StoryType.Quest_PLAYER_GET_ITEM_COUNT when item is not null => QuestText.Seek.Format(item) + progress,
            StoryType.Quest_PLAYER_FINISH_INSTANCE =>
                QuestText.ClearDungeon.Format(condition.value == 0 ? "" : $"({condition.curValue}/{condition.value})"),
            StoryType.Quest_KILLANDGETGOODS when item is not null && source is not null => QuestText.Loot.Format(source, item) + progress,
            StoryType.Quest_CatchMonster => (monster is null ? "" : QuestText.Catch.Format(monster)) + progress,
            _ => "",
        };
    }

    /// <summary>
    /// SECTION shares the tag of CAMP. Kinds that aren't listed get neither text.
    /// </summary>
    private static (QuestText? Tag, QuestText? Name) NamesOf(TaskType type) => type switch
    {
        TaskType.MASTER => (QuestText.MainTag, QuestText.MainName),
        TaskType.TEACHING => (QuestText.TeachingTag, QuestText.TeachingName),
        TaskType.DAY => (QuestText.DailyTag, QuestText.DailyName),
        TaskType.CAMP => (QuestText.CampTag, QuestText.CampName),
        TaskType.SECTION => (QuestText.CampTag, QuestText.ChapterName),
        TaskType.BRANCH => (QuestText.BranchTag, QuestText.BranchName),
        TaskType.EPIC => (QuestText.EpicTag, QuestText.EpicName),
        TaskType.PARTY => (QuestText.PartyTag, QuestText.PartyName),
        TaskType.ENCOUNTER => (QuestText.GuildTag, QuestText.GuildName),
        TaskType.ACTIVITY => (QuestText.ActivityTag, QuestText.ActivityName),
        TaskType.ESCORT => (QuestText.EscortTag, null),
        _ => (null, null),
    };
}
