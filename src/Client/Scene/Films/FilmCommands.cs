using System.Collections;

namespace Kel;

internal static class FilmCommands
{
    private const string NoStep = "none";

    private static string Step => TimeLineManager.Instance.CurItem?.q_MovieName ?? NoStep;

    /// <summary>
    /// <c>follow pointers STEP [SECONDS]</c>: clicks only what the game points at, until that step of the
    /// film runs, or <c>none</c>.
    /// </summary>
    [RobotCommand("follow pointers")]
    public static IEnumerator FollowPointers(RobotCall call) =>
        new Newcomer().Follow(
            () => Step == call.Text(0) ? null : $"the film is still at step {Step}", call.Number(1, 60));

    /// <summary><c>wait film STEP [SECONDS]</c></summary>
    [RobotCommand("wait film")]
    public static IEnumerator WaitFilm(RobotCall call) =>
        RobotCall.Until(() => Step == call.Text(0) ? null : $"the film is at step {Step}", call.Number(1, 30));
}
