namespace Kel.Engine;

/// <summary>What the toolkit asks of the game. The one class with this interface is found by itself.</summary>
public interface IWidgetHost
{
    /// <summary>
    /// The text for <c>lang:ID</c> in a template; none for an unknown id. It may be asked before the game has started.
    /// </summary>
    string? FindText(string id);

    /// <summary>Gives a template's object whatever reports its clicks.</summary>
    /// <param name="mode">The value of its <c>click</c> attribute: "true", "object" or "press".</param>
    void AddClickSender(SceneObject target, string mode);

    /// <summary>Whether the window of that name is open; none when the game has no such window.</summary>
    bool? IsOpen(string window);

    /// <summary>Whether a field takes the keys by itself as it comes into view.</summary>
    bool MayTakeKeys(SceneObject field);

    /// <summary>Whether whoever writes in a field can go on there after a press on something else.</summary>
    bool LeavesCaret(SceneObject? pressed, SceneObject field);

    /// <summary>
    /// Whether a window that asks something or has come by itself lies in front of the field. Enter and Escape answer it once the
    /// player has paused.
    /// </summary>
    bool IsBehindWindow(SceneObject field);

    /// <summary>How a colour of a text's markup is written on paper, or else on a dark ground.</summary>
    Color ToneOf(Color color, bool isOnPaper);
}

public static class WidgetHost
{
    /// <summary>The game's host; none in a program that has no game.</summary>
    public static IWidgetHost? Current { get; } = Discovery.Instances<IWidgetHost>().FirstOrDefault();
}
