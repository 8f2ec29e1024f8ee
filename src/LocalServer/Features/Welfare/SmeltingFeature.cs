/*
 * Turns a smelt into money, multiplied by a weighted roll, within a daily number of uses. OnSmelt
 * checks uses, cooldown and price in that order, and Smelt then records the use and pays out.
 * Price, readiness and uses left are not stored but worked out from the day's count and one
 * cooling time, so the page, the dot and the checks agree.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>By row of <c>srv_Smelting</c>; a round is a day.</summary>
    public PerRound<IdCounts> Smelts { get; init; } = new();

    /// <summary>
    /// One time shared by all kinds that have a cooldown, compared with Server.Now; the other kinds
    /// neither set nor heed it.
    /// </summary>
    public long FurnaceCoolsAt { get; set; }
}

/// <summary>
/// Metallurgy: money a few times a day, for waiting or for bound gems, and with luck several times as much.
/// </summary>
public sealed class SmeltingFeature : Feature
{
    public const int Advanced = 0, Common = 1;

    /// <summary>
    /// A cooldown runs out without any event, so the dot has to be looked at again each second.
    /// </summary>
    public override void EverySecond()
    {
        foreach (Player player in Server.Players) UpdateDot(player);
    }

    [On]
    private void OnEntering(Entering entering) => UpdateDot(entering.Player);

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character.Player is { } player) UpdateDot(player);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players.Where(player => player.WelfareLists.Contains(WelfareKind.Smelting)))
            SendState(player);
    }

    [Handles(SessionState.Playing, Type = DataGroup.Smelting)]
    private void OnState(Player player, ReqLoadPlayerDataMessage request) => SendState(player);

    /// <summary>
    /// Uses are checked before the time, because ReadyAt answers with tomorrow for a kind used up,
    /// which would otherwise be reported as a hot furnace. The callback given to TryPay runs this
    /// whole method again, so uses, cooldown and price are judged anew.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnSmelt(Player player, ReqSingedMessage request)
    {
        Character character = player;
        if (Tables["srv_Smelting"].Find("id", request.type) is not { } kind || UsesLeft(character, kind) < 1)
        {
            player.Tell(WelfareReplyText.NoSmeltsLeft);
        }
        else if (Server.Now < ReadyAt(character, kind))
        {
            player.Tell(WelfareReplyText.FurnaceHot);
        }
        else if (Server.Get<WelfareFeature>().Admits(player) && PriceOf(character, kind) is var price
            && (price.Count == 0 || Server.Get<BoundGemFeature>().TryPay(player, price, () => OnSmelt(player, request))))
        {
            Smelt(player, kind);
            return;
        }

        // The client has switched its button off.
        SendState(player);
    }

    private void Smelt(Player player, TableRow kind)
    {
        // Kept without the luck, since the client gets both parts: a yield of 500 and a roll of 3
        // put 1500 in the bag but are sent as 500 and 3.
        Amount yield = YieldOf(player, kind);
        int times = Dice.Weighted(Tables["srv_SmeltingLuck"].Where(row => row.Int("kind") == kind.Int("id"))).Int("times");
        player.Character.Smelts.In(Calendar.Today).Raise(kind.Int("id"));
        if (kind.Int("cooldown") > 0)
            player.Character.FurnaceCoolsAt = Server.Now + kind.Int("cooldown") * Calendar.Second;
        Bag.Give(player, [yield * times], Reason.Welfare, Showing.Quiet);
        Server.Raise(new WelfareClaimed(player, WelfareKind.Smelting));

        // The page redraws from the state when it gets the result.
        SendState(player);
        player.Send(new ResSingedMessage { mul = times, reward = $"{yield}" });
    }

    private int Uses(Character character, TableRow kind) => character.Smelts.In(Calendar.Today).Of(kind.Int("id"));

    private int UsesLeft(Character character, TableRow kind) => kind.Int("daily") - Uses(character, kind);

    /// <summary>
    /// Rises with the day's uses, so it must be read before Smelt counts one: with a step of 10 the
    /// price goes 0, 10, 20.
    /// </summary>
    private Amount PriceOf(Character character, TableRow kind) =>
        new(ItemIds.BoundGems, Uses(character, kind) * kind.Int("priceStep"));

    private static Amount YieldOf(Character character, TableRow kind) =>
        Amount.Money(kind.Int("money") + kind.Int("perLevel") * character.Level);

    /// <summary>
    /// A point in time, not a wait. A kind used up is ready when tomorrow starts, which also keeps
    /// it from lighting the dot; 0 means ready at once.
    /// </summary>
    private long ReadyAt(Character character, TableRow kind) =>
        UsesLeft(character, kind) < 1 ? Calendar.StartOf(Calendar.Today + 1) : kind.Int("cooldown") > 0 ? character.FurnaceCoolsAt : 0;

    private void UpdateDot(Character character)
    {
        bool isFree = false;
        foreach (TableRow kind in Tables["srv_Smelting"])
        {
            isFree |= Server.Now >= ReadyAt(character, kind) && PriceOf(character, kind).Count == 0;
        }

        character.SetRedPoint((int)WelfareDot.Smelting, isFree && Server.Get<WelfareFeature>().IsOpenTo(character));
    }

    private void SendState(Player player)
    {
        var state = new ResSingedDataMessage();
        state.singed.AddRange(Tables["srv_Smelting"].Select(kind => new Singed
        {
            type = kind.Int("id"),
            reward = $"{YieldOf(player, kind)}",
            cost = $"{PriceOf(player, kind)}",
            cdTime = ReadyAt(player, kind),
            useNum = Uses(player, kind),
            resNum = UsesLeft(player, kind),
        }));
        // OnDayBegan sends the new day's state only to players marked here.
        player.WelfareLists.Add(WelfareKind.Smelting);
        player.Send(state);
        UpdateDot(player);
    }
}
