namespace Kel;

/// <summary>The worn item, beside the tips of one for the same slot.</summary>
public sealed class UIGoodsComperNew : Window
{
    public float Height => Get<TipsCard>()!.Height;

    public void ShowComper(Goods goods)
    {
        if (goods.GoodsBaseInfo is not { } row) return;

        Open();
        Get<TipsCard>()!.Fill(new TipsSubject(row, goods, Player.MainPlayer) { IsWorn = true, IsComparison = true });
    }

    /// <summary>The comparison stays a part of the tips.</summary>
    protected override void SortLayer()
    {
    }
}
