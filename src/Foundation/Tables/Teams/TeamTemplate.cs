namespace Kel;

/// <summary>A target that a team can set itself.</summary>
[ConfigStructAttr]
public sealed class TeamTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_function_id;
    [TextId] public int q_typeLanguage;
    [TextId] public int q_Languagepack;
    public int q_lv;
    public int q_scale;

    public int GetKey() => q_id;
}

public sealed class TeamTemplateData : TemplateDict<int, TeamTemplate>
{
    public static int GetTypeLanguage(int type) => Query(row => row.q_type == type)?.q_typeLanguage ?? 0;

    public static TeamTemplate? OfTarget(int targetId)
    {
        // PERF: a button asks for it many times a second.
        foreach (TeamTemplate row in Rows)
        {
            if (row.q_function_id == targetId) return row;
        }

        return null;
    }

    public static int GetTargetLanguage(int targetId) => OfTarget(targetId)?.q_Languagepack ?? 0;
}
