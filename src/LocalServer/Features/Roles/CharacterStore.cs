using System.Text.Encodings.Web;
using System.Text.Json;

namespace Kel.LocalServer;

/// <summary>One row for each character, so that a save is there whole or not at all.</summary>
internal sealed class CharacterStore
{
    // The client makes ids for companions by multiplying their owner's, so these stay clear of all small ids.
    private const long FirstId = 1_000_000_000;

    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Database _database;

    public CharacterStore(Database database)
    {
        _database = database;
        database.Execute("""
            CREATE TABLE IF NOT EXISTS characters (
                id INTEGER PRIMARY KEY AUTOINCREMENT,
                account INTEGER NOT NULL,
                name TEXT NOT NULL UNIQUE COLLATE NOCASE,
                state TEXT NOT NULL)
            """);
    }

    public List<Character> Of(long userId) => _database.Query(
        "SELECT id, state FROM characters WHERE account = $1 ORDER BY id",
        row => Read(row.GetInt64(0), row.GetString(1)),
        userId);

    /// <summary>Stores a new character and gives it its id. False when the name is taken.</summary>
    public bool TryAdd(Character character)
    {
        List<long> added = _database.Query(
            "INSERT OR IGNORE INTO characters (account, name, state) VALUES ($1, $2, $3) RETURNING id",
            row => row.GetInt64(0),
            character.UserId, character.Name, Write(character));
        if (added is [long rowId]) character.Id = FirstId + rowId;
        return added.Count > 0;
    }

    /// <summary>Leaves the file alone when nothing has changed.</summary>
    public void Save(Character character) => _database.Execute(
        "UPDATE characters SET name = $2, state = $3 WHERE id = $1 AND state <> $3",
        character.Id - FirstId, character.Name, Write(character));

    public void Delete(Character character) => _database.Execute("DELETE FROM characters WHERE id = $1", character.Id - FirstId);

    private static string Write(Character character) => JsonSerializer.Serialize(character, Format);

    private static Character Read(long rowId, string state)
    {
        Character character = JsonSerializer.Deserialize<Character>(state, Format)!;
        character.Id = FirstId + rowId;
        return character;
    }
}
