namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIResolve
{
    public void AddResolveData(Goods goods) => Bag?.ChooseToResolve(goods);

    public void RemoveResolveData(Goods goods)
    {
        Bag?.RemoveResolveGoods(goods.ID);
        _isStale = true;
    }

    public void ClearResolveData()
    {
        Bag?.ClearResolveData();
        _isStale = true;
    }
}
