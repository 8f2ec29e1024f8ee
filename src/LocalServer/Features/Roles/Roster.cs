using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>Every character, whether it is played, away or a bot, as one live object. Whatever is changed in it is saved.</summary>
public sealed class Roster
{
    // The client makes ids for companions by multiplying their owner's, so these stay clear of all small ids.
    private const long FirstId = 1_000_000_000;
    internal const string KeyPrefix = "character/";

    private readonly GameServer _server;
    private readonly Records _records;
    private readonly SortedList<long, Character> _characters = [];

    internal Roster(GameServer server, Records records)
    {
        (_server, _records) = (server, records);
        AdoptOldTable(server.Database);
        foreach ((string key, Character character) in records.OpenAll<Character>(KeyPrefix))
        {
            character.Id = long.Parse(key.AsSpan(KeyPrefix.Length), CultureInfo.InvariantCulture);
            _characters.Add(character.Id, character);
        }

        // The save may have lost the counter.
        CharacterIds ids = server.State<CharacterIds>();
        ids.Last = Math.Max(ids.Last, _characters.Keys.LastOrDefault() - FirstId);
    }

    /// <summary>By id: the bots, then the others from the oldest on.</summary>
    public IEnumerable<Character> All => _characters.Values;

    public IEnumerable<Character> Bots => All.TakeWhile(character => character.IsBot);

    public Character? Find(long id) => Woken(_characters.GetValueOrDefault(id));

    public Character? Named(string name) =>
        Woken(All.FirstOrDefault(character => character.Name.Equals(name, StringComparison.OrdinalIgnoreCase)));

    public IEnumerable<Character> OfAccount(long userId) =>
        All.Where(character => !character.IsBot && character.UserId == userId).Select(character => Woken(character)!);

    /// <summary>The short record that goes with chat lines and into lists.</summary>
    public PlayerSnap Snap(Character character)
    {
        var snap = new PlayerSnap
        {
            id = character.Id,
            name = character.Name,
            serverId = character.ServerId,
            job = character.Job,
            sex = character.Sex,
            modelId = character.ModelId,
            level = character.Level,
            faction = character.Faction,
            fight = character.Power,
            isOnline = character.IsOnline,
            logoutTime = character.LastLogoutAt,
        };
        foreach (Feature feature in _server.Features) feature.AddToSnap(character, snap);
        return snap;
    }

    /// <summary>As that reader is to see it.</summary>
    public PlayerSnap Snap(Character character, Character reader)
    {
        PlayerSnap snap = Snap(character);
        snap.serverId = character.ServerFor(reader);
        return snap;
    }

    /// <summary>Takes a new character in, and gives it an id unless it has one.</summary>
    internal void Add(Character character)
    {
        if (character.Id == 0) character.Id = FirstId + ++_server.State<CharacterIds>().Last;
        _characters.Add(character.Id, character);
        _records.Add(KeyPrefix + character.Id, character);
        _server.Raise(new Created(character));
        _server.SaveSoon();
    }

    internal void Delete(Character character)
    {
        _server.Raise(new Deleting(character));
        _characters.Remove(character.Id);
        _records.Delete(KeyPrefix + character.Id);
        _server.SaveSoon();
    }

    // Whoever asks for a character may change it.
    private static Character? Woken(Character? character)
    {
        character?.Wake();
        return character;
    }

    /// <summary>Earlier versions kept the characters in a table of their own, under their row numbers.</summary>
    private static void AdoptOldTable(Database database)
    {
        if (database.Query("SELECT 1 FROM sqlite_master WHERE name = 'characters'", _ => true).Count == 0) return;

        database.InTransaction(() =>
        {
            database.Execute("INSERT INTO records SELECT $1 || (id + $2), state FROM characters", KeyPrefix, FirstId);
            database.Execute(
                "INSERT INTO records SELECT $1, json_object('Last', seq) FROM sqlite_sequence WHERE name = 'characters'",
                nameof(CharacterIds));
            database.Execute("DROP TABLE characters");
        });
    }

    private sealed class CharacterIds
    {
        public long Last { get; set; }
    }
}
