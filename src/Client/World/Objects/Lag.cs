namespace Kel;

/// <summary>How far something is still seen behind its new place. It catches up quickly at first, and then gently.</summary>
internal struct Lag
{
    private Vector3 _gap;
    private float _seconds;
    private float _left;

    public readonly bool IsOver => _left <= 0;

    /// <summary>From the new place to where it is seen, in the world.</summary>
    public readonly Vector3 Offset => IsOver ? default : _gap * (_left / _seconds) * (_left / _seconds);

    /// <summary>What is left of an earlier gap is added.</summary>
    public void Add(Vector3 gap, float seconds)
    {
        _gap = Offset + gap;
        _seconds = seconds;
        _left = seconds;
    }

    public void Pass(float seconds) => _left = Math.Max(0, _left - seconds);
}
