namespace Kel;

/// <summary>The bag, the warehouse and what is worn.</summary>
public sealed partial class GoodsManager : MonoSingleton<GoodsManager>;
