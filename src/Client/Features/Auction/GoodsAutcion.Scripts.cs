namespace Kel;

/// <summary>One listing of the auction house.</summary>
public sealed class GoodsAutcion
{
    public long id;
    public int itemCount;
    public int itemPrice;
    public long owner;
    public long expireTime;
}
