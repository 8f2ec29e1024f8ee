using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kel.Engine;

/// <summary>
/// Reads a JSON list of tracks:
/// <c>[{ "name": "Door", "kind": "Animation", "target": "Gate/Left", "clips": [{ "start": 1, "length": 2, "class": "MoveClip", "fields": { "position": { "x": 1, "y": 0, "z": 0 } } }] }]</c>.
/// </summary>
internal sealed class TimelineImporter : IAssetImporter
{
    public string Extension => ".timeline";

    public Type AssetType => typeof(Timeline);

    // Made on first use: importers are created while the game starts, and this is slow to build.
    private static JsonSerializerOptions Format => field ??= new JsonSerializerOptions
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(), new PointConverter() },
    };

    public object Decode(AssetSource source)
    {
        WrittenTrack[] tracks = JsonSerializer.Deserialize<WrittenTrack[]>(source.Bytes, Format) ?? [];
        return new Timeline(
            [.. tracks.Select(track => new TimelineTrack(track.Name, track.Kind, track.Target, [.. track.Clips.Select(Read)]))]);
    }

    private static TimelineClip Read(WrittenClip clip)
    {
        Type type = Discovery.Types.FirstOrDefault(type => type.Name == clip.Class && type.IsSubclassOf(typeof(ClipBehaviour)))
            ?? throw new InvalidDataException($"There is no clip class '{clip.Class}'");
        string fields = clip.Fields?.GetRawText() ?? "{}";
        var read = new TimelineClip(clip.Start, clip.Length, () => (ClipBehaviour)JsonSerializer.Deserialize(fields, type, Format)!);

        // A wrong field should fail the loading, not the film.
        read.CreateBehaviour();
        return read;
    }

    private sealed record WrittenTrack(string Name, WrittenClip[] Clips, TrackKind Kind = TrackKind.Script, string? Target = null);

    private sealed record WrittenClip(string Class, float Start = 0, float Length = 0, JsonElement? Fields = null);
}
