namespace Kel;

/// <summary>Opens, stacks, caches and closes the windows.</summary>
public sealed partial class UIManager : MonoSingleton<UIManager>;
