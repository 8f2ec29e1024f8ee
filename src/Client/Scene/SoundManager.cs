namespace Kel;

/// <summary>Music and sounds.</summary>
public sealed partial class SoundManager : MonoSingleton<SoundManager>;
