namespace Kel;

/// <summary>A socket of a piece of equipment.</summary>
public sealed class InlaysInfo
{
    /// <summary>The stone's item id; 0 while it is empty.</summary>
    public int modeID;
    public int holetype;
    public int holeNum;

    /// <summary>What opens it: the equipment's step or, for the VIP socket, a VIP level.</summary>
    public int level;

    /// <summary>The gems that are set into the stone, by position.</summary>
    public Dictionary<int, Inlays> inlay = [];
}

public readonly record struct Inlays(int index, int modelID);
