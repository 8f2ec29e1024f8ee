namespace Kel;

public readonly record struct GoodsTipShow(GoodsTemplate goodinfo, long num);

public readonly record struct GoodsToPack(GoodsTemplate goodinfo, long num);

public sealed partial class Global
{
    /// <summary>The gains that wait for their line at the side of the screen.</summary>
    public readonly Queue<GoodsTipShow> ShowHitGoodsTipQueue = [];

    /// <summary>The gains that wait to fly into the bag.</summary>
    public readonly Queue<GoodsToPack> ShowGoodsToPackQueue = [];

    /// <summary>A roll for loot is under way.</summary>
    public bool isRoll;

    /// <summary>The medicines to choose from, and the panel under which their table hangs.</summary>
    public readonly List<Goods> uigoodtablelist = [];

    public SceneObject? uigoodstableparent;
}
