namespace Kel;

/// <summary>Keeps a red dot in step with the question whether there is something to do behind it.</summary>
internal sealed class FollowsDot : FollowsQuestion
{
    private Func<bool>? _question;
    private Vector3 _place;

    public void Follow(Func<bool> question, Vector3 place)
    {
        _question = question;
        _place = place;
        AskNow();
    }

    protected override void ShowAnswer()
    {
        if (_question is not null) Helper.Instance.SetRedPointShow(Object, _place, _question());
    }
}
