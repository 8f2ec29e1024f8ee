namespace Kel.ContentBuilder.Maps;

/// <summary>One prop in its place on a map.</summary>
internal sealed record Placement(PropModel Model, Vector3 Position, float Yaw, float Scale)
{
    /// <summary>A linear factor on the prop's colours.</summary>
    public Vector3 Tint { get; init; } = Vector3.One;

    /// <summary>The prop came with another, and may not stand on the ground.</summary>
    public bool IsCompanion { get; init; }

    public PropKind Kind => Model.Kind;

    public IEnumerable<Block> Blocks => Model.Blocks.Select(ToWorld);

    public IEnumerable<Deck> Decks =>
        Model.Decks.Select(deck => deck with { Outline = ToWorld(deck.Outline), Arch = deck.Arch * Scale });

    /// <summary>Models are made right-handed, as their files are, so x turns round on the way into the world.</summary>
    public Vector3 ToWorld(Vector3 point)
    {
        var forward = Plan.Heading(Yaw);
        return Position
            + new Vector3(point.Z * forward.X - point.X * forward.Y, point.Y, point.Z * forward.Y + point.X * forward.X) * Scale;
    }

    private Block ToWorld(Block block) =>
        block with { Centre = ToWorld(block.Centre), Size = block.Size * Scale, Yaw = Yaw };
}
