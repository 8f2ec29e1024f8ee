using SkiaSharp;

namespace Kel.Engine;

/// <summary>
/// A picture with straight alpha, top row first. It can be made on any thread: it reaches the device when first drawn.
/// </summary>
public class Texture : EngineObject
{
    /// <summary>The longest side that a picture file may have.</summary>
    public const int LongestSide = 8192;

    private static int _lastId;

    private PixelBuffer? _pixels;
    private GpuTexture? _uploaded;
    private Sampling? _uploadedSampling;
    private bool _isWritable = true;
    private int _changedTop;
    private int _changedBottom;

    /// <summary>Makes a clear texture that <see cref="SetPixels"/> can write to.</summary>
    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba8)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        (Width, Height, Format) = (width, height, format);
    }

    public static Texture White { get; } = Filled("White", 1, [255, 255, 255, 255]);

    /// <summary>The magenta chequer that stands in for a picture that is broken or missing.</summary>
    public static Texture Missing { get; } = Filled("Missing", 2, [255, 0, 255, 255, 32, 0, 32, 255, 32, 0, 32, 255, 255, 0, 255, 255]);

    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }
    public TextureWrap Wrap { get; set; }
    public bool Mipmaps { get; set; }

    /// <summary>Whether neighbouring pixels are blended when the picture is enlarged.</summary>
    public bool Smooth { get; set; } = true;

    /// <summary>
    /// No real device will follow the null one, as it may between tests, so that needs no pixels kept either.
    /// </summary>
    internal static bool IsDeviceFinal { get; set; }

    internal int Id { get; } = Interlocked.Increment(ref _lastId);

    private int BytesPerPixel => Format == TextureFormat.R8 ? 1 : 4;
    private Span<byte> Pixels => (_pixels ??= new PixelBuffer(Width * Height * BytesPerPixel)).Bytes;

    /// <summary>Decodes a PNG, JPEG or WebP file. A broken one is logged and gives a magenta chequer.</summary>
    public static Texture FromImage(ReadOnlySpan<byte> file, string name)
    {
        if (TryDecode(file, name) is { } texture) return texture;

        Log.Fault($"{name}: not a readable picture of at most {LongestSide} pixels a side ({file.Length} bytes)");
        return Filled(name, Missing.Width, Missing.Pixels);
    }

    /// <summary>Decodes a PNG, JPEG or WebP file; null if it is broken.</summary>
    public static unsafe Texture? TryDecode(ReadOnlySpan<byte> file, string name, bool premultiplied = false)
    {
        if (file.IsEmpty) return null;

        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > LongestSide) return null;

        var texture = new Texture(codec.Info.Width, codec.Info.Height) { Name = name, _isWritable = false };
        SKAlphaType alpha = premultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul;
        var wanted = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, alpha);
        fixed (byte* pixels = texture.Pixels)
        {
            return codec.GetPixels(wanted, (nint)pixels) == SKCodecResult.Success ? texture : null;
        }
    }

    /// <summary>Replaces a rectangle by tightly packed rows.</summary>
    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (!_isWritable)
            throw new InvalidOperationException($"{Name} was decoded from a file and keeps no pixels to change.");
        if (x < 0 || y < 0 || x + width > Width || y + height > Height)
            throw new ArgumentException("The rectangle leaves the texture.");

        int rowBytes = width * BytesPerPixel;
        for (int row = 0; row < height; row++)
        {
            pixels.Slice(row * rowBytes, rowBytes).CopyTo(Pixels[(((y + row) * Width + x) * BytesPerPixel)..]);
        }

        _changedTop = _changedBottom > _changedTop ? Math.Min(_changedTop, y) : y;
        _changedBottom = Math.Max(_changedBottom, y + height);
    }

    internal virtual GpuTexture OnDevice(IGraphicsDevice device)
    {
        if (_uploaded?.Device != device)
        {
            _uploaded = device.CreateTexture(Width, Height, Format);
            _changedTop = 0;
            _changedBottom = Height;
        }

        if (_changedBottom > _changedTop)
        {
            device.WriteRows(
                _uploaded, _changedTop, _changedBottom - _changedTop, Pixels[(_changedTop * Width * BytesPerPixel)..]);
            _changedTop = 0;
            _changedBottom = 0;
            _uploadedSampling = null;
            if (!_isWritable && (device is not NullDevice || IsDeviceFinal)) DropPixels();
        }

        var sampling = new Sampling(Wrap, Smooth, Mipmaps, BlendsMipmaps: !RenderQuality.Current.PlainShading);
        if (_uploadedSampling != sampling) device.SetSampling(_uploaded, sampling);
        _uploadedSampling = sampling;
        return _uploaded;
    }

    protected override void Release()
    {
        _uploaded?.Dispose();
        _uploaded = null;
        DropPixels();
    }

    private static Texture Filled(string name, int side, ReadOnlySpan<byte> pixels)
    {
        var texture = new Texture(side, side) { Name = name, Smooth = false, Wrap = TextureWrap.Repeat };
        texture.SetPixels(0, 0, side, side, pixels);
        return texture;
    }

    private void DropPixels()
    {
        _pixels?.Dispose();
        _pixels = null;
    }
}
