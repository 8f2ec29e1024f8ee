/*
 * Turns a list of sprite drawings into an atlas in two passes. Place first gives each drawing a
 * page and a position without painting anything, then PaintPage draws one page's sprites there and
 * encodes the page as PNG. Both passes must agree on Margin: Place reserves it on all sides of a
 * sprite and PaintPage fills it.
 */
using Kel.Engine;
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>Paints sprites at double size and lays them out on pages, in shelves of falling height.</summary>
internal static class AtlasPacker
{
    public const int Scale = 2;
    public const int PageSize = 2048;

    /// <summary>
    /// Each sprite's edge pixels are repeated this far, so that filtering and smaller levels never show a neighbour.
    /// </summary>
    public const int Margin = 4;

    public static AtlasFile Pack(IReadOnlyList<SpriteDrawing> drawings)
    {
        List<(SpriteDrawing Drawing, AtlasEntry Place)> placed = Place(drawings);
        // Page numbers only rise during placing and GroupBy keeps the order of first appearance,
        // so the index in this array equals the page number in the entries.
        byte[][] pages = [.. placed.GroupBy(sprite => sprite.Place.Page).Select(page => PaintPage([.. page]))];
        return new AtlasFile(Scale, [.. placed.Select(sprite => sprite.Place)], new Dictionary<string, string>(), pages);
    }

    private static List<(SpriteDrawing, AtlasEntry)> Place(IEnumerable<SpriteDrawing> drawings)
    {
        List<(SpriteDrawing, AtlasEntry)> placed = [];
        int page = 0, x = 0, y = 0, shelfHeight = 0;
        // Falling height means the first sprite of a shelf is its tallest. The sort is stable, so
        // equal heights keep the order of the input and the layout is repeatable.
        foreach (SpriteDrawing drawing in drawings.OrderByDescending(drawing => drawing.Height))
        {
            int width = drawing.Width * Scale;
            int height = drawing.Height * Scale;
            // With the margins taken off, 2040 pixels remain, so a drawing may be at most 1020
            // units on its longer side.
            if (Math.Max(width, height) + 2 * Margin > PageSize)
                throw new ArgumentException($"'{drawing.Name}' is larger than a page");

            if (x + width + 2 * Margin > PageSize)
            {
                x = 0;
                y += shelfHeight;
                shelfHeight = 0;
            }

            // This must follow the shelf break, which may just have moved y down.
            if (y + height + 2 * Margin > PageSize)
            {
                page++;
                x = 0;
                y = 0;
                shelfHeight = 0;
            }

            (int left, int top, int right, int bottom) = drawing.Border;
            int[]? border = drawing.Border == default
                ? null
                : [left * Scale, top * Scale, right * Scale, bottom * Scale];
            placed.Add((drawing, new AtlasEntry(drawing.Name, page, x + Margin, y + Margin, width, height, border)));
            x += width + 2 * Margin;
            shelfHeight = Math.Max(shelfHeight, height + 2 * Margin);
        }
        return placed;
    }

    private static byte[] PaintPage(List<(SpriteDrawing Drawing, AtlasEntry Place)> sprites)
    {
        // The page is cut to the rows in use, rounded up to a multiple of 64: 100 used rows give
        // 128. PageSize is itself such a multiple, so rounding cannot exceed it.
        int used = sprites.Max(sprite => sprite.Place.Y + sprite.Place.Height + Margin);
        using SKSurface page = Painting.NewSurface(PageSize, (used + 63) / 64 * 64);
        foreach ((SpriteDrawing drawing, AtlasEntry place) in sprites)
        {
            using SKImage image = drawing.Render(Scale);
            using SKShader clamped =
                image.ToShader(
                    SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(place.X, place.Y));
            // The negative inset grows the box over the margin, where the clamped shader repeats
            // the image's edge pixels.
            page.Canvas.Fill(Shapes.Inset(Shapes.Box(place.X, place.Y, place.Width, place.Height), -Margin), clamped);
        }

        using SKImage whole = page.Snapshot();
        return whole.ToPng();
    }
}
