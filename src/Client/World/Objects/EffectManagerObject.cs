namespace Kel;

/// <summary>
/// Sits on the root of all map objects and loose effects, so that its count of an effect is that of the whole world.
/// </summary>
public sealed class EffectManagerObject : MapObject;
