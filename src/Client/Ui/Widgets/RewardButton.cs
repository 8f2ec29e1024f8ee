namespace Kel;

/// <summary>The end of a reward's row: its button, or a seal once the reward is taken.</summary>
[RunsInPreview]
public sealed class RewardButton : Component
{
    private static readonly Vector3 DotInCorner = new(-6, -4, 0);

    /// <summary>The page names it, and gets its clicks.</summary>
    private Widget Button => field ??= Object.GetBelow<HitArea>(includeInactive: true)!.Get<Widget>()!;

    /// <summary>What the button says while the reward is ahead. Empty where it says what is awaited.</summary>
    public string Ahead { get; set; } = "";

    /// <summary>What the button says once the reward is taken. Empty where a seal stands in its place.</summary>
    public string Taken { get; set; } = "";

    /// <param name="awaited">
    /// What a click answers while there is nothing to claim. It is asked again and again, as in <see cref="ReadyButtons"/>.
    /// </param>
    public void Show(RewardState state, Func<Readiness>? awaited = null)
    {
        bool isTaken = state is RewardState.Taken or RewardState.TakenLate;
        bool isSealed = isTaken && Taken == "";
        Find("Taken").SetActive(isSealed);
        Button.Object.SetActive(!isSealed);

        string? caption = isTaken ? Taken : Ahead == "" ? null : Ahead;
        awaited ??= isTaken ? static () => Readiness.Not(NotReadyText.Taken) : static () => Readiness.Not(NotReadyText.NotReached);
        Button.Offer(
            state == RewardState.Due ? static () => Readiness.Ready : () => awaited() with { Caption = caption },
            new Vector3(Button.Size / 2, 0) + DotInCorner, Button.Find<Label>("Label"));
    }
}
