namespace Kel.Engine;

/// <summary>Makes textures of .png entries; a broken one gives the magenta chequer.</summary>
internal class PictureImporter : IAssetImporter
{
    public virtual string Extension => ".png";

    public Type AssetType => typeof(Texture);

    public bool IsReusable => true;

    public object Decode(AssetSource source)
    {
        Texture texture = Texture.FromImage(source.Bytes, $"{source.EntryName} in {source.Package.Name}");
        texture.Name = source.Name;
        return texture;
    }
}

/// <summary>Large paintings whose finest grain nobody misses, with clear parts or without.</summary>
internal sealed class WebpImporter : PictureImporter
{
    public override string Extension => ".webp";
}

/// <summary>Paintings without clear parts are far smaller as .jpg.</summary>
internal sealed class JpegImporter : PictureImporter
{
    public override string Extension => ".jpg";
}
