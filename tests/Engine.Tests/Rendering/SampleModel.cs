/*
 * Builds a .glb in memory and packs it, so tests need no file on disk. File parses the JSON part,
 * appends the binary data through Add, lets the caller change the JSON and then joins both behind
 * the headers; Open packs entries, and Load does both and returns the model. The accessors are
 * numbered by the order of the Add calls, and the JSON refers to those numbers, so a new Add
 * belongs at the end.
 */
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;

namespace Kel.Engine.Tests;

/// <summary>
/// A small skinned .glb: one triangle on the bone Arm, in the chain Root, Arm, Hand. "raise" (1 s) turns Arm a quarter
/// about z, which lifts Hand from (-1, 1, 0) to (0, 2, 0); "stand" (2 s) loops and holds still.
/// </summary>
internal static class SampleModel
{
    /// <summary>
    /// Sine and cosine of 45 degrees. A quaternion holds half the angle, so this pair as z and w
    /// turns by 90.
    /// </summary>
    private const float Half = 0.70710678f;

    /// <summary>
    /// Returns the loaded template, which tests clone before use. Entries in beside share its
    /// package, so the model can refer to them by name.
    /// </summary>
    public static SceneObject Load(Action<JsonNode>? change = null, params PackageEntry[] beside) =>
        Open([new PackageEntry("sample.glb", File(change)), .. beside]).Load<SceneObject>("sample")!;

    public static AssetPackage Open(params PackageEntry[] entries) =>
        AssetPackage.FromBytes("samples", PackageFile.Pack(entries))!;

    public static byte[] File(Action<JsonNode>? change = null)
    {
        JsonNode root = JsonNode.Parse("""
            {
              "asset": { "version": "2.0" }, "scene": 0,
              "scenes": [{ "nodes": [0, 3], "extras": {
                "default": "stand",
                "states": { "greet": { "clip": "raise", "speed": 2, "next": "stand" } },
                "parameters": { "mood": { "7": "raise" } } } }],
              "nodes": [
                { "name": "Root", "children": [1, 4], "extras": { "object": true } },
                { "name": "Arm", "translation": [0, 1, 0], "children": [2] },
                { "name": "Hand", "translation": [1, 0, 0] },
                { "name": "skin", "mesh": 0, "skin": 0, "extras": { "far": 1, "farDistance": 20 } },
                { "name": "shadow", "extras": { "blob": 0.5 } }],
              "skins": [{ "joints": [0, 1], "inverseBindMatrices": 7 }],
              "materials": [{ "name": "cloth", "extras": { "_Shine": 3 } }],
              "meshes": [
                { "primitives": [{ "attributes": { "POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2 }, "material": 0 }] },
                { "primitives": [{ "attributes": { "POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2 }, "material": 0 }] }],
              "animations": [
                { "name": "raise", "samplers": [{ "input": 3, "output": 4 }],
                  "channels": [{ "sampler": 0, "target": { "node": 1, "path": "rotation" } }] },
                { "name": "stand", "samplers": [{ "input": 5, "output": 6 }], "extras": { "loop": true },
                  "channels": [{ "sampler": 0, "target": { "node": 1, "path": "rotation" } }] }],
              "accessors": [], "bufferViews": []
            }
            """)!;
        List<byte> data = [];
        // Accessors 0 to 2 are the three corners, their joints and their weights. Joint 1 of the
        // skin is node 1, the Arm, and carries all the weight.
        Add("VEC3", 3, 0, 1, 0, 1, 0.7f, 0, 1, 1.3f, 0);
        Add("VEC4", 3, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0);
        Add("VEC4", 3, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0);
        // Accessors 3 and 4 are the keys of "raise": at 0 s no turn, at 1 s the quarter turn. 5
        // and 6 do the same for "stand", with no turn at 0 s or at 2 s.
        Add("SCALAR", 2, 0, 1);
        Add("VEC4", 2, 0, 0, 0, 1, 0, 0, Half, Half);
        Add("SCALAR", 2, 0, 2);
        Add("VEC4", 2, 0, 0, 0, 1, 0, 0, 0, 1);
        // Arm rests at (0, 1, 0), so its inverse moves by -1. Matrix4x4 keeps the translation in
        // its last four floats, just where glTF expects it.
        Add("MAT4", 2, MemoryMarshal.Cast<Matrix4x4, float>([Matrix4x4.Identity, Matrix4x4.CreateTranslation(0, -1, 0)]));
        root["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = data.Count });
        // Runs last, so a change can reach the accessors and the buffer as well, and can also
        // break them.
        change?.Invoke(root);

        string text = root.ToJsonString();
        // Chunks must fill whole groups of four bytes: a text of 10 is padded with spaces to 12.
        // ToJsonString escapes everything beyond ASCII, so characters and bytes are equal in
        // number.
        byte[] json = Encoding.ASCII.GetBytes(text.PadRight((text.Length + 3) / 4 * 4));
        // 28 is the file's header of 12 bytes and two chunk headers of 8. The data needs no
        // padding, as it is all floats: 85 of them, or 340 bytes.
        return [.. "glTF"u8, .. Number(2), .. Number(28 + json.Length + data.Count),
            .. Number(json.Length), .. "JSON"u8, .. json, .. Number(data.Count), .. "BIN\0"u8, .. data];

        void Add(string type, int count, params ReadOnlySpan<float> values)
        {
            JsonArray views = root["bufferViews"]!.AsArray();
            // The count is read before the view is added, so it is the new view's own index. 5126
            // is glTF's code for float, used here even for the joints.
            var accessor = new JsonObject { ["bufferView"] = views.Count, ["componentType"] = 5126, ["count"] = count, ["type"] = type };
            root["accessors"]!.AsArray().Add(accessor);
            // The offset is the length so far, so it must be read before the values are appended.
            views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = data.Count, ["byteLength"] = values.Length * sizeof(float) });
            data.AddRange(MemoryMarshal.AsBytes(values));
        }
    }

    /// <summary>
    /// Uses the machine's byte order; glb wants little-endian, which is what x64 and Arm computers
    /// use in practice.
    /// </summary>
    private static byte[] Number(int value) => BitConverter.GetBytes(value);
}
