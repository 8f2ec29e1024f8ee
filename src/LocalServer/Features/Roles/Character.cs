using System.Text.Json.Serialization;

namespace Kel.LocalServer;

/// <summary>
/// All that is kept of a role. A feature adds its own properties in a part of this class in its own folder. Nobody needs to
/// ask for a save: whatever has changed is written within a second, as one JSON text.
/// </summary>
public sealed partial class Character
{
    [JsonIgnore]
    public long Id { get; set; }

    public long UserId { get; init; }
    public int ServerId { get; init; }
    public string Name { get; set; } = "";
    public int Job { get; init; }
    public int Sex { get; init; }
    public int ModelId { get; init; }
    public int Level { get; set; } = 1;
    public int Faction { get; set; }

    /// <summary>Unix milliseconds.</summary>
    public long CreatedAt { get; init; }

    /// <summary>Unix milliseconds.</summary>
    public long LastLoginAt { get; set; }

    public int MapId { get; set; }

    /// <summary>The last place on the ground.</summary>
    public Vector3 Position { get; set; }
}
