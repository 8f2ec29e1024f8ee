using System.Collections;

namespace Kel;

/// <summary>What must hold however the windows have been handled.</summary>
internal static class RoughHandlingCommands
{
    private const float ClosingPatience = 120;
    private const float BetweenTries = 0.4f;

    /// <summary>
    /// Under a driven clock an answer comes within the frame. Some waits also last through a short animation.
    /// </summary>
    private const float LongestWait = 2;

    /// <summary>
    /// <c>close windows</c>: gets back to the main screen, by Escape or, where that does nothing, by the
    /// window's own buttons.
    /// </summary>
    [RobotCommand("close windows")]
    public static IEnumerator CloseWindows(RobotCall call)
    {
        var dice = new Random(1);
        double end = Time.RealtimeSinceStart + ClosingPatience;
        Window? resisting = null;
        while (Obstacle() is { } complaint)
        {
            if (Time.RealtimeSinceStart > end) throw new RobotException($"after {ClosingPatience} s, {complaint}");

            if (UIManager.Instance.FrontWindow() is { uiData.Layer: > UILayer.Bottom } front)
            {
                if (front == resisting) yield return Rummaging.ClickAnyIn(front.Object, dice);
                else yield return RobotCall.Strike(Key.Escape);
                resisting = front == resisting ? null : front;
            }
            else if (IsMenuOpen)
            {
                yield return RobotCall.Strike(Key.Escape);
            }

            yield return RobotCall.Pause(BetweenTries);
        }
    }

    /// <summary>
    /// <c>watch waiting</c>: from now on it is a fault when the wait window stays although the server can answer.
    /// </summary>
    [RobotCommand("watch waiting")]
    public static void WatchWaiting(RobotCall call)
    {
        double freeAt = Time.RealtimeSinceStart;
        FrameLoop.Add(FramePhase.End, () =>
        {
            if (WindowWaitServer.Instance is not { Object.ActiveSelf: true } || !NetManager.IsConnect)
                freeAt = Time.RealtimeSinceStart;
            else if (Time.RealtimeSinceStart - freeAt > LongestWait) Log.Fault("The wait window stays.");
        });
    }

    private static bool IsMenuOpen => WindowMain.Instance?.IsSubPanelActive(MainSubPanel.UIFountionBtnList) == true;

    private static string? Obstacle() => UIManager.Instance switch
    {
        _ when SceneManager.Instance.IsLoadingScene => "a map is loading",
        _ when !NetManager.IsConnect => "there is no connection",
        { IsLoadingWindows: true } => "a window is loading",
        var windows => windows.FrontWindow() switch
        {
            WindowMain when IsMenuOpen => "the menu is open",
            WindowMain => null,
            null => "the main screen is hidden",
            var front => $"{front.GetType().Name} is open",
        },
    };
}
