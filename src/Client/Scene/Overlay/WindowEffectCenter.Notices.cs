/*
 * Handles the black fades and captions of films, the scrolling maintenance warning and the hint of
 * a buff. The fades are left to a tween that FadeFilmBg sets up. The warning counts
 * noticeRemainTime down on a timer while its text scrolls, and the hint fills its mask in a
 * routine kept in _hintFilling. ClearNotices puts the panels away, but the timer is ended by
 * Clear.
 */
using System.Collections;

namespace Kel;

// The fades and texts of films, the warning of a maintenance, and the hint of a buff.
public sealed partial class WindowEffectCenter
{
    private const float ClearingSeconds = 0.2f;
    private const float DarkeningSeconds = 1;
    private const float LongFadeDelay = 100;
    private const float NoticeStart = 120;
    private const float NoticeEnd = -200;
    private const float NoticeUnitsPerSecond = 60;

    private TweenColor filmbg => field ??= Find<TweenColor>("FilmBg");
    private Sprite co => field ??= Find<Sprite>("FilmBg");
    private SceneObject FilmTextPanel => field ??= Find("FilmTextPanel");
    private SceneObject ServerMaintainNotice => field ??= Find("ServerMaintainNotice");
    private SceneObject EffectHintPanel => field ??= Find("EffectHintPanel");
    private Sprite EffectHintSprite => field ??= Find<Sprite>("EffectHintPanel/Sprite");
    private Sprite EffectHintBg => field ??= Find<Sprite>("EffectHintPanel/bg");
    private Sprite EffectHintBg_Mask => field ??= Find<Sprite>("EffectHintPanel/bg_mask");
    private Label NoticeText => field ??= Find<Label>("ServerMaintainNotice/Panel/Lb_notice");
    private Label NoticeTime => field ??= Find<Label>("ServerMaintainNotice/Lb_Time");
    private Routine? _hintFilling;
    /// <summary>
    /// Whole seconds still to be shown; it drops to -1 after the 0 has been written.
    /// </summary>
    private long noticeRemainTime;

    /// <summary>Black at once, and clear after the delay.</summary>
    public void ChangeFilmBgColor(float delay) => FadeFilmBg(delay, from: 1, to: 0, ClearingSeconds);

    public void ChangeFilmBgColorToBlack(float delay) => FadeFilmBg(delay, from: 0, to: 1, DarkeningSeconds);

    public void ShowFilmText(int nameId, int textId, bool show)
    {
        Find<Label>("FilmTextPanel/Name").Text = nameId == 0 ? "" : LanguageTemplateData.GetString(nameId);
        Find<Label>("FilmTextPanel/Label").Text = textId == 0 ? "" : LanguageTemplateData.GetString(textId);
        FilmTextPanel.SetActive(show);
    }

    /// <param name="countDown">In milliseconds.</param>
    public void SetServerMaintainNotice(string text, long countDown)
    {
        NoticeText.Text = text;
        // Whole division drops the rest: 5999 gives 5, and anything below 1000 gives 0, with which
        // the notice stays hidden.
        noticeRemainTime = countDown / 1000;
        ServerMaintainNotice.SetActive(noticeRemainTime > 0);
        StartTimer(nameof(SetRemianTime), SetRemianTime, 0, 1);

        TweenPosition scroll = NoticeText.Get<TweenPosition>()!;
        // The width depends on the text, so it is read after that is set. A text 600 wide runs
        // from 120 to -800 in 10 seconds.
        float width = NoticeText.Width;
        scroll.From = new Vector3(NoticeStart, 0, 0);
        scroll.To = new Vector3(NoticeEnd - width, 0, 0);
        scroll.Duration = width / NoticeUnitsPerSecond;
        scroll.Restart();
    }

    public void ShowEffectHint(BuffTemplate buff)
    {
        EffectHintSprite.ShowFitted(buff.q_bufftxt);

        // A sprite has one colour, so the gradient is a second one that thins out over the first.
        EffectHintBg.Color = ColorTemplateData.GetColorById(buff.q_color2);
        Find<Sprite>("EffectHintPanel/bg/Top").Color = ColorTemplateData.GetColorById(buff.q_color1);
        // The old routine would go on writing the same mask, and its end would hide the new hint
        // early.
        _hintFilling?.Stop();
        _hintFilling = GameApp.Instance.StartRoutine(setBg_Mask(buff.q_effect_time / 1000));
    }

    public void HideEffectHint()
    {
        _hintFilling?.Stop();
        // Empties the mask, so that the next hint doesn't open with the fill of this one.
        EffectHintBg_Mask.FillAmount = 0;
        EffectHintPanel.SetActive(false);
    }

    private void ClearNotices()
    {
        HideEffectHint();
        foreach (SceneObject item in (SceneObject[])[co.Object, FilmTextPanel, ServerMaintainNotice])
            item.SetActive(false);
    }

    private void FadeFilmBg(float delay, float from, float to, float seconds)
    {
        filmbg.From = co.Color with { A = from };
        filmbg.To = co.Color with { A = to };
        // A delay of 0 does not mean at once: the first colour is then held for 100 seconds,
        // unless another fade replaces it.
        filmbg.Delay = delay == 0 ? LongFadeDelay : delay;
        filmbg.Duration = seconds;
        co.Object.SetActive(true);
        filmbg.Restart();
    }

    private void SetRemianTime()
    {
        // Zero is still shown for a second: from 5 the ticks write 5 to 0, and the seventh hides
        // the notice and ends the timer.
        if (noticeRemainTime >= 0)
        {
            NoticeTime.Text = Helper.Instance.CheckCoolTime(noticeRemainTime--, notshowhour: true);
            return;
        }

        ServerMaintainNotice.SetActive(false);
        CancelTimer(nameof(SetRemianTime));
    }

    private IEnumerator setBg_Mask(float seconds)
    {
        EffectHintPanel.SetActive(true);
        // The fill follows elapsed time and not frames, so after 2 of 4 seconds it is 0.5. The
        // loop runs at least once, even for 0 seconds.
        for (float elapsed = 0; elapsed <= seconds; elapsed += Time.DeltaTime)
        {
            EffectHintBg_Mask.FillAmount = Maths.InverseLerp(0, seconds, elapsed);
            yield return null;
        }

        HideEffectHint();
    }
}
