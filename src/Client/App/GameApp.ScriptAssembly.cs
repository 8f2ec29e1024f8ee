/*
 * Lets the game run code from a separately loaded script assembly and passes singleton broadcasts
 * on to it. The resource check hands the bytes to StartScripts, which loads them, registers the
 * adaptor and then runs the entry. RegistBroadcastSingleton is called earlier, during startup, so
 * a broadcast can arrive before there are scripts; it then ends as a warning in the log.
 */
using System.Reflection;
using System.Security.Cryptography;

namespace Kel;

public sealed partial class GameApp
{
    /// <summary>Holds the script assembly, if there is one.</summary>
    public static ScriptDomain AppDomain { get; } = new();

    /// <summary>
    /// Loads a signed script assembly and runs its entry. False when it is unusable; the game then goes on without.
    /// </summary>
    public static bool StartScripts(byte[] signed)
    {
        try
        {
            AppDomain.LoadAssembly(signed);
        }
        catch (Exception error) when (error is CryptographicException or BadImageFormatException or FileLoadException)
        {
            Log.Fault($"{ScriptRtInit.AssemblyFile} can't be loaded: {error.Message}");
            return false;
        }

        // Comes before the entry, so that script code finds the adaptor registered from its first
        // call.
        ScriptRtInit.InitializeScriptRt();
        Faults.Guard("The entry of the script assembly", static () => AppDomain.Invoke(ScriptRtInit.MainClass, ScriptRtInit.EntryMethod));
        return true;
    }

    private static void RegistBroadcastSingleton() => SingletonManager.onBroadcastScriptSingleton = BroadcastToScripts;

    private static void BroadcastToScripts(string methodName, object? parameter)
    {
        try
        {
            Type scripts = AppDomain.FindType(ScriptRtInit.SingletonManagerClass)
                ?? throw new TypeLoadException($"{ScriptRtInit.SingletonManagerClass} is not loaded.");
            MethodInfo? broadcast = AppDomain.FindMethod(scripts, ScriptRtInit.BroadcastMethod, 2);
            // A null parameter is passed on as null, not as an array that holds null; a value such
            // as 5 arrives as a one-element array.
            AppDomain.Invoke(broadcast, null, methodName, parameter is null ? null : new[] { parameter });
        }
        catch (Exception error)
        {
            Log.Warning($"The broadcast {methodName} has not reached the scripts: {error}");
        }
    }
}
