/*
 * Finds the experience bonus for a level by scanning the rows in table order. Both ends of a band
 * count, so the earlier row wins an overlap.
 */
namespace Kel;

/// <summary>A band of levels with its experience bonus.</summary>
[ConfigStructAttr]
public sealed class WorldLevelTemplate : ITemplate<int>
{
    public int q_id;
    public int q_minlevel;
    public int q_maxlevel;
    public int q_expbonus;
    public int q_openlevel;

    public int GetKey() => q_id;
}

public sealed class WorldLevelTemplateData : TemplateDict<int, WorldLevelTemplate>
{
    public static WorldLevelTemplate? GetTemplateByLevel(int level) =>
        Array.Find(Rows, row => row.q_minlevel <= level && level <= row.q_maxlevel);
}
