namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Goods
{
    /// <summary>The fight power that a link in the chat came with.</summary>
    public int FightValue;
    private const int LastDullRefinement = 4;

    /// <summary>The brightest glow among the stones with these ids.</summary>
    public static int GetInlayEffectLV(int[] holes) =>
        holes.Select(stone => GetInlayLevel(GoodsTemplateData.FindTemplate(stone)?.q_Goodlevel ?? 0)).DefaultIfEmpty().Max();

    public static int GetRefineEffectLV(int refine) => refine > LastDullRefinement ? 1 : 0;

    /// <summary>By socket, the fight power of the gems that are set into its stone.</summary>
    public Dictionary<int, int> GetEquipBloodFightInfo() => EquipInlayInfo.Where(socket => socket.Value.inlay.Count > 0)
        .ToDictionary(socket => socket.Key, socket => socket.Value.inlay.Values.Sum(gem => PowerOfStone(gem.modelID)));

    public static int GetInlayLevel(int inlaylevel) => inlaylevel switch { <= 2 => 0, <= 5 => 1, <= 9 => 2, _ => 3 };
}
