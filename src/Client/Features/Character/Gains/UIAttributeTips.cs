using System.Collections;

namespace Kel;

/// <summary>Floats the gains of attributes over the screen, one after another.</summary>
public sealed class UIAttributeTips : Window
{
    private const float showDuration = 1;
    private const float nextDelay = 0.5f;

    // The tips' usual place is where windows have their costs and buttons.
    private static readonly Vector3 CornerOfFrames = new(-546, -342, 0);

    private List<Label> LabelList => field ??= Find("Table").GetAllBelow<Label>(includeInactive: true);
    private float _untilNext;

    public override void OnDisable()
    {
        foreach (Label slot in LabelList) slot.SetActiveScale(false);
    }

    public override void Update()
    {
        Vector3 place = PaperFrame.IsAnyShown ? CornerOfFrames : uiData!.Position;
        if (place != Object.LocalPosition) Object.LocalPosition = place;

        Queue<AttributeGain> waiting = DataManager.Instance.attributeTipsQueue;
        if ((_untilNext -= Time.DeltaTime) > 0 || waiting.Count == 0) return;

        _untilNext = nextDelay;
        if (LabelList.Find(static slot => slot.Object.HiddenByScale) is { } free) StartRoutine(Float(free, $"{waiting.Dequeue()}"));
    }

    private static IEnumerator Float(Label slot, string text)
    {
        TweenAlpha fade = slot.Get<TweenAlpha>()!;
        TweenPosition rise = slot.Get<TweenPosition>()!;
        slot.Text = text;
        slot.SetActiveScale(true);
        rise.Duration = showDuration + 2 * fade.Duration;
        rise.FinishedOnce = () => slot.SetActiveScale(false);
        rise.Restart();
        fade.Forward();
        fade.Restart();
        return Helper.DelayToInvokeDo(fade.Reverse, showDuration);
    }
}
