/*
 * Holds what one level of an artifact type costs and gives. The key is q_id alone, so q_type and
 * q_level do not find a row by themselves.
 */
namespace Kel;

/// <summary>One level of an artifact type.</summary>
[ConfigStructAttr]
public sealed class ArtifactLevelTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_level;
    public string q_attribute = "";
    [Holds(CellShapes.Costs)] public string q_cosume = "";
    public int q_exp;
    public int q_nextLevel;

    public int GetKey() => q_id;
}

public sealed class ArtifactLevelTemplateData : TemplateDict<int, ArtifactLevelTemplate>;
