using System.Runtime.CompilerServices;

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
    ReadyIn = 1050050,
    AtMost = 1050051,
    AtLeast = 1050052,
    NotReached = 1050053,
    RunsByItself = 1050054,
    NoDayMissed = 1050055,
    Realm = 1050056,
}

/// <summary>
/// Whether something can be done now, or why not. A feature answers this in one place beside its state. The button, the
/// colour of its cost and the red dots on the way to it all ask there.
/// </summary>
public readonly record struct Readiness
{
    public static readonly Readiness Ready;

    private readonly int _reason;
    private readonly int _number;
    private readonly object? _values;

    private Readiness(int reason, object? values = null, int number = 0)
    {
        _reason = reason;
        _values = values;
        _number = number;
    }

    /// <summary>What a click does in place of telling the reason, where there is a way out of it.</summary>
    public Action? Remedy { get; init; }

    /// <summary>What a button says in place of the reason, which a click then tells.</summary>
    public string? Caption { get; init; }

    public bool IsReady => _reason == 0;

    /// <summary>In a few words; empty when it is ready.</summary>
    public string Reason => IsReady ? "" : _values switch
    {
        null => LanguageTemplateData.GetString(_reason),
        Func<int, string> word => string.Format(LanguageTemplateData.GetString(_reason), word(_number)),
        object?[] values => string.Format(LanguageTemplateData.GetString(_reason), values),
        var value => string.Format(LanguageTemplateData.GetString(_reason), value),
    };

    public static Readiness Not<T>(T reason) where T : struct, Enum => new(IdOf(reason));

    /// <param name="value">Fills {0} in the text.</param>
    public static Readiness Not<T>(T reason, string value) where T : struct, Enum => new(IdOf(reason), value);

    /// <inheritdoc cref="Not{T}(T, int, Func{int, string})"/>
    public static Readiness Not<T>(T reason, int number) where T : struct, Enum => Not(reason, number, static number => $"{number}");

    /// <summary>PERF: the word is made only when somebody reads it, since buttons ask many times a second.</summary>
    /// <param name="word">Makes what fills {0} in the text.</param>
    public static Readiness Not<T>(T reason, int number, Func<int, string> word) where T : struct, Enum =>
        new(IdOf(reason), word, number);

    /// <summary>For a reason that a table names.</summary>
    public static Readiness NotBy(int text) => text == 0 ? Not(NotReadyText.Locked) : new(text);

    /// <summary>Ready once those seconds are over.</summary>
    public static Readiness After(long seconds) => seconds <= 0 ? Ready
        : Not(NotReadyText.ReadyIn, (int)seconds, static left => Helper.Instance.SetLastTimeShow(left, ClockForm.HoursIfAny));

    /// <summary>Ready from that moment of the server's clock on, and not in the second before: the server would refuse.</summary>
    public static Readiness From(long serverTime) =>
        After((serverTime - GameApp.ServerTime + TimeSpan.MillisecondsPerSecond - 1) / TimeSpan.MillisecondsPerSecond);

    /// <summary>Ready if that is so.</summary>
    public static Readiness When<T>(bool isMet, T orElse) where T : struct, Enum => isMet ? Ready : Not(orElse);

    /// <summary>Ready from that level on.</summary>
    public static Readiness FromLevel(int level) =>
        Player.MainPlayer.Level >= level ? Ready : Not(NotReadyText.Level, level, static level => Helper.SetLevelorPeakLevel(level));

    public static Readiness FromVip(int level) =>
        Player.MainPlayer.VipLevel >= level ? Ready : Not(NotReadyText.Vip, level);

    public static Readiness FromRealm(int realm) => Player.MainPlayer.Realm >= realm
        ? Ready
        : Not(NotReadyText.Realm, realm, static realm => HolyManager.GetRealmName(realm, b: true, bColor: false, bBrackets: false));

    /// <summary>Ready once that function is unlocked.</summary>
    public static Readiness Unlocked(int function) =>
        function == 0 || DataManager.Instance.FunctionCanUse(function) ? Ready
        : NotBy(FunctionLimitTemplateData.FindTemplate(function)?.TipID1 ?? 0);

    /// <summary>
    /// Ready while the player can pay that, and for items, while he holds them. Gems make up for bound gems, unless he has said that they
    /// never shall: the server asks before it takes them. The colour of a price, its button and its red dot all ask here.
    /// </summary>
    public static Readiness Holding(int goods, long count) => goods == GoodsId.BoundGem && !Player.MainPlayer.KeepsGems
        ? Holding(GoodsId.Gem, count - Player.MainPlayer.GetGoodsNum(goods))
        : Prices.Held(goods) >= count ? Ready
        : Not(NotReadyText.Missing, goods, Helper.GoodsName) with { Remedy = goods == GoodsId.Gem ? UIManager.AskToRecharge : null };

    /// <inheritdoc cref="Holding(int, long)"/>
    public static Readiness Holding(params ReadOnlySpan<Amount> price)
    {
        Readiness all = Ready;
        foreach (Amount part in price) all = all.Then(Holding(part.ItemId, part.Count));
        return all;
    }

    /// <inheritdoc cref="Holding(int, long)"/>
    /// <param name="price">As in <see cref="Prices"/>.</param>
    public static Readiness Holding(string price) => Holding(Amount.Of(price));

    /// <summary>What comes first is the reason that the player reads.</summary>
    public Readiness Then(Readiness next) => IsReady ? next : this;

    private static int IdOf<T>(T reason) where T : struct, Enum => Unsafe.BitCast<T, int>(reason);
}
