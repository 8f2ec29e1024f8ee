/*
 * Lays out one guide step over the page. WindowNoviceGuide calls Draw once the step can be shown
 * and Clear when it is taken down; in between Step is set, which tells the window that something
 * is on display. Draw chooses the visible parts and fills in words and arrows, while LateUpdate
 * keeps the hole and the mark on the target, using the target and offset that Draw stored.
 */
namespace Kel;

/// <summary>
/// What a guide step shows: the shade with a hole over the target, its mark and arrow, and the guide with his words.
/// </summary>
public sealed class GuideFace : Component
{
    private const float Beyond = 4000;
    private const float MarkPadding = 8;
    private const float ArrowDistance = 30;
    private const float SpeechMargin = 250;
    private const float SkipHeight = 317;
    private const float SkipHeightBelowTarget = 232;

    /// <summary>Where the player may use the page meanwhile, the guide's words must not lie on it for long.</summary>
    private const float SecondsToRead = 5;

    /// <summary>
    /// Null for a step without a target. It may also be destroyed while the step is shown, so
    /// LateUpdate checks that it exists.
    /// </summary>
    private Widget? _target;
    private Vector2 _offset;
    private float _secondsShown;

    public NoviceGuideGroupTemplate? Step { get; private set; }

    public SceneObject Mark => Find("Mark");

    /// <summary>Nothing but the target takes input.</summary>
    public bool Blocks => Find("Shade").IsShown;

    internal bool SpeaksOverTarget => Mark.IsShown && Find("Speech").IsShown
        && !Find<Widget>("Speech").WorldBounds.Intersect(Find<Widget>("Mark/Rim").WorldBounds).IsEmpty;

    public void Draw(NoviceGuideGroupTemplate step, Widget? target)
    {
        Step = step;
        _target = target;
        _secondsShown = 0;
        _offset = step.BlockOffset.ParseVector3().AsVector2();
        // With no target to operate and no place to reach, a click on clickbg is what moves the
        // guide on.
        bool awaitsAnyClick = target is null && !step.NeedMoveTarget;
        Object.SetActiveScale(true);
        Find("clickbg").SetActive(awaitsAnyClick);
        Find("Shade").SetActive(step.NeedBlock && target is not null);
        Mark.SetActive(target is not null);
        DrawArrow(step, target);
        DrawSpeech(step, awaitsAnyClick);
        // Places hole and mark at once, so they don't start where the last step left them. It
        // needs the fields set above.
        LateUpdate();
    }

    public void Clear()
    {
        Step = null;
        _target = null;
        Object.SetActive(false);
    }

    /// <summary>The target may still be sliding into its place.</summary>
    public override void LateUpdate()
    {
        if (Step is null) return;

        // The selected object's health has the same place.
        SceneObject skip = Find("Btn_Skip");
        skip.LocalPosition = skip.LocalPosition with
        {
            Y = WindowMain.Instance?.uiTop is { IsHeadShown: true } ? SkipHeightBelowTarget : SkipHeight,
        };
        // Without a target the speech has no time limit, as the seconds are counted only below.
        if (!_target.Exists()) return;

        _secondsShown += Time.UnscaledDeltaTime;
        if (_secondsShown > SecondsToRead && !Blocks) Find("Speech").SetActive(false);

        Bounds2 bounds = _target.WorldBounds;
        Vector2 middle = bounds.Centre + _offset;
        // A rate of zero or less means the target's own size. A width of 100 at rate 1.5 gives a
        // half of 75.
        Vector2 half = bounds.Size * (Step.ClickAbleScaleRate > 0 ? Step.ClickAbleScaleRate : 1) / 2;
        // Whole numbers for both let the four pieces of shade share exact edges.
        half = Vector2.Round(half);
        middle = Vector2.Round(middle);
        // Four pieces leave the hole free. With a middle of 0 and a half width of 50, the left one
        // is centred on -2050 and ends at -50. Above and Below are only as wide as the hole, so
        // nothing overlaps.
        Place("Shade/Left", middle - new Vector2(half.X + Beyond / 2, 0), new Vector2(Beyond));
        Place("Shade/Right", middle + new Vector2(half.X + Beyond / 2, 0), new Vector2(Beyond));
        Place("Shade/Above", middle + new Vector2(0, half.Y + Beyond / 2), new Vector2(2 * half.X, Beyond));
        Place("Shade/Below", middle - new Vector2(0, half.Y + Beyond / 2), new Vector2(2 * half.X, Beyond));
        Mark.LocalPosition = new Vector3(middle, 0);
        Place("Mark/Rim", default, 2 * (half + new Vector2(MarkPadding)));
    }

    private void Place(string path, Vector2 middle, Vector2 size)
    {
        Widget widget = Find<Widget>(path);
        widget.Object.LocalPosition = new Vector3(middle, 0);
        widget.Size = size;
    }

    /// <summary>Unless the step places it, the arrow points from the side that has more room.</summary>
    private void DrawArrow(NoviceGuideGroupTemplate step, Widget? target)
    {
        SceneObject arrow = Find("Arrow");
        arrow.SetActive(step.IsShowArrowUI);
        arrow.LocalPosition = step.ArrowUIPosition.ParseVector3();
        arrow.LocalEuler = step.ArrowUIRotation.ParseVector3();

        arrow = Find("Mark/Arrow");
        arrow.SetActive(step.ArrowId != 0);
        // The mark is hidden then, and its arrow with it.
        if (target is null) return;

        // A target below the centre gets its arrow above it, unturned; others get it below, turned
        // by 180. For a height of 40 the distance is 20 + 30 = 50 from the mark's middle.
        float side = target.WorldBounds.Centre.Y < 0 ? 1 : -1;
        var beside = new Vector3(0, side * (target.WorldBounds.Size.Y / 2 + ArrowDistance), 0);
        arrow.LocalPosition = step.ArrowOffset == "" ? beside : step.ArrowOffset.ParseVector3();
        arrow.LocalEuler = step.ArrowRotation == ""
            ? new Vector3(0, 0, side > 0 ? 0 : 180)
            : step.ArrowRotation.ParseVector3();
    }

    private void DrawSpeech(NoviceGuideGroupTemplate step, bool awaitsAnyClick)
    {
        SceneObject speech = Find("Speech");
        speech.SetActive(step.Dialogue != 0);
        speech.LocalPosition = step.GuiderPos.ParseVector3();
        Find<Label>("Speech/Words").Text = LanguageTemplateData.GetString(step.Dialogue);
        Find<Label>("Speech/Name").Text = step.NeedGuider ? step.GuiderName : "";
        Find("Speech/Hint").SetActive(awaitsAnyClick);

        SceneObject guider = Find("Speech/Guider");
        guider.SetActive(step.NeedGuider);
        guider.LocalPosition = guider.LocalPosition with { X = step.ReverseGuider ? SpeechMargin : -SpeechMargin };
        // The portrait comes from the monster whose name equals the guide's; head_unknown stands
        // in when no row or icon is found.
        Find<Sprite>("Speech/Guider/Icon").SpriteName =
            MonsterTemplateData.Query(npc => npc.q_name == step.GuiderName)?.q_HeadIcon ?? "head_unknown";
    }
}
