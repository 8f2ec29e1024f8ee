using com.proto;

namespace Kel;

/// <summary>Says that a guardian has run out, and leads to the mall for another.</summary>
public abstract class GuardianOffer<T> : WindowSingleton<T> where T : GuardianOffer<T>
{
    protected Goods? Expired { get; private set; }

    protected abstract UIGoodsItem Cell { get; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args.Length > 0) Expired = args[0] as Goods;
        Cell.SetData(Expired?.GoodsBaseInfo, 1);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "buy_Btn")
        {
            UIAutoBuyProtect.Instance?.isProtectIn = true;
            new ReqShopDataMessage { shopType = ShopType.Shop }.Send();
        }

        if (name is "buy_Btn" or "close_Btn" or "Btn_close") Close();
    }
}

public sealed class UIAutoBuyProtect : GuardianOffer<UIAutoBuyProtect>
{
    /// <summary>The mall is to open on its guardians; it clears this.</summary>
    public bool isProtectIn;

    protected override UIGoodsItem Cell => field ??= Find<UIGoodsItem>("bg_buttom/Item");

    // Only an answer ends the offer. What else closes the window, as an outage does, leaves it for later.
    public override void _OnClick(string name, SceneObject? obj)
    {
        base._OnClick(name, obj);
        if (name is "buy_Btn" or "close_Btn") GoodsManager.Instance.goodsList.RemoveAll(watched => watched.ID == Expired?.ID);
    }
}

/// <summary>The first such offer, for the guardian that was only lent. The item stays watched.</summary>
public sealed class UIBuyProtect : GuardianOffer<UIBuyProtect>
{
    protected override UIGoodsItem Cell => field ??= Find<UIGoodsItem>("buttom/Item");
}
