namespace Kel;

/// <summary>Where an effect is placed, and whether it follows.</summary>
public enum EffectPointType
{
    BodyPointWorld = 0,
    BodyPointFollow = 1,
    World = 2,
}
