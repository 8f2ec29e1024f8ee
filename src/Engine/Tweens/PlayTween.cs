namespace Kel.Engine;

/// <summary>Plays the tweens of an object forth on one click and back on the next.</summary>
public sealed class PlayTween : Component, IClickHandler
{
    /// <summary>Without one, its own object.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>Whether it last played forward.</summary>
    public bool IsForward { get; private set; }

    public void Play(bool forward)
    {
        IsForward = forward;
        foreach (Component component in (Target ?? Object).Components)
        {
            if (component is not Tween tween) continue;

            if (forward) tween.Forward();
            else tween.Reverse();
        }
    }

    public override void OnCreate() => Object.GetOrAdd<HitArea>();

    public void OnClick() => Play(!IsForward);
}
