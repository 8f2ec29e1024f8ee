/*
 * Turns the robot's script commands into pointer strokes and into checks on the widget tree. The
 * clicking, holding and dragging commands go through Stroke, which waits for a grey target and has
 * Aim turn the path into a point that the hit test confirms. ClickAgain instead reuses the
 * position and the pressed object that Touch keeps from the last press, so another click has to
 * come before it. The expect and wait commands share condition methods that return null when the
 * condition holds and a complaint otherwise; the two kinds differ only in the patience they give
 * to RobotCall.Until.
 */
using System.Collections;

namespace Kel.Engine;

/// <summary>
/// The robot's commands for widgets. They act through the pointer and the real hit test, as a player does.
/// </summary>
public static class WidgetCommands
{
    /// <summary>Long enough for most answers of the server.</summary>
    internal const float DoubleClickPause = 0.12f;

    /// <summary>
    /// Applies when a drag command leaves out its fourth argument.
    /// </summary>
    private const float DragSeconds = 0.3f;
    private const float UsualPatience = 10;

    /// <summary>In seconds.</summary>
    private const float GreyPatience = 1;

    /// <summary><c>click PATH</c></summary>
    [RobotCommand("click")]
    public static IEnumerator Click(RobotCall call) => Stroke(call.Text(0), default, 0);

    /// <summary>
    /// <c>click again</c>: makes the last click a double one. It fails where the second reaches another control than the first.
    /// </summary>
    [RobotCommand("click again")]
    public static IEnumerator ClickAgain(RobotCall _) => ClickAgain(DoubleClickPause);

    /// <summary><c>click fast PATH</c>: five times within a second. It fails where one of them doesn't count.</summary>
    [RobotCommand("click fast")]
    public static IEnumerator ClickFast(RobotCall call)
    {
        // This click sets the Touch state that the repeats build on. With the four below it makes
        // five, and their pauses add up to 4 × 0.12 = 0.48 seconds.
        yield return Click(call);
        for (int i = 0; i < 4; i++)
        {
            yield return ClickAgain(DoubleClickPause);
            // ClickAgain lets an ignored press pass without an error, so it has to be asked for
            // after each repeat.
            if (Touch.IsIgnored) throw new RobotException($"'{call.Text(0)}' takes no clicks so fast");
        }
    }

    /// <summary><c>click grey PATH</c>: a button that looks disabled may still answer.</summary>
    [RobotCommand("click grey")]
    public static IEnumerator ClickGrey(RobotCall call) => Stroke(call.Text(0), default, 0, mayBeGrey: true);

    /// <summary><c>hold PATH SECONDS</c></summary>
    [RobotCommand("hold")]
    public static IEnumerator Hold(RobotCall call) => Stroke(call.Text(0), default, call.Number(1));

    /// <summary><c>drag PATH DX DY [SECONDS]</c>, y down.</summary>
    [RobotCommand("drag")]
    public static IEnumerator Drag(RobotCall call) =>
        Stroke(call.Text(0), new Vector2(call.Number(1), -call.Number(2)), call.Number(3, DragSeconds));

    /// <summary><c>hover PATH</c></summary>
    [RobotCommand("hover")]
    public static IEnumerator Hover(RobotCall call)
    {
        // A grey target is accepted at once, but it must still be in view and uncovered, or Aim
        // throws.
        Input.Post(InputEvent.Move(Aim(call.Text(0), mayBeGrey: true)));
        yield return null;
    }

    [RobotCommand("expect open")]
    public static IEnumerator ExpectOpen(RobotCall call) => RobotCall.Until(() => Openness(call, true), 0);

    [RobotCommand("wait open")]
    public static IEnumerator WaitOpen(RobotCall call) =>
        RobotCall.Until(() => Openness(call, true), call.Number(1, UsualPatience));

    [RobotCommand("expect closed")]
    public static IEnumerator ExpectClosed(RobotCall call) => RobotCall.Until(() => Openness(call, false), 0);

    [RobotCommand("wait closed")]
    public static IEnumerator WaitClosed(RobotCall call) =>
        RobotCall.Until(() => Openness(call, false), call.Number(1, UsualPatience));

    [RobotCommand("expect shown")]
    public static IEnumerator ExpectShown(RobotCall call) => RobotCall.Until(() => Shown(call), 0);

    [RobotCommand("wait shown")]
    public static IEnumerator WaitShown(RobotCall call) =>
        RobotCall.Until(() => Shown(call), call.Number(1, UsualPatience));

