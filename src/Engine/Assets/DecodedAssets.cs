using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Kel.Engine;

/// <summary>
/// Spares a process that resets the engine again and again, as tests do, decoding the same maps, models
/// and pictures each time.
/// </summary>
public static class DecodedAssets
{
    private static readonly ConcurrentDictionary<(string Package, string Entry, string Hash, Type Kind), object> Kept = [];

    /// <summary>For null graphics only: a texture that has reached a real device has given up its pixels.</summary>
    public static bool AreKept { get; set; }

    internal static object Get(IAssetImporter importer, AssetSource source) =>
        importer.IsReusable ? Get(source, () => importer.Decode(source)) : importer.Decode(source);

    /// <summary>
    /// For that part of an importer's work whose result nobody changes. An entry keeps one result of each type.
    /// </summary>
    internal static T Get<T>(AssetSource source, Func<T> decode) where T : class
    {
        if (!AreKept) return decode();

        var key = (source.Package.Name, source.EntryName, Convert.ToHexString(SHA256.HashData(source.Bytes)), typeof(T));
        return (T)(Kept.TryGetValue(key, out object? kept) && kept is not EngineObject { IsDestroyed: true } ? kept : Kept[key] = decode());
    }
}
