namespace Kel;

/// <summary>
/// Makes a button act when it is pressed, and then ever faster while it is held. Give it <c>click="press"</c>,
/// so that letting go is no further click.
/// </summary>
public sealed class HoldButton : Component, IPressHandler
{
    private const float PauseStep = 0.02f;
    private const float MostOwed = 0.025f;

    public float FirstPause = 1;

    /// <summary>Below a frame's length it acts several times a frame.</summary>
    public float ShortestPause = 0.03f;

    /// <summary>What it does. Call <see cref="Stop"/> when the button comes to stand for something else.</summary>
    public Action? Act;

    private float _pause;
    private float _waited;

    public bool IsHeld { get; private set; }

    /// <summary>The present press has been answered, though it may have taken the last of what the next one would need.</summary>
    public bool HasActed { get; private set; }

    private bool IsUsable => Get<UIEventSend>() is not { isOpen: false } && Get<FollowsReadiness>()?.Ask() is not { IsReady: false };

    public void Stop() => IsHeld = false;

    public void OnPress(bool down)
    {
        IsHeld = down && IsUsable;
        HasActed = IsHeld;
        _pause = FirstPause;

        // The frame that brings the press has passed before it. After a long one, a short click would act twice.
        _waited = -Time.UnscaledDeltaTime;
        if (IsHeld) Act?.Invoke();
    }

    public override void OnDisable() => Stop();

    public override void Update()
    {
        if (IsHeld && !(Object.IsShown && IsUsable)) Stop();
        if (IsHeld) _waited += Time.UnscaledDeltaTime;
        while (IsHeld && _waited >= _pause)
        {
            // Most of what a long frame owes is dropped.
            _waited = Math.Min(_waited - _pause, MostOwed);
            _pause = Math.Max(ShortestPause, _pause - PauseStep);
            if (IsUsable) Act?.Invoke();
            else Stop();
        }
    }
}