    /// <summary>
    /// One shown match is enough to fail, even if other objects of the same path are hidden.
    /// </summary>
    [RobotCommand("expect hidden")]
    public static IEnumerator ExpectHidden(RobotCall call) => RobotCall.Until(() => Hidden(call), 0);

    [RobotCommand("wait hidden")]
    public static IEnumerator WaitHidden(RobotCall call) =>
        RobotCall.Until(() => Hidden(call), call.Number(1, UsualPatience));

    [RobotCommand("expect text")]
    public static IEnumerator ExpectText(RobotCall call) => RobotCall.Until(() => Text(call), 0);

    /// <summary>
    /// Argument 1 is the wanted text, so the patience is argument 2, unlike in the open and shown
    /// waits. Sprite and count follow the same order.
    /// </summary>
    [RobotCommand("wait text")]
    public static IEnumerator WaitText(RobotCall call) =>
        RobotCall.Until(() => Text(call), call.Number(2, UsualPatience));

    [RobotCommand("expect sprite")]
    public static IEnumerator ExpectSprite(RobotCall call) => RobotCall.Until(() => SpriteName(call), 0);

    [RobotCommand("wait sprite")]
    public static IEnumerator WaitSprite(RobotCall call) =>
        RobotCall.Until(() => SpriteName(call), call.Number(2, UsualPatience));

    [RobotCommand("expect count")]
    public static IEnumerator ExpectCount(RobotCall call) => RobotCall.Until(() => Count(call), 0);

    [RobotCommand("wait count")]
    public static IEnumerator WaitCount(RobotCall call) =>
        RobotCall.Until(() => Count(call), call.Number(2, UsualPatience));

    /// <summary>Of the part that is in view, in the pointer's units.</summary>
    internal static Vector2? MiddleOf(SceneObject target)
    {
        // The hit area decides where there is one, since it may differ from what is drawn; the
        // world matrix brings the bounds into the space in which they are clipped below.
        Bounds2 whole = (target.Get<HitArea>()?.Bounds ?? WidgetBounds.Of(target)).Transformed(target.WorldMatrix);
        Bounds2 visible = Area.VisiblePart(target, whole).Intersect(Bounds2.Around(default, Screen.Size));
        // Clipping comes before taking the centre: of a target from 0 to 100 that is cut off at
        // 40, the point is 20, not the hidden 50. Null means that nothing of it is in view.
        return visible.IsEmpty ? null : WidgetScreen.ToPointer(new Vector3(visible.Centre, 0));
    }

    internal static IEnumerator ClickAgain(float pause)
    {
        Vector2 point = Touch.Position;
        // Has to be read before the press below, which sets Touch.Pressed anew.
        SceneObject? first = Touch.Pressed;
        if (pause > 0) yield return RobotCall.Pause(pause);

        yield return RobotCall.Press(point);

        SceneObject? second = Touch.Pressed;
        // An ignored press reached no control that could be compared, so it is left to the caller
        // to look at Touch.IsIgnored.
        if (!Touch.IsIgnored && second != first)
            throw new RobotException($"the second click on {first?.Path} reached {second?.Path ?? "the ground"}");

        Input.Post(InputEvent.Release(point));
        yield return null;
    }

    /// <summary>
    /// Does a click, a hold or a drag: without distance and seconds it is a click, with seconds
    /// alone a hold.
    /// </summary>
    private static IEnumerator Stroke(string path, Vector2 distance, float seconds, bool mayBeGrey = false)
    {
        // A script means each of its clicks, and may be quicker than a button that has just become usable.
        double patienceEnds = Time.RealtimeSinceStart + GreyPatience;
        // Waits only while the target is shown and grey. A path that finds nothing ends the loop
        // at once, and one that stays grey ends it after a second; in both cases Aim then throws
        // with the reason.
        while (!mayBeGrey
            && WidgetPaths.FindShown(path) is { } target
            && LooksGrey(target)
            && Time.RealtimeSinceStart < patienceEnds)
        {
            yield return null;
        }

        // Aim is passed as a function, so the target is looked up when the stroke asks for its
        // point and not before the wait above.
        yield return RobotCall.Stroke(() => Aim(path, mayBeGrey), distance, seconds);
    }

    /// <summary>
    /// Looks at the object's own widget only: a caption on a grey button isn't grey itself, and
    /// neither is an object without a widget.
    /// </summary>
    private static bool LooksGrey(SceneObject target) => target.Get<Widget>() is { LooksGrey: true };

