namespace Kel;

/// <summary>Keeps a button in step with a question.</summary>
internal sealed class FollowsReadiness : FollowsQuestion
{
    private Func<Readiness>? _question;
    private Vector3? _dot;
    private Label? _caption;
    private string _usualCaption = "";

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

    /// <summary>Asks now, and shows the answer.</summary>
    public Readiness Ask()
    {
        AskNow();
        return Answer;
    }

    protected override void ShowAnswer()
    {
        if (_question is null) return;

        Readiness answer = _question();
        bool isNew = answer != Answer;
        Answer = answer;
        Plate.Grey = !answer.IsReady;
        if (_dot is { } place) Helper.Instance.SetRedPointShow(Object, place, answer.IsReady);
        if (isNew) _caption?.Text = answer.IsReady ? _usualCaption : answer.Reason;
    }
}
