using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kel.Data;

/// <summary>A named place on the ground, level and clear of obstacles within its radius.</summary>
public sealed record MapPoint(string Name, Vector3 Position, float Yaw, float Radius);

public sealed record DoorPlace(int Id, Vector3 Position, int TargetMap);

/// <summary>A disc in which nobody can be attacked; its name is that of the template that marks it.</summary>
public sealed record SafeZone(string Name, Vector3 Centre, float Radius);

/// <summary>What a server needs to know of a map beside its walkable mesh. It lies in the scene's package.</summary>
public sealed record MapPlan(
    int Size, string Music, IReadOnlyList<MapPoint> Points, IReadOnlyList<DoorPlace> Doors, IReadOnlyList<SafeZone> SafeZones)
{
    public const string Extension = ".plan";
    public const string MeshExtension = ".nav";

    /// <summary>The point that every map has, from which all of its walkable ground can be reached.</summary>
    public const string SpawnPoint = "spawn";

    public static string SceneName(int resource) => $"map{resource}";

    public static bool IsShipped(int resource) =>
        File.Exists(Path.Combine(PackageFolder.Shipped, PackageFolder.FileName(PackageFolder.OfScene(SceneName(resource)))));

    /// <exception cref="IOException">There is no such map.</exception>
    /// <exception cref="InvalidDataException">Its package is damaged.</exception>
    public static MapPlan OpenShipped(int resource) => Parse(ReadShipped(resource, Extension));

    /// <summary>A walkable mesh of the caller's own.</summary>
    /// <inheritdoc cref="OpenShipped"/>
    public static NavMesh OpenShippedMesh(int resource) => NavMesh.FromBytes(ReadShipped(resource, MeshExtension));

    /// <exception cref="InvalidDataException">The bytes are no whole plan.</exception>
    public static MapPlan Parse(byte[] bytes)
    {
        try
        {
            return JsonSerializer.Deserialize(bytes, MapPlanJson.Default.MapPlan)
                ?? throw new JsonException("it is empty");
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"not a map's plan: {error.Message}", error);
        }
    }

    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, MapPlanJson.Default.MapPlan);

    public MapPoint? Find(string name) => Points.FirstOrDefault(point => point.Name == name);

    public bool IsSafe(Vector3 position)
    {
        for (int i = 0; i < SafeZones.Count; i++)
        {
            if (((position - SafeZones[i].Centre) with { Y = 0 }).Length() <= SafeZones[i].Radius) return true;
        }

        return false;
    }

    private static byte[] ReadShipped(int resource, string extension)
    {
        string name = SceneName(resource);
        return PackageFile.OpenShipped(PackageFolder.OfScene(name)).Read(name + extension)
            ?? throw new InvalidDataException($"the package of {name} holds no {extension} entry");
    }
}

[JsonSourceGenerationOptions(IncludeFields = true, RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(MapPlan))]
internal sealed partial class MapPlanJson : JsonSerializerContext;
