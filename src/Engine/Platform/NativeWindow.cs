using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Kel.Engine;

/// <summary>The machine can't show the game; the message tells a player why.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>
/// The system's window with its OpenGL 3.3 context. It feeds <see cref="Input"/> and follows <see cref="Screen"/>.
/// </summary>
public sealed unsafe partial class NativeWindow : IDisposable
{
    public const int IconSide = 64;

    private const int ForwardCompatible = 2; // macOS gives no core context without it.

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private (Vector2 Position, float Height)? _caret;
    private bool _fullScreen;
    private bool _keepAwake;

    /// <param name="offscreen">Real OpenGL without any display.</param>
    /// <exception cref="NoDisplayException">There is no display, or no OpenGL 3.3.</exception>
    public NativeWindow(string title, int width, int height, bool offscreen)
    {
        // Only Linux can draw without a display; elsewhere a window that is never shown does the same.
        if (offscreen && OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)
            || (!offscreen && SDL_GetCurrentVideoDriver() is "offscreen" or "dummy"))
        {
            throw Failure("No display was found. Start the game on a desktop, or with --offscreen");
        }

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, ForwardCompatible);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | (offscreen ? SDL_WindowFlags.SDL_WINDOW_HIDDEN : SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (!offscreen) (width, height) = FitToDisplay(width, height);

        _window = SDL_CreateWindow(title, width, height, flags);
        _context = _window is null ? null : SDL_GL_CreateContext(_window);
        if (_context is null)
            throw Failure("The game needs OpenGL 3.3. Please install or update the graphics driver", tell: !offscreen);

        SDL_SetWindowMinimumSize(_window, 640, 360);
        SDL_GL_SetSwapInterval(offscreen ? 0 : 1);
        Device.HasDesktop = !offscreen;
        ReadSize();
    }

    /// <summary>The address of an OpenGL function, for the back end.</summary>
    public static nint FindFunction(string name) => SDL_GL_GetProcAddress(name);

    public void DrawIcon(Action<SKCanvas> draw)
    {
        using var picture = new SKBitmap(new SKImageInfo(IconSide, IconSide, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(picture)) draw(canvas);
        SDL_Surface* icon =
            SDL_CreateSurfaceFrom(
                IconSide, IconSide, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Shows what was drawn.</summary>
    public void Present() => SDL_GL_SwapWindow(_window);

    /// <summary>Applies what the game has asked of the window, and queues what the player has done.</summary>
    public void Pump()
    {
        if (_fullScreen != Screen.FullScreen) ChangeFullScreen();
        if (_keepAwake != Screen.KeepAwake)
            _ = (_keepAwake = Screen.KeepAwake) ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        if (_caret != Input.TextCaret) FollowCaret();

        SDL_Event next;
        while (SDL_PollEvent(&next)) Handle(next);
    }

    public void Dispose()
    {
        Device.HasDesktop = false;
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static NoDisplayException Failure(string advice, bool tell = false)
    {
        string message = SDL_GetError() is { Length: > 0 } cause ? $"{advice}. ({cause})" : advice + ".";
        if (tell) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "OpenGL", message, null);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        return new NoDisplayException(message);
    }

    // Where the system counts windows in pixels, a dense display would get a tiny one.
    private static (int, int) FitToDisplay(int width, int height)
    {
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        float scale = Math.Max(SDL_GetDisplayContentScale(display), 1);
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(display, &room))
            scale = Math.Min(scale, Math.Min(room.w / (float)width, room.h / (float)height));
        return ((int)(width * scale), (int)(height * scale));
    }

    private void ChangeFullScreen()
    {
        _fullScreen = Screen.FullScreen;
        SDL_SetWindowFullscreen(_window, _fullScreen);

        // Or a late word of this change would pass for one by the desktop.
        SDL_SyncWindow(_window);
    }

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        Screen.SetSize(width, height);
        if (_caret is not null) FollowCaret();
    }

    private void FollowCaret()
    {
        bool wasTyping = _caret is not null;
        _caret = Input.TextCaret;
        if (_caret is not var (position, height))
        {
            SDL_StopTextInput(_window);
            return;
        }

        float density = SDL_GetWindowPixelDensity(_window);
        Vector2 top = Screen.UnitsToPixel(position + new Vector2(0, height)) / density;
        var area = new SDL_Rect { x = (int)top.X, y = (int)top.Y, w = 1, h = (int)(height * Screen.PixelsPerUnit / density) };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!wasTyping) SDL_StartTextInput(_window);
    }
}
