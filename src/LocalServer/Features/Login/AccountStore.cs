/*
 * Keeps accounts in the database, with a salted PBKDF2 hash in place of the password.
 * PasswordHash.Of makes the hash that Create stores; Find brings it back with its salt and rounds,
 * from which Matches derives a hash of the password given and compares the two.
 */
using System.Security.Cryptography;

namespace Kel.LocalServer;

internal sealed record Account(long Id, string Name, PasswordHash Password);

/// <summary>Slow on purpose: make and check these in the background.</summary>
internal sealed record PasswordHash(byte[] Salt, int Rounds, byte[] Hash)
{
    private const int SaltBytes = 16;
    /// <summary>
    /// Unlike the rounds, neither this length nor the SHA-512 in Derive is stored with an account:
    /// change either, and existing passwords no longer match.
    /// </summary>
    private const int HashBytes = 32;
    /// <summary>
    /// Applies to new hashes only, since Matches uses the count stored with each.
    /// </summary>
    private const int NewRounds = 210_000;
    private const int DrivenRounds = 10;

    /// <summary>
    /// Under a driven clock the accounts are those of tests and scripts, which log in by the hundred.
    /// </summary>
    public static PasswordHash Of(string password, bool isDriven)
    {
        int rounds = isDriven ? DrivenRounds : NewRounds;
        byte[] salt = RandomNumberGenerator.GetBytes(SaltBytes);
        return new PasswordHash(salt, rounds, Derive(password, salt, rounds));
    }

    public bool Matches(string password) =>
        CryptographicOperations.FixedTimeEquals(Hash, Derive(password, Salt, Rounds));

    private static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, HashBytes);
}

internal sealed class AccountStore
{
    private readonly Database _database;

    public AccountStore(Database database)
    {
        _database = database;
        // NOCASE holds for UNIQUE and for the lookup in Find alike: "Anna" and "anna" are one
        // account.
        database.Execute("""
            CREATE TABLE IF NOT EXISTS accounts (
                id INTEGER PRIMARY KEY AUTOINCREMENT,
                name TEXT NOT NULL UNIQUE COLLATE NOCASE,
                salt BLOB NOT NULL,
                rounds INTEGER NOT NULL,
                hash BLOB NOT NULL)
            """);
    }

    public Account? Find(string name) => _database.Query(
        "SELECT id, name, salt, rounds, hash FROM accounts WHERE name = $1",
        row => new Account(row.GetInt64(0), row.GetString(1), new PasswordHash((byte[])row[2], row.GetInt32(3), (byte[])row[4])),
        name).FirstOrDefault();

    /// <summary>Null when the name is taken.</summary>
    public Account? Create(string name, PasswordHash password)
    {
        // A taken name adds 0 rows instead of raising an error, and needs no separate check
        // beforehand that another registration could overtake.
        int added = _database.Execute(
            "INSERT OR IGNORE INTO accounts (name, salt, rounds, hash) VALUES ($1, $2, $3, $4)",
            name, password.Salt, password.Rounds, password.Hash);
        // Read back for the id that the database has assigned.
        return added == 0 ? null : Find(name);
    }
}
