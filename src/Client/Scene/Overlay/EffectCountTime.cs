namespace Kel;

/// <summary>The large numbers before a battle: one a second, then the word for the start. It hides its parent at the end.</summary>
public sealed class EffectCountTime : Component
{
    public Label numberText = null!; // all set by the template
    public Widget bgText = null!;
    public Widget startText = null!;
    public TweenAlpha numberTAl = null!;
    public TweenAlpha bgTAl = null!;
    public TweenAlpha startTAl = null!;
    public TweenScale numberTSc = null!;
    public TweenScale startTSc = null!;

    private int maxNum;

    public void SetStartNum(int num)
    {
        bgTAl.Enabled = false;
        bgText.Alpha = 1;
        maxNum = num;
        startText.Object.SetActive(false);
        StartTimer(nameof(SetEffectShow), SetEffectShow, 0, 1);
    }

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
