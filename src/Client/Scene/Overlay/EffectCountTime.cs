/*
 * Runs the digits before a battle on a timer of its own, apart from the clock check in
 * WindowEffectCenter. SetStartNum resets the look and starts the timer, and SetEffectShow then
 * takes one step of maxNum per second. The background stays opaque until the start word, with
 * which it fades.
 */
namespace Kel;

/// <summary>
/// The large numbers before a battle: one a second, then the word for the start. It hides its parent at the end.
/// </summary>
public sealed class EffectCountTime : Component
{
    public Label numberText => field ??= Find<Label>("Number");
    public Widget bgText => field ??= Find<Widget>("Bg");
    public Widget startText => field ??= Find<Widget>("Start");
    public TweenAlpha numberTAl => field ??= Find<TweenAlpha>("Number");
    public TweenAlpha bgTAl => field ??= Find<TweenAlpha>("Bg");
    public TweenAlpha startTAl => field ??= Find<TweenAlpha>("Start");
    public TweenScale numberTSc => field ??= Find<TweenScale>("Number");
    public TweenScale startTSc => field ??= Find<TweenScale>("Start");

    private int maxNum;

    public void SetStartNum(int num)
    {
        bgTAl.Enabled = false;
        bgText.Alpha = 1;
        maxNum = num;
        startText.Object.SetActive(false);
        StartTimer(nameof(SetEffectShow), SetEffectShow, 0, 1);
    }

    /// <summary>
    /// From 3 the ticks show 3, 2 and 1, then the start word at 0; the tick at -1 stops the timer
    /// and hides the parent.
    /// </summary>
    private void SetEffectShow()
    {
        if (maxNum > 0)
        {
            numberText.Text = $"{maxNum}";
            numberTAl.Restart();
            numberTSc.Restart();
        }
        else if (maxNum == 0)
        {
            startText.Object.SetActive(true);
            bgTAl.Restart();
            startTAl.Restart();
            startTSc.Restart();
        }
        else
        {
            CancelTimer(nameof(SetEffectShow));
            Object.Parent?.SetActive(false);
        }

        maxNum--;
    }
}
