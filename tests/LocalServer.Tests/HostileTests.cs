/*
 * Sends forged requests of the server's request types, except the spared ones, and expects no
 * handler to fail, no request to pay without end, and the outcome to survive a save. Veteran
 * builds a rich role from console lines, Forge fills a request by reflection, and Number picks its
 * values. Listen closes the circle: it loads a map when one is waiting and feeds the numbers in
 * the server's replies into _heard, from which later requests are forged. One seeded Random makes
 * the draws of a run. A veteran must exist before Forge is called, as Number cannot draw from an
 * empty _heard.
 */
using System.Collections;
using System.Text.Json;
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A rich veteran sends every request with values that are nearly right: ids that it has been told, in any field.</summary>
public sealed class HostileTests : ServerTest
{
    private const int TriesOfEach = 12;
    private const int Rounds = 3;
    private const int MostClaims = 20;

    /// <summary>
    /// Forge casts the number down for an int field, which keeps the low 32 bits: 1L &lt;&lt; 32
    /// becomes 0 and long.MaxValue becomes -1. Long fields get the value whole.
    /// </summary>
    private static readonly long[] Odd = [-1, -2, int.MinValue, int.MaxValue, 1L << 32, long.MaxValue, long.MinValue, 1_000_000];

    // The spared requests would end the visit; the last shares its id with another class.
    private static readonly Type[] Spared =
        [
            typeof(Login_ReqTokenLoginMessage),
            typeof(Login_ReqLoginOutGameMessage),
            typeof(ReqReconnectMessage),
            typeof(ReqAIUseSkillMessage),
        ];

    /// <summary>What a veteran may have come to; each of them holds for every second one.</summary>
    private static readonly string[] Circumstances =
        [
            "vip 8", "camp 1", "guild 灯会", "hero 1008", "mount 10002", "realm 59",
            "slots 40 8", "title 170002", "runefloor 6", "apply 半窗月", "wear 1301133", "bots 3",
        ];

    private readonly List<long> _heard = [];

    // The field that picks a handler is forged like any other.
    public HostileTests() => Logged.Allow("no feature handles its type");

    public enum State { Anonymous, InLobby, Loading, Dead, InDungeon, InMatch }

