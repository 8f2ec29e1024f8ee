namespace Kel;

public struct InlayCost(int costID, int costNum)
{
    public int costID = costID;
    public int costNum = costNum;
}

// What the forge can do with the bag's contents: fill sockets, and compose.
public sealed partial class Helper
{
    private const int FirstHoleText = 700758;

    private static readonly int[] HolePlateQualities = [1, 5, 2, 4, 3, 6];

    /// <summary>How many are missing of the item at which the last <see cref="InlayIsUp(int)"/> stopped.</summary>
    public long needNum;

    /// <summary>The costs that it had added up by then, by item id.</summary>
    public readonly Dictionary<int, InlayCost> costList = [];

    /// <summary>The bag's stones that fit a kind of socket. A bloodstone without gems fits none.</summary>
    public List<Goods> GetInlayGemList(int type) => Player.MainPlayer.PackegGoods.FindAll(goods =>
        goods.GoodsBaseInfo is { Type: 6 or 10 } stone && (type == HoleType.Any || stone.s_subType == type)
        && (stone.Type == GoodsKind.Gem || goods.FilledHoles > 0));

    /// <summary>The best stone that beats the one in the socket.</summary>
    public Goods? CanUplevelInlay(InlaysInfo InlayPosData) =>
        InlayPosData.modeID != 0 && BestStone(InlayPosData) is { } best && StoneWorth.Beats(best, InlayPosData) ? best : null;

    /// <summary>
    /// The best stone, if the socket is empty, or that stone beats its own, or its own can be composed
    /// into a better one.
    /// </summary>
    public Goods? FindInlayTypeGem(InlaysInfo InlayPosData)
    {
        Goods? best = BestStone(InlayPosData);
        if (InlayPosData.modeID == 0) return best;

        // Windows read the compose costs afterwards, so they are worked out whenever a stone is no
        // improvement by itself.
        bool composes = GetInlayGemList(InlayPosData.holetype).Exists(stone => !StoneWorth.Beats(stone, InlayPosData))
            && InlayIsUp(InlayPosData.modeID);
        return best is not null && (composes || StoneWorth.Beats(best, InlayPosData)) ? best : null;
    }

    /// <summary>Whether one of the item's open sockets can be filled or improved.</summary>
    public bool FinInlayEquip(Goods good) => good.EquipInlayInfo.Values.Take(Goods.VipHole + 1)
        .Where((socket, place) => (place < Goods.VipHole ? good.GoodsBaseInfo?.s_steps ?? 0 : Player.MainPlayer.VipLevel) >= socket.level)
        .Any(socket => FindInlayTypeGem(socket) is not null);

    /// <summary>Whether the bag holds what composes this stone into a better one.</summary>
    public bool InlayIsUp(int gemId)
    {
        needNum = 0;
        costList.Clear();
        return InlayIsUp(gemId, 1);
    }

    /// <summary>The same, adding so many times its costs to <see cref="costList"/>.</summary>
    public bool InlayIsUp(int gemId, int totalNum)
    {
        if (HechengTemplateData.GetTemplateByGoodsID(gemId) is not { } recipe) return false;

        foreach (string text in (ReadOnlySpan<string>)[recipe.q_cost, recipe.q_minormaterial, recipe.q_mainmaterial_selected])
        {
            // A cost that can't be read must not pass for free.
            if (ReadCost(text) is not { } cost) return false;
            if (cost.costID != 0 && !IsEnughCost(cost.costID, cost.costNum, out needNum)) return false;

            AddInlayDic(new InlayCost(cost.costID, totalNum * cost.costNum));
        }

        return true;
    }

    public void AddInlayDic(InlayCost cost)
    {
        if (cost.costID != 0)
        {
            costList[cost.costID] = new InlayCost(cost.costID, costList.GetValueOrDefault(cost.costID).costNum + cost.costNum);
        }
    }

    public bool ExistComposeItem(Goods item) => ExistComposeItem(item.goodindex);

    public bool ExistComposeItem(int id) => CompoundTemplateData.FindTemplate(id) is { } recipe
        && Array.TrueForAll(
            [recipe.q_composegod, recipe.q_composegoods, recipe.q_composemedium], static cost => Readiness.Holding(cost).IsReady);

    public bool ExistComItem(Goods item) => ExistComposeItem(item);

    /// <summary>How much more fight power the first gives.</summary>
    public int CompareEquipFight(Goods? curGoods, Goods? compareGoods) =>
        curGoods is null ? 0 : curGoods.GetAttackValue() - (compareGoods?.GetAttackValue() ?? 0);

    public int GetAllEquipStrongLv(RoleObject role) => role.WeaponStrongData.Values.Sum(row => row?.q_uplevel ?? 0);

    /// <summary>Shows an empty socket on the plain plate.</summary>
    public void SetGemHoleQuality(Sprite sprite, int holeType)
    {
        WidgetEffects.Clear(sprite.Object);
        if (IsHoleType(holeType)) sprite.SpriteName = GoodsManager.GetPlateIconName(0);
    }

    /// <summary>Shows an empty socket on the plate of its kind.</summary>
    public void SetGemHoleQuality02(Sprite sprite, int holeType)
    {
        SetGemHoleQuality(sprite, holeType);
        if (IsHoleType(holeType))
            sprite.SpriteName = GoodsManager.GetPlateIconName(HolePlateQualities[holeType - HoleType.Green]);
    }

    public string SetGemHoleDesc(int holeType) =>
        Text(IsHoleType(holeType) ? FirstHoleText + holeType - HoleType.Green : 0);

    private static InlayCost? ReadCost(string cost) => MalformedText.ReadOr<InlayCost?>(null, "compose cost", cost,
        static text => text.Split(',') is [var id, var count, ..] ? new InlayCost(int.Parse(id), int.Parse(count)) : new InlayCost(0, 0));

    private static bool IsHoleType(int type) => type is >= HoleType.Green and <= HoleType.Any;

    /// <summary>One that beats what is in the socket goes before one that doesn't.</summary>
    private Goods? BestStone(InlaysInfo socket) => GetInlayGemList(socket.holetype)
        .MaxBy(stone => (StoneWorth.Beats(stone, socket), StoneWorth.LevelOf(stone.goodindex)));
}
