namespace Kel;

/// <summary>The overlay on which short-lived things of all features are shown, such as countdowns and fades.</summary>
public sealed partial class WindowEffectCenter : WindowSingleton<WindowEffectCenter>;
