namespace Kel.Engine;

public enum TweenStyle { Once, Loop, PingPong }

/// <summary>
/// Changes a value of its object over real time, for as long as it is enabled. A single run switches it off at its end.
/// </summary>
public abstract class Tween : Component
{
    private float _waited;

    /// <summary>In seconds.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Seconds before each start.</summary>
    public float Delay { get; set; }

    public TweenStyle Style { get; set; }

    public Ease Ease { get; set; }

    /// <summary>From 0 at "from" to 1 at "to".</summary>
    public float Progress { get; private set; }

    public bool IsReversed { get; private set; }

    /// <summary>A single run has reached its end, in either direction.</summary>
    public Action? Finished { get; set; }

    /// <summary>As <see cref="Finished"/>, and then forgotten.</summary>
    public Action? FinishedOnce { get; set; }

    /// <summary>Plays on towards "to" from where it is.</summary>
    public void Forward()
    {
        IsReversed = false;
        Enabled = true;
    }

    /// <summary>Plays back towards "from" from where it is.</summary>
    public void Reverse() => (IsReversed, Enabled) = (true, true);

    /// <summary>Jumps to where its present direction starts, and neither starts nor stops it.</summary>
    public void Rewind()
    {
        _waited = 0;
        Progress = IsReversed ? 1 : 0;
        Apply(Progress);
    }

    /// <summary>Plays forward from the start.</summary>
    public void Restart()
    {
        Forward();
        Rewind();
    }

    public override void OnDisable() => _waited = 0;

    public override void Update()
    {
        float seconds = Math.Min(Time.UnscaledDeltaTime, _waited + Time.UnscaledDeltaTime - Delay);
        _waited = Math.Min(_waited + Time.UnscaledDeltaTime, Delay);
        if (seconds <= 0) return;

        float step = Duration > 0 ? seconds / Duration : 1;
        Progress += IsReversed ? -step : step;
        bool isOver = IsReversed ? Progress <= 0 : Progress >= 1;
        if (isOver && Style == TweenStyle.Loop) Progress = Maths.Repeat(Progress, 1);
        if (isOver && Style == TweenStyle.PingPong)
        {
            Progress = IsReversed ? -Progress : 2 - Progress;
            IsReversed = !IsReversed;
        }

        Progress = Maths.Clamp01(Progress);
        Apply(Ease.At(Progress));
        if (!isOver || Style != TweenStyle.Once) return;

        Enabled = false;
        Action? once = FinishedOnce;
        FinishedOnce = null;
        Finished?.Invoke();
        once?.Invoke();
    }

    private protected abstract void Apply(float share);
}

/// <inheritdoc/>
public abstract class Tween<T> : Tween where T : struct
{
    public T From { get; set; }

    public T To { get; set; }
}
