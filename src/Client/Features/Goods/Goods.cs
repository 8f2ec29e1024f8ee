namespace Kel;

/// <summary>The client's copy of one item.</summary>
public sealed partial class Goods;
