namespace Kel;

// Which gains are offered for use at once or taken apart, and which worn items are about to run out.
public sealed partial class GoodsManager
{
    private const int EggSubType = 1102;
    private const int BoxSubType = 230;
    private const int MostStarsResolved = 1;
    private const long WatchedMilliseconds = 3_600_000;
    private const long TrialReminderMilliseconds = 600_000;

    /// <summary>The items that wait in the quick-equip window, oldest first.</summary>
    public readonly OrderedDictionary<long, Goods> quickEquipCache = [];

    /// <summary>What the player has turned down since the login, by the items' ids.</summary>
    private readonly HashSet<long> _turnedDown = [];

    /// <summary>The worn items that expire within the hour, or have expired.</summary>
    public readonly List<Goods> goodsList = [];

    /// <summary>Whoever has just turned the first offer down is not asked at once again. In server time.</summary>
    private long _trialReminderAt;

    /// <summary>Offers the item if it deserves that.</summary>
    /// <param name="isSpecial">Only the mount's egg is offered.</param>
    /// <returns>Whether it is worth keeping: offered equipment, and whatever the role has yet to grow into.</returns>
    public bool CheckEquip(Goods addobj, bool isSpecial)
    {
        if (addobj.GoodsBaseInfo is not { } row || (row.s_job != 0 && row.s_job != Me.Job)) return false;
        if (!IsGrownInto(row)) return true;

        if (row.Type == GoodsKind.Equipment && !isSpecial)
            return BeatsWorn(addobj, row) ? CheckContainEquipPos(addobj) : IsFiner(addobj, row) && IsBestHeld(addobj, row);

        if (IsMountEgg(row) || (row.q_quickuse && !isSpecial)) Offer(addobj);
        return false;
    }

    /// <summary>
    /// Offers a piece of equipment, unless one as good already waits for its slot. One that breaks a suit is no rival of one that
    /// keeps it, since it may be left alone.
    /// </summary>
    public bool CheckContainEquipPos(Goods obj)
    {
        bool breaksSuit = Me.BreaksSuit(obj);
        if (quickEquipCache.Values.LastOrDefault(IsRival) is { } rival)
        {
            if (obj.GetGainOver(rival) <= 0) return false;

            // If the window shows it just now, it must not go on to wear it.
            DelegateManager.ClearDeletedEquip?.Invoke(rival.ID);
            quickEquipCache.Remove(rival.ID);
        }

        Offer(obj);
        return true;

        bool IsRival(Goods item) =>
            item.GoodsBaseInfo?.q_Equiptype == obj.GoodsBaseInfo?.q_Equiptype && Me.BreaksSuit(item) == breaksSuit;
    }

    [On]
    private void OfferMountEgg(MapReady _) => CheckEquipChangeLv(isSpecial: true);

    public void CheckEquipChangeLv(bool isSpecial) => CheckBag(isSpecial, static _ => true);

    /// <summary>Offers what a new level or realm has made wearable. What could be worn before had its offer.</summary>
    public void OfferGrownInto(int formerLevel, int formerRealm) =>
        CheckBag(isSpecial: false, row => row.s_level > formerLevel || row.q_realmLevel > formerRealm);

    /// <summary>
    /// Whether the player's setting takes the item apart. Its lowest bit is green, and white goes with green.
    /// </summary>
    public bool AutoResolveGoods(Goods good) => good.GoodsBaseInfo is { s_stars: <= MostStarsResolved } row
        && MathUtils.IsTrue(Me.GetHotkey(HotKetType.AutoResolveType), Math.Max(row.s_quality - 1, 0));

    public void WatchIfExpiring(Goods worn)
    {
        if (worn is not { GoodsBaseInfo.q_existtime: not 0, lasthastime: not 0 }) return;

        // PERF: no lambda, since every worn piece is asked about each second.
        foreach (Goods watched in goodsList)
        {
            if (watched.ID == worn.ID) return;
        }

        if (worn.lasthastime - GameApp.ServerTime <= WatchedMilliseconds) goodsList.Add(worn);
    }

