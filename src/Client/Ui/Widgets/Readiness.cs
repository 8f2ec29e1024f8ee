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
    NothingChosen = 1050049,
}

/// <summary>
/// Whether something can be done now, or why not. A feature answers this in one place beside its state. The button, the
/// colour of its cost and the red dots on the way to it all ask there.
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

    /// <summary>Only gems are missing, and those can be bought.</summary>
    public bool LacksGems { get; private init; }

    public bool IsReady => _reason == 0;

    /// <summary>In a few words; empty when it is ready.</summary>
    public string Reason => IsReady ? "" : string.Format(LanguageTemplateData.GetString(_reason), _values ?? []);

    /// <param name="values">Fill {0}, {1} and so on in the text.</param>
    public static Readiness Not<T>(T reason, params object?[] values) where T : struct, Enum =>
        new((int)(object)reason, values);

    /// <summary>Ready from that level on.</summary>
    public static Readiness FromLevel(int level) =>
        Player.MainPlayer.Level >= level ? Ready : Not(NotReadyText.Level, Helper.SetLevelorPeakLevel(level));

    public static Readiness FromVip(int level) =>
        Player.MainPlayer.VipLevel >= level ? Ready : Not(NotReadyText.Vip, level);

    /// <summary>Ready once that function is unlocked.</summary>
    public static Readiness Unlocked(int function) =>
        function == 0 || DataManager.Instance.FunctionCanUse(function) ? Ready
        : FunctionLimitTemplateData.FindTemplate(function) is { TipID1: not 0 and int tip } ? new Readiness(tip, [])
        : Not(NotReadyText.Locked);

    /// <summary>Ready while the player holds that many.</summary>
    public static Readiness Holding(int goods, long count) => Player.MainPlayer.GetGoodsNum(goods) >= count
        ? Ready
        : Not(NotReadyText.Missing, Helper.GoodsName(goods)) with { LacksGems = goods == GoodsId.Gem };

    /// <summary>The same for a purchase that asks whether gems may make up for bound gems.</summary>
    public static Readiness Paying(int currency, long price) => currency == GoodsId.BoundGem
        ? Holding(GoodsId.Gem, price - Player.MainPlayer.GetGoodsNum(currency))
        : Holding(currency, price);

    public static Readiness Holding(IEnumerable<(int Goods, int Count)> costs) =>
        costs.Aggregate(Ready, static (all, cost) => all.Then(Holding(cost.Goods, cost.Count)));

    /// <param name="cost">"id:count,id:count" or "id,count;id,count".</param>
    public static Readiness Holding(string cost) => Holding(PartsOf(cost));

    /// <inheritdoc cref="Paying(int, long)"/>
    /// <param name="cost">As in <see cref="Holding(string)"/>.</param>
    public static Readiness Paying(string cost) =>
        PartsOf(cost).Aggregate(Ready, static (all, part) => all.Then(Paying(part.Goods, part.Count)));

    /// <summary>What comes first is the reason that the player reads.</summary>
    public Readiness Then(Readiness next) => IsReady ? next : this;

    private static IEnumerable<(int Goods, int Count)> PartsOf(string cost) =>
        cost.Contains(':', StringComparison.Ordinal)
            ? PayGood.ListOf(cost).Select(static part => (part.index, part.nNumber))
            : Helper.GetConfigGoods(cost).Select(static part => (part.goodsId, part.goodsNum));
}
