namespace Kel.Engine;

/// <summary>Draws the frame: every running <see cref="Camera"/> in its order.</summary>
public static class Renderer
{
    private static readonly List<IDrawSource> Sources = [];
    private static FramePainter _painter = new(new NullDevice());

    /// <summary>Whether this frame is drawn. The host leaves out those that nobody would see.</summary>
    public static bool DrawsFrame { get; set; } = true;

    /// <summary>The back end in use.</summary>
    public static IGraphicsDevice Device => _painter.Device;

    /// <summary>The draws and triangles of the last frame that was drawn.</summary>
    public static DrawStatistics Statistics => Device.Statistics;

    /// <summary>Starts on OpenGL, whose context is current, or with null on the back end that draws nothing.</summary>
    public static void Start(Func<string, nint>? findFunction)
    {
        _painter = new FramePainter(findFunction is null ? new NullDevice() : new GlDevice(findFunction));
        FrameLoop.Remove(FramePhase.Draw, Draw);
        FrameLoop.Add(FramePhase.Draw, Draw);
    }

    /// <summary>Has a source asked in every frame until it is removed, also after the engine is reset.</summary>
    public static void AddSource(IDrawSource source)
    {
        if (!Sources.Contains(source)) Sources.Add(source);
    }

    /// <summary>The frame just drawn as RGBA, top row first, in the size of <see cref="Screen"/>.</summary>
    public static byte[] ReadPixels()
    {
        var pixels = new byte[Screen.Width * Screen.Height * 4];
        ReadPixels(pixels);
        return pixels;
    }

    /// <summary>The same into memory that the caller keeps.</summary>
    public static void ReadPixels(Span<byte> pixels) => Device.ReadPixels(_painter.ScreenTarget, pixels);

    private static void Draw()
    {
        Device.ReleaseUnused();
        if (DrawsFrame) _painter.Draw(Sources);
    }
}
