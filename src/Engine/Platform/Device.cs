using static SDL.SDL3;

namespace Kel.Engine;

public enum NetworkKind { None, Mobile, Local }

/// <summary>The machine that the game runs on.</summary>
public static class Device
{
    private const string IdKey = "Engine.DeviceId";

    private static string _clipboard = "";

    /// <summary>Raised for each address that <see cref="OpenAddress"/> accepts.</summary>
    public static event Action<Uri>? AddressOpened;

    /// <summary>The options that the program was started with.</summary>
    public static CommandLine Options { get; set; } = new([]);

    /// <summary>The writable folder of this user, or the one named by <c>--data</c>.</summary>
    public static string DataFolder { get; set; } = UserFolders.Data;

    /// <summary>A desk counts as on a local network, as its server may be on the same machine. Tests and the robot set others.</summary>
    public static NetworkKind Network { get; set; } = NetworkKind.Local;

    /// <summary>Random, and kept with the settings: it tells nothing of the machine.</summary>
    public static string Id => Settings.GetOrMake(IdKey, static () => Guid.NewGuid().ToString("N"));

    /// <summary>0 to 1, or -1 without a battery.</summary>
    public static unsafe float BatteryLevel
    {
        get
        {
            int percent = -1;
            if (HasDesktop) SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? -1 : percent / 100f;
        }
    }

    public static unsafe bool IsCharging => HasDesktop && SDL_GetPowerInfo(null, null) == SDL.SDL_PowerState.SDL_POWERSTATE_CHARGING;

    /// <summary>The system's clipboard; a run without a desktop keeps its own.</summary>
    public static string Clipboard
    {
        get => HasDesktop ? SDL_GetClipboardText() ?? "" : _clipboard;
        set
        {
            if (HasDesktop) SDL_SetClipboardText(value);
            else _clipboard = value;
        }
    }

    /// <summary>The code that the program ends with, once somebody has asked it to end.</summary>
    public static int? ExitCode { get; set; }

    internal static bool HasDesktop { get; set; }

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit(int exitCode = 0) => ExitCode ??= exitCode;

    /// <summary>The next <see cref="Id"/> is a new one.</summary>
    public static void ForgetId() => Settings.Delete(IdKey);

    /// <summary>Shows a page in the browser. Only http and https are opened: anything else could start a program.</summary>
    public static bool OpenAddress(string? address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https"))
        {
            Log.Fault("An address that is neither http nor https was not opened");
            return false;
        }

        AddressOpened?.Invoke(uri);
        return !HasDesktop || SDL_OpenURL(uri.AbsoluteUri);
    }
}
