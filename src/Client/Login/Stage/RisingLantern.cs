namespace Kel;

/// <summary>
/// A sky lantern that rises from where it stands, fades into the distance and sets out again. Large ones
/// are near, and faster.
/// </summary>
public sealed class RisingLantern : Component
{
    private const float Rise = 440;
    private const float Wind = 50;
    private const float SpeedPerSize = 0.24f;

    /// <summary>How much of its way lies behind it.</summary>
    public float Share;

    private Widget Picture => field ??= Get<Widget>()!;
    private Vector3 _start;

    public override void OnCreate() => _start = Object.LocalPosition;

    public override void Update()
    {
        Share = (Share + Time.UnscaledDeltaTime * Picture.Width * SpeedPerSize / Rise) % 1;
        float sway = 7 * MathF.Sin(Share * 16 + _start.X);
        Object.LocalPosition = _start + new Vector3(Share * Wind + sway, Share * Rise, 0);
        Object.LocalScale = new Vector3(1 - Share / 2);
        Picture.Alpha = Maths.Clamp01(Math.Min(Share * 12, (1 - Share) * 4));
    }
}
