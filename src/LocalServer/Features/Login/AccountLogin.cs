using System.Security.Cryptography;

namespace Kel.LocalServer;

/// <summary>An account from the check of its password to its logout. It outlives a connection, so that a new one can take it up.</summary>
public sealed class AccountLogin(long userId)
{
    private const int TokenLength = 32;

    public long UserId { get; } = userId;

    /// <summary>The chosen game server, or 0.</summary>
    public int ServerId { get; internal set; }

    /// <summary>The role that a reconnect resumes, or 0.</summary>
    internal long RoleId { get; set; }

    internal string Token { get; } = RandomNumberGenerator.GetHexString(TokenLength, lowercase: true);
}
