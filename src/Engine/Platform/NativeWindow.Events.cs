/*
 * Turns each SDL event that Pump takes from the queue into an input event or a change of engine
 * state. Handle chooses by event type; pointer positions pass through ToUnits before they are
 * posted to Input. Full screen is kept twice, in _fullScreen and Screen.FullScreen: Pump applies a
 * difference between them before it polls, so a request made while handling events waits for the
 * next Pump.
 */
using SDL;
using static SDL.SDL3;

namespace Kel.Engine;

public sealed unsafe partial class NativeWindow
{
    private void Handle(in SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Device.Quit();
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                Stage.NotifyLowMemory();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                // The size is asked of the window again, not taken from the event; this also moves
                // the text input area when a caret is shown.
                ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                SetMinimized(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                SetMinimized(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                FollowFullScreen(next.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.Post(new InputEvent(InputKind.FocusLost));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Post(InputEvent.Move(ToUnits(next.motion.x, next.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                HandleButton(next.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Post(InputEvent.Scroll(next.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                HandleKeyDown(next.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Post(InputEvent.KeyUp((Key)next.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Post(InputEvent.Typed(next.text.GetText() ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                string composed = next.edit.GetText() ?? "";
                // A negative start puts the cursor at the end, and one past the text is cut to its
                // length: for "abc", both -1 and 7 give 3.
                Input.Post(
                    InputEvent.Composing(composed, next.edit.start < 0 ? composed.Length : Math.Min(next.edit.start, composed.Length)));
                break;
        }
    }

    private void HandleButton(in SDL_MouseButtonEvent click)
    {
        PointerButton? known = click.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            _ => null,
        };
        // Buttons other than these three are dropped.
        if (known is not { } button) return;

        Vector2 position = ToUnits(click.x, click.y);
        Input.Post(click.down ? InputEvent.Press(position, button) : InputEvent.Release(position, button));
    }

    private static void HandleKeyDown(in SDL_KeyboardEvent stroke)
    {
        var key = (Key)stroke.scancode;
        // Without the repeat check, holding F11 would flip the mode again and again. The key is
        // still posted below.
        if (key == Key.F11 && !stroke.repeat) Screen.FullScreen = !Screen.FullScreen;

        // Command on macOS is reported as Control, so shortcuts need only one check.
        SDL_Keymod shortcut = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        KeyModifiers modifiers = ((stroke.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : default)
            | ((stroke.mod & shortcut) != 0 ? KeyModifiers.Control : default)
            | ((stroke.mod & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : default);
        Input.Post(InputEvent.KeyDown(key, modifiers) with { Letter = LetterOf(stroke), IsRepeat = stroke.repeat });
    }

    /// <summary>
    /// The letter follows the keyboard layout, while the key itself follows the physical position:
    /// 'c' gives Key.A + 2. Anything outside a to z falls back to the scancode.
    /// </summary>
    private static Key LetterOf(in SDL_KeyboardEvent stroke) => (uint)stroke.key is >= 'a' and <= 'z' and var letter
        ? Key.A + (int)(letter - 'a')
        : (Key)stroke.scancode;

    /// <summary>The desktop has its own ways to fill the screen with a window. What we have asked for ourselves is known.</summary>
    private void FollowFullScreen(bool isFull)
    {
        // ChangeFullScreen sets _fullScreen first, so the event that answers our own change ends
        // here.
        if (_fullScreen == isFull) return;

        _fullScreen = isFull;
        // With both values equal, the next Pump has nothing to apply.
        Screen.FullScreen = isFull;
    }

    private static void SetMinimized(bool minimized)
    {
        // Maximizing a window that wasn't minimized must not send a pause notice.
        if (Screen.IsMinimized == minimized) return;

        Screen.IsMinimized = minimized;
        Stage.NotifyPause(minimized);
    }

    /// <summary>
    /// Events count in window coordinates, Screen in pixels: at density 2, (100, 50) is pixel (200,
    /// 100), which in a 2560x1440 window is unit (100, 670), as y turns upward.
    /// </summary>
    private Vector2 ToUnits(float x, float y) =>
        Screen.PixelToUnits(new Vector2(x, y) * SDL_GetWindowPixelDensity(_window));
}
