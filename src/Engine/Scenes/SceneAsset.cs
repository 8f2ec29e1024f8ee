/*
 * Decodes a scene's entries once and builds object trees from them as often as asked. The
 * constructor parses the description, reads the places of the props and, where there is terrain,
 * the land; bad or missing entries throw there. CreateInactive then makes a new root and fills it
 * through the Add methods, and all the trees share the decoded places and land. Textures and
 * models of other packages are loaded only while a tree is built, and a missing prop or ground
 * texture gets a visible substitute instead of failing the scene.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>A scene as it lies in its package, ready to be put on the stage any number of times.</summary>
public sealed class SceneAsset : EngineObject
{
    /// <summary>Ground whose nearest point is further away is drawn coarsely.</summary>
    private const float DistantGround = 24;

    private readonly SceneFile _file;
    /// <summary>
    /// The places of all props in one run, in the order of the file's props; AddProps cuts it up by
    /// their counts.
    /// </summary>
    private readonly MeshInstance[] _places;
    /// <summary>
    /// Null for a scene without terrain, which then gets no ground or water.
    /// </summary>
    private readonly Land? _land;

    private SceneAsset(AssetSource source)
    {
        // Reads a sibling entry that the scene can't do without.
        byte[] Beside(string extension) =>
            source.Package.ReadEntry(source.Name + extension)
                ?? throw new InvalidDataException($"{source.Name}{extension} is missing");

        _file = SceneFile.Parse(source.Bytes);
        // The bytes are reinterpreted as they lie, 22 to a place (three floats and five halves),
        // so changing the fields or packing of ScenePlace breaks existing packages. A last,
        // incomplete place is dropped by the cast.
        _places = Array.ConvertAll(
            MemoryMarshal.Cast<byte, ScenePlace>(Beside(SceneFile.PlacesExtension)).ToArray(), ToInstance);
        // Counts of 3 and 5 need exactly 8 places. Negative counts are ruled out on their own,
        // since -1 and 9 also add up to 8 but can't be sliced.
        if (_file.Props.Any(props => props.Count < 0) || _file.Props.Sum(props => props.Count) != _places.Length)
        {
            throw new InvalidDataException("the props and their places don't match");
        }

        if (_file.Terrain is not { } terrain) return;

        // The painting and the walkable mesh are decoded on pool threads while this one builds the
        // terrain meshes. GetResult waits for them and rethrows a failure as it was, not wrapped
        // in an AggregateException.
        Task<Texture> painting = Task.Run(() => Texture.FromImage(Beside(SceneFile.PaintingExtension), source.Name));
        Task<NavMesh> walkable = Task.Run(() => NavMesh.FromBytes(Beside(MapPlan.MeshExtension)));
        var meshes = new TerrainMeshes(terrain, Beside(SceneFile.LandExtension));
        _land = new Land(meshes, painting.GetAwaiter().GetResult(), Beside(SceneFile.CoverExtension), walkable.GetAwaiter().GetResult());
    }

    /// <summary>The assets of other packages that the scene is made of.</summary>
    internal IEnumerable<(string Name, Type Type)> Needs =>
        new[] { _file.Sky, _file.Night?.Sky, _file.Terrain?.Detail, _file.Terrain?.Slabs }
            .OfType<string>()
            .Select(name => (name, typeof(Texture)))
            .Concat(_file.Props.Select(props => (props.Model, typeof(SceneObject))).Distinct());

    internal IReadOnlyList<SceneSound> Sounds => _file.Sounds;

    internal SceneObject CreateInactive()
    {
        var root = new SceneObject(Name);
        // Switched off before anything hangs below it, so no part is active while the tree is half
        // built.
        root.SetActive(false);
        var sun = new SceneObject("Sun", root) { Tag = SunLight.Tag, Rotation = Rotations.Looking(-_file.Lighting.SunDirection) };
        sun.Add<SunLight>(light =>
        {
            light.Lighting = WithSky(_file.Lighting, _file.Sky);
            light.Night = _file.Night is { } night ? WithSky(night.Lighting, night.Sky) : null;
        });
        if (_file.Terrain is { } terrain && _land is not null) AddLand(root, terrain, _land);
        AddProps(new SceneObject("Props", root).Add<Scenery>());
        AddWalls(new SceneObject("Walls", root));
        AddPoints(root);

        var air = new SceneObject("Air", root);
        air.Add<LampHalos>().Lamps = [.. _file.Lamps];
        if (_file.Motes != MoteKind.None)
        {
            air.Add<Motes>(motes =>
            {
                motes.Kind = _file.Motes;
                motes.Color = Color.FromRgb(_file.MoteColor);
            });
        }

        return root;
    }

    /// <summary>
    /// The position is set into the finished matrix, so neither turn nor scale moves it. Yaw is in
    /// degrees.
    /// </summary>
    private static MeshInstance ToInstance(ScenePlace place)
    {
        Matrix4x4 toWorld = Matrix4x4.CreateRotationY((float)place.Yaw * Maths.ToRadians) * Matrix4x4.CreateScale((float)place.Scale);
        return new MeshInstance(toWorld with { Translation = place.Position },
            new Vector4((float)place.Red, (float)place.Green, (float)place.Blue, 1));
    }

    /// <summary>
    /// Works on a copy, so the parsed file stays as it was for the next tree.
    /// </summary>
    private static Lighting WithSky(Lighting lighting, string? sky) =>
        lighting with { Sky = sky is null ? null : Tiling(sky, mipmaps: false) };

    /// <summary>
    /// Passes on null for a texture that isn't there: a sky is then left out, while the ground
    /// takes Texture.Missing.
    /// </summary>
    private static Texture? Tiling(string name, bool mipmaps)
    {
        Texture? texture = Assets.Load<Texture>(name);
        if (texture is not null)
        {
            texture.Wrap = TextureWrap.Repeat;
            texture.Mipmaps = mipmaps;
        }

        return texture;
    }

    /// <summary>
    /// Materials are made anew for each tree; meshes, painting, cover and walkable mesh come from
    /// the shared land.
    /// </summary>
    private static void AddLand(SceneObject root, SceneTerrain terrain, Land land)
    {
        var ground = new SceneObject("Ground", root) { Layer = Layers.Walk };
        ground.Add<GroundCollider>().Heights = land.Walkable.Heights;
        ground.Add<NavSurface>().Mesh = land.Walkable;
        ground.Add<GroundCover>().Kinds = land.Cover;

        land.Painting.Mipmaps = true;
        var soil = new Material(ShaderLibrary.Terrain) { MainTexture = land.Painting };
        soil.SetTexture("_Slabs", Tiling(terrain.Slabs, mipmaps: true) ?? Texture.Missing);
        soil.SetColor("_PavingColor", Color.FromRgb(terrain.Paving));
        soil.SetColor("_JointColor", Color.FromRgb(terrain.Joints));
        // One map spans the whole side of the terrain: a size of 200 gives 0.005.
        soil.SetFloat("_MapsPerMetre", 1f / terrain.Size);
        AddChunks(ground, land.Meshes.Ground, soil, land.Meshes.DistantGround);
        AddChunks(new SceneObject("Water", root), land.Meshes.Water, new Material(ShaderLibrary.Water));

        // Chunk i is paired with distant mesh i, so both lists must have the same order and the
        // distant one must be no shorter. The identity matrix leaves the vertices where the mesh
        // has them. Water passes no distant meshes and is drawn alike at any range.
        void AddChunks(SceneObject holder, List<Mesh> chunks, Material material, List<Mesh>? distant = null)
        {
            material.SetTexture("_Detail", Tiling(terrain.Detail, mipmaps: true) ?? Texture.Missing);
            Scenery scenery = holder.Add<Scenery>();
            for (int i = 0; i < chunks.Count; i++)
            {
                (Mesh, float)? far = distant is null ? null : (distant[i], DistantGround);
                scenery.Add(
                    chunks[i], [material], [new MeshInstance(Matrix4x4.Identity)], castsShadows: false, far: far);
            }
        }
    }

    private void AddProps(Scenery scenery)
    {
        int first = 0;
        foreach (SceneProps props in _file.Props)
        {
            ReadOnlySpan<MeshInstance> places = _places.AsSpan(first, props.Count);
            // Moves on before the model is looked up, so a missing prop still uses up its places.
            // Counts of 3 and 5 take places 0 to 2 and 3 to 7.
            first += props.Count;
            if (Assets.Load<SceneObject>(props.Model)?.Find(props.Node) is { } model)
            {
                scenery.Add(model, places, props.DrawDistance, props.CastsShadows);
            }
            else
            {
                // A missing model or node is logged, and cubes stand at its places so that the gap
                // shows.
                Log.Fault($"The scene '{Name}' lacks the prop {props.Model}/{props.Node}");
                var chequered = new Material(ShaderLibrary.Lit) { MainTexture = Texture.Missing };
                scenery.Add(Shapes.Cube, [chequered], places, props.DrawDistance, props.CastsShadows);
            }
        }

        foreach (Lamp lamp in _file.Lamps) scenery.AddLamp(lamp.Position, lamp.Color, lamp.Reach);
    }

    private void AddWalls(SceneObject walls)
    {
        foreach (SceneBox box in _file.Boxes)
        {
            // The object holds centre and turn, the collider the size; nothing here draws it.
            var wall = new SceneObject("Wall", walls) { Layer = box.Layer, Position = box.Centre, Rotation = Rotations.Yaw(box.Yaw) };
            wall.Add<BoxCollider>().Size = box.Size;
        }
    }

    private void AddPoints(SceneObject root)
    {
        // Hung under the name by which LoadedScene finds its points.
        var points = new SceneObject(LoadedScene.PointsName, root);
        foreach (ScenePoint point in _file.Points)
        {
            _ = new SceneObject(point.Name, points) { Position = point.Position, Euler = point.Euler };
            // With no camera named, no point matches and the tree has none. The camera hangs below
            // the root, not among the points, so it isn't listed as one of them.
            if (point.Name != _file.Camera) continue;

            new SceneObject("Main Camera", root) { Tag = Camera.MainTag, Position = point.Position, Euler = point.Euler }.Add<Camera>();
        }
    }

    private sealed record Land(TerrainMeshes Meshes, Texture Painting, byte[] Cover, NavMesh Walkable);

    private sealed class Importer : IAssetImporter
    {
        public string Extension => SceneFile.Extension;

        public Type AssetType => typeof(SceneAsset);

        public bool IsReusable => true;

        /// <summary>
        /// All parsing happens in the constructor, so a broken package fails here and not when the
        /// scene is staged.
        /// </summary>
        public object Decode(AssetSource source) => new SceneAsset(source);
    }
}
