namespace Kel;

/// <summary>
/// Keeps a button in step with a question. It asks several times a second, so the answer may depend on anything: the bag, the level, the
/// team, a record of the server, a choice in the window, the clock.
/// </summary>
internal sealed class FollowsReadiness : Component
{
    private const float Pause = 0.1f;

    private Func<Readiness>? _question;
    private Vector3? _dot;
    private Label? _caption;
    private string _usualCaption = "";
    private double _asksAt;

    /// <summary>Some buttons only take the clicks, and have their plate below.</summary>
    private Widget Plate => field ??=
        Get<Sprite>() ?? (Widget?)Get<Picture>() ?? Object.GetBelow<Sprite>(includeInactive: true) ?? Get<Widget>()!;

    /// <summary>As it was last shown.</summary>
    public Readiness Answer { get; private set; }

    public void Follow(Func<Readiness> question, Vector3? dot, Label? caption)
    {
        // A cell may come to stand for something else.
        if (dot is null && _dot is { } old) Helper.Instance.SetRedPointShow(Object, old, show: false);
        if (caption is not null && _caption is null) _usualCaption = caption.Text;
        _question = question;
        _dot = dot;
        _caption = caption;
        Ask();
    }

    // What was true before it was hidden must not be seen again.
    public override void OnEnable() => _asksAt = 0;

    public override void Update()
    {
        if (Time.RealtimeSinceStart >= _asksAt) Ask();
    }

    /// <summary>Asks now, and shows the answer.</summary>
    public Readiness Ask()
    {
        _asksAt = Time.RealtimeSinceStart + Pause;
        if (_question is null) return Answer;

        Readiness answer = _question();
        bool isNew = answer != Answer;
        Answer = answer;
        Plate.Grey = !answer.IsReady;
        if (_dot is { } place) Helper.Instance.SetRedPointShow(Object, place, answer.IsReady);
        if (isNew) _caption?.Text = answer.IsReady ? _usualCaption : answer.Reason;
        return answer;
    }
}
