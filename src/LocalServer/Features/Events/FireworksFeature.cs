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
    private const int FirstRocket = 8202;
    private const int Colours = 3;
    private const float Apart = 5;
    private const long Lasts = 4 * Calendar.Second;
    private const long BetweenVolleys = 2 * Calendar.Second;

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
        if (player.Line is { } line) LightUp(line, player.Position, volleys: rockets == 1 ? 3 : 6);
        return true;
    }

    /// <summary>All who are near see and hear it, and whoever has lit it still does when he has put his prizes away.</summary>
    private void LightUp(MapLine line, Vector3 place, int volleys)
    {
        for (int i = 0; i < volleys; i++)
        {
            Vector3 aside = Flat.Heading(i * 360f / Colours) * Apart;
            int rocket = FirstRocket + i % Colours;
            Server.After(i * BetweenVolleys, () =>
            {
                if (!line.IsClosed) line.Add(new PlacedEffect(rocket, Server.Now + Lasts) { Position = line.Map.OnGround(place + aside) });
            });
        }
    }
}
