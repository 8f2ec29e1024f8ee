/*
 * Unpacks the text columns of recipes into numbers and indexes the recipes by the item they make.
 * OnFinished empties the index and then passes Unpack to PrepareRows; Unpack fills the fields of a
 * row and enters it in tCompoundInfo.
 */
namespace Kel;

/// <summary>A recipe that makes one item from others.</summary>
[ConfigStructAttr]
public sealed class CompoundTemplate : ITemplate<int>
{
    [Holds("Goods")] public int q_id;
    [Holds(CellShapes.Costs)] public string q_composegoods = "";
    public int q_type;
    public string q_probabilitygoods = "";
    [Holds("Goods")] public int q_targetgoods;
    [Holds("Goods:int")] public string q_composegod = "";
    [Holds("Goods:int")] public string q_composemedium = "";
    public int q_discribe;

    public Dictionary<int, int> consumeDic = [];
    [Derived] public int cosumeGoldID;
    [Derived] public int cosumeGoldNum;
    [Derived] public int composemedID;
    [Derived] public int composemedNum;

    public int GetKey() => q_id;
}

public sealed class CompoundTemplateData : TemplateDict<int, CompoundTemplate>
{
    /// <summary>Produced item → its first recipe.</summary>
    public static readonly Dictionary<int, CompoundTemplate> tCompoundInfo = [];

    public override void OnFinished()
    {
        // The index is static and filled with TryAdd, so without this a second load would keep the
        // old rows and warn about their targets.
        Clear();
        PrepareRows(Unpack);
    }

    public override void Clear() => tCompoundInfo.Clear();

    private static void Unpack(CompoundTemplate row)
    {
        row.consumeDic = PackedText.ItemCounts(row.q_composegoods, row.q_id);
        // A row without ingredients leaves here, so its gold and medium fields are not set and its
        // target does not enter tCompoundInfo.
        if (PackedText.IsNone(row.q_composegoods)) return;

        (row.cosumeGoldID, row.cosumeGoldNum) = Cost(row.q_composegod);
        (row.composemedID, row.composemedNum) = Cost(row.q_composemedium);
        if (!tCompoundInfo.TryAdd(row.q_targetgoods, row)) Log.Warning($"合成目标ID重复 {row.q_targetgoods}");
    }

    /// <summary>
    /// "7:500" gives (7, 500), and parts after the second are ignored. Text without a colon gives
    /// (0, 0), but a part that is not a number throws.
    /// </summary>
    private static (int Id, int Count) Cost(string text) =>
        text.Split(':') is [var id, var count, ..] ? (int.Parse(id), int.Parse(count)) : (0, 0);
}
