namespace Kel;

/// <summary>The right edge, a slot for other windows.</summary>
public sealed class UIRight : UIController;
