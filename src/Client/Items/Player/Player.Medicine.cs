namespace Kel;

// The medicine that the role takes, and buys, by itself.
public sealed partial class Player
{
    internal const int InstantMedicine = 210;
    internal const int LastingMedicine = 211;
    private const int SecondsUntilPurchase = 8;
    private const int MillisecondsBetweenDoses = 1000;

    /// <summary>The player has been told that the medicine has run out.</summary>
    public bool isShow;

    private long _lastDoseAt;

    private DrugOrder? OrderOfLevel =>
        DrugOrder.Last(order => order.LowestLevel <= Level && Level <= order.HighestLevel);

    /// <summary>The chosen medicine, or that which the role's level buys and finds; 0 while the bag has neither.</summary>
    private int MedicineAtHand =>
        GetHotkey(HotKetType.DefautGoodID) is var chosen && GetGoodsNum(chosen) > 0 ? chosen
        : OrderOfLevel is { Goods: var ofLevel } && GetGoodsNum(ofLevel) > 0 ? ofLevel
        : 0;

    private bool MayTakeMedicine => HP > 0 && HP < MaxHP && GetHotkey(HotKetType.Fightautomed) == 1
        && !IsState((long)ServerPlayerState.ON_HEAL) && !IsState((long)ServerPlayerState.CANNOT_ADDHP)
        && (MapType)SceneManager.Instance.CurMapType != MapType.BATTLE
        && DungeonManager.Instance.CurrentType is not (DungeonType.TianTiJJC or DungeonType.DFZC);

    /// <summary>
    /// Takes the medicine whose threshold the hit points have fallen to; of two, that with the lower one, or the other
    /// while that is used up or cools down.
    /// </summary>
    public void AutoUseItem()
    {
        // The hit points arrive before the bag does.
        if (Attribute.maxHp <= 0 || GoodsManager.Instance.resBackpackListMessage is null || !MayTakeMedicine) return;

        long percent = Attribute.hp * 100 / Attribute.maxHp;
        int firstAt = GetHotkey(HotKetType.AutoRecoverHp);
        int secondAt = GetHotkey(HotKetType.Fightautomed2);
        int first = GetHotkey(HotKetType.DefautGoodID);
        int second = GetHotkey(HotKetType.Fightautomed2good);
        bool isFirstDue = percent <= firstAt;
        bool isFirstPreferred = isFirstDue && firstAt < secondAt && IsReady(first);
        if (percent <= secondAt && IsReady(second) && !isFirstPreferred) Take(second);
        else if (isFirstDue) TakeOrBuy(first);
    }

    /// <summary>Buys the medicine of the player's level.</summary>
    public void BuyDrug()
    {
        if (OrderOfLevel is { } order) order.Send();
        else Log.Error("玩家等级超出配置等级，检查自动买药的配置等级");
    }

    /// <summary>Lists the bag's medicines other than that one, each kind once.</summary>
    public void SetAutoMedGoods(int id)
    {
        Global.Instance.uigoodtablelist.Clear();
        foreach (Goods item in PackegGoods)
        {
            if (item.goodindex != id && item.GoodsBaseInfo?.s_subType is (InstantMedicine or LastingMedicine)
                && !hasintable(item.goodindex))
                Global.Instance.uigoodtablelist.Add(item);
        }
    }

    public bool hasintable(int id) => Global.Instance.uigoodtablelist.Exists(item => item.goodindex == id);

    private bool IsReady(int medicine) => GetGoods(medicine) is { IsCdTime: false };

    private void Take(int medicine)
    {
        // The cooldown starts with the server's answer, and blows come quicker than that.
        if (!IsReady(medicine) || Math.Abs(GameApp.ServerTime - _lastDoseAt) < MillisecondsBetweenDoses) return;

        _lastDoseAt = GameApp.ServerTime;
        StartRoutine(UseGoods(medicine));
    }

    private void TakeOrBuy(int medicine)
    {
        if (MedicineAtHand is not 0 and var held)
        {
            Take(held);
            isShow = false;
        }
        else if (GetHotkey(HotKetType.AutoBuyDrug) == 1)
        {
            if (!HasTimer(nameof(BuyDrug))) StartTimer(nameof(BuyDrug), BuyIfStillOut, SecondsUntilPurchase);
        }
        else if (!isShow && UIAutoBuyDrug.Instance is { } offer)
        {
            offer.goodsID = medicine;
            isShow = true;
            offer.Show();
        }
    }

    /// <summary>The player may have bought some meanwhile, or want no more purchases.</summary>
    private void BuyIfStillOut()
    {
        if (MedicineAtHand == 0 && GetHotkey(HotKetType.AutoBuyDrug) == 1) BuyDrug();
    }
}
