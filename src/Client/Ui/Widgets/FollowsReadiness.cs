namespace Kel;

/// <summary>Keeps a button in step with a question, and with the answers to what its clicks ask of the server.</summary>
internal sealed class FollowsReadiness : FollowsQuestion, IStandsFor
{
    /// <summary>In seconds. A quick answer is never seen.</summary>
    private const double UnseenWait = 0.25;
    private const double Patience = 2;
    private const double DoubleClick = 0.5;

    private Func<Readiness>? _question;
    private Vector3? _dot;
    private Label? _caption;
    private string _usualCaption = "";
    private int _answersBefore;
    private double _clickedAt = -Patience;

    /// <summary>Some buttons only take the clicks, and have their plate below.</summary>
    private Widget Plate => field ??=
        Get<Sprite>() ?? (Widget?)Get<Picture>() ?? Object.GetBelow<Sprite>(includeInactive: true) ?? Get<Widget>()!;

    /// <summary>As it was last shown.</summary>
    public Readiness Answer { get; private set; }

    /// <summary>There is a question. Any other control has this only for the sake of its answers.</summary>
    public bool IsOffered => _question is not null;

    /// <summary>What the last click has asked for is still on its way.</summary>
    public bool AwaitsAnswer => NetManager.AnswerCount == _answersBefore && Time.RealtimeSinceStart < _clickedAt + Patience;

    /// <summary>The first half of a double click may have used up what the second asks for, which needs no word.</summary>
    public bool HasJustAsked => Time.RealtimeSinceStart < _clickedAt + DoubleClick;

    /// <summary>After a slow answer, the next click asks for something else.</summary>
    long IStandsFor.Subject => ShowsWait && Get<HitArea>() is not { Rapid: true } ? 1 : 0;

    private bool ShowsWait => AwaitsAnswer && Time.RealtimeSinceStart > _clickedAt + UnseenWait;

    /// <summary>A click has sent a request: the next one counts once the server has answered.</summary>
    public void AwaitAnswer()
    {
        _answersBefore = NetManager.AnswerCount;
        _clickedAt = Time.RealtimeSinceStart;
    }

    /// <summary>The next click will ask for something else.</summary>
    public void ForgetAnswer() => _clickedAt = -Patience;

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

        // The request has had its effect, though perhaps only among the news of the map's objects, which isn't counted.
        if (isNew) _answersBefore = -1;
        Plate.Grey = !answer.IsReady || ShowsWait;
        if (_dot is { } place) Helper.Instance.SetRedPointShow(Object, place, answer.IsReady);
        if (isNew) _caption?.Text = answer.IsReady ? _usualCaption : answer.Caption ?? answer.Reason;
    }
}
