using System.Collections;

namespace Kel;

/// <summary>The robot as a newcomer who reads nothing. It complains when two things ask for its attention at once.</summary>
internal static class FilmCommands
{
    private const float SecondsBetweenClicks = 0.6f;
    private const string NoStep = "none";
    private const int FramesToGiveWay = 2;

    private static readonly (UI_ID_ENUM Window, string Face)[] Claimants =
    [
        (UI_ID_ENUM.UI_QuestTalk, "dialog"), (UI_ID_ENUM.UINPCTalk, "Frame"), (UI_ID_ENUM.UI_FirstGame, "Frame"), (UI_ID_ENUM.UINewFunction, "FlyObj"),
        (UI_ID_ENUM.UINoviceGuide, "Speech"), (UI_ID_ENUM.UI_ChangeEquip, "goods"), (UI_ID_ENUM.UI_Exhibition, "Button_close"),
    ];

    private static int CurrentQuest => QuestManager.Instance.CurQuest?.modelID ?? 0;

    private static string Step => TimeLineManager.Instance.CurItem?.q_MovieName ?? NoStep;

    /// <summary><c>follow pointers STEP [SECONDS]</c>: clicks only what the game points at, until that step of the film runs, or <c>none</c>.</summary>
    [RobotCommand("follow pointers")]
    public static IEnumerator FollowPointers(RobotCall call) =>
        Follow(() => Step == call.Text(0) ? null : $"the film is still at step {Step}", call.Number(1, 60));

    /// <summary><c>follow quests QUEST [SECONDS]</c>: the same, until the player is on that quest.</summary>
    [RobotCommand("follow quests")]
    public static IEnumerator FollowQuests(RobotCall call) =>
        Follow(() => CurrentQuest == (int)call.Number(0) ? null : $"the player is on quest {CurrentQuest}", call.Number(1, 60));

    /// <summary><c>wait film STEP [SECONDS]</c></summary>
    [RobotCommand("wait film")]
    public static IEnumerator WaitFilm(RobotCall call) =>
        RobotCall.Until(() => Step == call.Text(0) ? null : $"the film is at step {Step}", call.Number(1, 30));

    private static IEnumerator Follow(Func<string?> missing, double seconds)
    {
        double end = Time.RealtimeSinceStart + seconds, nextClick = 0;
        for (int crowdedFrames = 0; missing() is { } reason;)
        {
            if (Time.RealtimeSinceStart > end) throw new RobotException(reason);

            yield return null;
            var shown = Array.FindAll(Claimants, static part => UIManager.Instance.GetActiveWindow(part.Window)?.Object.FindBelow(part.Face) is { IsShown: true });
            crowdedFrames = shown.Length > 1 ? crowdedFrames + 1 : 0;
            if (crowdedFrames > FramesToGiveWay) throw new RobotException($"{shown[0].Window} and {shown[1].Window} are shown at once");
            if (PointedAt() is not { } target)
            {
                nextClick = Time.RealtimeSinceStart + SecondsBetweenClicks;
            }
            else if (Time.RealtimeSinceStart >= nextClick)
            {
                Vector2 point = WidgetScreen.ToPointer(target.Position);
                yield return RobotCall.Stroke(point, point, 0);
                nextClick = Time.RealtimeSinceStart + SecondsBetweenClicks;
            }
        }
    }

    private static SceneObject? PointedAt()
    {
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_QuestTalk)?.Object.FindBelow("dialog") is { IsShown: true } talk) return talk;
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Exhibition)?.Object.Find("Button_close") is { IsShown: true } prize) return prize;
        if (WindowNoviceGuide.Instance?.Object.GetBelow<GuideFace>() is { Object.IsShown: true } guide) return guide.Mark.IsShown ? guide.Mark : guide.Object;

        return WindowMain.Instance?.Object.GetBelow<FilmPointer>() is { Object.IsShown: true } pointer ? pointer.Object : null;
    }
}
