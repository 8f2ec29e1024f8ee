/*
 * Decks out each line of the wedding map when it is constructed, and then lives on Tick, which
 * brings in bots, lets off fireworks and has guests speak their wishes, each at its own pace. Bots
 * are handed a GuestBrain that walks them to a seat, and that brain is also the mark by which they
 * are later found and sent home. Holds and Receives are the two measures of presence that the
 * feast's rules rest on. The owner must call Clear at the end, or the props and the guests stay.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The wedding lawn while it is decked out, on every line of its map. The bots come to the line that the couple is on.
/// </summary>
internal sealed class Lawn
{
    public const int TableCount = 6;

    // As far as a client counts itself at the feast.
    private const float Radius = 23;
    private const float LanternRing = 9;
    private const float TableRing = 6;
    private const float SeatRing = 1.7f;
    private const int MostGuests = 8;
    private const int Table = 60080;
    private const int Finery = 60081;
    private const int Petals = 8200;
    private const int HeartFirework = 8201;
    private const int FirstFirework = 8202;
    private const int FireworkColours = 3;
    private const long FireworkLasts = 4 * Calendar.Second;
    private const long BetweenFireworks = 7 * Calendar.Second;
    private const long BetweenArrivals = 1500;
    private const long BetweenWishes = 20 * Calendar.Second;

    /// <summary>
    /// Bearings from the centre, three tables to either side. There must be TableCount of them, as
    /// table numbers index this array.
    /// </summary>
    private static readonly float[] TableBearings = [48, 92, 136, -48, -92, -136];
    private static readonly Vector3 Gate = new(0, 0, -14);
    private static readonly Vector3 Altar = new(0.9f, 0, 4.5f);

    private readonly GameServer _server;
    private readonly Random _dice;
    private readonly List<Entity> _props = [];
    private readonly Dictionary<Monster, int> _tables = [];
    private readonly List<Bot> _bots = [];
    private MapLine? _line;
    private long _nextArrivalAt;
    private long _nextFireworkAt;
    private long _nextWishAt;
    private int _wishes;

    public Lawn(GameServer server, Random dice, Character[] couple)
    {
        (_server, _dice, Couple) = (server, dice, couple);
        // Only the first place before a semicolon is used. "5:10,0,20;…" would give map 5 and the
        // centre (10, 0, 20); fewer than three numbers after the map make the constructor throw.
        string[] place = server.Get<MarriageFeature>().Customs.Text("finding").Split(';')[0].Split(':', ',');
        float[] numbers = Array.ConvertAll(place, field => float.Parse(field, CultureInfo.InvariantCulture));
        Map = World.FindMap((int)numbers[0])!;
        Centre = Map.OnGround(new Vector3(numbers.AsSpan(1)));
        foreach (MapLine line in Map.Lines) DeckOut(line);
    }

    public Character[] Couple { get; }

    public MapInfo Map { get; }

    public Vector3 Centre { get; }

    /// <summary>
    /// Worked out afresh at each call from where the players stand, over all lines of the map
    /// together.
    /// </summary>
    public Player[] Players => [.. _server.Players.Where(Holds)];

    private WorldFeature World => _server.Get<WorldFeature>();

    private IEnumerable<Bot> Guests => _bots.Where(bot => bot.Brain is GuestBrain);

    /// <summary>
    /// Null, the dead, the offline, those on a line with rules and players still loading the map
    /// are not held. Height is left out of the distance.
    /// </summary>
    public bool Holds(Role? role) =>
        role is { IsDead: false, Character.IsOnline: true, Line.Rules: null } and not Player { HasLoadedMap: false }
            && role.Line.Map == Map && role.Position.FlatDistanceTo(Centre) <= Radius;

    /// <summary>Within the ring of lanterns.</summary>
    public bool Receives(Player? player) => Holds(player) && player!.Position.FlatDistanceTo(Centre) <= LanternRing;

    /// <summary>Null for what is none of its tables.</summary>
    public int? NumberOf(Monster table) => _tables.TryGetValue(table, out int number) ? number : null;

    public void Tick()
    {
        if (IsDue(ref _nextArrivalAt, BetweenArrivals))
        {
            // The bots follow the first partner, in Couple's order, who is a player on the lawn.
            // With none there they stay on their last line, or begin on the map's first.
            Gather(Couple.Select(partner => partner.Player).FirstOrDefault(Holds)?.Line ?? _line ?? Map.Lines[0]);
        }

        if (IsDue(ref _nextFireworkAt, BetweenFireworks)) FireAll(BehindAltar(_dice.Next(-70, 71)));
        if (IsDue(ref _nextWishAt, BetweenWishes)) Wish();
    }

    /// <summary>A whole fan of fireworks.</summary>
    public void Salute()
    {
        foreach (float bearing in (ReadOnlySpan<float>)[-60, -20, 20, 60]) FireAll(BehindAltar(bearing));
    }

    /// <summary>
    /// Shown only on the guest's own line, unlike the lawn's own fireworks, which go to each line
    /// with players.
    /// </summary>
    public void LetOff(Player guest) => Fire(guest.Line!, HeartFirework, guest.Position + Vector3.UnitZ * 2);

    public void Clear()
    {
        // Fireworks are not among the props; they carry their own end, FireworkLasts after they
        // are lit.
        foreach (Entity prop in _props) prop.Line?.Remove(prop);
        // A bot whose brain has since been replaced is busy elsewhere and is left alone.
        foreach (Bot guest in Guests) _server.Get<BotFeature>().SendHome(guest);
    }

    /// <summary>Not while a team, a dungeon or a battle has it.</summary>
    private static bool IsAtLeisure(Bot bot) =>
        bot is { IsDead: false, Side: 0, Character.Team: null, Brain: null or StrollingBrain or HuntingBrain or GuestBrain }
        && bot.Line?.Rules is null;

    private bool IsDue(ref long next, long every)
    {
        if (_server.Uptime < next) return false;

        // Counted from now and not from the missed moment, so a long pause is not followed by a
        // burst.
        next = _server.Uptime + every;
        return true;
    }

    /// <summary>Where a firework hides none of the company.</summary>
    private Vector3 BehindAltar(float bearing) => Centre + Flat.Heading(bearing) * (LanternRing + 1);

    private Vector3 PlaceOfTable(int number) => Centre + Flat.Heading(TableBearings[number]) * TableRing;

    private void DeckOut(MapLine line)
    {
        Put(World.MakeMonster(Finery, Centre)!);
        // A period is shorter than a day, so the petals outlast the feast and go with Clear.
        Put(new PlacedEffect(Petals, _server.Now + Calendar.Day) { Position = Centre });
        for (int number = 0; number < TableCount; number++)
        {
            Monster table = World.MakeMonster(Table, Map.OnGround(PlaceOfTable(number)))!;
            // The same number on every line, so a guest who changes lines does not get a fresh set
            // of dishes.
            _tables[table] = number;
            Put(table);
        }

        void Put(Entity prop)
        {
            _props.Add(prop);
            line.Add(prop);
        }
    }

    /// <summary>Calls a bot who is one of the two, and then the town's idlers, a few at a time.</summary>
    private void Gather(MapLine line)
    {
        const int AtOnce = 4;
        // The predicate sends guests home as a side effect and returns true for all, which empties
        // the list, so seating starts over on the new line.
        if (line != _line) _bots.RemoveAll(SendHomeIfGuest);
        // Set before anyone is admitted, because Admit puts bots on _line.
        _line = line;
        if (Couple
            .Select(partner => partner.Role).OfType<Bot>()
            .FirstOrDefault(bot => bot.Brain is not GuestBrain && IsAtLeisure(bot)) is { } spouse)
        {
            // Two bots stand on either side.
            float side = spouse.Character == Couple[0] ? -Altar.X : Altar.X;
            Admit(spouse, Centre + Altar with { X = side }, faces: Centre + Gate);
        }

        // With 6 bots in, min(4, 8 - 6) lets 2 more come. Bots that were called before stay in
        // _bots and are not called again, even if they have left.
        Bot[] coming = [.. _server.Get<BotFeature>().Residents.Where(bot => bot.Character.MapId == Map.Id && IsAtLeisure(bot)).Except(_bots)
            .Take(Math.Min(AtOnce, MostGuests - _bots.Count))];
        foreach (Bot guest in coming)
        {
            // Admit lengthens _bots, so each guest gets the next seat. The first sits at table 0
            // on bearing 48 + 50 = 98; the seventh shares that table on bearing 48 - 50 = -2.
            Vector3 table = PlaceOfTable(_bots.Count % TableCount);
            float side = TableBearings[_bots.Count % TableCount] + (_bots.Count < TableCount ? 50 : -50);
            Admit(guest, table + Flat.Heading(side) * SeatRing, faces: table);
        }

        bool SendHomeIfGuest(Bot bot)
        {
            if (bot.Brain is GuestBrain) _server.Get<BotFeature>().SendHome(bot);
            return true;
        }
    }

    private void Admit(Bot bot, Vector3 seat, Vector3 faces)
    {
        // A bot partner who was called away can be admitted again, and must not take up two places
        // in the count.
        if (!_bots.Contains(bot)) _bots.Add(bot);
        bot.Brain = new GuestBrain(seat, faces);
        // Bots appear around the gate, and GuestBrain walks them to their seats from there.
        World.Enter(bot, _line!, Map.Reach(Centre, _dice.PointAround(Centre + Gate, 2)));
    }

    private void Wish()
    {
        // Without a bot guest outside the couple nothing is said, and the turn of the wishes does
        // not move on.
        if (Guests.Where(guest => !Couple.Contains(guest.Character)).ToList() is not [_, ..] wishers) return;

        PackedTable wishes = _server.Tables["srv_WeddingWish"];
        // The wishes go round in table order: with 3 rows, 0, 1, 2 and then 0 again.
        ChatFeature.Deliver(
            ChatFeature.Line(_dice.Pick(wishers), Protos_ChatType.WORLD, wishes[_wishes++ % wishes.Count].Text("text")), Players);
    }

    // A line without players stands still, and would keep them all for the first who comes.
    private void FireAll(Vector3 place)
    {
        // Drawn once for all lines, from 8202 to 8204, so the colours must have consecutive ids.
        int colour = FirstFirework + _dice.Next(FireworkColours);
        foreach (MapLine line in Map.Lines.Where(line => line.Players.Count > 0)) Fire(line, colour, place);
    }

    private void Fire(MapLine line, int effect, Vector3 place) =>
        line.Add(new PlacedEffect(effect, _server.Now + FireworkLasts) { Position = Map.OnGround(place) });
}
