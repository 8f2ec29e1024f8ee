namespace Kel;

/// <summary>One slot of the bag or the warehouse, and what unlocking it takes.</summary>
[ConfigStructAttr]
public sealed class PacketGridsTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_needGem;
    public int q_needTime;

    public int GetKey() => q_id;
}

public sealed class PacketGridsTemplateData : TemplateDict<int, PacketGridsTemplate>
{
    private const int BagRow = 0;
    private const int WarehouseRow = 1;
    private const int BagContainer = 1;

    public static readonly List<PacketGridsTemplate> packageGridData = [];
    public static readonly List<PacketGridsTemplate> warehouseGridData = [];

    /// <summary>
    /// The gems for the slots from first to last. Unlike in the rows, 1 is the bag here and anything else
    /// the warehouse.
    /// </summary>
    public static int GetCost(int container, int first, int last) =>
        (container == BagContainer ? packageGridData : warehouseGridData)
            .Where((_, slot) => first <= slot && slot <= last)
            .Sum(row => row.q_needGem);

    public override void OnFinished()
    {
        Clear();
        packageGridData.AddRange(Rows.Where(row => row.q_type == BagRow));
        warehouseGridData.AddRange(Rows.Where(row => row.q_type == WarehouseRow));
    }

    public override void Clear()
    {
        packageGridData.Clear();
        warehouseGridData.Clear();
    }
}
