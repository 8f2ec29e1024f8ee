namespace Kel.Engine;

/// <summary>A scene's light: while it runs, its lighting is <see cref="Lighting.Current"/>.</summary>
public sealed class SunLight : Component
{
    /// <summary>The tag of the object that carries it.</summary>
    public const string Tag = "Light";

    private Lighting? _shown;

    public Lighting Lighting { get; set => Change(ref field, value); } = Lighting.Day;

    /// <summary>What <see cref="IsNight"/> shows instead; none where it changes nothing.</summary>
    public Lighting? Night { get; set => Change(ref field, value); }

    public bool IsNight { get; set => Change(ref field, value); }

    public bool CastsShadows { get; set => Change(ref field, value); } = true;

    public override void OnEnable()
    {
        Lighting lighting = (IsNight ? Night : null) ?? Lighting;
        Lighting.Current = _shown = CastsShadows ? lighting : lighting with { ShadowStrength = 0 };
    }

    public override void OnDisable()
    {
        if (ReferenceEquals(Lighting.Current, _shown)) Lighting.Current = Lighting.Day;
    }

    private void Change<T>(ref T property, T value)
    {
        property = value;
        if (IsRunning) OnEnable();
    }
}
