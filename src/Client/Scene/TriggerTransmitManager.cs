namespace Kel;

/// <summary>The triggers of a map that carry the player elsewhere.</summary>
public sealed partial class TriggerTransmitManager : MonoSingleton<TriggerTransmitManager>;
