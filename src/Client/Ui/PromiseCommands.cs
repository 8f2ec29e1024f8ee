using System.Collections;

namespace Kel;

/// <summary>Whether growth brings what the windows have said.</summary>
internal static class PromiseCommands
{
    private const float AnswerSeconds = 1.5f;
    private const int MostClicks = 40;

    private static IEnumerable<(string Name, string Now, string Next)> Rows =>
        WidgetScreen.Root.GetAllBelow<UpgradeRow>().Where(static row => WidgetPaths.IsSeen(row.Object)).Select(static row => row.Promise);

    /// <summary>
    /// <c>keep promise BUTTON</c>: notes what the shown <see cref="UpgradeRow"/>s say comes next, clicks until they change, and expects it
    /// as what there is now.
    /// </summary>
    [RobotCommand("keep promise")]
    public static IEnumerator KeepPromise(RobotCall call)
    {
        (string Name, string Now, string Next)[] promised = [.. Rows.Where(static row => row.Next != "")];
        if (promised.Length == 0) throw new RobotException("no row says what comes next");

        // Where progress is made in steps, one click isn't enough.
        for (int clicks = 0; promised.All(IsStillSo); clicks++)
        {
            if (clicks == MostClicks) throw new RobotException($"after {MostClicks} clicks, nothing has grown");

            yield return WidgetCommands.Click(call);
            for (double end = Time.RealtimeSinceStart + AnswerSeconds; Time.RealtimeSinceStart < end && promised.All(IsStillSo);)
                yield return null;
        }

        yield return RobotCall.Until(() => promised.FirstOrDefault(static row => !IsKept(row)) is { Name: not null } broken
            ? $"{broken.Name} should be {broken.Next}, and the page says: {string.Join(", ", Rows.Select(static row => $"{row.Name} {row.Now}"))}"
            : null, AnswerSeconds);
    }

    private static bool IsStillSo((string Name, string Now, string Next) row) => Rows.Contains(row);

    private static bool IsKept((string Name, string Now, string Next) row) => Rows.Any(now => now.Name == row.Name && now.Now == row.Next);
}
