using Kel.ContentBuilder.Modelling;
using Kel.Engine;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>The shape of a map's land. All distances are in metres and negative inside what they measure.</summary>
internal sealed class Landscape
{
    public const float WaterLevel = -0.62f;
    public const float PoolLevel = -0.1f;

    /// <summary>The bank of a pool is no wider. What lies lower behind it stays dry.</summary>
    private const float PoolBank = 1;

    /// <summary>The hills go on beyond the map's square, so that no view ends at an edge.</summary>
    public const int Margin = SceneTerrain.ChunkSize / 2;

    /// <summary>Distances are exact up to here; nothing cares about anything further.</summary>
    public const float Far = 20;

    private readonly MapSource _map;
    private readonly Field _level;

    public Landscape(MapSource map)
    {
        _map = map;
        Outside = NewField(1).Fill(place => Plan.ToPolygon(place, map.Bounds));
        Paved = Roads(RoadSurface.Paved);
        Dirt = Roads(RoadSurface.Dirt);
        Water = Waters();
        Pools = NewField(0.5f);
        map.Pools.ForEach(outline => AddOutline(Pools, outline));
        Pools.Change(default, map.Size + Margin, (place, old) => old + 1.1f * (Noise.At(place.X * 0.32f, place.Y * 0.32f, 5) - 0.5f));

        _level = NewField(1);
        foreach (var area in map.Flats.Concat(map.Points.Select(point => new Area(point.Place, point.Radius))))
            _level.Include(area.Centre, area.Reach + Far, area.Distance);
        Heights = NewField(1).Fill(HeightAt);
    }

    /// <summary>The side of the land with its margins.</summary>
    public int Extent => _map.Size + 2 * Margin;

    public Field Outside { get; }

    public Field Paved { get; }

    public Field Dirt { get; }

    /// <summary>Rivers and lakes, which nobody walks through.</summary>
    public Field Water { get; }

    /// <summary>Water that is ankle-deep.</summary>
    public Field Pools { get; }

    public Field Heights { get; }

    public float ToRoad(Vector2 place) => MathF.Min(Paved[place], Dirt[place]);

    public bool IsNearWater(Vector2 place) => MathF.Min(Pools[place], Water[place]) < 2.5f;

    public float SurfaceLevel(Vector2 place)
    {
        float pool = Pools[place];
        if (pool >= Water[place]) return WaterLevel;

        return pool < PoolBank ? PoolLevel : MathF.Min(PoolLevel, Heights[place] - 0.05f);
    }

    /// <summary>How deep the water is; 0 or less on dry land.</summary>
    public float Depth(Vector2 place) => IsNearWater(place) ? SurfaceLevel(place) - Heights[place] : -1;

    public Vector3 Normal(Vector2 place)
    {
        Vector2 east = new(0.5f, 0);
        Vector2 north = new(0, 0.5f);
        return Vector3.Normalize(new(Heights[place - east] - Heights[place + east], 1, Heights[place - north] - Heights[place + north]));
    }

    public Field NewField(float step) => new(-Margin, Extent, step, Far);

    private static void AddLine(Field field, Vector2[] line, float width)
    {
        foreach (var (from, to) in line.Zip(line.Skip(1)))
            field.Include((from + to) / 2, (Vector2.Distance(from, to) + width) / 2 + Far, place =>
                Plan.ToSegment(place, from, to) - width / 2);
    }

    private static void AddOutline(Field field, Vector2[] outline)
    {
        Vector2 least = outline.Aggregate(Vector2.Min);
        Vector2 most = outline.Aggregate(Vector2.Max);
        float reach = MathF.Max(most.X - least.X, most.Y - least.Y) / 2 + Far;
        field.Include((least + most) / 2, reach, place => Plan.ToPolygon(place, outline));
    }

    private Field Roads(RoadSurface surface)
    {
        var field = NewField(0.5f);
        foreach (var road in _map.Roads.Where(road => road.Surface == surface)) AddLine(field, road.Line, road.Width);
        foreach (var (area, _) in _map.Squares.Where(square => square.Surface == surface))
            field.Include(area.Centre, area.Reach + Far, area.Distance);
        return field;
    }

    private Field Waters()
    {
        var field = NewField(1);
        _map.Rivers.ForEach(river => AddLine(field, river.Line, river.Width));
        _map.Lakes.ForEach(outline => AddOutline(field, outline));

        // A hill in a lake is an island.
        foreach (var (area, _) in _map.Hills)
            field.Change(area.Centre, area.Reach + Far, (place, old) => MathF.Max(old, -area.Distance(place)));

        field.Change(default, _map.Size + Margin, (place, old) => old + 1.4f * (Noise.At(place.X * 0.14f, place.Y * 0.14f, 3) - 0.5f));
        return field;
    }

    private float HeightAt(Vector2 place)
    {
        float road = ToRoad(place);
        float water = Water[place];
        float pool = Pools[place];
        float level = _level[place];
        float height = _map.Relief * 2 * (Noise.Fbm(place.X * 0.035f, place.Y * 0.035f, 1, 3) - 0.4f) * Smooth(0.5f, 10, road);
        height = MathF.Max(height, height * 0.2f);
        height += RimAt(place, road) * Smooth(8, Far, water);

        // A hill has a level top to build on.
        foreach (var (area, top) in _map.Hills)
            height = float.Lerp(height, top, Smooth(0, -area.Radius * 0.62f, area.Distance(place)));
        height *= Smooth(1, 8, level) * Smooth(-1, 5, water) * Smooth(0, 5, pool);

        // Level ground keeps its height right up to the water, like a quay.
        float bank = 2.1f * Smooth(1.2f, -3, water) + 0.25f * Smooth(3, 0, water);
        return height - bank * (1 - Smooth(1, 0, level) * Smooth(-1, 0.6f, water)) - 0.52f * Smooth(1, -1.5f, pool);
    }

    private float RimAt(Vector2 place, float road)
    {
        float outside = Outside[place];
        if (outside <= 0) return 0;

        float rough = Noise.Fbm(place.X * 0.05f, place.Y * 0.05f, 2, 4);
        float rise = 0.14f * Smooth(0, 4, outside) + Smooth(2, 30, outside) * (0.3f + 1.3f * rough);
        return _map.RimHeight * rise * float.Lerp(0.4f, 1, Smooth(0, 12, road));
    }
}
