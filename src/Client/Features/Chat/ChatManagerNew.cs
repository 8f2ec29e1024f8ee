/*
 * Keeps the latest 50 system lines in memory: SetBroadcast drops the oldest before it adds to a
 * full list, so the 51st pushes out the first.
 */
namespace Kel;

/// <summary>The lines of the chat's channels.</summary>
public sealed partial class ChatManagerNew : Singleton<ChatManagerNew>
{
    private const int MostLines = 50;

    private readonly List<string> _systemLines = [];

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<string> SystemLines => _systemLines;

    public void SetBroadcast(string text)
    {
        if (_systemLines.Count == MostLines) _systemLines.RemoveAt(0);
        _systemLines.Add(text);
    }
}
