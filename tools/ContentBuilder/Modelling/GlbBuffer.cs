/*
 * Gathers binary data for a glTF file and packs it with the JSON into one .glb container. Add
 * stores an array through AddView and returns an accessor index, which the writer puts into its
 * JSON; Bounded can then add limits to that accessor. ToFile comes last and hands the lists to the
 * root, and since a JSON node has one parent, they can't go into a second root.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;

namespace Kel.ContentBuilder.Modelling;

/// <summary>The binary half of a .glb file, with the views and accessors that describe it.</summary>
internal sealed class GlbBuffer
{
    public const int ForVertices = 34962, ForIndices = 34963;

    private const uint Magic = 0x46546C67, JsonChunk = 0x4E4F534A, BinaryChunk = 0x004E4942;

    private readonly List<byte> _bytes = [];
    private readonly JsonArray _views = [], _accessors = [];

    /// <summary>
    /// The numbers are glTF's component type codes and are written to the file as they are.
    /// </summary>
    public enum Element { Byte = 5121, Short = 5122, UnsignedShort = 5123, UnsignedInt = 5125, Float = 5126 }

    public static JsonArray Numbers(params IEnumerable<float> values) =>
        [.. values.Select(value => JsonValue.Create(value))];

    public static JsonArray Numbers(params IEnumerable<int> values) =>
        [.. values.Select(value => JsonValue.Create(value))];

    public static JsonArray Numbers(Vector3 vector) => Numbers(vector.X, vector.Y, vector.Z);

    /// <summary>Adds an item to a list of the file and returns the index by which others refer to it.</summary>
    public static int Enlist(JsonArray list, JsonObject item)
    {
        list.Add(item);
        return list.Count - 1;
    }

    public int AddView(ReadOnlySpan<byte> data, int? target = null)
    {
        var view = new JsonObject { ["buffer"] = 0, ["byteOffset"] = _bytes.Count, ["byteLength"] = data.Length };
        if (target != null) view["target"] = target;
        // The offset was taken before the data is appended, and the padding isn't part of
        // byteLength: 10 bytes fill 12, and the next view starts on a multiple of 4, as floats
        // need.
        _bytes.AddRange(data);
        while (_bytes.Count % 4 != 0) _bytes.Add(0);
        return Enlist(_views, view);
    }

    /// <param name="type">"SCALAR", "VEC3" …: what one of the <paramref name="items"/> is.</param>
    public int Add<T>(T[] items, Element element, string type, int? target = null, bool normalized = false) where T : unmanaged
    {
        // Nothing checks that T matches element and type: a ulong may stand for a VEC4 of shorts,
        // so the caller must keep the sizes equal. Count is in items, not bytes.
        var accessor = new JsonObject
        {
            ["bufferView"] = AddView(MemoryMarshal.AsBytes<T>(items), target),
            ["componentType"] = (int)element,
            ["count"] = items.Length,
            ["type"] = type,
        };
        if (normalized) accessor["normalized"] = true;
        return Enlist(_accessors, accessor);
    }

    public int Bounded(int accessor, JsonArray min, JsonArray max)
    {
        _accessors[accessor]!["min"] = min;
        _accessors[accessor]!["max"] = max;
        return accessor;
    }

    public byte[] ToFile(JsonObject root)
    {
        // Without data the keys are left out, because glTF doesn't allow empty arrays.
        if (_bytes.Count > 0)
        {
            root["accessors"] = _accessors;
            root["bufferViews"] = _views;
            root["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = _bytes.Count });
        }

        // The serializer escapes everything beyond ASCII, so characters are bytes.
        string text = root.ToJsonString();
        // Chunks must be a multiple of 4 long, so 13 characters are padded to 16 with spaces,
        // which JSON ignores.
        byte[] json = Encoding.ASCII.GetBytes(text.PadRight((text.Length + 3) / 4 * 4));

        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(Magic);
        writer.Write(2);
        // 20 is the 12-byte file header plus the 8-byte header of the JSON chunk. With 100 bytes
        // of JSON and 40 of data the total is 20 + 100 + 8 + 40 = 168.
        writer.Write(20 + json.Length + (_bytes.Count > 0 ? 8 + _bytes.Count : 0));
        WriteChunk(writer, JsonChunk, json);
        if (_bytes.Count > 0) WriteChunk(writer, BinaryChunk, CollectionsMarshal.AsSpan(_bytes));
        return file.ToArray();
    }

    private static void WriteChunk(BinaryWriter writer, uint kind, ReadOnlySpan<byte> data)
    {
        writer.Write(data.Length);
        writer.Write(kind);
        writer.Write(data);
    }
}