    /// <summary>Offers to renew one expired item at a time.</summary>
    public void UpDateProtect()
    {
        // What has expired and is still worn has had its offer.
        foreach (Goods worn in Me.Equipment.Values)
        {
            if (!worn.IsExpired) WatchIfExpiring(worn);
        }

        UIManager windows = UIManager.Instance;
        if (goodsList.Count == 0 || !Attention.HasHandFree) return;

        // It may be out of sight, while the player looks at another window.
        if (windows.GetActiveWindow(UI_ID_ENUM.UIAutoBuy) is not null
            || windows.GetActiveWindow(UI_ID_ENUM.UIBuyProtect) is not null) return;

        Goods? expired = goodsList.Find(item =>
            item.IsExpired && (item.goodindex != GoodsId.TrialGuardian || GameApp.ServerTime >= _trialReminderAt));
        if (expired is null)
        {
            foreach (Goods item in goodsList.Where(static item => !item.IsExpired))
            {
                Log.Info($"{item.DisName}剩余时间:{Helper.SecondsUntil(item.lasthastime)}秒");
            }
        }
        else if (expired.goodindex == GoodsId.TrialGuardian && !HasFunctionValue(GoodsId.TrialGuardian))
        {
            _trialReminderAt = GameApp.ServerTime + TrialReminderMilliseconds;
            DataManager.Instance.SendFunctionValues(GoodsId.TrialGuardian);

            // It tells the mall where to open.
            windows.OpenWindow(UI_ID_ENUM.UIAutoBuy, preload: true, []);
            windows.OpenWindow(UI_ID_ENUM.UIBuyProtect, expired);
        }
        else windows.OpenWindow(UI_ID_ENUM.UIAutoBuy, expired);
    }

    /// <summary>Whether the role could wear it, now or after growing, and would be the better for it.</summary>
    internal static bool IsUpgrade(Goods item) => item.GoodsBaseInfo is { Type: GoodsKind.Equipment } row
        && (row.s_job == 0 || row.s_job == Me.Job) && (IsFiner(item, row) || BeatsWorn(item, row));

    /// <summary>
    /// Whether wearing it makes stronger at once. Random attributes count, which stars multiply; and the stones in the worn one
    /// may be worth more than the difference.
    /// </summary>
    internal static bool BeatsWorn(Goods item, GoodsTemplate row)
    {
        int gain = item.GetGainOver(Me.GetEquip((EquipPos)row.q_Equiptype));
        return gain > 0 || (gain == 0 && IsFiner(item, row));
    }

    internal static bool IsMountEgg(GoodsTemplate row) => row is { s_subType: EggSubType, q_id: GoodsId.MountEgg };

    /// <summary>Better than the worn one by itself. It is worth keeping, since the stones can be moved over.</summary>
    private static bool IsFiner(Goods item, GoodsTemplate row) =>
        Me.GetEquip((EquipPos)row.q_Equiptype) is not { } worn || item.GetAttackValue() > worn.GetAttackValue();

    /// <summary>What can't be worn yet is no reason to do without the item until then.</summary>
    private static bool IsBestHeld(Goods item, GoodsTemplate row) => !Me.PackegGoods.Exists(other =>
        other.ID != item.ID && other.GoodsBaseInfo is { } rival && rival.q_Equiptype == row.q_Equiptype && IsGrownInto(rival)
            && IsUpgrade(other) && other.GetAttackValue() >= item.GetAttackValue());

    private static bool IsGrownInto(GoodsTemplate row) => Me.Level >= row.s_level && Me.Realm >= row.q_realmLevel;

    private void CheckBag(bool isSpecial, Func<GoodsTemplate, bool> filter)
    {
        foreach (Goods item in Me.PackegGoods)
        {
            if (item.GoodsBaseInfo is not { } row || !filter(row)) continue;

            bool isWorthLooking = row.Type == GoodsKind.Equipment || row.s_subType == BoxSubType || IsMountEgg(row);
            if (isWorthLooking) CheckEquip(item, isSpecial);
        }

        OfferWaiting();
    }

    private bool IsResolvedAtOnce(Goods item) =>
        (Me.IsOnHook || Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory))
            && item.GoodsBaseInfo is { Type: GoodsKind.Equipment, q_resolve: 1 } && AutoResolveGoods(item);

    internal void TurnDown(Goods item) => _turnedDown.Add(item.ID);

    private void Offer(Goods item)
    {
        if (_turnedDown.Contains(item.ID)) return;

        quickEquipCache.TryAdd(item.ID, item);
        OfferWaiting();
    }

    private void OfferWaiting()
    {
        if (quickEquipCache.Count > 0) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChangeEquip);
    }
}
