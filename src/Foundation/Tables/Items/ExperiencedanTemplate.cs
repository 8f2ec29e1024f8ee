/*
 * Holds the experience amounts, keyed by q_id, though GetExp searches by level and type: it takes
 * the first row that fits and gives 0 when none does.
 */
namespace Kel;

/// <summary>What an experience item gives at a level.</summary>
[ConfigStructAttr]
public sealed class ExperiencedanTemplate : ITemplate<int>
{
    public int q_id;
    public int q_level;
    public int q_type;
    public int q_exp;

    public int GetKey() => q_id;
}

public sealed class ExperiencedanTemplateData : TemplateDict<int, ExperiencedanTemplate>
{
    public static int GetExp(int _level, int _type) =>
        Array.Find(Rows, row => row.q_level == _level && row.q_type == _type)?.q_exp ?? 0;
}
