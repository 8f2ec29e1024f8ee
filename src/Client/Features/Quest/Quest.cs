namespace Kel;

/// <summary>One quest that the player holds.</summary>
public sealed partial class Quest;
