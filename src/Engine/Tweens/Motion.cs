namespace Kel.Engine;

/// <summary>
/// A tween started from code with <see cref="Motions"/>. Its settings chain: <c>.Eased(…).Then(…)</c>.
/// </summary>
public sealed class Motion
{
    private readonly float _duration;
    private readonly Action<float>? _apply;
    private Action? _begin;
    private Action? _completed;
    private Ease _ease = Ease.OutQuad;
    private float _elapsed;

    internal Motion(float duration, Action? begin, Action<float>? apply) =>
        (_duration, _begin, _apply) = (duration, begin, apply);

    /// <summary>
    /// What it is paused, resumed and killed by. It ends by itself when this is an engine object that was destroyed.
    /// </summary>
    public object? Target { get; private set; }

    public bool IsPaused { get; set; }

    /// <summary>False once it has completed or was killed.</summary>
    public bool IsAlive { get; private set; } = true;

    public Motion Eased(Ease ease)
    {
        _ease = ease;
        return this;
    }

    public Motion Delayed(float seconds)
    {
        _elapsed = -seconds;
        return this;
    }

    public Motion BoundTo(object target)
    {
        Target = target;
        return this;
    }

    /// <summary>What to do at the end; not run when the motion is killed.</summary>
    public Motion Then(Action completed)
    {
        _completed = completed;
        return this;
    }

    public void Kill() => IsAlive = false;

    internal void Step()
    {
        if (Target is EngineObject { IsDestroyed: true }) Kill();
        if (!IsPaused) Advance(Time.DeltaTime);
    }

    private void Advance(float seconds)
    {
        _elapsed += seconds;
        if (!IsAlive || _elapsed < 0) return;

        _begin?.Invoke();
        _begin = null;
        bool over = _elapsed >= _duration;
        _apply?.Invoke(over ? 1 : _ease.At(_elapsed / _duration));
        if (!over || !IsAlive) return;

        IsAlive = false;
        _completed?.Invoke();
    }
}
