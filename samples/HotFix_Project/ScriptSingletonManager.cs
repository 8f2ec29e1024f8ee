using Kel;

namespace HotFix_Project;

/// <summary>Keeps the script's singletons, and passes the client's broadcasts on to them.</summary>
public static class ScriptSingletonManager
{
    private static readonly List<object> Singletons = [];

    /// <summary>The client then clears it, like its own, on each return to the login.</summary>
    public static void Add(object singleton)
    {
        Singletons.Add(singleton);
        ISingleton adapted = GameApp.AppDomain.Adapt<ISingleton>(singleton);
        if (adapted.Init()) SingletonManager.Regist(adapted);
    }

    public static void BroadcastSingleton(string methodName, object[]? arguments)
    {
        foreach (object singleton in Singletons)
            singleton.GetType().GetMethod(methodName)?.Invoke(singleton, arguments);
    }
}
