using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// A soft dark patch on the ground, strewn with fallen petals or leaves if it has a <paramref name="Litter"/> colour.
/// </summary>
internal sealed record Shade(Vector3 Place, float Radius, float Strength, uint? Litter = null);

internal sealed record PropLamp(Vector3 Position, uint Color, float Reach);

/// <summary>Another prop that comes with this one.</summary>
internal sealed record Companion(string Name, Vector3 Offset, float Scale);

/// <summary>
/// What a recipe fills: a mesh that stands on the origin and faces +Z, and what it means for the map around it.
/// </summary>
internal sealed class PropModel(PropKind kind, int variant, bool isFar)
{
    public static readonly float[] BothSides = [-1, 1];

    public PropKind Kind => kind;

    public int Variant => variant;

    /// <summary>The model for the distance, which leaves out what is small.</summary>
    public bool IsFar => isFar;

    /// <summary>Falls alike for the near and the far model, as long as both ask alike.</summary>
    public Dice Dice { get; } = new($"{kind.Name}{variant}");

    public MeshBuilder Mesh { get; } = new() { Detail = isFar ? 0.5f : 1 };

    public List<Block> Blocks { get; } = [];

    public List<Deck> Decks { get; } = [];

    public List<Shade> Shades { get; } = [];

    public List<PropLamp> Lamps { get; } = [];

    public List<Companion> Companions { get; } = [];

    public static IEnumerable<(float X, float Z)> Corners(float x, float z) => [(-x, -z), (x, -z), (x, z), (-x, z)];

    /// <summary>That many values from -<paramref name="reach"/> to <paramref name="reach"/>.</summary>
    public static IEnumerable<float> Across(float reach, int count) =>
        Enumerable.Range(0, count).Select(i => count == 1 ? 0 : reach * (2f * i / (count - 1) - 1));

    public static Vector3 Around(float radians, float radius, float y = 0) =>
        new(MathF.Sin(radians) * radius, y, MathF.Cos(radians) * radius);

    /// <summary>Sets the pen for what is added next.</summary>
    public MeshBuilder Use(uint color, Pattern pattern = Pattern.Plain, float gloss = 0, float glow = 0, float sway = 0)
    {
        Mesh.Region = WallSheet.RegionOf(pattern);
        return Mesh.Use(color, gloss, glow, sway: sway);
    }

    /// <summary>Moves and turns the shapes and lamps that <paramref name="add"/> makes.</summary>
    public void At(Vector3 offset, float yaw, Action add)
    {
        int firstVertex = Mesh.Vertices.Count;
        int firstLamp = Lamps.Count;
        add();
        var matrix = Matrix4x4.CreateRotationY(float.DegreesToRadians(yaw)) * Matrix4x4.CreateTranslation(offset);
        Mesh.Move(firstVertex, matrix);
        for (int i = firstLamp; i < Lamps.Count; i++)
            Lamps[i] = Lamps[i] with { Position = Vector3.Transform(Lamps[i].Position, matrix) };
    }

    /// <summary>
    /// Calls <paramref name="add"/> with the half width of each side of a rectangle, as if that side were
    /// the plane z = 0.
    /// </summary>
    public void OnSides(float halfWidth, float halfDepth, Action<float, int> add)
    {
        for (int side = 0; side < 4; side++)
        {
            (float half, float distance) = side % 2 == 0 ? (halfWidth, halfDepth) : (halfDepth, halfWidth);
            At(Around(side * MathF.PI / 2, distance), side * 90, () => add(half, side));
        }
    }

    /// <summary>Nobody walks through this box, and the camera stays out of it.</summary>
    public void BlockWall(float width, float height, float depth, float x = 0, float z = 0) =>
        Blocks.Add(new(new(x, height / 2, z), new(width, height, depth), IsWall: true));

    /// <summary>Nobody walks through this rectangle.</summary>
    public void BlockBox(float width, float depth, float x = 0, float z = 0) =>
        Blocks.Add(new(new(x, 0.5f, z), new(width, 1, depth)));

    /// <summary>Nobody walks through this disc, and the ground round it is darker.</summary>
    public void BlockDisc(float radius, float x = 0, float z = 0)
    {
        Blocks.Add(new(new(x, 0.5f, z), new(radius * 2, 1, radius * 2), IsRound: true));
        Shades.Add(new(new(x, 0, z), radius + 0.7f, 0.35f));
    }
}
