namespace Kel;

/// <summary>
/// Which stone is better for a hole. A bloodstone has a higher level than any gem, but is worth only what is set into it.
/// </summary>
internal static class StoneWorth
{
    public static int LevelOf(int stone) => GoodsTemplateData.FindTemplate(stone)?.q_Goodlevel ?? 0;

    /// <summary>The fight power that it gives, with the gems in it.</summary>
    public static int PowerOf(Goods stone) => Goods.PowerOfStone(stone.goodindex) + stone.GetBloodFight();

    /// <summary>Higher by its level, and no weaker; of two bloodstones the stronger.</summary>
    public static bool Beats(Goods stone, InlaysInfo hole)
    {
        int gain = PowerOf(stone) - Goods.PowerOfSocket(hole);
        return LevelOf(stone.goodindex) > LevelOf(hole.modeID)
            ? gain >= 0
            : gain > 0 && stone.GoodsBaseInfo?.Type == GoodsKind.Bloodstone
                && GoodsTemplateData.FindTemplate(hole.modeID)?.Type == GoodsKind.Bloodstone;
    }
}
