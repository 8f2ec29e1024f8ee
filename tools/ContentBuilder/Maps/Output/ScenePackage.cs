/*
 * Gathers what the builder knows of a map into one package: the scene description, the prop
 * places, the land samples, the ground painting, the ground covers, the walkable mesh and the map
 * plan. WriteTo drives it all; the other methods each turn one kind of source data into its stored
 * form. The scene lists groups of props with their counts while the places are stored apart, so
 * the two must keep the same order.
 */
using System.Runtime.InteropServices;
using Kel.Engine;

namespace Kel.ContentBuilder.Maps;

/// <summary>Writes a finished map as the entries of its scene's package.</summary>
internal sealed class ScenePackage(MapSource map, Landscape land, IReadOnlyList<Placement> props, GroundPainting painting, NavMesh walkable)
{
    private const float LampStrength = 1.05f;
    private const float BoundsHeight = 60;

    public void WriteTo(JobOutput output)
    {
        // Made a list once, because both the scene's Props and the places file walk it. With
        // groups of 3 and 2 props, places 0 to 2 belong to the first and 3 to 4 to the second;
        // sorting just one of the two would mix them up.
        var groups = props.GroupBy(prop => prop.Model).ToList();
        var scene = new SceneFile(Hour.Of(map.Light).Lighting)
        {
            Sky = Hour.SkyName(map.Light),
            Night = map.Mirror is { } mirror ? new(Hour.Of(mirror).Lighting, Hour.SkyName(mirror)) : null,
            Terrain = new(-Landscape.Margin, land.Extent, SceneryStep.DetailSheet, SceneryStep.SlabSheet, map.PavingColor, map.JointColor),
            Camera = map.Cameras.FirstOrDefault()?.Name,
            Motes = map.Motes?.Kind ?? MoteKind.None,
            MoteColor = map.Motes?.Color ?? 0,
            Points = [.. Points()],
            Boxes = [.. Boxes()],
            Props = [.. groups.Select(group => Describe(group.Key, group.Count()))],
            Lamps = [.. props.SelectMany(LampsOf)],
            Sounds = [.. AmbientSounds.Of(map, land, props)],
        };

        // The night sky is a dependency only when the map has a mirror.
        string[] skies = scene.Night is { } night ? [scene.Sky, night.Sky] : [scene.Sky];
        output.Package(PackageFolder.OfScene(map.Name))
            .DependsOn([SceneryStep.SheetPackage, .. skies, .. PropCatalog.Packages.Keys])
            .Add(map.Name + SceneFile.Extension, scene.ToBytes())
            .Add(map.Name + SceneFile.PlacesExtension, ToBytes(groups.SelectMany(group => group).Select(PlaceOf)))
            .Add(map.Name + SceneFile.LandExtension, ToBytes(Enumerable.Range(0, land.Heights.Values.Length).Select(SampleAt)))
            .Add(map.Name + SceneFile.PaintingExtension, painting.ToWebp())
            .Add(map.Name + SceneFile.CoverExtension, GroundCovers.Of(map, land, props, painting))
            .Add(map.Name + MapPlan.MeshExtension, walkable.ToBytes())
            .Add(map.Name + MapPlan.Extension, PlanOfMap().ToBytes());
    }

    /// <summary>
    /// Copies the structs as they lie in memory, so their field order and sizes are the file
    /// format: a change to ScenePlace or LandSample changes the stored bytes.
    /// </summary>
    private static byte[] ToBytes<T>(IEnumerable<T> items) where T : struct =>
        MemoryMarshal.AsBytes(items.ToArray().AsSpan()).ToArray();

    private static SceneProps Describe(PropModel model, int count) =>
        new(model.Kind.AssetName, $"{model.Variant}", count, model.Kind.DrawDistance, model.Kind.CastsShadows);

