using System.Text.Json.Nodes;
using static Kel.ContentBuilder.Modelling.GlbBuffer;

namespace Kel.ContentBuilder.Modelling;

/// <summary>
/// Writes a binary glTF 2.0 file. What the standard lacks travels in "extras", in the attribute _MATERIAL
/// (gloss, glow, skin, sway) and in the alpha of COLOR_0 (openness).
/// </summary>
public sealed partial class GlbWriter
{
    private readonly GlbBuffer _buffer = new();
    private readonly JsonArray _nodes = [], _meshes = [], _materials = [], _images = [], _textures = [], _skins = [], _animations = [];
    private readonly List<int> _roots = [];

    /// <summary>The scene's extras: clip libraries, states, parameters.</summary>
    public JsonObject Extras { get; } = [];

    /// <param name="png">A texture to embed.</param>
    /// <param name="extras">The shader and its properties.</param>
    /// <param name="cutOut">Clear parts of the texture are holes.</param>
    public int AddMaterial(string name, byte[]? png = null, JsonObject? extras = null, bool doubleSided = true, bool cutOut = false)
    {
        var surface = new JsonObject { ["metallicFactor"] = 0, ["roughnessFactor"] = 0.8 };
        if (png != null)
        {
            int image = Enlist(_images, new() { ["mimeType"] = "image/png", ["bufferView"] = _buffer.AddView(png) });
            surface["baseColorTexture"] = new JsonObject { ["index"] = Enlist(_textures, new() { ["source"] = image }) };
        }

        var material = new JsonObject { ["name"] = name, ["doubleSided"] = doubleSided, ["pbrMetallicRoughness"] = surface };
        if (cutOut) material["alphaMode"] = "MASK";
        if (extras != null) material["extras"] = extras;
        return Enlist(_materials, material);
    }

    /// <summary>Adds a mesh of one primitive per part. It is skinned if the file has a skeleton by now.</summary>
    public int AddMesh(string name, params IEnumerable<(MeshBuilder Mesh, int Material)> parts) => Enlist(_meshes, new()
    {
        ["name"] = name,
        ["primitives"] = new JsonArray([.. parts.Select(part => Primitive(part.Mesh, part.Material))]),
    });

    /// <summary>Adds a mesh that has other triangles over the vertices of a mesh with one part.</summary>
    public int AddMeshOver(int mesh, string name, int[] indices)
    {
        JsonNode primitive = _meshes[mesh]!["primitives"]![0]!.DeepClone();
        primitive["indices"] = AddIndices(indices);
        return Enlist(_meshes, new() { ["name"] = name, ["primitives"] = new JsonArray(primitive) });
    }

    /// <summary>Adds a node, at the top unless it has a <paramref name="parent"/> node.</summary>
    public int AddNode(string name, int? mesh = null, Vector3 position = default, int? parent = null, JsonObject? extras = null)
    {
        var node = new JsonObject { ["name"] = name };
        if (position != default) node["translation"] = Numbers(position);
        if (mesh != null) node["mesh"] = mesh;
        if (mesh != null && _skins.Count > 0) node["skin"] = 0;
        if (extras != null) node["extras"] = extras;

        int index = Enlist(_nodes, node);
        if (parent is { } above) (_nodes[above]!["children"] ??= new JsonArray()).AsArray().Add(index);
        else _roots.Add(index);
        return index;
    }

    /// <summary>Finishes the file; call it once.</summary>
    public byte[] ToBytes()
    {
        var scene = new JsonObject { ["nodes"] = Numbers(_roots) };
        if (Extras.Count > 0) scene["extras"] = Extras;

        var root = new JsonObject { ["asset"] = new JsonObject { ["version"] = "2.0" }, ["scene"] = 0, ["scenes"] = new JsonArray(scene) };
        (string Name, JsonArray Items)[] lists =
        [
            ("nodes", _nodes), ("meshes", _meshes), ("materials", _materials), ("images", _images), ("textures", _textures),
            ("skins", _skins), ("animations", _animations),
        ];
        foreach (var (name, items) in lists.Where(list => list.Items.Count > 0)) root[name] = items;
        return _buffer.ToFile(root);
    }

    private JsonObject Primitive(MeshBuilder mesh, int material)
    {
        int Attribute<T>(Func<Vertex, T> read, Element element, string type, bool normalized = false) where T : unmanaged =>
            _buffer.Add([.. mesh.Vertices.Select(read)], element, type, ForVertices, normalized);

        var (min, max) = mesh.Bounds();
        var attributes = new JsonObject
        {
            ["POSITION"] = _buffer.Bounded(Attribute(vertex => vertex.Position, Element.Float, "VEC3"), Numbers(min), Numbers(max)),
            ["NORMAL"] = Attribute(vertex => Coarse(vertex.Normal), Element.Float, "VEC3"),
            ["TEXCOORD_0"] = Attribute(vertex => vertex.Uv, Element.Float, "VEC2"),
            ["COLOR_0"] = Attribute(LinearColor, Element.UnsignedShort, "VEC4", normalized: true),
            ["_MATERIAL"] = Attribute(vertex => Shares(vertex.Finish), Element.Byte, "VEC4", normalized: true),
        };
        if (_skins.Count > 0)
        {
            attributes["JOINTS_0"] = Attribute(vertex => Skinning(vertex.Bones).Joints, Element.Byte, "VEC4");
            attributes["WEIGHTS_0"] = Attribute(
                vertex => Skinning(vertex.Bones).Weights, Element.Byte, "VEC4", normalized: true);
        }

        return new() { ["attributes"] = attributes, ["indices"] = AddIndices([.. mesh.Indices]), ["material"] = material };
    }

    private int AddIndices(int[] indices) => Array.TrueForAll(indices, static index => index < ushort.MaxValue)
        ? _buffer.Add([.. indices.Select(static index => (ushort)index)], Element.UnsignedShort, "SCALAR", ForIndices)
        : _buffer.Add(indices, Element.UnsignedInt, "SCALAR", ForIndices);

    // Digits that nobody can see only keep a package from shrinking.
    private static Vector3 Coarse(Vector3 normal) => Vector3.Round(normal * 2048) / 2048;

    private static ulong LinearColor(Vertex vertex)
    {
        static ulong Linear(float value) => (ulong)(MathF.Pow(value, 2.2f) * ushort.MaxValue + 0.5f);

        var color = Rgb.Unpack(vertex.Finish.Color);
        return Linear(color.X) | Linear(color.Y) << 16 | Linear(color.Z) << 32 | (ulong)(Byte(vertex.Openness) * 257) << 48;
    }

    private static uint Shares(Finish finish) =>
        Byte(finish.Gloss) | Byte(finish.Glow) << 8 | Byte(finish.Skin) << 16 | Byte(finish.Sway) << 24;

    private static uint Byte(float share) => (uint)(Math.Clamp(share, 0, 1) * 255 + 0.5f);

    private static (uint Joints, uint Weights) Skinning(BoneWeights bones)
    {
        // The heaviest bone takes what rounding leaves, so that the weights add up exactly.
        uint joints = (uint)bones[0].Bone;
        uint weights = 0;
        uint left = 255;
        for (int i = 1; i < BoneWeights.Most; i++)
        {
            uint weight = Byte(bones[i].Weight);
            if (weight == 0) continue;

            joints |= (uint)bones[i].Bone << i * 8;
            weights |= weight << i * 8;
            left -= weight;
        }
        return (joints, weights | left);
    }
}
