namespace Kel;

/// <inheritdoc cref="UIFoodOfLoveBaby"/>
public sealed class UIFoodOfLoveBox : UIController;
