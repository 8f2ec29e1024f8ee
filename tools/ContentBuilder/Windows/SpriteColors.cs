using Kel.Engine;
using SkiaSharp;

namespace Kel.ContentBuilder.Windows;

/// <summary>What colour a sprite has at some point, as a ground for what is written there.</summary>
internal sealed class SpriteColors
{
    /// <summary>The pages are kept at this share of their size: grain and hairlines vanish.</summary>
    private const int Coarseness = 4;

    private readonly Dictionary<string, (AtlasFile Atlas, AtlasEntry Entry, SKBitmap Page)> _sprites = [];

    public SpriteColors(IReadOnlyList<AtlasFile> atlases)
    {
        foreach (AtlasFile atlas in atlases)
        {
            SKBitmap[] pages = [.. atlas.Pages.Select(Coarse)];
            foreach (AtlasEntry sprite in atlas.Sprites) _sprites[sprite.Name] = (atlas, sprite, pages[sprite.Page]);
        }

        foreach ((string alias, string name) in atlases.SelectMany(atlas => atlas.Aliases))
        {
            if (_sprites.TryGetValue(name, out var sprite)) _sprites[alias] = sprite;
        }
    }

    /// <summary>None for an unknown name, which draws nothing.</summary>
    /// <param name="size">Of the widget that the sprite fills, in units.</param>
    /// <param name="point">From its top left corner, y down.</param>
    public Color? Find(string name, Vector2 size, Vector2 point)
    {
        if (!_sprites.TryGetValue(name, out var found)) return null;

        (AtlasFile atlas, AtlasEntry sprite, SKBitmap page) = found;
        int[] border = sprite.Border ?? [0, 0, 0, 0];
        float x = sprite.X + Source(point.X * atlas.Scale, size.X * atlas.Scale, sprite.Width, border[0], border[2]);
        float y = sprite.Y + Source(point.Y * atlas.Scale, size.Y * atlas.Scale, sprite.Height, border[1], border[3]);
        SKColor pixel = page.GetPixel(
            Math.Clamp((int)(x / Coarseness), 0, page.Width - 1), Math.Clamp((int)(y / Coarseness), 0, page.Height - 1));
        return Color.FromBytes(pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha);
    }

    private static SKBitmap Coarse(byte[] page)
    {
        using SKBitmap whole = SKBitmap.Decode(page);
        var size = new SKImageInfo(whole.Width / Coarseness, whole.Height / Coarseness);
        return whole.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Between its borders a sliced sprite is stretched, and there only.</summary>
    private static float Source(float place, float drawn, float own, float near, float far)
    {
        if (drawn <= near + far) return place / drawn * own;
        if (place < near) return place;
        if (place > drawn - far) return own - (drawn - place);
        return near + (place - near) / (drawn - near - far) * (own - near - far);
    }
}
