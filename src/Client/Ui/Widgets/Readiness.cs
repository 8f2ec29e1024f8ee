namespace Kel;

/// <summary>The reasons that many features share.</summary>
internal enum NotReadyText
{
    Missing = 1050040,
    Level = 1050041,
    Vip = 1050042,
    AtTop = 1050043,
    NoneLeftToday = 1050044,
    Locked = 1050045,
    Taken = 1050046,
    OpensIn = 1050047,
    TakenToday = 1050048,
}

/// <summary>
/// Whether something can be done now, or why not. A feature answers this in one place beside its state. The button, the colour of its
/// cost and the red dots on the way to it all ask there.
/// </summary>
public readonly record struct Readiness
{
    public static readonly Readiness Ready;

    private readonly int _reason;
    private readonly object?[]? _values;

    private Readiness(int reason, object?[] values)
    {
        _reason = reason;
        _values = values;
    }

    public bool IsReady => _reason == 0;

    /// <summary>In a few words; empty when it is ready.</summary>
    public string Reason => IsReady ? "" : string.Format(LanguageTemplateData.GetString(_reason), _values ?? []);

    /// <param name="values">Fill {0}, {1} and so on in the text.</param>
    public static Readiness Not<T>(T reason, params object?[] values) where T : struct, Enum => new((int)(object)reason, values);

    /// <summary>Ready from that level on.</summary>
    public static Readiness FromLevel(int level) =>
        Player.MainPlayer.Level >= level ? Ready : Not(NotReadyText.Level, Helper.SetLevelorPeakLevel(level));

    public static Readiness FromVip(int level) => Player.MainPlayer.VipLevel >= level ? Ready : Not(NotReadyText.Vip, level);

    /// <summary>Ready once that function is unlocked.</summary>
    public static Readiness Unlocked(int function) =>
        function == 0 || DataManager.Instance.FunctionCanUse(function) ? Ready
        : FunctionLimitTemplateData.FindTemplate(function) is { TipID1: not 0 and int tip } ? new Readiness(tip, [])
        : Not(NotReadyText.Locked);

    /// <summary>Ready while the player holds that many. Gems make up for bound gems.</summary>
    public static Readiness Holding(int goods, long count)
    {
        long held = Player.MainPlayer.GetGoodsNum(goods) + (goods == GoodsId.BoundGem ? Player.MainPlayer.pGem : 0);
        return held >= count ? Ready : Not(NotReadyText.Missing, Helper.GoodsName(goods));
    }

    public static Readiness Holding(IEnumerable<(int Goods, int Count)> costs) =>
        costs.Aggregate(Ready, static (all, cost) => all.Then(Holding(cost.Goods, cost.Count)));

    /// <param name="cost">"id:count,id:count" or "id,count;id,count".</param>
    public static Readiness Holding(string cost)
    {
        Readiness all = Ready;
        if (cost.Contains(':', StringComparison.Ordinal))
        {
            foreach (PayGood part in PayGood.ListOf(cost)) all = all.Then(Holding(part.index, part.nNumber));
        }
        else
        {
            foreach (ConfigGoodsInfo part in Helper.GetConfigGoods(cost)) all = all.Then(Holding(part.goodsId, part.goodsNum));
        }

        return all;
    }

    /// <summary>What comes first is the reason that the player reads.</summary>
    public Readiness Then(Readiness next) => IsReady ? next : this;
}
