namespace Kel;

/// <summary>Lets its object come in gently whenever it is switched on. It takes clicks from the first frame.</summary>
public sealed class Appear : Component
{
    public float Seconds = 0.16f;

    /// <summary>The scale at which it starts; 1 leaves the scale alone.</summary>
    public float Scale = 1;

    /// <summary>The alpha at which its widget or panel starts. At 0 it couldn't be hit.</summary>
    public float Alpha = 0.1f;

    private float _share = 1;

    public override void OnEnable() => Replay();

    public void Replay() => Apply(0);

    public override void Update()
    {
        if (_share < 1) Apply(Math.Min(1, _share + Time.UnscaledDeltaTime / Seconds));
    }

    private void Apply(float share)
    {
        _share = share;
        float eased = Ease.OutCubic.At(share);
        Get<Area>()?.Alpha = float.Lerp(Alpha, 1, eased);
        if (Scale != 1 && !Object.HiddenByScale) Object.LocalScale = new Vector3(float.Lerp(Scale, 1, eased));
    }
}
