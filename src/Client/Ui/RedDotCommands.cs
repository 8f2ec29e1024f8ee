using System.Collections;

namespace Kel;

/// <summary>Whether red dots lead to something that can be done.</summary>
internal static class RedDotCommands
{
    private const float AnswerSeconds = 1;
    private const int MostClicks = 6;

    private static readonly string[] DotNames = ["redPoint", "RedPoint", "Dot"];

    /// <summary>
    /// <c>follow dots NAME</c>: clicks the button of that name of the main screen, and then follows the dot
    /// of each button that it shows, from dot to dot, until one stands on a button that can be used. All
    /// trails that end before that end the run.
    /// </summary>
    [RobotCommand("follow dots")]
    public static IEnumerator FollowDots(RobotCall call)
    {
        List<string> lost = [];
        string opener = call.Text(0);
        HashSet<string> begun = [opener];
        while (true)
        {
            yield return RoughHandlingCommands.CloseWindows(call);

            for (int press = 0; press < 2 && Next(begun) is null; press++)
            {
                // The first press may have folded what was open.
                yield return Press(opener);
            }

            if (Next(begun) is not { } start) break;

            string first = start.Area.Object.Name;
            begun.Add(first);
            List<string> trail = [first];
            call.Robot.Remark = $"following the dot of {first}";
            yield return RobotCall.Stroke(start.Point, start.Point, 0);
            yield return Follow(trail);

            Console.WriteLine(string.Join(" > ", trail));
            if (trail[^1].EndsWith('!')) lost.Add(string.Join(" > ", trail));
        }

        call.Robot.Remark = null;
        if (lost.Count > 0)
            throw new RobotException($"these dots lead to no button that works:\n  {string.Join("\n  ", lost)}");
    }

    private static IEnumerator Press(string opener)
    {
        (HitArea Area, Vector2 Point) button = Rummaging.ReachableIn(WindowMain.Instance!.Object)
            .Find(control => control.Area.Object.Name == opener);
        if (button.Area is null) throw new RobotException($"the main screen shows no {opener}");

        yield return RobotCall.Stroke(button.Point, button.Point, 0);
        yield return RobotCall.Pause(AnswerSeconds);
    }

    /// <summary>
    /// Goes on to what the last click has lit, then to a green button of that page, and then to the next page with a
    /// dot. The trail's last word ends with "!" if it leads nowhere.
    /// </summary>
    private static IEnumerator Follow(List<string> trail)
    {
        HashSet<SceneObject> known = [];
        HashSet<SceneObject> clicked = [];
        HashSet<HitArea> before = [];
        for (int click = 0; click < MostClicks; click++)
        {
            yield return RobotCall.Pause(AnswerSeconds);

            if (UIManager.Instance.FrontWindow() is not { } window || window is WindowMain)
            {
                trail.Add("no window!");
                yield break;
            }

            List<(HitArea Area, Vector2 Point)> lit = LitIn(window.Object);
            List<(HitArea Area, Vector2 Point)> reachable = Rummaging.ReachableIn(window.Object);
            List<(HitArea Area, Vector2 Point)> actions = reachable.FindAll(
                static control => IsAction(control.Area) && control.Area.Get<Widget>() is not { LooksGrey: true });
            (HitArea Area, Vector2 Point)[] ways =
            [
                .. lit.Where(control => actions.Contains(control)),
                .. lit.Where(control => !known.Contains(control.Area.Object)),
                .. click > 0 || !HasPages(window) ? actions.Where(static control => FaceOf(control.Area) == "btn_jade") : [],
                .. lit.Where(control => !clicked.Contains(control.Area.Object)),
            ];
            if (ways.Length == 0)
            {
                // The click has done it when no dot is left. What has opened to choose from does it at the next one.
                if (click > 0 && (lit.Count == 0 || reachable.Exists(control => !before.Contains(control.Area))))
                    yield break;

                trail.Add($"no way on in {window.GetType().Name}!");
                yield break;
            }

            (HitArea area, Vector2 point) = ways[0];
            trail.Add(area.Object.Name);
            if (IsAction(area)) yield break;

            clicked.Add(area.Object);
            before = [.. reachable.Select(static control => control.Area)];
            known.UnionWith(lit.Select(static control => control.Area.Object));
            yield return RobotCall.Stroke(point, point, 0);
        }

        trail.Add("and so on!");
    }

    private static (HitArea Area, Vector2 Point)? Next(HashSet<string> begun)
    {
        List<(HitArea Area, Vector2 Point)> lit = LitIn(WindowMain.Instance!.Object);
        int next = lit.FindIndex(control => !begun.Contains(control.Area.Object.Name));
        return next < 0 ? null : lit[next];
    }

    private static List<(HitArea Area, Vector2 Point)> LitIn(SceneObject scope) => Rummaging.ReachableIn(scope).FindAll(
        static control => DotNames.Any(name => control.Area.Object.Find(name) is { IsShown: true }));

    /// <summary>With several pages it is not plain which of them is meant.</summary>
    private static bool HasPages(Window window) =>
        Rummaging.ReachableIn(window.Object).Exists(static control => FaceOf(control.Area).StartsWith("tab_", StringComparison.Ordinal));

    private static bool IsAction(HitArea area) => FaceOf(area).StartsWith("btn_", StringComparison.Ordinal);

    /// <summary>Some buttons have their sprite on themselves, some as their first child.</summary>
    private static string FaceOf(HitArea area) =>
        area.Object.GetBelow<Sprite>()?.SpriteName is { } name
            ? name.Replace("cmn_bth_01", "btn_jade", StringComparison.Ordinal)
            : "";
}
