namespace Kel;

/// <summary>The end of a reward's row: its button, or that the reward is taken or missed.</summary>
[RunsInPreview]
public sealed class RewardButton : Component
{
    private static readonly Vector3 DotInCorner = new(-6, -4, 0);

    /// <summary>The page names it, and gets its clicks.</summary>
    private Widget Button => field ??= Object.GetBelow<HitArea>(includeInactive: true)!.Get<Widget>()!;

    /// <param name="awaited">What the button says while the reward is ahead. It is asked again and again, as in <see cref="ReadyButtons"/>.</param>
    public void Show(RewardState state, Func<Readiness>? awaited = null)
    {
        // The server's numbers from 0 on all mean that it is ahead.
        bool isAhead = state >= RewardState.Ahead;
        Find("Taken").SetActive(state is RewardState.Taken or RewardState.TakenLate);
        Find("Missed").SetActive(state == RewardState.Missed);
        Button.Object.SetActive(isAhead || state == RewardState.Due);
        Button.Offer(
            !isAhead ? static () => Readiness.Ready : awaited ?? (static () => Readiness.Not(NotReadyText.NotReached)),
            new Vector3(Button.Size / 2, 0) + DotInCorner, Button.Find<Label>("Label"));
    }
}
