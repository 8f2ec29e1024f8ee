using System.Text;

namespace Kel.Engine;

/// <summary>One entry of a package, on its way to becoming an asset.</summary>
public sealed record AssetSource(AssetPackage Package, string EntryName, byte[] Bytes)
{
    /// <summary>The asset's name: the entry's without its extension.</summary>
    public string Name => Path.GetFileNameWithoutExtension(EntryName);

    public string Text => Encoding.UTF8.GetString(Bytes);
}

/// <summary>
/// Turns package entries with one extension into assets. Every class with this interface is found by itself.
/// </summary>
public interface IAssetImporter
{
    /// <summary>With its dot: ".png".</summary>
    string Extension { get; }

    /// <summary>The class of what it makes; <see cref="SceneObject"/> for a template.</summary>
    Type AssetType { get; }

    /// <summary>Whether what <see cref="Decode"/> gives can serve again after the engine was reset.</summary>
    bool IsReusable => false;

    /// <summary>
    /// The heavy part, on any thread: it touches neither stage, graphics device nor other assets. It
    /// throws on bad data.
    /// </summary>
    object Decode(AssetSource source);

    /// <summary>
    /// The rest, on the main thread, where <see cref="Assets.Load{T}"/> finds what the asset refers to.
    /// </summary>
    EngineObject Create(object decoded, AssetSource source) => (EngineObject)decoded;
}
