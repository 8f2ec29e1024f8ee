/*
 * Lets players trade words, dropped by monsters, for goods while the event runs. OnKilled strews
 * one word drawn from the costs of the running event's rows; Claim takes such a cost and gives the
 * row's reward. Both find the rows by matching q_type to the event's key. WordExchanges counts by
 * round and row, so a row's limit starts afresh in a new round.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>How often it has made each exchange of words.</summary>
    public PerRound<IdCounts> WordExchanges { get; init; } = new();
}

/// <summary>While it runs, monsters leave the words that its exchanges ask for.</summary>
public sealed class WordFeature() : EventPage(EventKind.Words, EventModule.Carnival, type: 1)
{
    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record) =>
        record.datas.AddRange(
            character.WordExchanges.In(running.Round).Select(made => new KaifuKHData { hdid = made.Key, value1 = made.Value }));

    internal override bool Claim(Player player, TimedEvent running, ResLingquMessage answer)
    {
        // A row of another event is refused like an unknown one, or its exchange could be claimed
        // outside its own time.
        if (Tables["WordcollectionTemplate"].Find("q_id", answer.hid) is not { } row
            || row.Int("q_type") != running.Key)
            return player.Refuse(EventText.Over);
        if (!IsLeft(player, running, row)) return player.Refuse(EventText.NoExchangesLeft);
        // Payment comes after the checks and before the count and the reward, so a refused or
        // unpaid claim uses up no exchange.
        if (!Bag.TryPay(player, CostOf(row))) return false;

        answer.value1 = player.Character.WordExchanges.In(running.Round).Raise(answer.hid);
        Bag.Give(player, Amount.ParseGoods(row.Text("q_reward")), Reason.Event);
        Server.Raise(new Celebrated(player, Goal.Words));
        return true;
    }

    internal override bool HasDue(Character character, TimedEvent running) =>
        ExchangesOf(running).Any(row => IsLeft(character, running, row) && Bag.CanPay(character, CostOf(row)));

    private static Amount[] CostOf(TableRow row) => Amount.ParseGoods(row.Text("q_cost"));

    private static bool IsLeft(Character character, TimedEvent running, TableRow row) =>
        character.WordExchanges.In(running.Round).Of(row.Int("q_id")) < row.Int("q_exchangetime");

    private IEnumerable<TableRow> ExchangesOf(TimedEvent running) =>
        Tables["WordcollectionTemplate"].Where(row => row.Int("q_type") == running.Key);

    [On(Order.Late)]
    private void OnKilled(Killed killed)
    {
        if (killed is not { Killer: Player finder, Victim: Monster { Strength: not null, Line: { Rules: null } line } monster }) return;
        // Next yields 0 to Whole - 1, so odds of 0 drop nothing and odds of Whole drop at every
        // such kill.
        if (Events.RunningFor(finder, Kind) is not { } running || Dice.Next(Sheet.Whole) >= running.Rules.Int("odds"))
            return;

        // A word that several exchanges cost is listed once, whatever amount they ask for.
        Amount[] words = [.. ExchangesOf(running)
            .SelectMany(CostOf)
            .Select(word => word.ItemId).Distinct().Order()
            .Select(word => new Amount(word, 1, Bound: true))];
        Server.Get<LootFeature>().Strew(line, monster.Position, [running.Draw(Dice, words)], finder);
    }
}
