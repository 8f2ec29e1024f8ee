namespace Kel.Engine;

/// <summary>The window's drawing area, and how the interface's 1280x720 units lie on it.</summary>
public static class Screen
{
    /// <summary>The part of the interface that is visible in a window of any shape.</summary>
    public static readonly Vector2 DesignSize = new(1280, 720);

    /// <summary>Raised between frames when the size in pixels has changed.</summary>
    public static event Action? Resized;

    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1280;

    /// <summary>In pixels.</summary>
    public static int Height { get; private set; } = 720;

    public static float PixelsPerUnit => Math.Min(Width / DesignSize.X, Height / DesignSize.Y);

    /// <summary>The whole window in interface units: at least <see cref="DesignSize"/>.</summary>
    public static Vector2 Size => new Vector2(Width, Height) / PixelsPerUnit;

    /// <summary>The window follows before the next frame.</summary>
    public static bool FullScreen { get; set; }

    /// <summary>Keeps the screen saver away.</summary>
    public static bool KeepAwake { get; set; }

    /// <summary>The most frames a second; 0 leaves it to the display.</summary>
    public static int FrameRateLimit { get; set; }

    public static bool IsMinimized { get; internal set; }

    /// <summary>From a pixel, counted from the top left, to the units of <see cref="Input.Pointer"/>.</summary>
    public static Vector2 PixelToUnits(Vector2 pixel) =>
        new Vector2(pixel.X - Width / 2f, Height / 2f - pixel.Y) / PixelsPerUnit + DesignSize / 2;

    /// <summary>The reverse of <see cref="PixelToUnits"/>.</summary>
    public static Vector2 UnitsToPixel(Vector2 point)
    {
        Vector2 fromCentre = (point - DesignSize / 2) * PixelsPerUnit;
        return new Vector2(Width / 2f + fromCentre.X, Height / 2f - fromCentre.Y);
    }

    /// <summary>Tells the engine the drawing area's size; the window does it, and tests may.</summary>
    public static void SetSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width, height) == (Width, Height)) return;

        (Width, Height) = (width, height);
        Resized?.Invoke();
    }
}
