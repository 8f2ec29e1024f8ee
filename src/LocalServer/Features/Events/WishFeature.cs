using com.proto;

namespace Kel.LocalServer;

public sealed class WishRecord
{
    public int Count { get; set; }

    public bool IsFulfilled { get; set; }
}

public sealed partial class Character
{
    public PerRound<WishRecord> Wishes { get; init; } = new();
}

/// <summary>
/// Each wish brings the sure reward and a prize, until one brings the great reward and ends the round
/// for that character.
/// </summary>
public sealed class WishFeature() : EventPage(EventKind.Wish, EventModule.Wish, type: 0)
{
    private const int Over = -1;

    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record) =>
        (record.value2, record.value3) = StateOf(character.Wishes.In(running.Round));

    internal override bool Claim(Player player, TimedEvent running, ResLingquMessage answer)
    {
        WishRecord wishes = player.Character.Wishes.In(running.Round);
        TableRow row = RowOf(running);
        if (wishes.IsFulfilled) return player.Refuse(EventText.WishFulfilled);
        if (!Bag.TryPay(player, CostOf(row))) return false;

        // From the earliest to the target, every wish is as likely to be the one.
        wishes.Count++;
        wishes.IsFulfilled = wishes.Count >= running.Rules.Int("earliest")
            && Dice.Next(Math.Max(1, row.Int("q_vowvalue") - wishes.Count + 1)) == 0;
        Amount[] prize = wishes.IsFulfilled
            ? Amount.ParseGoods(row.Text("q_awardbig"))
            : [running.Draw(Dice, Amount.ParseGoods(row.Text("q_awardnormal")))];
        Bag.Give(
            player,
            [.. prize, .. Amount.ParseGoods(row.Text("q_inevitableaward"))],
            Reason.Event,
            wishes.IsFulfilled ? Showing.Window : Showing.Toast);

        // A window for each would stop a player who wishes on and on.
        if (!wishes.IsFulfilled) player.Tell(EventText.Drawn, Bag.NameOf(prize[0].ItemId), prize[0].Count);
        Server.Raise(new Celebrated(player, Goal.Wish));
        (answer.value2, answer.value3) = StateOf(wishes);
        return true;
    }

    internal override bool HasDue(Character character, TimedEvent running) =>
        !character.Wishes.In(running.Round).IsFulfilled && Bag.CanPay(character, CostOf(RowOf(running)));

    private static (long Count, long State) StateOf(WishRecord wishes) => (wishes.Count, wishes.IsFulfilled ? Over : 0);

    private static Amount CostOf(TableRow row) => Amount.ParseGoods(row.Text("q_cost"))[0];

    private TableRow RowOf(TimedEvent running) => Tables["HappypromiseTemplate"].Find("q_ID", running.Key)!.Value;
}
