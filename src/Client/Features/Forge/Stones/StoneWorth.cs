namespace Kel;

/// <summary>
/// Which of two stones is better in a hole. Stones of one kind go by their level. A hole for any kind also takes bloodstones, which give
/// only what the gems inside them do, so there the strength decides.
/// </summary>
internal static class StoneWorth
{
    public static int In(int holeType, Goods stone) => holeType == HoleType.Any
        ? PowerOf(stone.goodindex) + stone.GetBloodFight()
        : LevelOf(stone.goodindex);

    /// <summary>Of what the hole holds now; 0 for an empty one.</summary>
    public static int In(InlaysInfo hole) => hole.holetype == HoleType.Any
        ? PowerOf(hole.modeID) + hole.inlay.Values.Sum(static gem => PowerOf(gem.modelID))
        : LevelOf(hole.modeID);

    private static int LevelOf(int stone) => GoodsTemplateData.FindTemplate(stone)?.q_Goodlevel ?? 0;

    private static int PowerOf(int stone) => GoodsTemplateData.FindTemplate(stone)?.GetAttackValue(Player.MainPlayer.Job) ?? 0;
}
