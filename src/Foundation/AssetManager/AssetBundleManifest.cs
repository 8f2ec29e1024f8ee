namespace kel.core;

/// <summary>A list of packages as the loader delivers it.</summary>
public sealed class AssetBundleManifest(PackageManifest list) : EngineObject
{
    public PackageManifest List => list;
}