    /// <summary>
    /// A lamp is kept in the model's own space, so its position is moved into the world and its
    /// reach grows with the prop's scale.
    /// </summary>
    private static IEnumerable<Lamp> LampsOf(Placement prop) =>
        prop.Model.Lamps.Select(lamp =>
            new Lamp(prop.ToWorld(lamp.Position), Lighting.Linear(lamp.Color, LampStrength), lamp.Reach * prop.Scale));

    /// <summary>
    /// Takes the height from the walkable mesh and not from the terrain, so that points, doors and
    /// zones lie where people stand.
    /// </summary>
    private Vector3 OnGround(Vector2 place) => place.At(walkable.HeightAt(place.At(0)));

    private MapPlan PlanOfMap() => new(
        map.Size,
        map.Music,
        [.. map.Points.Select(point => new MapPoint(point.Name, OnGround(point.Place), point.Yaw, point.Radius))],
        [.. map.Doors.Select(door => new DoorPlace(door.Id, OnGround(door.Point.Place), door.Target))],
        [.. map.SafeZones.Select(zone => new SafeZone(zone.Name, OnGround(zone.Area.Centre), zone.Area.Radius))]);

    /// <summary>
    /// Cameras join the named points, but keep their own height and are turned towards their
    /// target.
    /// </summary>
    private IEnumerable<ScenePoint> Points() => map.Points
        .Select(point => new ScenePoint(point.Name, OnGround(point.Place), new(0, point.Yaw, 0)))
        .Concat(map.Cameras.Select(view =>
            new ScenePoint(view.Name, view.Position, Rotations.Looking(view.Target - view.Position).ToEuler())));

    private IEnumerable<SceneBox> Boxes()
    {
        // Only walls become boxes, two each: one for the camera's layer and one for the general
        // blocking layer. Other blocks are left out.
        foreach (var wall in props.SelectMany(prop => prop.Blocks).Where(block => block.IsWall))
        {
            yield return new(Layers.BlockCamera, wall.Centre, wall.Size, wall.Yaw);
            yield return new(Layers.BlockLayer, wall.Centre, wall.Size, wall.Yaw);
        }

        // Pairs each corner with the next and the last with the first, so the bounds close: four
        // corners give four boxes. Each is centred at height 0 and so reaches 30 m up and 30 m
        // down.
        foreach (var (from, to) in map.Bounds.Zip([.. map.Bounds[1..], map.Bounds[0]]))
            yield return new(Layers.BlockLayer, ((from + to) / 2).At(0), new(0.2f, BoundsHeight, Vector2.Distance(from, to)),
                Plan.Yaw(to - from));
    }

    private ScenePlace PlaceOf(Placement prop)
    {
        var tint = prop.Tint;
        // Multiplied in, so that the prop's own tint still shows on top of the grass colour
        // beneath it.
        if (prop.Kind.TakesGroundColor) tint *= Lighting.Linear(painting.GrassAt(prop.Position.OnPlan())) * 1.75f;

        // Digits that nobody can see only keep the package from shrinking.
        var position = prop.Kind.Spacing == 0 && prop.Kind.IsWild
            ? Vector3.Round(prop.Position * 64) / 64
            : prop.Position;
        // A Half keeps about three digits: a yaw near 300 is held to steps of 0.25.
        return new(position, (Half)prop.Yaw, (Half)prop.Scale, (Half)tint.X, (Half)tint.Y, (Half)tint.Z);
    }

    private LandSample SampleAt(int index)
    {
        // A short holds up to 327.67 m either way; 1.234 m is stored as 123.
        static short Centimetres(float metres) => (short)MathF.Round(metres * 100);

        var place = land.Heights.PlaceOf(index);
        // The water level is stored only near water; elsewhere the Dry mark takes its place.
        // Samples follow the order of the height field's values.
        return new(
            Centimetres(land.Heights.Values[index]), land.IsNearWater(place) ? Centimetres(land.SurfaceLevel(place)) : LandSample.Dry);
    }
}
