using Silk.NET.OpenGL;

namespace Kel.Engine;

/// <summary>Draws the frame.</summary>
public static class Renderer
{
    private static GL? _gl;

    /// <summary>Whether this frame is drawn. The host leaves out those that nobody would see.</summary>
    public static bool DrawsFrame { get; set; } = true;

    /// <summary>Starts on OpenGL, whose context is current, or with null on the back end that draws nothing.</summary>
    public static void Start(Func<string, nint>? findFunction)
    {
        _gl = findFunction is null ? null : GL.GetApi(findFunction);
        FrameLoop.Remove(FramePhase.Draw, Draw);
        FrameLoop.Add(FramePhase.Draw, Draw);
    }

    /// <summary>The frame just drawn as RGBA, top row first, in the size of <see cref="Screen"/>.</summary>
    public static byte[] ReadPixels()
    {
        int stride = Screen.Width * 4;
        var pixels = new byte[stride * Screen.Height];
        for (int row = 0; row < Screen.Height; row++)
        {
            _gl?.ReadPixels(0, Screen.Height - 1 - row, (uint)Screen.Width, 1, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan(row * stride, stride));
        }

        return pixels;
    }

    private static void Draw()
    {
        if (DrawsFrame) _gl?.Clear(ClearBufferMask.ColorBufferBit);
    }
}
