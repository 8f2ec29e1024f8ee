namespace Kel;

/// <summary>The family that a role belongs to.</summary>
public sealed class MyTradeInfo
{
    public long tradeID;
}
