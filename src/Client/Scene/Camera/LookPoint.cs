namespace Kel;

/// <summary>
/// What the camera follows: a point over the player's feet. Where the player is put elsewhere at once, as by a dash or a saddle, it
/// takes its time, or the whole picture would jump.
/// </summary>
internal sealed class LookPoint : Component
{
    private const float StepSeconds = 0.3f;

    private Vector3 _rest;
    private Vector3 _gap;
    private float _seconds;
    private float _left;

    private Vector3 Lag => _left > 0 ? _gap * (_left / _seconds) * (_left / _seconds) : default;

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

        _gap = Lag + gap;
        _seconds = seconds;
        _left = seconds;
        Enabled = true;
        Place();
    }

    public override void Update()
    {
        _left = Math.Max(0, _left - Time.DeltaTime);
        Place();
        if (_left == 0) Enabled = false;
    }

    private void Place()
    {
        Object.LocalPosition = _rest;
        if (_left > 0) Object.Position += Lag;
    }
}
