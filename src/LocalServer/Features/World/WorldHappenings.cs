using com.proto;

namespace Kel.LocalServer;

/// <summary>A line or an instance has come into being, and its monsters stand on it.</summary>
public sealed record LineOpened(MapLine Line) : IHappening;

/// <summary>A player is on its new line, and its client is about to get this entry, which a listener may add to.</summary>
public sealed record EnteringMap(Player Player, ResEnterMapMessage Entry) : IHappening;

/// <summary>The client has loaded its map and has been sent what is around.</summary>
public sealed record MapLoaded(Player Player) : IHappening;

/// <summary>A player is no longer on that line, but on its next one by now, or out of the game.</summary>
public sealed record LeftLine(Player Player, MapLine Line) : IHappening;

/// <summary>A role is no longer in that instance. A player is on its next line by now, or out of the game.</summary>
public sealed record LeftInstance(Role Role, MapLine Instance) : IHappening;

/// <summary>The player has clicked or entered something on the same line. How near it must be is for the listener to check.</summary>
public sealed record Touched(Player Player, Monster Target) : IHappening
{
    /// <summary>The thing belongs to a listener that has heard of it, and is none of the later ones' business.</summary>
    public bool IsAnswered { get; set; }
}
