using SkiaSharp;

namespace Kel.Engine;

/// <summary>
/// A glyph's pixels around the pen, y up, and where they lie on a page. A glyph that shows nothing has no page.
/// </summary>
internal readonly record struct GlyphImage(Texture? Page, Bounds2 Place, Bounds2 Uv);

/// <summary>
/// The glyphs in use, drawn at their size on the screen. It grows page by page, and starts over when it
/// has grown too far.
/// </summary>
internal static class GlyphAtlas
{
    /// <summary>How many places between two pixels a glyph can start at.</summary>
    public const int Phases = 3;

    private const int PageSide = 2048;
    private const int PagesKept = 2;
    private const int LargestGlyph = 1024;
    private const int ShelfStep = 8;
    private const float SizeSteps = 4;

    private static readonly Dictionary<GlyphKey, GlyphImage> Images = [];
    private static readonly List<Texture> Pages = [];
    private static readonly Dictionary<int, (Texture Page, int X, int Y)> Shelves = [];
    private static readonly SKFont Font = new() { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight, Subpixel = true };

    // The rasteriser thins strokes for dark ink and widens them for light ink; glyphs here serve for both.
    private static readonly SKPaint Ink = new() { Color = SKColors.DarkGray, IsAntialias = true };
    private static readonly SKTextBlobBuilder Builder = new();
    private static byte[] _pixels = [];
    private static int _pagesUsed;
    private static int _nextShelf = PageSide;
    private static int _pageLimit = PagesKept;
    private static int _lastRestart = -2;

    static GlyphAtlas() => FrameLoop.Add(FramePhase.Begin, Trim);

    /// <summary>Changes when all images have become void.</summary>
    public static int Version { get; private set; }

    /// <summary>Sizes are in pixels; with an outline the image is that of the glyph grown by it.</summary>
    public static GlyphImage Find(Typeface face, ushort glyph, float size, float outline, int phase)
    {
        var key = new GlyphKey(face.Id, glyph, (int)MathF.Round(size * SizeSteps), (int)MathF.Round(outline * SizeSteps), phase);
        if (!Images.TryGetValue(key, out GlyphImage image)) Images[key] = image = Draw(face, key);
        return image;
    }

    // Forgets all glyphs if they fill too many pages; those that are still shown are then drawn anew.
    private static void Trim()
    {
        if (_pagesUsed <= _pageLimit) return;

        // Full again after one frame: what is on the screen really needs this much.
        if (Time.FrameCount == _lastRestart + 1)
        {
            _pageLimit = _pagesUsed + 1;
            return;
        }

        Images.Clear();
        Shelves.Clear();
        _pagesUsed = 0;
        _nextShelf = PageSide;
        _lastRestart = Time.FrameCount;
        Version++;
    }

    private static unsafe GlyphImage Draw(Typeface face, GlyphKey key)
    {
        Font.Typeface = face.Outlines;
        Font.Size = key.Size / SizeSteps;
        float outline = Math.Clamp(key.Outline / SizeSteps, 0, GlyphOutline.Widest);
        ReadOnlySpan<ushort> glyphs = [key.Glyph];
        Font.MeasureText(glyphs, out SKRect ink);

        // The clear rim keeps neighbours and leftovers on the page from bleeding in.
        int rim = (int)MathF.Ceiling(outline) + 1;
        int left = (int)MathF.Floor(ink.Left) - rim;
        int top = (int)MathF.Floor(ink.Top) - rim;
        int width = (int)MathF.Ceiling(ink.Right) + rim + 1 - left;
        int height = (int)MathF.Ceiling(ink.Bottom) + rim - top;
        if (ink.IsEmpty || Math.Max(width, height) > LargestGlyph) return default;

        if (_pixels.Length < width * height * 2) _pixels = new byte[width * height * 4];
        Span<byte> plain = _pixels.AsSpan(0, width * height);
        Span<byte> grown = _pixels.AsSpan(plain.Length, plain.Length);
        plain.Clear();
        fixed (byte* pixels = plain)
        {
            using var surface = SKSurface.Create(
                new SKImageInfo(width, height, SKColorType.Alpha8), (nint)pixels, width);
            Builder.AddRun(glyphs, Font);
            using SKTextBlob? blob = Builder.Build();
            surface.Canvas.DrawText(blob, (float)key.Phase / Phases - left, -top, Ink);
        }

        if (outline > 0) GlyphOutline.Grow(plain, grown, width, outline);
        (Texture page, int x, int y) = Reserve(width, height);
        page.SetPixels(x, y, width, height, outline > 0 ? grown : plain);
        return new GlyphImage(
            page,
            new Bounds2(new Vector2(left, -top - height), new Vector2(left + width, -top)),
            new Bounds2(new Vector2(x, y + height) / PageSide, new Vector2(x + width, y) / PageSide));
    }

    private static (Texture Page, int X, int Y) Reserve(int width, int height)
    {
        int shelfHeight = (height + ShelfStep - 1) / ShelfStep * ShelfStep;
        if (!Shelves.TryGetValue(shelfHeight, out (Texture Page, int X, int Y) free) || free.X + width > PageSide)
        {
            if (_nextShelf + shelfHeight > PageSide)
            {
                if (_pagesUsed++ == Pages.Count)
                    Pages.Add(new Texture(PageSide, PageSide, TextureFormat.R8) { Name = "Glyphs" });
                _nextShelf = 0;
            }

            free = (Pages[_pagesUsed - 1], 0, _nextShelf);
            _nextShelf += shelfHeight;
        }

        Shelves[shelfHeight] = free with { X = free.X + width };
        return free;
    }

    private readonly record struct GlyphKey(int Face, ushort Glyph, int Size, int Outline, int Phase);
}
