using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>How much of each side of a sprite keeps its size when the sprite is stretched.</summary>
internal readonly record struct SliceBorder(int Left, int Top, int Right, int Bottom)
{
    public static implicit operator SliceBorder(int all) => new(all, all, all, all);
}

/// <summary>A sprite before it is drawn. Sizes are interface pixels.</summary>
internal sealed record SpriteDrawing(string Name, int Width, int Height, SliceBorder Border, Action<SKCanvas> Paint)
{
    public SKImage Render(int scale)
    {
        using SKSurface surface = Painting.NewSurface(Width * scale, Height * scale);
        surface.Canvas.Scale(scale);
        Paint(surface.Canvas);
        return surface.Snapshot();
    }
}

/// <summary>Sprites by name.</summary>
internal sealed class SpriteSet
{
    private readonly OrderedDictionary<string, SpriteDrawing> _drawings = [];

    public IReadOnlyList<SpriteDrawing> All => _drawings.Values;

    public bool Has(string name) => _drawings.ContainsKey(name);

    public void Add(string name, int width, int height, Action<SKCanvas> paint) => Add(name, width, height, 0, paint);

    public void Add(string name, int width, int height, SliceBorder border, Action<SKCanvas> paint) =>
        _drawings.Add(name, new SpriteDrawing(name, width, height, border, paint));

    /// <summary>Adds the sprite of a recipe, whose author may have taken a name twice.</summary>
    public void Add(Recipe recipe, string name, int width, int height, Action<SKCanvas> paint)
    {
        if (Has(name)) throw recipe.Error($"there is already a sprite '{name}'");
        Add(name, width, height, paint);
    }
}
