using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kel.Engine;

/// <summary>A named place; its angles are those of <see cref="Rotations.Euler(Vector3)"/>.</summary>
public sealed record ScenePoint(string Name, Vector3 Position, Vector3 Euler);

/// <summary>An unseen wall on one of the <see cref="Layers"/>.</summary>
public sealed record SceneBox(int Layer, Vector3 Centre, Vector3 Size, float Yaw);

/// <summary>Copies of one node of a model. They take the next <paramref name="Count"/> of the scene's places.</summary>
public sealed record SceneProps(string Model, string Node, int Count, float DrawDistance, bool CastsShadows);

/// <summary>Where one copy of a prop stands; the tint is linear.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 2)]
public readonly record struct ScenePlace(Vector3 Position, Half Yaw, Half Scale, Half Red, Half Green, Half Blue);

/// <summary>A sound that belongs to a place. One of its clips is playing, or the next one is waited for.</summary>
/// <param name="Gap">The usual number of seconds from one clip to the next; 0 for a sound that goes on and on.</param>
/// <param name="Delay">How long it stays silent at first.</param>
/// <param name="Near">Up to here it is at its full level.</param>
/// <param name="Far">Here it has fallen silent; 0 for a sound that is heard alike everywhere.</param>
/// <param name="Places">Where it comes from: the nearest one counts. None for anywhere round the listener.</param>
public sealed record SceneSound(IReadOnlyList<string> Clips, float Gap, float Delay, float Near, float Far, IReadOnlyList<Vector3> Places);

/// <summary>A light with its panorama.</summary>
public sealed record SceneHour(Lighting Lighting, string Sky);

/// <summary>What drifts through a scene's air.</summary>
public enum MoteKind { None, Petals, Fireflies }

/// <summary>
/// The entry <c>NAME.scene</c> of a scene's package, in JSON. Beside it lie the places of its props
/// (<c>NAME.places</c>) and, if it has terrain, that one's samples (<c>NAME.land</c>), colours (<c>NAME.webp</c>) and
/// cover (<c>NAME.cover</c>, see <see cref="GroundCover"/>), and the walkable mesh (<c>NAME.nav</c>).
/// </summary>
public sealed record SceneFile(Lighting Lighting)
{
    public const string Extension = ".scene";
    public const string PlacesExtension = ".places";
    public const string LandExtension = ".land";
    public const string PaintingExtension = ".webp";
    public const string CoverExtension = ".cover";

    /// <summary>The name of a panorama; none for a plain gradient.</summary>
    public string? Sky { get; set; }

    /// <summary>The other light that the game may show the place in.</summary>
    public SceneHour? Night { get; set; }

    public SceneTerrain? Terrain { get; set; }

    /// <summary>The point at which the main camera stands; none where the game brings its own.</summary>
    public string? Camera { get; set; }

    public MoteKind Motes { get; set; }

    public uint MoteColor { get; set; }

    public IReadOnlyList<ScenePoint> Points { get; set; } = [];

    public IReadOnlyList<SceneBox> Boxes { get; set; } = [];

    public IReadOnlyList<SceneProps> Props { get; set; } = [];

    public IReadOnlyList<Lamp> Lamps { get; set; } = [];

    public IReadOnlyList<SceneSound> Sounds { get; set; } = [];

    /// <exception cref="JsonException">The bytes are no whole scene file.</exception>
    public static SceneFile Parse(byte[] bytes) =>
        JsonSerializer.Deserialize(bytes, SceneJson.Default.SceneFile) ?? throw new JsonException("the file is empty");

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, SceneJson.Default.SceneFile);
}

[JsonSourceGenerationOptions(IncludeFields = true, RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(SceneFile))]
internal sealed partial class SceneJson : JsonSerializerContext;
