using System.Collections;

namespace Kel;

internal static class QuestCommands
{
    private const float UsualPatience = 300;

    private static QuestManager Store => QuestManager.Instance;

    /// <summary>
    /// <c>follow quests QUEST [SECONDS]</c>: clicks only what the game points at, until the player is on that quest.
    /// </summary>
    [RobotCommand("follow quests")]
    public static IEnumerator FollowQuests(RobotCall call) => new Newcomer().Follow(
        () => Store.CurQuest?.modelID == (int)call.Number(0) ? null : $"the player is on quest {Store.CurQuest?.modelID ?? 0}",
        call.Number(1, 60));

    /// <summary>
    /// <c>follow story past QUEST [SECONDS]</c>: plays as a <see cref="StoryPlayer"/> until that step of
    /// the main line is handed in.
    /// </summary>
    [RobotCommand("follow story past")]
    public static IEnumerator FollowStoryPast(RobotCall call)
    {
        int step = (int)call.Number(0);
        bool wasOnIt = false;
        return new StoryPlayer(call.Robot).Follow(
            () => IsPast() ? null : "the step is not handed in", call.Number(1, UsualPatience));

        // None follows the last step.
        bool IsPast() => Store.MaterTaskID > step || ((wasOnIt |= Store.MaterTaskID == step) && Store.MaterTaskID == 0);
    }

    /// <summary>
    /// <c>follow story to PATH [SECONDS]</c>: the same, until that is shown and nothing else asks for a click.
    /// </summary>
    [RobotCommand("follow story to")]
    public static IEnumerator FollowStoryTo(RobotCall call)
    {
        var player = new StoryPlayer(call.Robot);
        return player.Follow(
            () => player.IsAtLeisure && WidgetPaths.FindShown(call.Text(0)) is not null ? null : "the game has not led there",
            call.Number(1, UsualPatience));
    }

    /// <summary><c>note progress</c>: prints the game's time, and how far and how strong the role is.</summary>
    [RobotCommand("note progress")]
    public static void NoteProgress(RobotCall call) => Console.WriteLine(StoryPlayer.Progress);
}
