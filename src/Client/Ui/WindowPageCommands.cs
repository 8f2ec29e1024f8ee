using System.Collections;

namespace Kel;

/// <summary>Looks at windows page by page, while nobody touches them.</summary>
internal static class WindowPageCommands
{
    private const float OpeningPatience = 10;
    private const float SettlingSeconds = 1.5f;
    private const float ClosingSeconds = 0.4f;
    private const int MostPages = 24;
    private const int WatchedFrames = 61;
    private const int MostLooks = 5;

    /// <summary><c>picture pages PREFIX WINDOW[:PAGE]…</c>: opens each of these windows, and saves a picture of each of its pages.</summary>
    [RobotCommand("picture pages")]
    public static IEnumerator PicturePages(RobotCall call)
    {
        for (int i = 1; i < call.Count; i++) yield return Visit(call, call.Text(i), Take);

        IEnumerator Take(string name)
        {
            call.Robot.AskForPicture($"{call.Text(0)}{name}.png");
            yield return null;
        }
    }

    /// <summary>
    /// <c>expect still WINDOW[:PAGE]…</c>: opens each of these windows, and lets each of its pages stand. Frames in which nothing changes
    /// must leave no garbage. What comes about once a second, such as the text of a countdown, is no fault.
    /// </summary>
    [RobotCommand("expect still")]
    public static IEnumerator ExpectStill(RobotCall call)
    {
        List<string> untidy = [];
        for (int i = 0; i < call.Count; i++) yield return Visit(call, call.Text(i), Watch);
        if (untidy.Count > 0) throw new RobotException($"these make garbage while they stand:\n  {string.Join("\n  ", untidy)}");

        IEnumerator Watch(string name)
        {
            // A number may still be counting up.
            for (int look = 1; ; look++)
            {
                using var watch = new GarbageWatch(WatchedFrames);
                while (!watch.IsDone) yield return null;

                if (watch.UsualBytes == 0) yield break;
                if (look < MostLooks) continue;

                untidy.Add($"{name}: {watch.UsualBytes} bytes in a frame{Wasteful()}");
                yield break;
            }
        }
    }

    /// <summary>The controls whose questions make garbage.</summary>
    private static string Wasteful()
    {
        List<string> names = [];
        foreach (FollowsQuestion control in WidgetScreen.Root.GetAllBelow<FollowsQuestion>())
        {
            control.AskNow();
            long before = GC.GetAllocatedBytesForCurrentThread();
            control.AskNow();
            if (GC.GetAllocatedBytesForCurrentThread() > before) names.Add($", {control.Object.Path}");
        }

        return string.Concat(names);
    }

    private static IEnumerator Visit(RobotCall call, string link, Func<string, IEnumerator> look)
    {
        yield return RoughHandlingCommands.CloseWindows(call);

        string[] parts = link.Split(':', 2);
        if (!Enum.TryParse(parts[0], out UI_ID_ENUM id)) throw new RobotException($"there is no window {link}");
        if (!UIManager.Instance.CommonGotoConfig((int)id, parts.ElementAtOrDefault(1) ?? "")) throw new RobotException($"{link} can't be opened");

        yield return RobotCall.Until(() => Shown(id) is null ? $"{link} does not open" : null, OpeningPatience);
        yield return RobotCall.Pause(SettlingSeconds);

        HashSet<string> seen = [];
        List<string> known = [];
        seen.UnionWith(Rummaging.ReachableIn(Shown(id)!.Object).FindAll(static control => control.Area.IsChosenTab())
            .Select(static control => control.Area.Object.Path));
        for (int page = 0; page < MostPages && Shown(id) is { } window; page++)
        {
            yield return look($"{parts[0]}-{page:00}");

            List<(HitArea Area, Vector2 Point)> tabs = Rummaging.ReachableIn(window.Object).FindAll(static control => control.Area.IsTab());
            foreach ((HitArea area, _) in tabs)
            {
                if (!known.Contains(area.Object.Path)) known.Add(area.Object.Path);
            }

            // The tabs of a page come before the next page.
            (HitArea Area, Vector2 Point) next = tabs.Where(tab => !seen.Contains(tab.Area.Object.Path))
                .OrderByDescending(tab => tab.Area.Object.Path.Count(static letter => letter == '/'))
                .ThenBy(tab => known.IndexOf(tab.Area.Object.Path)).FirstOrDefault();
            if (next.Area is null) break;

            seen.Add(next.Area.Object.Path);
            call.Robot.Remark = $"{link}, {next.Area.Object.Path}";
            yield return RobotCall.Stroke(next.Point, next.Point, 0);
            yield return RobotCall.Pause(SettlingSeconds);
        }

        call.Robot.Remark = null;
        yield return RobotCall.Pause(ClosingSeconds);
    }

    private static Window? Shown(UI_ID_ENUM id) => UIManager.Instance.GetActiveWindow(id) is { Object.ActiveSelf: true } window ? window : null;
}
