namespace Kel;

/// <summary>
/// Asks a question several times a second and shows the answer, which may depend on anything: the bag, the level, the team, a record of the
/// server, a choice in the window, the clock.
/// </summary>
internal abstract class FollowsQuestion : Component
{
    private const float Pause = 0.1f;

    private double _asksAt;

    // What was true before it was hidden must not be seen again.
    public override void OnEnable() => _asksAt = 0;

    public override void Update()
    {
        if (Time.RealtimeSinceStart >= _asksAt) AskNow();
    }

    public void AskNow()
    {
        _asksAt = Time.RealtimeSinceStart + Pause;
        ShowAnswer();
    }

    protected abstract void ShowAnswer();
}