    /// <summary>
    /// Finds the point to press for a path, or throws with the first reason against it: not shown,
    /// grey, out of view, nothing hit, or something else hit.
    /// </summary>
    private static Vector2 Aim(string path, bool mayBeGrey)
    {
        SceneObject target = WidgetPaths.FindShown(path) ?? throw new RobotException(WidgetPaths.WhyNotShown(path));
        if (!mayBeGrey && LooksGrey(target)) throw new RobotException($"'{path}' is grey");

        Vector2 point = MiddleOf(target) ?? throw new RobotException($"'{path}' is out of view");
        HitArea hit = WidgetScreen.HitTest(point) ?? throw new RobotException($"nothing takes the pointer at '{path}'");

        // A caption or an icon stands for the button that it lies on.
        bool liesOnButton = target.Get<HitArea>() is null && hit.Reacts && target.IsWithin(hit.Object);
        // A hit on something inside the target counts too, so a path may name a panel whose button
        // lies in its middle. A target with a hit area of its own isn't excused by a button around
        // it.
        if (liesOnButton || hit.Object.IsWithin(target)) return point;
        throw new RobotException($"'{path}' is covered, or takes no clicks: the pointer hits {hit.Object.Path}");
    }

    private static string? Openness(RobotCall call, bool wanted)
    {
        string name = call.Text(0);
        // The host's answer comes first; without a current host, a name counts as open if it finds
        // a shown object as a path.
        bool isOpen = WidgetHost.Current?.IsOpen(name) ?? WidgetPaths.FindShown(name) is not null;
        return isOpen == wanted ? null : $"{name} is {(isOpen ? "open" : "not open")}";
    }

    /// <summary>
    /// Has no complaint about any object, so one seen match is enough, and only an empty search
    /// fails.
    /// </summary>
    private static string? Shown(RobotCall call) => Check(call, _ => null);

    // A misspelt path must not pass for a hidden object.
    private static string? Hidden(RobotCall call) =>
        WidgetPaths.FindShown(call.Text(0)) is not null ? $"'{call.Text(0)}' is shown"
            : WidgetPaths.FindAll(call.Text(0)).Count > 0 ? null : WidgetPaths.WhyNotShown(call.Text(0));

    private static string? Text(RobotCall call) => Check(call, target =>
    {
        // Hidden labels are left out, and markup is stripped, so scripts are compared with the
        // words as the player reads them.
        string[] texts = [.. target.GetAllBelow<Label>().Where(label => WidgetPaths.IsSeen(label.Object))
            .Select(label => label.Markup ? Markup.Strip(label.Text) : label.Text)];
        // Every string contains the empty one, so asking for no text needs its own rule: all seen
        // labels must be blank, which also holds if there are none. Otherwise one label containing
        // the words is enough.
        bool matches = call.Text(1) == ""
            ? texts.All(text => text == "")
            : texts.Any(text => text.Contains(call.Text(1)));
        return matches ? null : $"it says \"{string.Join("\", \"", texts)}\"";
    });

    /// <summary>
    /// A sprite's name goes before a picture's, and the whole name must match. With neither, the
    /// name is null and the check fails.
    /// </summary>
    private static string? SpriteName(RobotCall call) => Check(call, target =>
        (target.Get<Sprite>()?.SpriteName ?? target.Get<Picture>()?.PictureName) is var name && name == call.Text(1)
            ? null
            : $"it shows '{name}'");

    /// <summary>
    /// Counts direct children only, and of those just the ones that take part in the widget's
    /// bounds.
    /// </summary>
    private static string? Count(RobotCall call) => Check(call, target =>
        target.Children.Count(WidgetBounds.TakesPart) is var count && count == call.Number(1) ? null : $"it shows {count} children");

    // Of several shown objects that fit the path, one that passes is enough.
    private static string? Check(RobotCall call, Func<SceneObject, string?> complaintAbout)
    {
        string?[] complaints = [.. WidgetPaths.FindAll(call.Text(0), onlySeen: true).Select(complaintAbout)];
        // No match at all is a failure and not an empty success. If all matches fail, the
        // complaint of the first one speaks for them.
        return complaints.Length == 0 ? WidgetPaths.WhyNotShown(call.Text(0)) : complaints.Contains(null) ? null : complaints[0];
    }
}
