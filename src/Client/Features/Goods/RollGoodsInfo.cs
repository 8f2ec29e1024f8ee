namespace Kel;

/// <summary>A piece of loot that the team rolls for.</summary>
public sealed class RollGoodsInfo
{
    public long rollsID;
    public Goods? good;

    private long _deadline;

    /// <summary>The milliseconds that are left; setting it starts the countdown.</summary>
    public long rollsRefTime
    {
        get => _deadline - GameApp.ServerTime;
        set => _deadline = GameApp.ServerTime + value;
    }
}
