using System.Security.Cryptography;
using System.Text;

namespace Kel.LocalServer;

/// <summary>
/// An account from the check of its password to its logout. It outlives a connection, and the server's restart too, so that a new
/// connection can take it up.
/// </summary>
public sealed class AccountLogin(long userId)
{
    private const int TokenLength = 32;

    public long UserId { get; } = userId;

    /// <summary>The chosen game server, or 0.</summary>
    public int ServerId { get; set; }

    /// <summary>The role that a reconnect resumes, or 0.</summary>
    public long RoleId { get; set; }

    /// <summary>The token itself is the client's alone.</summary>
    public byte[] TokenHash { get; set; } = [];

    /// <summary>What the client proves itself with when it comes back. The one before it no longer holds.</summary>
    internal string IssueToken()
    {
        string token = RandomNumberGenerator.GetHexString(TokenLength, lowercase: true);
        TokenHash = HashOf(token);
        return token;
    }

    internal bool Accepts(string token) => CryptographicOperations.FixedTimeEquals(TokenHash, HashOf(token));

    private static byte[] HashOf(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));
}
