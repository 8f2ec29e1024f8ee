using com.proto;

namespace Kel;

/// <summary>What the dialog for amounts is about.</summary>
public sealed class UIForgeData : Singleton<UIForgeData>
{
    public int buyFlag;
    public ShopGoodsData? shopGoods;
    public Goods? showGoods;
    public int shopType;
    public int curNum;
}
