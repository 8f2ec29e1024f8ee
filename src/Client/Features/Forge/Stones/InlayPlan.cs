using static Kel.EGOODS_ADDON_PRO;

namespace Kel;

/// <summary>
/// Which of the bag's stones one click sets into an item's holes. It counts on its own, so that each
/// stone is planned once.
/// </summary>
internal sealed class InlayPlan
{
    /// <summary>
    /// The colours in the order in which equal gems are taken, each with the attribute that is preferred in it.
    /// </summary>
    private static readonly (int Kind, EGOODS_ADDON_PRO Preferred)[] Colours =
        [
            (HoleType.Red, ATTACK),
            (HoleType.Green, MAX_HP),
            (HoleType.Purple, CRIT),
            (HoleType.Yellow, DEFENCE),
            (HoleType.Blue, MAGIC_DEFENCE),
        ];

    /// <summary>By kind of hole, the best first.</summary>
    private readonly Dictionary<int, Goods[]> gemsDict = [];
    private readonly Dictionary<long, long> _planned = [];

    public InlayPlan(List<Goods> bag)
    {
        List<Goods> allgem = [.. bag.Where(item => item.GoodsBaseInfo?.Type == GoodsKind.Bloodstone && UIInlayNew.IsBloodHaveGem(item))
            .OrderByDescending(stone => stone.GetBloodFight())];
        foreach ((int kind, EGOODS_ADDON_PRO preferred) in Colours)
        {
            gemsDict[kind] = [.. bag.Where(item => item.GoodsBaseInfo is { Type: GoodsKind.Gem } row && row.s_subType == kind)
                .OrderByDescending(gem => StoneWorth.LevelOf(gem.goodindex))
                .ThenByDescending(gem => gem.GoodsBaseInfo!.additionIndex.ContainsKey(preferred))];
            allgem.AddRange(gemsDict[kind]);
        }

        gemsDict[HoleType.Any] =
            [.. allgem.OrderByDescending(StoneWorth.PowerOf).ThenByDescending(stone => StoneWorth.LevelOf(stone.goodindex))];
    }

    /// <summary>
    /// "{hole:stone,hole:stone}" for every open hole that can be filled or bettered; null when there is none.
    /// </summary>
    public string? TextFor(Goods item)
    {
        List<string> entries = [];
        foreach ((int number, InlaysInfo hole) in item.EquipInlayInfo.OrderBy(hole => hole.Key))
        {
            if (!IsOpen(item, number, hole)) continue;

            Goods? best = gemsDict.GetValueOrDefault(hole.holetype)?.FirstOrDefault(stone =>
                _planned.GetValueOrDefault(stone.ID) < stone.Amount && (hole.modeID == 0 || StoneWorth.Beats(stone, hole)));
            if (best is null) continue;

            _planned[best.ID] = _planned.GetValueOrDefault(best.ID) + 1;
            entries.Add($"{number}:{best.ID}");
        }

        return entries.Count == 0 ? null : $"{{{string.Join(',', entries)}}}";
    }

    /// <summary>A hole opens with the item's steps, and the last with the VIP level.</summary>
    public static bool IsOpen(Goods item, int number, InlaysInfo hole) =>
        (number == Goods.VipHole ? Player.MainPlayer.VipLevel : item.GoodsBaseInfo?.s_steps ?? 0) >= hole.level;
}
