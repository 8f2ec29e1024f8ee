/*
 * Converts points for timeline files: reading takes an array or an object, writing gives an array.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kel.Engine;

/// <summary>Reads a point as <c>[1, 2, 3]</c>, or by the names of its fields.</summary>
internal sealed class PointConverter : JsonConverter<Vector3>
{
    /// <summary>
    /// These options lack this converter; with it, reading an object would call Read again without
    /// end.
    /// </summary>
    private static readonly JsonSerializerOptions ByName = new() { IncludeFields = true, PropertyNameCaseInsensitive = true };

    public override Vector3 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType != JsonTokenType.StartArray)
            return JsonSerializer.Deserialize<Vector3>(ref reader, ByName);

        // Any other count, as in [1, 2], fails the load instead of leaving a coordinate at zero.
        return JsonSerializer.Deserialize<float[]>(ref reader) is [var x, var y, var z]
            ? new Vector3(x, y, z)
            : throw new JsonException("A point has three numbers.");
    }

    public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, (float[])[value.X, value.Y, value.Z]);
}