    /// <summary>KEL_HOSTILE_SEEDS=40 searches longer, in every state.</summary>
    private static readonly int MoreSeeds = int.TryParse(Environment.GetEnvironmentVariable("KEL_HOSTILE_SEEDS"), out int count)
        ? count
        : 0;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, Math.Max(2, MoreSeeds))];

    public static IEnumerable<object[]> States =>
        from state in Enum.GetValues<State>()
        from seed in Enumerable.Range(1, Math.Max(1, MoreSeeds))
        select new object[] { state, seed };

    [Theory, MemberData(nameof(Seeds))]
    public void No_handler_fails_and_no_request_pays_again_and_again(int seed)
    {
        var dice = new Random(seed);
        HeadlessClient[] clients = [Veteran("甲一", dice), Veteran("乙二", dice)];
        for (int round = 0; round < Rounds; round++)
        {
            foreach (Type request in Requests(dice))
            {
                HeadlessClient client = dice.Pick(clients);
                for (int i = 0; i < TriesOfEach; i++) SendWhileItPays(client, (IMessage)Forge(request, dice));
                Server.Advance(0.1);
                Array.ForEach(clients, Listen);
            }

            Server.Execute("clock +9h");
        }

        Assert.DoesNotContain(clients, client => client.IsClosed);
        foreach (HeadlessClient client in clients) Assert.All(Holdings(client).Values, count => Assert.InRange(count, 0, 100_000_000));

        // All that has come of it can be saved and read again.
        Restart();
        Return("甲一");
    }

    [Theory, MemberData(nameof(States))]
    public void No_handler_fails_in_any_state(State state, int seed)
    {
        // Each pair of seed and state has its own sequence: seed 1 with Dead, which is 3, gives
        // 103.
        var dice = new Random(seed * 100 + (int)state);
        HeadlessClient veteran = Veteran("甲一", dice);
        HeadlessClient? outsider = null;
        foreach (Type request in Requests(dice))
        {
            // The request before may have ended the state.
            HeadlessClient client = state switch
            {
                State.Anonymous => outsider is { IsClosed: false } ? outsider : outsider = Connect(),
                State.InLobby => outsider ??= InLobby(),
                _ => BringInto(state, veteran),
            };
            if (state == State.InLobby && request == typeof(ReqCreateCharacterMessage)) continue;

            for (int i = 0; i < TriesOfEach; i++) client.Send((IMessage)Forge(request, dice));
            Server.Advance(0.1);
            // Listen would load the waiting map and so end the very state under test.
            if (state == State.Loading) continue;

            Listen(client);
        }

        Assert.False(veteran.IsClosed);
    }

    private HeadlessClient BringInto(State state, HeadlessClient client)
    {
        Player player = PlayerOf(client);
        // The target is never the map the player is on, as 600 and 601 take turns.
        if (state == State.Loading && player.HasLoadedMap) Server.Execute($"teleport {(player.Line!.Map.Id == 600 ? 601 : 600)}");
        if (state == State.Dead && !player.IsDead) Server.Execute("die");
        if (state == State.InDungeon && player.Line!.Rules is null)
        {
            Server.Execute("dungeon 2011 2");
            Listen(client);
        }

        if (state == State.InMatch && player.Line!.Rules is not MatchRules { AllowsFighting: true }) BringIntoMatch(client, player);
        return client;
    }

    private void BringIntoMatch(HeadlessClient client, Player player)
    {
        var match = new MatchRules(Server.Get<MatchFeature>().Kinds[1], new());
        WorldFeature world = Server.Get<WorldFeature>();
        world.OpenInstance(Server.Get<MatchFeature>().Kinds[1].Dungeon.Map, match);
        match.Join(player, 0);
        // One stranger joins the player on side 0 and two join side 1, so it is two against two.
        foreach (int side in (int[])[0, 1, 1]) match.Join(Server.Get<StrangerFeature>().Make(player.Level), side);
        LoadInstance(client);
        Server.Advance(4);
        Assert.True(match.AllowsFighting);
    }

    private Type[] Requests(Random dice)
    {
        Type[] requests = [.. Samples.RequestsOf(Server).Except(Spared)];
        dice.Shuffle(requests);
        return requests;
    }

    /// <summary>A claim may pay, and some take the next reward each time. Only a fault gives for nothing without end.</summary>
    private void SendWhileItPays(HeadlessClient client, IMessage request)
    {
        // The loop ends when a request stops paying. 19 paying requests in a row pass, and the
        // twentieth fails the assertion.
        for (int sent = 1; ; sent++)
        {
            Dictionary<int, long> before = Holdings(client);
            client.Send(request);
            Dictionary<int, long> after = Holdings(client);
            // Richer means that no kind has shrunk and the total has grown. A trade of 5 of one
            // item for 50 of another does not count, as it cannot go on for ever.
            bool isRicher = before.All(had => after.GetValueOrDefault(had.Key) >= had.Value) && after.Values.Sum() > before.Values.Sum();
            if (!isRicher) return;

            Assert.True(sent < MostClaims, $"{request.GetType().Name} pays each time: {JsonSerializer.Serialize<object>(request)}");
        }
    }

    /// <summary>
    /// Adds up bag, warehouse and overflow by item, so moving things between them is no gain. Worn
    /// items are not counted.
    /// </summary>
    private Dictionary<int, long> Holdings(HeadlessClient client)
    {
        Character character = Server.Roster.Find(client.RoleId)!;
        return character.Bag.Items.Concat(character.Warehouse.Items).Concat(character.Overflow)
            .AggregateBy(item => item.ModelId, 0L, (sum, item) => sum + item.Count).ToDictionary();
    }

    private IEnumerable<int> Goods => Server.Tables["GoodsTemplate"].Select(row => row.Int("q_id"));

    private HeadlessClient Veteran(string name, Random dice)
    {
        HeadlessClient client = InWorld(name);
        int[] goods = [.. Goods];
        // GetItems may draw the same id twice, and the filter drops low ids, so there can be fewer
        // than 40. The list is fixed here because both the give lines and _heard use it.
        int[] given = [.. dice.GetItems(goods, 40).Where(id => id > 1_200_000)];
        string[] lines =
        [
            "level 50", "quest 1001034", "teleport 600 128 110", "give 1101001 90000", "give 1102001 90000", "give 1103001 9000000",
        ];
        // This is evaluated as the loop below runs, so the dice fall between the commands. Going
        // through it a second time would choose other circumstances.
        IEnumerable<string> circumstances = Circumstances.Where(_ => dice.Next(2) == 0);
        foreach (string line in lines.Concat(circumstances).Concat(given.Select(id => $"give {id} {(id / 100_000 == 13 ? 1 : 30)}")))
        {
            Server.Execute(line);
        }

        _heard.AddRange(given.Select(id => (long)id));
        Listen(client);
        return client;
    }

    private void Listen(HeadlessClient client)
    {
        if (client.Waiting.Contains((int)Protos_Move.ResEnterMap)) client.LoadMap();
        foreach (byte[] body in client.TakeBodies()) Overhear(body);
    }

    /// <summary>Takes the numbers out of a record without knowing its class.</summary>
    private void Overhear(ReadOnlySpan<byte> record)
    {
        // Reads the protobuf wire format: the low three bits of a tag give the kind, 0 for a
        // number and 2 for a length with its bytes. The bytes 08 96 01 are tag 8, kind 0, then
        // 150, which is remembered. Any other kind ends the walk.
        while (ReadNumber(ref record) is { } tag && (tag & 7) is 0 or 2 && ReadNumber(ref record) is { } value)
        {
            if ((tag & 7) == 0)
            {
                Remember(value);
                continue;
            }

            // A length past the end would make the slices below throw.
            if (value < 0 || value > record.Length) return;

            Overhear(record[..(int)value]);
            record = record[(int)value..];
        }

        void Remember(long value)
        {
            if (!_heard.Contains(value)) _heard.Add(value);
        }
    }

    /// <summary>
    /// Seven bits a byte, lowest first, with the high bit set while more follow: 96 01 is 22 + (1
    /// &lt;&lt; 7) = 150. Gives null when the bytes run out or ten have come without an end.
    /// </summary>
    private static long? ReadNumber(ref ReadOnlySpan<byte> bytes)
    {
        long value = 0;
        for (int shift = 0; !bytes.IsEmpty && shift < 64; shift += 7)
        {
            byte next = bytes[0];
            bytes = bytes[1..];
            value |= (long)(next & 0x7F) << shift;
            if (next < 0x80) return value;
        }

        return null;
    }

    /// <summary>
    /// Of ten draws, on average one is odd, three are 0 to 3, one is below 32, three come from the
    /// latest 59 numbers heard and two from all of them.
    /// </summary>
    private long Number(Random dice) => dice.Next(10) switch
    {
        0 => dice.Pick(Odd),
        < 4 => dice.Next(4),
        4 => dice.Next(32),
        < 8 => _heard[^dice.Next(1, Math.Min(_heard.Count, 60))],
        _ => dice.Pick(_heard),
    };

    /// <summary>
    /// Builds a value for a field's type, calling itself for what a record contains. Records are
    /// filled at depth 0 and 1 and left empty at depth 2, which also stops types that contain
    /// themselves.
    /// </summary>
    private object Forge(Type type, Random dice, int depth = 0)
    {
        if (type == typeof(string))
        {
            return dice.Pick([
                "",
                "灯下",
                "乙二",
                $"{Number(dice)}",
                $"{Number(dice)}:{Number(dice)}",
                $"{Number(dice)},{Number(dice)};",
                "{0}%s'\"_[",
                new string('长', 300),
            ]);
        }

        if (type == typeof(byte[])) return BitConverter.GetBytes(Number(dice));
        if (type == typeof(bool)) return dice.Next(2) == 0;
        if (type == typeof(float)) return dice.Pick([float.NaN, float.PositiveInfinity, -1f, 1e30f, 110f, 128f]);
        if (type == typeof(int)) return (int)Number(dice);
        if (type == typeof(uint)) return (uint)Number(dice);
        if (type == typeof(ulong)) return (ulong)Number(dice);
        if (type.IsEnum) return dice.Pick([.. Enum.GetValues(type).Cast<object>()]);
        if (type.IsPrimitive) return Convert.ChangeType(Number(dice), type, null);

        object record = Activator.CreateInstance(type)!;
        foreach (var field in depth < 2 ? type.GetProperties().Where(field => field.Name != "msgID") : [])
        {
            if (field.CanWrite) field.SetValue(record, Forge(field.PropertyType, dice, depth + 1));
            else
            {
                // A property without a setter is taken for a list, and gets none, one or two
                // entries.
                for (int i = dice.Next(3); i > 0; i--)
                {
                    ((IList)field.GetValue(record)!).Add(Forge(field.PropertyType.GenericTypeArguments[0], dice, depth + 1));
                }
            }
        }

        return record;
    }
}
