using System.Collections;

namespace Kel.Engine;

/// <summary>
/// The robot's rough handling: it tries whatever takes the pointer, in an order that its seed decides.
/// </summary>
public static class Rummaging
{
    private const float StuckAfter = 12;
    private const int Remembered = 6;
    private const int ManyCells = 30;
    private const int StepsToAKey = 6;

    private static readonly Vector2 Corner = new(8, 8);
    private static readonly string[] Scribbles = ["0", "1", "7", "99999999999", "-3", " ", "灯", "[ff0000]{0}%s<1>", "'\"%_\\"];
    private static readonly HashSet<string> Spared = [];
    private static readonly Dictionary<string, int> Tried = [];
    private static readonly List<Key> Keys = [];

    static Rummaging() => FrameLoop.Resetting += () =>
    {
        Spared.Clear();
        Tried.Clear();
        Keys.Clear();
    };

    /// <summary>
    /// <c>spare NAME…</c>: rummaging keeps away from objects of these names, and from all below them. A
    /// name may have its parent's before it.
    /// </summary>
    [RobotCommand("spare")]
    public static void Spare(RobotCall call) => Spared.UnionWith(Enumerable.Range(0, call.Count).Select(call.Text));

    /// <summary>
    /// <c>rummage keys NAME…</c>: from now on it strikes these too. Escape only while it would click a control.
    /// </summary>
    [RobotCommand("rummage keys")]
    public static void UseKeys(RobotCall call) =>
        Keys.AddRange(Enumerable.Range(0, call.Count).Select(index => Enum.Parse<Key>(call.Text(index))));

    /// <summary>
    /// <c>rummage STEPS SEED [OPENER]</c>. With the path of a button it keeps to what that opens: the window that the
    /// button is in is left alone, and the button is clicked whenever there is nothing else.
    /// </summary>
    [RobotCommand("rummage")]
    public static IEnumerator Rummage(RobotCall call)
    {
        var dice = new Random((int)call.Number(1));
        SceneObject? opener = call.Count > 2
            ? WidgetPaths.FindShown(call.Text(2)) ?? throw new RobotException(WidgetPaths.WhyNotShown(call.Text(2)))
            : null;
        SceneObject? home = opener;
        while (home is { Parent.Parent: { } above } && above != WidgetScreen.Root) home = home.Parent;

        Queue<string> trail = [];
        for (int step = 0; step < call.Number(0); step++)
        {
            List<(HitArea Area, Vector2 Point)> reachable = [];
            yield return RobotCall.Until(
                () => (reachable = Reachable(home, opener)).Count > 0 ? null : "nothing takes the pointer", StuckAfter);

            if (Keys.Count > 0 && dice.Next(StepsToAKey) == 0)
            {
                Key key = Keys[dice.Next(Keys.Count)];
                if (key == Key.Escape && !reachable.Exists(control => control.Area.Key.Contains(key))) continue;

                Note($"key {key}");
                yield return RobotCall.Strike(key, KeyModifiers.None, dice.Next(3) * 0.2f);
                continue;
            }

            // What has been tried least comes first, so that it gets to every page.
            (HitArea area, Vector2 point) =
                reachable.MinBy(control => Tried.GetValueOrDefault(KindOf(control.Area)) + dice.NextDouble() * 2);
            Tried[KindOf(area)] = Tried.GetValueOrDefault(KindOf(area)) + 1;
            Note(area.Object.Path);
            yield return Handle(area, point, dice);
            yield return RobotCall.Pause(dice.Next(4) == 0 ? 0.4f : 0.05f);

            void Note(string deed)
            {
                trail.Enqueue(deed);
                if (trail.Count > Remembered) trail.Dequeue();
                call.Robot.Remark = $"step {step}, after\n  {string.Join("\n  ", trail)}";
            }
        }

        call.Robot.Remark = null;
    }

    /// <summary>Clicks one of the controls below that object that can be reached, if there is any.</summary>
    public static IEnumerator ClickAnyIn(SceneObject scope, Random dice)
    {
        List<(HitArea Area, Vector2 Point)> own = ReachableIn(scope);
        if (own.Count == 0) yield break;

        Vector2 point = own[dice.Next(own.Count)].Point;
        yield return RobotCall.Stroke(point, point, 0);
    }

    /// <summary>The controls below that object that take the pointer, and where.</summary>
    public static List<(HitArea Area, Vector2 Point)> ReachableIn(SceneObject scope) =>
        Reachable(null, null).FindAll(control => control.Area.Object.IsWithin(scope));

    /// <summary>Fifty cells that differ only in their number count as one control.</summary>
    private static string KindOf(HitArea area) =>
        area.Object.Parent is { ChildCount: > ManyCells } list ? list.Path : area.Object.Path;

    private static IEnumerator Handle(HitArea area, Vector2 point, Random dice)
    {
        bool isField = area.Get<TextInput>() is not null;
        int manner = dice.Next(12);
        Vector2 pull = manner == 0 ? new Vector2(dice.Next(-150, 150), dice.Next(-150, 150)) : default;
        yield return RobotCall.Stroke(point, point + pull, manner switch { 0 => 0.2f, 1 => 1.3f, _ => 0 });

        if (manner > 1) yield return WidgetCommands.ClickAgain(manner == 2 ? 0 : WidgetCommands.DoubleClickPause);
        if (isField) Input.Post(InputEvent.Typed(Scribbles[dice.Next(Scribbles.Length)]));
    }

    private static List<(HitArea Area, Vector2 Point)> Reachable(SceneObject? home, SceneObject? opener)
    {
        List<(HitArea, Vector2)> found = [];
        Search(WidgetScreen.Root);
        if (found.Count == 0 && opener.Exists() && WidgetPaths.IsSeen(opener)) Try(opener);
        return found;

        void Search(SceneObject target)
        {
            if (!target.IsShown
                || target == home
                || Spared.Contains(target.Name)
                || Spared.Contains($"{target.Parent?.Name}/{target.Name}"))
            {
                return;
            }

            Try(target);
            for (int i = 0; i < target.ChildCount; i++) Search(target.Children[i]);
        }

        void Try(SceneObject target)
        {
            // A backdrop that closes its window doesn't light up.
            if (target.Get<HitArea>() is not { Enabled: true } area || !(area.Reacts || area.IsListenedTo)) return;
            if (WidgetCommands.MiddleOf(target) is not { } point) return;

            // The middle of a backdrop is covered by its window.
            if (WidgetScreen.HitTest(point) == area) found.Add((area, point));
            else if (WidgetScreen.HitTest(Corner) == area) found.Add((area, Corner));
        }
    }
}
