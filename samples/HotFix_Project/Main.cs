using Kel.Data;

namespace HotFix_Project;

public static class Main
{
    /// <summary>The client calls this once, right after loading the assembly.</summary>
    public static void InitScriptRt()
    {
        ScriptSingletonManager.Add(new Notices());
        ScriptSingletonManager.Add(new Visits());
        Log.Info("Script: started");
    }
}
