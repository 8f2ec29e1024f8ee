namespace Kel;

/// <summary>The effects that play in the world.</summary>
public sealed partial class EffectManager : MonoSingleton<EffectManager>;
