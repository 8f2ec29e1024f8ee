namespace Kel.Engine;

/// <summary>Makes textures of .png entries; a broken one gives the magenta chequer.</summary>
internal sealed class PictureImporter : IAssetImporter
{
    public string Extension => ".png";

    public Type AssetType => typeof(Texture);

    public object Decode(AssetSource source)
    {
        Texture texture = Texture.FromImage(source.Bytes, $"{source.EntryName} in {source.Package.Name}");
        texture.Name = source.Name;
        return texture;
    }
}
