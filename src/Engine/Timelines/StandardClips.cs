namespace Kel.Engine;

/// <summary>Fades the target's animator to a state.</summary>
public sealed class PlayStateClip : ClipBehaviour
{
    public string State = "";

    /// <summary>As a fraction of the state.</summary>
    public float Fade = 0.1f;

    public override void OnClipStart() => Target?.GetBelow<Animator>()?.CrossFade(State, Fade);
}

/// <summary>Carries the target, gently at both ends, from where it is to a local place.</summary>
public sealed class MoveClip : ClipBehaviour
{
    public Vector3 Position;
    public Vector3 Euler;

    private (Vector3 Position, Quaternion Rotation)? _from;

    public override void OnClipFrame(float share)
    {
        if (Target is not { } target) return;

        _from ??= (target.LocalPosition, target.LocalRotation);
        float eased = Maths.SmoothStep(0, 1, share);
        target.LocalPosition = Vector3.Lerp(_from.Value.Position, Position, eased);
        target.LocalRotation = Quaternion.Slerp(_from.Value.Rotation, Rotations.Euler(Euler), eased);
    }
}

/// <summary>Has the target, such as a film's camera, active for as long as it lasts.</summary>
public sealed class ActivateClip : ClipBehaviour
{
    public override void OnClipFrame(float share) => Target?.SetActive(share < 1);

    public override void OnGraphStop() => Target?.SetActive(false);
}
