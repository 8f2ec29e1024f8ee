namespace Kel;

/// <summary>The end of a reward's row: its button, or that the reward is taken or missed.</summary>
[RunsInPreview]
public sealed class RewardButton : Component
{
    private static readonly Vector3 DotInCorner = new(-6, -4, 0);

    /// <summary>The page names it, and gets its clicks.</summary>
    private Widget Button => field ??= Object.GetBelow<HitArea>(includeInactive: true)!.Get<Widget>()!;

    /// <param name="question">
    /// As for <see cref="ReadyButtons"/>. While the answer is no, the button says the reason: for a reward ahead, what is awaited.
    /// </param>
    public void Show(RewardState state, Func<Readiness>? question = null)
    {
        // The server's numbers from 0 on all mean that it is ahead.
        bool isAhead = state >= RewardState.Ahead;
        Find("Taken").SetActive(state is RewardState.Taken or RewardState.TakenLate);
        Find("Missed").SetActive(state == RewardState.Missed);
        Button.Object.SetActive(isAhead || state == RewardState.Due);
        Button.Offer(
            question ?? (isAhead ? static () => Readiness.Not(NotReadyText.NotReached) : static () => Readiness.Ready),
            new Vector3(Button.Size / 2, 0) + DotInCorner, Button.Find<Label>("Label"));
    }
}
