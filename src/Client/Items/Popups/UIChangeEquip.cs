namespace Kel;

/// <summary>
/// Offers better equipment and items for quick use, one at a time. Left alone, it puts equipment on and uses a single item,
/// but spends no pile, opens no box and asks nothing.
/// </summary>
public sealed partial class UIChangeEquip : Window
{
    private const int countTime = 60;
    private const int QualityGuide = 11;
    private const int ItemGuide = 13;
    private const int BatchUse = 1;
    private const int EggRank = 2;

    private Goods? curshowequimentgood;
    private int tempTime;

    private static OrderedDictionary<long, Goods> Waiting => GoodsManager.Instance.quickEquipCache;

    private static int NextRank => Waiting.Values.Max(static offer => (int?)Rank(offer)) ?? 0;

    private static Player Me => Player.MainPlayer;

    // The window listens also while it is switched off between two offers.
    public override bool Init()
    {
        DelegateManager.ClearDeletedEquip += DeleteGoodsEvent;
        return base.Init();
    }

    public override void OnDestroy()
    {
        DelegateManager.ClearDeletedEquip -= DeleteGoodsEvent;
        base.OnDestroy();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        bool eggWaits = NextRank == EggRank && Rank(curshowequimentgood) != EggRank;
        if (!HasTimer(nameof(StartCount)) || eggWaits) ShowNextCheckeQuipment();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        CancelAllTimers();
        curshowequimentgood = null;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Equipment") SendWearEquimen();
        else if (name == "Btn_CloseCheck") TurnDown();
        else if (name == "goods" && curshowequimentgood is { } item)
            UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_OTHER);
    }

    private void ShowNextCheckeQuipment()
    {
        CancelTimer(nameof(ShowNextCheckeQuipment));
        if ((MapType)SceneManager.Instance.CurMapType == MapType.ARENA) Waiting.Clear();
        while (Waiting.Count > 0)
        {
            long next = Waiting.MaxBy(static offer => Rank(offer.Value)).Key;

            // The queue may hold a record that a new list of the bag has replaced.
            if (Me.GetGoodsPos(next) is { GoodsBaseInfo: { } row } item && IsWorthOffering(item, row))
            {
                SetEquipData(item, row);
                return;
            }

            Waiting.Remove(next);
        }

        Close(showLastWindow: false);
    }

    /// <summary>
    /// The story goes on with the mount, and the next guide speaks of it, so its egg goes before all equipment. That in turn makes
    /// stronger at once, and a pill can wait.
    /// </summary>
    private static int Rank(Goods? item) => item?.GoodsBaseInfo switch
    {
        { } row when GoodsManager.IsMountEgg(row) => EggRank,
        { Type: GoodsKind.Equipment } => 1,
        _ => 0,
    };

    private static bool IsWorthOffering(Goods item, GoodsTemplate row) => row.Type == GoodsKind.Equipment
        ? GoodsManager.BeatsWorn(item, row)
        : !(GoodsManager.IsMountEgg(row) && (MapType)SceneManager.Instance.CurMapType == MapType.INSTANCE);

    private void SetEquipData(Goods item, GoodsTemplate row)
    {
        bool isEquipment = row.Type == GoodsKind.Equipment;
        Object.SetActive(true);
        OfferCard.Draw(Find("goods"), row);
        Find<Label>("goodsName").ShowNameOf(row);
        Find<Label>("Btn_Equipment/labe").Text = (isEquipment ? GoodsText.Wear : GoodsText.Use).Format();
        curshowequimentgood = item;
        tempTime = countTime;
        StartTimer(nameof(StartCount), StartCount, 0, 1);

        Log.Info("快速装备调用新手引导");
        NoviceGuideManager.Instance.TriggerNoviceGuide(QualityGuide, row.s_quality);
        if (row.q_id == GoodsId.MountEgg) NoviceGuideManager.Instance.TriggerNoviceGuide(ItemGuide, row.q_id);
    }

    /// <summary>
    /// A pile may be saved for a higher level, and a box shows its contents in a window that somebody must close.
    /// </summary>
    private static bool IsTakenUnasked(Goods item, GoodsTemplate row) => row.Type == GoodsKind.Equipment
        ? !Me.BreaksSuit(item)
        : item.Amount == 1 && row.Type != GoodsKind.Box;

    /// <summary>Empty for what helps otherwise, such as a lamp that brings experience.</summary>
    private static string GainOf(Goods item, GoodsTemplate row) =>
        item.GetGainOver(Me.GetEquip((EquipPos)row.q_Equiptype)) is > 0 and var gain ? $"{GoodsText.FightPower.Format()} +{gain}" : "";

    private void StartCount()
    {
        // Something better may have been put on meanwhile, or something worse, over which this gains more.
        if (curshowequimentgood is not { GoodsBaseInfo: { } row } item || !IsWorthOffering(item, row))
        {
            ClearCurEquip();
            return;
        }

        bool isTaken = IsTakenUnasked(item, row);
        Find<Label>("fight").Text = row.Type == GoodsKind.Equipment ? GainOf(item, row) : "";
        Find<Label>("name").Text = (isTaken ? GoodsText.Countdown : GoodsText.OfferEnds).Format(tempTime);

        // Taking it up may bring a window or a question, which would end a fight by hand. Nothing better waits for that.
        bool rests = !Object.IsShown || (tempTime == 1 && !Attention.HasHandFree);
        if (rests && NextRank > Rank(curshowequimentgood)) ShowNextCheckeQuipment();
        if (rests || --tempTime > 0) return;

        if (isTaken) ReqWearEquiment(item.ID);
        else ClearCurEquip();
    }

    private void SendWearEquimen()
    {
        if (curshowequimentgood is not { } item) return;

        if (!Me.BreaksSuit(item))
        {
            ReqWearEquiment(item.ID);
            return;
        }

        // Whoever keeps the suit has answered for good.
        TurnDown();
        WindowMessageTips.Confirm(GoodsText.BreaksSuit.Format(), () => ReqWearEquiment(item.ID));
    }

    /// <summary>The offer doesn't come back with the next gain.</summary>
    private void TurnDown()
    {
        if (curshowequimentgood is { } item) GoodsManager.Instance.TurnDown(item);
        ClearCurEquip();
    }

    private void ReqWearEquiment(long id)
    {
        DeleteGoodsEvent(id);
        if (Me.GetGoodsPos(id) is not { GoodsBaseInfo: { } row } item) return;

        if (row.Type == GoodsKind.Equipment) MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.EquipMent);
        else if (!GoodsManager.Instance.QuickLinkUI(row))
        {
            bool isBatch = row.s_batchUse == 1 && item.Amount > 1;
            if (isBatch && UIManager.Instance.OpenBuyUI(item, BatchUse, (int)item.Amount)) return;

            MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
        }
    }

    /// <summary>Ends the offer; the next one comes a second later.</summary>
    private void ClearCurEquip()
    {
        if (curshowequimentgood is { } item) Waiting.Remove(item.ID);
        Clear();
        Object.SetActive(false);
        StartTimer(nameof(ShowNextCheckeQuipment), ShowNextCheckeQuipment, 1);
    }

    private void DeleteGoodsEvent(long deletId)
    {
        Waiting.Remove(deletId);
        if (curshowequimentgood is null || curshowequimentgood.ID == deletId) ClearCurEquip();
    }
}
