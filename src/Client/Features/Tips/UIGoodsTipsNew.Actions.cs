/*
 * Carries out what the buttons of the tips stand for: requests to the server, other windows, or
 * hooks in DelegateManager. _OnClick turns the clicked object's name into a flag and passes it to
 * Act, whose result says whether the tips close. Wearing and auctioning may finish later, after a
 * confirmation or a message, so they hold a ShownItem and look at it again before they act.
 */
using com.proto;

namespace Kel;

// What the buttons do. Whatever is answered later keeps its own ShownItem, since the tips may show another by then.
public sealed partial class UIGoodsTipsNew
{
    private const int IntoWarehouse = 1, OutOfWarehouse = 2;
    private const int BatchDialog = 1;
    private const int WaysOfItem = 2;

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A name that is no button, or a click while nothing is shown, can only close the tips,
        // and only through the background or the outside.
        if (goodsdata is not { } row || !Enum.TryParse(name, out TipsButtons button))
        {
            if (name is "tipsBg" or "Outside") Dismiss();
            return;
        }

        // removeOut works on the clicked slot object, so it comes before the check for an item.
        // For the tips of a kind, which have no item, the other buttons do nothing but close.
        bool closes = button switch
        {
            TipsButtons.removeOut => Raise(DelegateManager.RemoveCompoundMat, selectObj!),
            _ => showgoods is not { } item || Act(button, item, row),
        };
        // The action may itself have closed the tips or filled them with something else. Comparing
        // the row keeps this from closing tips of another kind that were opened meanwhile.
        if (closes && goodsdata == row) Dismiss();
    }

    /// <summary>Whether the tips close afterwards.</summary>
    private bool Act(TipsButtons button, Goods item, GoodsTemplate row)
    {
        UIManager windows = UIManager.Instance;
        switch (button)
        {
            case TipsButtons.equipBtn: return AskToWear(item, row);
            case TipsButtons.use: return ItemUse.Begin(item, row, CurType);
            case TipsButtons.putawayBtn: return PutUpForAuction(item);
            case TipsButtons.buyBtn: return Raise(DelegateManager.BuyGoods, item);
            // Outside the chat and mail, addIn works only from the compound grid; from elsewhere
            // it returns false and the tips stay open.
            case TipsButtons.addIn when CurType != ShowType.SHOW_CHATMAIL:
                return CurType == ShowType.SHOW_CompoundGrid && Raise(DelegateManager.AddCompoundMat, item);
            case TipsButtons.addIn: DelegateManager.AddGoods?.Invoke(item); break;
            case TipsButtons.deposit: Move(item, GoodsManager.Bag, IntoWarehouse); break;
            case TipsButtons.pop: Move(item, GoodsManager.Warehouse, OutOfWarehouse); break;
            case TipsButtons.unEquipBtn: TakeOff(item, row.q_Equiptype); break;
            case TipsButtons.sellBtn: Sell(item); break;
            case TipsButtons.dropBtn:
                MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Drop);
                Log.Error($"丢弃物品：{item.DisName}");
                break;
            case TipsButtons.strengthBtn:
                UIManager.TellIfRefused(TipsContext.IsBloodstone(row)
                    ? windows.OpenForgeUI(EForgeType.EFT_BLOODSTONE, (int)EquipPos.WEAPON)
                    : windows.OpenForgeUI(EForgeType.EFT_STRENGTHEN, row.q_Equiptype));
                break;
            case TipsButtons.CompoundBtn: UIManager.TellIfRefused(windows.OpenWindow(UI_ID_ENUM.UI_Compose, item)); break;
            case TipsButtons.batchUse: UIManager.TellIfRefused(windows.OpenBuyUI(item, BatchDialog, 1)); break;
            case TipsButtons.get: windows.OpenWindow(UI_ID_ENUM.UICommonGoto, null, row.q_id, WaysOfItem); break;
            case TipsButtons.drug:
                Player.MainPlayer.ChooseQuickUseItem(item);
                TipsText.QuickUseSet.Toast();
                break;
            default: return false;
        }

        return true;
    }

    /// <summary>
    /// The result tells whether anybody listens. Without a listener nothing happens and the tips
    /// stay open.
    /// </summary>
    private static bool Raise<T>(Action<T>? hook, T subject)
    {
        hook?.Invoke(subject);
        return hook is not null;
    }

    /// <summary>
    /// Moves the whole stack: an item with an Amount of 20 is sent as num 20.
    /// </summary>
    private static void Move(Goods item, int from, int way) =>
        new ReqBackpackInOutStoreMessage { bagType = from, num = item.Amount, goodsId = item.ID, type = way }.Send();

    /// <summary>
    /// The slot is noted on the item before the request goes out. A full bag doesn't hold the
    /// request back; it only adds the toast.
    /// </summary>
    private static void TakeOff(Goods item, int slot)
    {
        item.EquipPosition = slot;
        new ReqPlayerRemoveEquipMessage { GoodID = item.ID, BackPackPosIndex = slot }.Send();
        Log.Error($"卸下装备!{slot}");
        if (Player.MainPlayer.PackegIsFull) TipsText.BagFull.Toast();
    }

    private static void Sell(Goods item)
    {
        Log.Error("出售物品!");
        // Refused only if the character window exists and lacks the shop page. Without an instance
        // the left side is null, which doesn't equal false, so the sale goes on.
        if (UICharacter.Instance?.HasPage(ECharaType.ECT_SHOP) == false)
        {
            UIManager.TellIfRefused(false);
            return;
        }

        UIPackage.Instance?.packageSelectGoods = item;
        new ReqShopDataMessage { shopType = ShopType.MyShop }.Send();
    }

    private static bool PutUpForAuction(Goods item)
    {
        bool isInPlainBag = UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIPackage)
            && GameObjectManager.Instance.packagecurtype == BagMode.Bag;
        // Away from the open package in its plain bag mode, the item goes straight to the hook,
        // and a missing listener keeps the tips open.
        if (!isInPlainBag) return Raise(DelegateManager.PutAwayGoods, item);

        var offered = new ShownItem(item);
        bool opens = UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.SaleUI);
        UIManager.TellIfRefused(opens);
        // Set only if the auction house opens, and by assignment, so a newer offer replaces one
        // still waiting. The handler clears the hook when it runs, so one message puts up one
        // item.
        if (opens) DelegateManager.OnAuctionSaleMessageBack = OnAuctionSaleMessageBack;
        return true;

        void OnAuctionSaleMessageBack()
        {
            DelegateManager.OnAuctionSaleMessageBack = null;
            offered.IfStillThere(goods => DelegateManager.PutAwayGoods?.Invoke(goods));
            Log.Info($"showgoods == {item.DisName}");
        }
    }

    /// <summary>
    /// Asks up to two questions in a row: an unbound item that is no bead first asks about binding,
    /// then any item that breaks a suit asks about that. It returns false because the tips stay
    /// open behind the questions; Btn1PackageClick closes them.
    /// </summary>
    private bool AskToWear(Goods item, GoodsTemplate row)
    {
        // Both values are taken at the click, since _item and CurType may belong to other tips by
        // the time a question is answered.
        ShownItem asked = _item!;
        bool isInBag = CurType == ShowType.SHOW_PACKAGE;

        if (!item.bBind && !TipsContext.IsBead(row))
            WindowMessageTips.Confirm((int)TipsText.BindsOnWearing, AskAboutSuit);
        else AskAboutSuit();
        return false;

        void AskAboutSuit()
        {
            if (Player.MainPlayer.BreaksSuit(item)) WindowMessageTips.Confirm((int)GoodsText.BreaksSuit, Btn1PackageClick);
            else Btn1PackageClick();
        }

        void Btn1PackageClick()
        {
            if (isInBag) asked.IfStillThere(Wear);
            // Leaves the tips alone if they have moved on to another item since the question was
            // asked.
            if (_item == asked) Dismiss();
        }
    }

    private static void Wear(Goods item)
    {
        MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.EquipMent, count: 0);
        Log.Error($"第一次装备物品!{item.ID}");
        ItemUse.Play("goods_zhuangbei_02");
    }
}
