namespace Kel;

/// <summary>A piece of loot that the team rolls for.</summary>
public sealed class RollGoodsInfo
{
    public long rollsID;
    public Goods? good;

    /// <summary>The milliseconds that the offer lasts.</summary>
    public long maxRefTime;

    private long rollsreftime;

    /// <summary>The milliseconds that are left; setting it starts the countdown.</summary>
    public long rollsRefTime
    {
        get => rollsreftime - GameApp.ServerTime;
        set
        {
            maxRefTime = value;
            rollsreftime = GameApp.ServerTime + value;
        }
    }
}
