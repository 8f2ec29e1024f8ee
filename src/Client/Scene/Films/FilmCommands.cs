using System.Collections;

namespace Kel;

/// <summary>The robot as a newcomer who reads nothing.</summary>
internal static class FilmCommands
{
    private const float SecondsBetweenClicks = 0.6f;
    private const string NoStep = "none";

    private static string Step => TimeLineManager.Instance.CurItem?.q_MovieName ?? NoStep;

    /// <summary><c>follow pointers STEP [SECONDS]</c>: clicks only what the game points at, until that step of the film runs, or <c>none</c>.</summary>
    [RobotCommand("follow pointers")]
    public static IEnumerator FollowPointers(RobotCall call)
    {
        double end = Time.RealtimeSinceStart + call.Number(1, 60);
        for (double nextClick = 0; Step != call.Text(0);)
        {
            if (Time.RealtimeSinceStart > end) throw new RobotException($"the film is still at step {Step}");

            yield return null;
            if (Time.RealtimeSinceStart < nextClick || PointedAt() is not { } target) continue;

            Vector2 point = WidgetScreen.ToPointer(target.Position);
            yield return RobotCall.Stroke(point, point, 0);
            nextClick = Time.RealtimeSinceStart + SecondsBetweenClicks;
        }
    }

    /// <summary><c>wait film STEP [SECONDS]</c></summary>
    [RobotCommand("wait film")]
    public static IEnumerator WaitFilm(RobotCall call) =>
        RobotCall.Until(() => Step == call.Text(0) ? null : $"the film is at step {Step}", call.Number(1, 30));

    private static SceneObject? PointedAt()
    {
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_QuestTalk)?.Object.FindBelow("dialog") is { IsShown: true } talk) return talk;
        if (WindowNoviceGuide.Instance?.Object.GetBelow<GuideFace>() is { Object.IsShown: true } guide) return guide.Mark.IsShown ? guide.Mark : guide.Object;

        return WindowMain.Instance?.Object.GetBelow<FilmPointer>() is { Object.IsShown: true } pointer ? pointer.Object : null;
    }
}
