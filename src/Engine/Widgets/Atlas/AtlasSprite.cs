namespace Kel.Engine;

/// <summary>One picture of an atlas.</summary>
public sealed class AtlasSprite
{
    internal static readonly AtlasSprite White = new();

    private readonly Lazy<Texture> _page;
    private readonly Bounds2 _pixels;

    internal AtlasSprite(AtlasEntry entry, float scale, Lazy<Texture> page)
    {
        Name = entry.Name;
        Size = new Vector2(entry.Width, entry.Height) / scale;
        Border = entry.Border is [int left, int top, int right, int bottom]
            ? new Vector4(left, top, right, bottom) / scale
            : default;
        _pixels = new Bounds2(new Vector2(entry.X, entry.Y + entry.Height), new Vector2(entry.X + entry.Width, entry.Y));
        _page = page;
    }

    private AtlasSprite() : this(new AtlasEntry("", 0, 0, 0, 1, 1, null), 1, new Lazy<Texture>(() => Texture.White))
    {
    }

    /// <summary>The sprite's own name, also when it was found by an alias.</summary>
    public string Name { get; }

    /// <summary>In units.</summary>
    public Vector2 Size { get; }

    /// <summary>Left, top, right and bottom in units: the parts that don't stretch.</summary>
    public Vector4 Border { get; }

    /// <summary>The sprite's page, with alpha multiplied in.</summary>
    public Texture Texture => _page.Value;

    /// <summary>The texture coordinates of its bottom left (Min) and top right (Max) corners.</summary>
    public Bounds2 Uv
    {
        get
        {
            var page = new Vector2(Texture.Width, Texture.Height);
            return new Bounds2(_pixels.Min / page, _pixels.Max / page);
        }
    }
}
