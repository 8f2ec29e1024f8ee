/*
 * Announce opens the window and queues a line; Update hands waiting lines to free slots, one at
 * most every half second. A slot is busy while its object is active: SetInfo shows it and Step
 * hides it when the drift ends. While all slots are busy, lines wait in the queue.
 */
namespace Kel;

/// <summary>
/// Lets the gains that wait in <see cref="DataManager.bottomTipStrQueue"/> drift up the screen, one line at a time.
/// </summary>
public sealed class UIProceeds : Window
{
    private const float showDuration = 1;
    private const float nextDelay = 0.5f;

    private readonly List<LabelInfo> LabelList = [];
    private double _nextAt;

    /// <summary>Opens the window, and lines the text up.</summary>
    public static void Announce(string text)
    {
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_UIProceed);
        DataManager.Instance.bottomTipStrQueue.Enqueue(text);
    }

    public override bool Init()
    {
        foreach (SceneObject slot in Find("Table").Children)
        {
            slot.SetActiveScale(false);
            LabelList.Add(new LabelInfo(slot));
        }

        return base.Init();
    }

    /// <summary>
    /// Frees slots caught in mid-drift; lines not yet shown stay in DataManager's queue.
    /// </summary>
    public override void OnDisable() => LabelList.ForEach(static slot => slot.LabelObj.SetActiveScale(false));

    public override void Update()
    {
        Queue<string> waiting = DataManager.Instance.bottomTipStrQueue;
        foreach (LabelInfo slot in LabelList)
        {
            if (slot.LabelObj.IsActiveSelf())
            {
                slot.Step();
            }
            else if (Time.Now >= _nextAt && waiting.TryDequeue(out string? text))
            {
                // Set inside the loop, so the next free slot in this same pass already has to
                // wait.
                _nextAt = Time.Now + nextDelay;
                slot.SetInfo(text);
            }
        }
    }

    private sealed class LabelInfo(SceneObject slot)
    {
        private readonly Label label = slot.GetBelow<Label>()!;
        private readonly TweenAlpha TA = slot.GetBelow<TweenAlpha>()!;
        private readonly TweenPosition TP = slot.GetBelow<TweenPosition>()!;
        private double _fadesAt;

        public SceneObject LabelObj => slot;

        public void SetInfo(string text)
        {
            label.Text = text;
            _fadesAt = Time.Now + showDuration;
            TA.From = 0;
            TA.To = 1;
            // The drift outlasts the fading. With a fade of 0.25 seconds, fading out starts at 1
            // and ends at 1.25, and the drift ends at 1.5, when Step hides the slot.
            TP.Duration = showDuration + 2 * TA.Duration;
            TA.Restart();
            TP.Restart();
            slot.SetActiveScale(true);
        }

        public void Step()
        {
            // The reversal is checked so that fading out starts once and not anew in each frame.
            if (!TA.IsReversed && Time.Now >= _fadesAt) TA.Reverse();
            if (!TP.Enabled) slot.SetActiveScale(false);
        }
    }
}
