namespace Kel;

/// <summary>
/// The names by which the client finds its way into the script assembly, and what it registers for it.
/// </summary>
public static class ScriptRtInit
{
    public const string AssemblyFile = "HotFix_Project.dll";
    public const string Namespace = "HotFix_Project.";
    public const string MainClass = Namespace + "Main";
    public const string EntryMethod = "InitScriptRt";
    public const string SingletonManagerClass = Namespace + "ScriptSingletonManager";
    public const string BroadcastMethod = "BroadcastSingleton";

    /// <summary>
    /// Scripts run on the client's own runtime: routines, components, vectors and callbacks need no go-between.
    /// </summary>
    public static void InitializeScriptRt() => GameApp.AppDomain.RegisterAdaptor(new ISingletonAdapter());
}
