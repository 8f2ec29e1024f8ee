namespace Kel;

/// <summary>
/// Which stone is better for a hole. A bloodstone has a higher level than any gem, but is worth only what is set into it.
/// </summary>
internal static class StoneWorth
{
    public static int LevelOf(int stone) => GoodsTemplateData.FindTemplate(stone)?.q_Goodlevel ?? 0;

    /// <summary>The fight power that it gives, with the gems in it.</summary>
    public static int PowerOf(Goods stone) => Goods.PowerOfStone(stone.goodindex) + stone.GetBloodFight();

    /// <summary>Of two gems the one with the higher level, if it is no weaker; with a bloodstone among them the stronger.</summary>
    public static bool Beats(Goods stone, InlaysInfo hole)
    {
        int gain = PowerOf(stone) - Goods.PowerOfSocket(hole);
        bool hasBloodstone = stone.GoodsBaseInfo?.Type == GoodsKind.Bloodstone
            || GoodsTemplateData.FindTemplate(hole.modeID)?.Type == GoodsKind.Bloodstone;
        return hasBloodstone ? gain > 0 : gain >= 0 && LevelOf(stone.goodindex) > LevelOf(hole.modeID);
    }
}
