namespace Kel;

/// <summary>
/// What the camera follows: a point over the player's feet. Where the player is put elsewhere at once, as by a dash or a saddle, it
/// takes its time, or the whole picture would jump.
/// </summary>
internal sealed class LookPoint : Component
{
    private const float StepSeconds = 0.3f;

    private Vector3 _rest;
    private Lag _lag;

    public void SetHeight(float height)
    {
        Vector3 former = _rest;
        _rest = Vector3.UnitY * height;
        if (former != default && former != _rest) LagBehind(former - _rest, StepSeconds);
        else Place();
    }

    /// <param name="gap">From its new place to the one that it comes from, in the world.</param>
    public void LagBehind(Vector3 gap, float seconds)
    {
        if (seconds <= 0) return;

        _lag.Add(gap, seconds);
        Enabled = true;
        Place();
    }

    // After the player has moved and turned, which takes its children along.
    public override void LateUpdate()
    {
        _lag.Pass(Time.DeltaTime);
        Place();
        if (_lag.IsOver) Enabled = false;
    }

    private void Place()
    {
        Object.LocalPosition = _rest;
        if (!_lag.IsOver) Object.Position += _lag.Offset;
    }
}
