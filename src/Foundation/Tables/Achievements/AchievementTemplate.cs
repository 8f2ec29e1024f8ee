/*
 * Holds one row of the achievement table, found by its q_id. The fields marked TextId are numbers
 * of language texts, not the texts themselves, and q_next_id names another row of this same table.
 */
namespace Kel;

/// <summary>An achievement.</summary>
[ConfigStructAttr]
public sealed class AchievementTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_name;
    [TextId] public int q_des;
    [Holds("Sprite")] public string q_icon = "";
    public int q_type;
    [TextId] public int q_typename;
    public int q_subtype;
    public int q_triggertype;
    [Holds("Achievement")] public int q_next_id;
    public int q_value;
    public int q_achieve;
    [Holds(CellShapes.Costs)] public string q_award = "";
    public string q_conditions = "";

    public int GetKey() => q_id;
}

public sealed class AchievementTemplateData : TemplateDict<int, AchievementTemplate>;
