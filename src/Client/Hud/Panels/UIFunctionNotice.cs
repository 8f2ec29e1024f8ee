namespace Kel;

/// <summary>The place of the notice of the function that unlocks next.</summary>
public sealed class UIFunctionNotice : UIController;
