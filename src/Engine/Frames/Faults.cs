namespace Kel.Engine;

/// <summary>Exceptions that the engine caught so that the frame could go on.</summary>
public static class Faults
{
    private const double QuietSeconds = 10;

    private static readonly Dictionary<string, double> LastLogged = [];

    /// <summary>Raised for each, so that a robot's run or a test can fail on it.</summary>
    public static event Action<string, Exception>? Caught;

    /// <summary>Logs it; a fault that returns with every frame is written only now and then.</summary>
    public static void Report(string place, Exception error)
    {
        Caught?.Invoke(place, error);

        string key = place + error.Message;
        if (LastLogged.TryGetValue(key, out double last) && Time.RealtimeSinceStart - last < QuietSeconds) return;

        LastLogged[key] = Time.RealtimeSinceStart;
        Log.Fault(place, error);
    }

    /// <summary>Runs somebody else's callback, which must not take its caller down.</summary>
    public static void Guard(string place, Action callback)
    {
        try
        {
            callback();
        }
        catch (Exception error)
        {
            Report(place, error);
        }
    }

    internal static void Clear() => LastLogged.Clear();
}
