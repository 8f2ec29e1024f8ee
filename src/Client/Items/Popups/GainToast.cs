/*
 * Shows a single gain on a reusable slot. SetInfo fills in the sprites and texts, starts the
 * tweens and sets two timers, one to reverse the fade and one to call OnFinished. The second timer
 * doubles as the mark that the slot is taken, so no separate flag is kept. Subclasses choose the
 * timing, and HitItem adds a plate and a scale tween.
 */
namespace Kel;

/// <summary>
/// One toast of a gain: it fades in, moves and fades out. Timers end it, so that a hidden one doesn't stay taken.
/// </summary>
public abstract class GainToast : UIController
{
    public bool isShowing => HasTimer(nameof(OnFinished));

    /// <summary>How long it stands before it moves.</summary>
    protected virtual float Hold => 0;

    /// <summary>The share of its movement after which it fades.</summary>
    protected abstract float FadesAt { get; }

    public virtual void SetInfo(GoodsTemplate goodsdata, long num, float tweenTime)
    {
        bool hasIcon = goodsdata.c_backpack_display != 1;
        ShowSprite("Icon", hasIcon, goodsdata.c_icon);
        ShowSprite("LevelIcon", hasIcon, GoodsManager.GetPlateIconName(goodsdata.s_quality));
        Find<Label>("Line/Label").Text = GoodsText.Gained.Format();
        Find<Label>("Line/num").Text = $"X{num}";
        Label name = Find<Label>("Line/name");
        name.ShowNameOf(goodsdata);
        name.Text = $"[{name.Text}]";
        Find<TableLayout>("Line").Arrange();
        Object.SetActive(true);
        TweenAlpha fade = Get<TweenAlpha>()!;
        Play(Get<TweenPosition>()!, tweenTime, Hold);
        Play(fade, tweenTime / 6);
        // With a tweenTime of 3, no hold and FadesAt at 2/3, it fades in over 0.5 seconds, starts
        // to fade out at 2 and ends at 3.
        StartTimer(nameof(fade), fade.Reverse, Hold + tweenTime * FadesAt);
        StartTimer(nameof(OnFinished), OnFinished, Hold + tweenTime);
    }

    /// <summary>
    /// Cancelling the timers frees the slot at once, also when it is called before the time is up.
    /// </summary>
    public void OnFinished()
    {
        CancelAllTimers();
        Object.SetActive(false);
    }

    /// <summary>
    /// Sets the delay each time, because a reused tween would otherwise keep its former one.
    /// </summary>
    protected static void Play(Tween tween, float seconds, float delay = 0)
    {
        tween.Duration = seconds;
        tween.Delay = delay;
        tween.Restart();
    }

    /// <summary>
    /// Slots are reused, so a hidden sprite has its name cleared, or the previous gain's picture
    /// would stay.
    /// </summary>
    protected void ShowSprite(string path, bool isShown, string sprite) =>
        Find<Sprite>(path).SpriteName = isShown ? sprite : "";
}

public sealed class HitTipItem : GainToast
{
    protected override float FadesAt => 2 / 3f;
}

public sealed class HitItem : GainToast
{
    /// <summary>
    /// Delays only the move; the fade-in and the scaling start at once.
    /// </summary>
    protected override float Hold => 0.5f;

    protected override float FadesAt => 5 / 6f;

    public override void SetInfo(GoodsTemplate goodsdata, long num, float tweenTime)
    {
        base.SetInfo(goodsdata, num, tweenTime);
        ShowSprite("qualityPlate", goodsdata.c_backpack_display != 1, GoodsManager.GetTipsGoodsPlateName(goodsdata.s_quality));
        Play(Get<TweenScale>()!, tweenTime);
    }
}
