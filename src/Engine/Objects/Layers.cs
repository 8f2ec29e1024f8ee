namespace Kel.Engine;

/// <summary>The 32 layers by which cameras, rays and projectors choose objects.</summary>
public static class Layers
{
    public const int Default = 0;

    /// <summary>Keeps its layer, with all below it, when a layer is pushed down a tree.</summary>
    public const int Exempt = 1;

    public const int UI = 5;
    public const int Player = 8;
    public const int Monster = 9;
    public const int MainPlayer = 10;
    public const int Walk = 11;
    public const int UnWalk = 12;
    public const int BlockLayer = 13;
    public const int BlockCamera = 14;
    public const int Movie = 15;

    /// <summary>The mask of all layers.</summary>
    public const int All = ~0;

    /// <summary>The layer's number, or -1 for an unknown name.</summary>
    public static int ByName(string name) => name switch
    {
        nameof(Default) => Default,
        nameof(Exempt) => Exempt,
        nameof(UI) => UI,
        nameof(Player) => Player,
        nameof(Monster) => Monster,
        nameof(MainPlayer) => MainPlayer,
        nameof(Walk) => Walk,
        nameof(UnWalk) => UnWalk,
        nameof(BlockLayer) => BlockLayer,
        nameof(BlockCamera) => BlockCamera,
        nameof(Movie) => Movie,
        _ => -1,
    };

    /// <summary>The mask of these layers; an unknown one (-1) adds nothing.</summary>
    public static int Mask(params ReadOnlySpan<int> layers)
    {
        int mask = 0;
        foreach (int layer in layers) mask |= layer < 0 ? 0 : 1 << layer;
        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask >> layer & 1) != 0;
}
