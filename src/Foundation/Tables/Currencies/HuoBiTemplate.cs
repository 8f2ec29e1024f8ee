/*
 * Tells which currencies a window shows, found by window and q_zileixing together. Init unpacks a
 * row's goods ids, and OnFinished copies the rows into the list that the lookup scans.
 */
namespace Kel;

/// <summary>The currencies that a window shows at its top.</summary>
[ConfigStructAttr]
public sealed class HuoBiTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("UI")] public int q_jiemian;
    public int q_zileixing;
    [Holds("Goods;...")] public string q_huobi = "";

    public List<int> currencyList = [];

    public int GetKey() => q_id;

    /// <summary>
    /// An empty cell still splits into one empty part, which int.Parse rejects.
    /// </summary>
    public void Init() => currencyList = [.. q_huobi.Split(';').Select(int.Parse)];
}

public sealed class HuoBiTemplateData : TemplateDict<int, HuoBiTemplate>
{
    public static readonly List<HuoBiTemplate> dataDic = [];

    public static HuoBiTemplate? GetDataByType(int type, int subType) =>
        dataDic.Find(row => row.q_jiemian == type && row.q_zileixing == subType);

    public override void OnFinished()
    {
        // Without this, a second load would list the rows twice.
        Clear();
        dataDic.AddRange(Rows);
    }

    public override void Clear() => dataDic.Clear();
}
