namespace Kel.LocalServer;

/// <summary>Somebody's part in one battle. It stays on the list after they have left.</summary>
public sealed class Combatant(Role role, int side)
{
    public Role Role { get; } = role;

    public Character Character => Role.Character;

    /// <summary>Counted from 0. Where all fight all, each has its own.</summary>
    public int Side { get; } = side;

    public int Kills { get; internal set; }

    public int Deaths { get; internal set; }

    /// <summary>For each kind of battle to give.</summary>
    public int Points { get; set; }

    public bool HasLeft { get; internal set; }

    /// <summary>The combatant's client has loaded the map and fitted the screen to it.</summary>
    internal bool IsReady { get; set; }
}
