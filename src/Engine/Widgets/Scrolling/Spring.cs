namespace Kel.Engine;

/// <summary>
/// While enabled, eases its object to a local position, and then switches itself off. A panel's region stays in place.
/// </summary>
public sealed class Spring : Component
{
    private const float Arrived = 0.1f;

    public Vector3 Target { get; set; }

    /// <summary>8 is a soft glide; from about 1000 on it arrives in one frame.</summary>
    public float Strength { get; set; } = 8;

    public Action? Finished { get; set; }

    public void MoveTo(Vector3 target, float strength = 8)
    {
        Target = target;
        Strength = strength;
        Enabled = true;
    }

    public override void Update()
    {
        Vector2 left = (Target - Object.LocalPosition).AsVector2();
        Vector2 step = left * (1 - MathF.Exp(-Strength * Time.UnscaledDeltaTime));
        bool arrives = (left - step).Length() < Arrived;
        if (arrives) step = left;

        if (Get<ClipPanel>() is { } panel) panel.MoveBy(step);
        else Object.LocalPosition += new Vector3(step, 0);
        if (!arrives) return;

        Enabled = false;
        Finished?.Invoke();
    }
}
