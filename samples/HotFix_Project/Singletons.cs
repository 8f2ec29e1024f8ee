using Kel.Data;

namespace HotFix_Project;

/// <summary>A singleton that hears a broadcast.</summary>
public sealed class Notices
{
    public void OnNotice(string text) => Log.Info($"Script: notice {text}");

    public void Clear() => Log.Info("Script: notices cleared");
}

/// <summary>A singleton with state that belongs to one login.</summary>
public sealed class Visits
{
    public static int Count { get; set; }

    public bool Init()
    {
        Count = 0;
        return true;
    }

    public void Clear()
    {
        Log.Info($"Script: {Count} visits cleared");
        Count = 0;
    }
}
