namespace Kel;

public delegate void BroadcastScriptSingletonDLG(string methodName, object? parameter);

/// <summary>
/// Knows every live singleton, so that a return to the login can clear them all, in the order in which they came.
/// </summary>
public static class SingletonManager
{
    /// <summary>Has the singletons of the script assembly run a named method.</summary>
    public static BroadcastScriptSingletonDLG? onBroadcastScriptSingleton;

    private static readonly OrderedDictionary<string, ISingleton> ALLSINGLETON = [];

    static SingletonManager() => FrameLoop.Resetting += () =>
    {
        ALLSINGLETON.Clear();
        onBroadcastScriptSingleton = null;
    };

    internal static IReadOnlyList<ISingleton> All => ALLSINGLETON.Values;

    /// <summary>Adds it; another object of its class is cleared and replaced.</summary>
    public static void Regist(ISingleton singleton)
    {
        string key = KeyOf(singleton);
        if (ALLSINGLETON.TryGetValue(key, out ISingleton? earlier) && earlier != singleton) earlier.Clear();
        ALLSINGLETON[key] = singleton;
    }

    /// <summary>Removes the entry of its class, whichever object that holds.</summary>
    public static void Remove(ISingleton singleton) => ALLSINGLETON.Remove(KeyOf(singleton));

    /// <summary>
    /// Clears all. One that fails is reported, and never keeps the last account's state alive in the others.
    /// </summary>
    public static void Clear()
    {
        foreach ((string key, ISingleton singleton) in ALLSINGLETON.ToArray())
        {
            if (singleton is EngineObject { IsDestroyed: true }) ALLSINGLETON.Remove(key);
            else ClearOrDrop(key, singleton);
        }
    }

    private static void ClearOrDrop(string key, ISingleton singleton)
    {
        try
        {
            singleton.Clear();
        }
        catch (Exception error)
        {
            // Half cleared, it would carry the last account's state into the next login.
            (singleton as IReplaceableSingleton)?.Drop();
            Faults.Report($"Clearing {key}", error);
        }
    }

    private static string KeyOf(ISingleton singleton) =>
        (singleton is ISingletonAdapter.Adaptor script ? script.Instance : singleton).GetType().FullName!;
}
