using System.Buffers.Binary;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// A model from somebody's modelling tool. It is packed as it is, once it is known to do the job of the
/// one it replaces.
/// </summary>
internal static class SuppliedModel
{
    private const int JsonLengthAt = 12, JsonAt = 20;

    public static void Pack(SourceFile file, RecipeKind replaces, JobOutput output)
    {
        byte[] bytes = file.ReadBytes();
        var root = Describe(bytes) ?? throw file.Error(1, "this is no binary glTF file");
        var extras = root["scenes"]?[0]?["extras"];
        string[] libraries = [.. (extras?["clips"] as JsonArray ?? []).Select(name => $"{name}")];
        var clips = (root["animations"] as JsonArray ?? []).Select(clip => $"{clip?["name"]}");
        var states = (extras?["states"] as JsonObject ?? []).Select(state => state.Key);

        // A library is checked for its states when it is built itself.
        if (libraries.Length == 0 && ActionStates.Lack(file.Stem, replaces, clips.Concat(states)) is { } reason)
            throw file.Error(1, reason);

        output.Asset($"{file.Stem}.glb", bytes).DependsOn(libraries);
    }

    private static JsonObject? Describe(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < JsonAt || !bytes.StartsWith("glTF"u8)) return null;

        uint length = BinaryPrimitives.ReadUInt32LittleEndian(bytes[JsonLengthAt..]);
        try
        {
            return length <= bytes.Length - JsonAt
                ? JsonNode.Parse(bytes.Slice(JsonAt, (int)length)) as JsonObject
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
