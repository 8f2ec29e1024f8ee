namespace Kel.Engine;

/// <summary>Moves the local position.</summary>
public sealed class TweenPosition : Tween<Vector3>
{
    private protected override void Apply(float share) => Object.LocalPosition = Vector3.Lerp(From, To, share);
}

public sealed class TweenScale : Tween<Vector3>
{
    public TweenScale() => From = To = Vector3.One;

    private protected override void Apply(float share) => Object.LocalScale = Vector3.Lerp(From, To, share);
}

/// <summary>Turns through Euler angles in degrees, so that it can go all the way round.</summary>
public sealed class TweenRotation : Tween<Vector3>
{
    private protected override void Apply(float share) => Object.LocalEuler = Vector3.Lerp(From, To, share);
}

/// <summary>Fades the widget or panel of its object.</summary>
public sealed class TweenAlpha : Tween<float>
{
    public TweenAlpha() => From = To = 1;

    private protected override void Apply(float share) => Get<Area>()?.Alpha = float.Lerp(From, To, share);
}

public sealed class TweenColor : Tween<Color>
{
    public TweenColor() => From = To = Color.White;

    private protected override void Apply(float share) => Get<Widget>()?.Color = Color.Lerp(From, To, share);
}

/// <summary>Resizes the widget or panel of its object.</summary>
public sealed class TweenSize : Tween<Vector2>
{
    private protected override void Apply(float share) => Get<Area>()?.Size = Vector2.Lerp(From, To, share);
}
