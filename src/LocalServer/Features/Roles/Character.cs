using System.Text.Json.Serialization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// All that is kept of a role. A feature adds its own properties in a part of this class in its own folder: the public ones are
/// saved, the internal ones last until the server stops. Other characters are kept by id.
/// </summary>
public sealed partial class Character : ISleeper
{
    // From the start, when every feature has brought it up to date.
    private bool _isAwake = true;

    [JsonIgnore]
    public long Id { get; set; }

    public long UserId { get; init; }
    public int ServerId { get; init; }
    public bool IsBot { get; init; }
    public string Name { get; set; } = "";
    public int Job { get; init; }
    public int Sex { get; init; }
    public int ModelId { get; init; }
    public int Level { get; set; } = 1;
    public int Faction { get; set; }

    /// <summary>Unix milliseconds, as are all moments.</summary>
    public long CreatedAt { get; init; }

    public long LastLoginAt { get; set; }
    public long LastLogoutAt { get; set; }

    /// <summary>The character's figure in the world; null while it is not in the game.</summary>
    [JsonIgnore]
    public Role? Role
    {
        get;
        internal set
        {
            field = value;
            Wake();
        }
    }

    public Player? Player => Role as Player;

    /// <summary>Bots always are.</summary>
    public bool IsOnline => Role is not (null or LocalServer.Player { Session: null });

    /// <summary>When it was last in the game; for a bot, and for whoever is there now, later than all others.</summary>
    public long LastSeenAt => Role is not null ? long.MaxValue : Math.Max(LastLoginAt, LastLogoutAt);

    /// <summary>The character's server as that reader is to see it: bots are at home on every one.</summary>
    public int ServerFor(Character reader) => IsBot ? reader.ServerId : ServerId;

    bool ISleeper.IsAsleep => !_isAwake && Role is null;

    /// <summary>Has the next save look at somebody who is away. Asking the roster for them does so, as do goods and mail.</summary>
    internal void Wake() => _isAwake = true;

    void ISleeper.Sleep() => _isAwake = false;

    /// <summary>Does nothing for a bot or for someone who is away.</summary>
    public void Send(IMessage message) => Player?.Send(message);

    /// <inheritdoc cref="Session.Tell"/>
    public void Tell(Enum text, params ReadOnlySpan<object> values) => Player?.Tell(text, values);

    /// <summary>Tells why not, and answers false.</summary>
    public bool Refuse(Enum text, params ReadOnlySpan<object> values)
    {
        Tell(text, values);
        return false;
    }

    public override string ToString() => $"{Name} ({Id})";
}
