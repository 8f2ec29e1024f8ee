using Kel.Engine;

namespace Kel.ContentBuilder.Maps;

/// <summary>What a <c>.map</c> file says. docs/maps.md explains each statement.</summary>
internal sealed class MapSource(Statement header, string name, int size)
{
    private const string MapPrefix = "map";

    public Statement Header { get; } = header;

    public string Name { get; } = name;

    /// <summary>The number in "map600"; none for a scene that nobody walks in.</summary>
    public int? Id =>
        Name.StartsWith(MapPrefix, StringComparison.Ordinal) && int.TryParse(Name[MapPrefix.Length..], out int id)
            ? id
            : null;

    public int Size { get; } = size;

    public TimeOfDay Light { get; init; }

    /// <summary>The light in which a quest's mirror shows the place.</summary>
    public TimeOfDay? Mirror { get; init; }

    public string Music { get; init; } = "";

    /// <summary>The grass from dark to light.</summary>
    public uint[] GrassColors { get; set; } = [0x4a8a52, 0x6f9f4a, 0x9db85a];

    public uint PavingColor { get; set; } = 0xc9bfa8;

    /// <summary>What glows between the flagstones; black for nothing.</summary>
    public uint JointColor { get; set; }

    public uint EarthColor { get; set; } = 0xbca884;

    /// <summary>Of roadsides, shores and moss, where they aren't those of green country.</summary>
    public uint? VergeColor { get; set; }

    public float Relief { get; set; }

    public Vector2[] Bounds { get; set; } = [];

    public float RimHeight { get; set; }

    public int Peaks { get; set; }

    public int Islands { get; set; }

    public (MoteKind Kind, uint Color)? Motes { get; set; }

    /// <summary>What is heard everywhere; waters and props bring sounds of their own.</summary>
    public List<AmbientSound> Sounds { get; } = [];

    public List<Area> Flats { get; } = [];

    public List<(Area Area, float Height)> Hills { get; } = [];

    /// <summary>
    /// Other colours of the grass, with the share that they cover everywhere; the rest comes in patches.
    /// </summary>
    public List<(Area Area, uint Color, float Cover)> Tints { get; } = [];

    public List<Road> Roads { get; } = [];

    public List<(Area Area, RoadSurface Surface)> Squares { get; } = [];

    public List<(Vector2[] Line, float Width)> Rivers { get; } = [];

    public List<Vector2[]> Lakes { get; } = [];

    public List<Vector2[]> Pools { get; } = [];

    public List<NamedPoint> Points { get; } = [];

    public List<Viewpoint> Cameras { get; } = [];

    public List<Door> Doors { get; } = [];

    public List<(string Name, Area Area)> SafeZones { get; } = [];

    public List<PropOrder> Props { get; } = [];

    public List<Scatter> Scatters { get; } = [];
}

internal enum RoadSurface { Paved, Dirt }

/// <summary>Where a scatter may put things.</summary>
internal enum Habitat { Land, Path, Dirt, Rim, Water, Shore, Shallows, OpenWater, Pool }

/// <summary>A rectangle grown by a radius; a disc when the rectangle is a point.</summary>
internal readonly record struct Area(Vector2 Centre, float Radius, Vector2 HalfSize = default)
{
    public float Reach => Radius + HalfSize.Length();

    public float Distance(Vector2 place) => Plan.ToRectangle(place, Centre, HalfSize, Vector2.UnitY) - Radius;
}

internal sealed record Road(string? Name, RoadSurface Surface, Vector2[] Line, float Width);

/// <summary>A place that stays level, clear within its radius, and reachable.</summary>
internal sealed record NamedPoint(Statement Source, string Name, Vector2 Place, float Yaw, float Radius);

internal sealed record Viewpoint(string Name, Vector3 Position, Vector3 Target);

internal sealed record Door(NamedPoint Point, int Id, int Target);

/// <summary>
/// One prop put down by hand. An optional one gives way to water, roads and what stands there already.
/// </summary>
internal sealed record PropOrder(PropKind Kind, Vector2 Place, float? Yaw, float Scale, float? Height, bool IsOptional = false);

/// <param name="Density">Things per 100 square metres.</param>
/// <param name="Patches">From 0 (everywhere) to 1 (nowhere): how much is left bare between clumps.</param>
internal sealed record Scatter(string Seed, PropKind[] Kinds, Habitat Habitat, Area? Area, float Density, float Patches, Vector2 Scale);
