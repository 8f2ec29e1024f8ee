/*
 * Turns the text of what an item yields into counts by item id. Init does the parsing, so
 * obtainDic is empty until it has run.
 */
namespace Kel;

/// <summary>What resolving an item yields.</summary>
[ConfigStructAttr]
public sealed class DecompoundTemplate : ITemplate<int>
{
    [Holds("Goods")] public int q_id;
    public string q_decomposegoods = "";
    [Holds(CellShapes.Costs)] public string q_obtaingoods = "";
    public string q_probabilitygoods = "";

    public Dictionary<int, int> obtainDic = [];

    public int GetKey() => q_id;

    public void Init() => obtainDic = PackedText.ItemCounts(q_obtaingoods, q_id);
}

public sealed class DecompoundTemplateData : TemplateDict<int, DecompoundTemplate>;
