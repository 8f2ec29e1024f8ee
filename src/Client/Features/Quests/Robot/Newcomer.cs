/*
 * Drives the game by clicking what it points at until a condition holds, and throws when time runs
 * out or the screen is crowded. Follow is the loop: every few frames it calls Watch to check the
 * screen, then Choose for a target, then Click once the pause is over. StoryPlayer overrides these
 * three steps and builds on the versions here.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// The robot as a newcomer who reads nothing. It complains when two things ask for its attention at once.
/// </summary>
internal class Newcomer
{
    private const float SecondsBetweenClicks = 0.6f;
    private const int FramesBetweenLooks = 3;

    /// <summary>
    /// A window claims attention only while its named part is shown, not merely by being open.
    /// </summary>
    private static readonly (UI_ID_ENUM Window, string Face)[] Claimants =
    [
        (UI_ID_ENUM.UI_QuestTalk, "dialog"),
        (UI_ID_ENUM.UINPCTalk, "Frame"),
        (UI_ID_ENUM.UI_FirstGame, "Frame"),
        (UI_ID_ENUM.UINewFunction, "FlyObj"),
        (UI_ID_ENUM.UINoviceGuide, "Speech"), (UI_ID_ENUM.UI_ChangeEquip, "goods"), (UI_ID_ENUM.UI_Exhibition, "Button_close"),
        (UI_ID_ENUM.UI_GetTitle, "closeBtn"), (UI_ID_ENUM.UIShowGainGoods, "Btn_Ok"),
    ];

    private bool _wasCrowded;

    /// <param name="missing">What keeps it from being done; null when nothing does.</param>
    public IEnumerator Follow(Func<string?> missing, double seconds)
    {
        double end = Time.RealtimeSinceStart + seconds;
        double nextClick = 0;
        // The condition is tested before the clock, so success at the last moment still counts.
        // The latest reason becomes the error's message.
        while (missing() is { } reason)
        {
            if (Time.RealtimeSinceStart > end) throw new RobotException(reason);

            for (int i = 0; i < FramesBetweenLooks; i++) yield return null;
            Watch();
            if (Choose() is not { } target)
            {
                // Finding nothing restarts the pause, so a target that turns up later is clicked
                // only 0.6 s after the last empty look.
                nextClick = Time.RealtimeSinceStart + SecondsBetweenClicks;
            }
            else if (Time.RealtimeSinceStart >= nextClick)
            {
                yield return Click(target);
                nextClick = Time.RealtimeSinceStart + SecondsBetweenClicks;
            }
        }
    }

    // Of several offers the first may have been answered, which hides its buttons.
    protected static SceneObject? Shown(UI_ID_ENUM window, string part) =>
        UIManager.Instance.GetActiveWindow(window) is { Object: { IsShown: true } root }
            ? root.FindBelow(part, static (candidate, name) => candidate.Name == name && candidate.IsShown)
            : null;

    /// <summary>
    /// Null means that nothing asks for a click. Dialogs go before the guide, and the guide before
    /// the film pointer.
    /// </summary>
    protected virtual SceneObject? Choose()
    {
        if ((Shown(UI_ID_ENUM.UI_QuestTalk, "dialog") ?? Shown(UI_ID_ENUM.UI_Exhibition, "Button_close")) is { } button)
            return button;
        if (WindowNoviceGuide.Instance?.Face is { Object.IsShown: true } guide)
            return guide.Mark.IsShown ? guide.Mark : guide.Object;

        return WindowMain.Instance?.Object.GetBelow<FilmPointer>() is { Object.IsShown: true } pointer
            ? pointer.Object
            : null;
    }

    protected virtual IEnumerator Click(SceneObject target)
    {
        // A widget is hit at the centre of its bounds, anything else at its position.
        Vector2 point =
            WidgetScreen.ToPointer(target.Get<Widget>() is { } widget ? new Vector3(widget.WorldBounds.Centre, 0) : target.Position);
        return RobotCall.Stroke(point, point, 0);
    }

    protected virtual void Watch()
    {
        // A window that the guide points into isn't counted, as both want the same click. Without
        // a guide the comparison gives null, so the window counts.
        var shown = Array.FindAll(Claimants, static part =>
            Shown(part.Window, part.Face) is not null
                && WindowNoviceGuide.Instance?.PointsInto(UIManager.Instance.GetActiveWindow(part.Window)!.Object) != true);

        // Giving way takes a frame or two.
        if (_wasCrowded && shown.Length > 1)
            throw new RobotException($"{shown[0].Window} and {shown[1].Window} are shown at once");
        // Remembered for the next look: one crowded look is forgiven, a second in a row throws.
        _wasCrowded = shown.Length > 1;
    }
}
