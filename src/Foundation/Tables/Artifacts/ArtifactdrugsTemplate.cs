/*
 * Holds the elixir rows and, once they are loaded, groups them by type, so that the elixirs of one
 * type can be walked without a search through the table.
 */
namespace Kel;

/// <summary>An elixir that feeds an artifact.</summary>
[ConfigStructAttr]
public sealed class ArtifactdrugsTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_num;
    public string q_attr = "";
    public int q_artId;
    [Holds(CellShapes.Costs)] public string q_cost = "";
    public string q_restwCost = "";

    public int GetKey() => q_id;
}

public sealed class ArtifactdrugsTemplateData : TemplateDict<int, ArtifactdrugsTemplate>
{
    /// <summary>Type → id → row.</summary>
    public static readonly Dictionary<int, Dictionary<int, ArtifactdrugsTemplate>> templateData = [];

    /// <summary>
    /// A row with q_type 2 and q_id 7 ends up at templateData[2][7].
    /// </summary>
    public override void OnFinished() => PrepareRows(row => templateData.GetOrCreate(row.q_type)[row.q_id] = row);

    /// <summary>
    /// The groups are static and outlive this object, so old rows would stay among newly loaded
    /// ones without this.
    /// </summary>
    public override void Clear() => templateData.Clear();
}
