using com.proto;

namespace Kel.LocalServer;

/// <summary>A character has taken part in an event, so many times at once.</summary>
public sealed record Celebrated(Character Character, Goal Goal, int Times = 1) : IDeed
{
    public Deed Deed => new(Character, Goal, Times: Times);
}

/// <summary>Each rocket brings the sure reward and one prize.</summary>
public sealed class FireworksFeature() : EventPage(EventKind.Fireworks, EventModule.LimitedTime, type: 4)
{
    internal override bool Claim(Player player, TimedEvent running, ResLingquMessage answer)
    {
        int rockets = answer.hid;
        if (rockets is not (1 or 10)) return player.Refuse(EventText.OneOrTen);

        TableRow row = Tables["FireworksTemplate"].Find("q_id", running.Key)!.Value;
        if (!Bag.TryPay(player, Amount.ParseGoods(row.Text("q_consume"))[0] * rockets)) return false;

        Amount[] prizes = [new(row.Int("q_biggood"), 1, Bound: true), .. Amount.ParseGoods(row.Text("q_award"))];
        IEnumerable<Amount> drawn = Enumerable.Range(0, rockets).Select(_ => running.Draw(Dice, prizes));
        Bag.Give(
            player,
            [.. drawn, .. Amount.ParseGoods(row.Text("q_inevitableaward")).Select(sure => sure * rockets)],
            Reason.Event,
            Showing.Window);
        Server.Raise(new Celebrated(player, Goal.Fireworks, rockets));
        return true;
    }
}
