namespace Kel.ContentBuilder.Maps;

/// <summary>Room that a prop fills: a box or, when round, an upright cylinder.</summary>
/// <param name="IsWall">Also stops the camera.</param>
internal sealed record Block(Vector3 Centre, Vector3 Size, bool IsRound = false, bool IsWall = false)
{
    public float Yaw { get; init; }

    public float Reach => Size.OnPlan().Length() / 2;

    public float Distance(Vector2 place) => IsRound
        ? Vector2.Distance(place, Centre.OnPlan()) - Size.X / 2
        : Plan.ToRectangle(place, Centre.OnPlan(), Size.OnPlan() / 2, Plan.Heading(Yaw));
}

/// <summary>
/// A floor to walk on at the height of its outline's centre; a bridge's rises by <paramref name="Arch"/>
/// half way along.
/// </summary>
internal sealed record Deck(Block Outline, float Arch)
{
    public bool IsWooden { get; init; }

    public float HeightAt(Vector2 place)
    {
        float along = Vector2.Dot(place - Outline.Centre.OnPlan(), Plan.Heading(Outline.Yaw)) / Outline.Size.Z;
        return Outline.Centre.Y + Arch * Rise(along * 2);
    }

    /// <summary>The share of the arch at a place from -1 (one end) to 1 (the other).</summary>
    public static float Rise(float along) =>
        Modelling.Curves.Square(MathF.Cos(Math.Clamp(along, -1, 1) * MathF.PI / 2));
}
