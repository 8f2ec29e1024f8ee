using HarfBuzzSharp;
using SkiaSharp;

namespace Kel.Engine;

/// <summary>One font file: HarfBuzz shapes with it, Skia draws its glyphs. Lives as long as the process.</summary>
internal sealed class Typeface
{
    /// <summary>Shaping is done at this size and scaled, so that a text has the same width on every screen.</summary>
    public const int ShapingSize = 2048;

    private const byte Present = 1;
    private const byte Absent = 2;

    private static int _count;
    private readonly byte[] _basicPlane = new byte[0x10000];

    public Typeface(SKTypeface face)
    {
        Outlines = face;
        SKStreamAsset? stream = face.OpenStream(out int index);
        Shaper = new Font(new Face(stream is null ? Blob.Empty : BlobOf(stream), index & 0xFFFF));
        Shaper.SetFunctionsOpenType();
        Shaper.SetScale(ShapingSize, ShapingSize);
    }

    public int Id { get; } = Interlocked.Increment(ref _count);

    public SKTypeface Outlines { get; }

    public Font Shaper { get; }

    public bool Has(int character)
    {
        if (character >= _basicPlane.Length) return Shaper.TryGetNominalGlyph(character, out _);

        ref byte known = ref _basicPlane[character];
        if (known == 0) known = Shaper.TryGetNominalGlyph(character, out _) ? Present : Absent;
        return known == Present;
    }

    private static Blob BlobOf(SKStreamAsset stream)
    {
        // Font files are tens of megabytes: use the system's mapping where there is one.
        if (stream.GetMemoryBase() != IntPtr.Zero)
            return new Blob(stream.GetMemoryBase(), stream.Length, MemoryMode.ReadOnly, stream.Dispose);

        using (stream)
        {
            SKData copy = SKData.Create(stream);
            return new Blob(copy.Data, (int)copy.Size, MemoryMode.ReadOnly, copy.Dispose);
        }
    }
}
