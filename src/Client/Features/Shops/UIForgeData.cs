namespace Kel;

/// <summary>What the dialog for amounts is about.</summary>
public sealed class UIForgeData : Singleton<UIForgeData>
{
    public int buyFlag;
    public ShopGoods? shopGoods;
    public Goods? showGoods;
    public int shopType;
    public int curNum;
}
