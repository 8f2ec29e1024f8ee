using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Kel.Engine;

/// <summary>Spares a process that resets the engine again and again, as tests do, decoding the same maps and pictures each time.</summary>
public static class DecodedAssets
{
    private static readonly ConcurrentDictionary<(string Package, string Entry, string Hash), object> Kept = [];

    /// <summary>For null graphics only: a texture that has reached a real device has given up its pixels.</summary>
    public static bool AreKept { get; set; }

    internal static object Get(IAssetImporter importer, AssetSource source)
    {
        if (!AreKept || !importer.IsReusable) return importer.Decode(source);

        var key = (source.Package.Name, source.EntryName, Convert.ToHexString(SHA256.HashData(source.Bytes)));
        return Kept.TryGetValue(key, out object? kept) && kept is not EngineObject { IsDestroyed: true } ? kept : Kept[key] = importer.Decode(source);
    }
}
