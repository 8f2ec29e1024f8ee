/*
 * Update takes at most one waiting gain every half second and gives it to a label that is hidden
 * by scale; Float then shows, raises and fades it. Being hidden by scale is what marks a label as
 * free, and the window closes once the queue is empty and all labels are free.
 */
using System.Collections;

namespace Kel;

/// <summary>Floats the gains of attributes over the screen, one after another.</summary>
public sealed class UIAttributeTips : Window
{
    private const float showDuration = 1;
    private const float nextDelay = 0.5f;

    private List<Label> LabelList => field ??= Find("Table").GetAllBelow<Label>(includeInactive: true);
    private float _untilNext;

    public override void OnDisable()
    {
        foreach (Label slot in LabelList) slot.SetActiveScale(false);
    }

    public override void Update()
    {
        Queue<AttributeGain> waiting = DataManager.Instance.attributeTipsQueue;
        // The delay runs down even while the window isn't shown, but nothing leaves the queue
        // then.
        if ((_untilNext -= Time.DeltaTime) > 0 || !Object.IsShown) return;

        _untilNext = nextDelay;
        Label? free = LabelList.Find(static slot => slot.Object.HiddenByScale);
        if (waiting.Count > 0 && free is not null) StartRoutine(Float(free, $"{waiting.Dequeue()}"));
        else if (waiting.Count == 0 && LabelList.TrueForAll(static slot => slot.Object.HiddenByScale))
            Close(showLastWindow: false);
    }

    private static IEnumerator Float(Label slot, string text)
    {
        TweenAlpha fade = slot.Get<TweenAlpha>()!;
        TweenPosition rise = slot.Get<TweenPosition>()!;
        slot.Text = text;
        slot.SetActiveScale(true);
        // With a fade of 0.25 seconds the rise lasts 1.5; the fading out starts after 1 second, so
        // it is over before the label is hidden.
        rise.Duration = showDuration + 2 * fade.Duration;
        rise.FinishedOnce = () => slot.SetActiveScale(false);
        rise.Restart();
        fade.Forward();
        fade.Restart();
        return Helper.DelayToInvokeDo(fade.Reverse, showDuration);
    }
}
