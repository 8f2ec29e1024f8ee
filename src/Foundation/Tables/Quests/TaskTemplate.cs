/*
 * Holds the quest texts and extracts a level limit from q_conditions, so that readers need not
 * parse it.
 */
namespace Kel;

/// <summary>The texts of a quest.</summary>
[ConfigStructAttr]
public sealed class TaskTemplate : ITemplate<int>
{
    private const int LevelCondition = 18;

    public int q_id;
    public string q_name = "";
    public string q_chapter_name = "";
    public string q_content = "";
    public string q_brief_accept = "";
    public string q_brief_finish = "";
    public string q_target_brief = "";
    public int q_tiptype;
    public string q_tip = "";
    public string q_tiplink = "";
    public string q_conditions = "";
    public int q_trigger_id;

    [Derived] public bool isLimitLevel;
    [Derived] public int limitLevel;

    public int GetKey() => q_id;

    public void Init()
    {
        // Fewer than three fields means no usable condition, and both derived fields keep their
        // values.
        if (q_conditions.Split(',') is not [var kind, _, var value, ..]) return;

        isLimitLevel = PackedText.IntOrZero(kind) == LevelCondition;
        // "18,0,40" gives limitLevel 40. For another kind, limitLevel is not touched, so check
        // isLimitLevel first.
        if (isLimitLevel) limitLevel = PackedText.IntOrZero(value);
    }
}

public sealed class TaskTemplateData : TemplateDict<int, TaskTemplate>
{
    public static int Gettipstype(int questId) => GetTemplate(questId)?.q_tiptype ?? 0;

    /// <summary>
    /// Null for an unknown quest, but an empty q_tip gives an array with one empty string.
    /// </summary>
    public static string[]? Gettips(int questId) => GetTemplate(questId)?.q_tip.Split(';');

    public static string[]? Gettiplink(int questId) => GetTemplate(questId)?.q_tiplink.Split(';');
}
