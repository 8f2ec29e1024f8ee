using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kel.Engine;

/// <summary>A named place; its angles are those of <see cref="Rotations.Euler(Vector3)"/>.</summary>
public sealed record ScenePoint(string Name, Vector3 Position, Vector3 Euler);

/// <summary>The entry <c>NAME.scene</c> of a scene's package, in JSON.</summary>
public sealed record SceneFile
{
    public const string Extension = ".scene";

    public required IReadOnlyList<ScenePoint> Points { get; init; }

    /// <exception cref="JsonException">The bytes are no whole scene file.</exception>
    public static SceneFile Parse(byte[] bytes) =>
        JsonSerializer.Deserialize(bytes, SceneJson.Default.SceneFile) ?? throw new JsonException("the file is empty");

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, SceneJson.Default.SceneFile);
}

[JsonSourceGenerationOptions(IncludeFields = true, RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(SceneFile))]
internal sealed partial class SceneJson : JsonSerializerContext;
