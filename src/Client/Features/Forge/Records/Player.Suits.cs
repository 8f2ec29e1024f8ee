namespace Kel;

// What a suit loses with a piece that is replaced.
public sealed partial class Player
{
    /// <summary>
    /// Whether wearing the item would take apart the suit of what it replaces. That passes only to a piece of the same step that can
    /// join it, and is in no other.
    /// </summary>
    internal bool BreaksSuit(Goods item) => item.GoodsBaseInfo is { } row
        && GetEquip((EquipPos)row.q_Equiptype) is { suitType: not 0 and var suit } worn && suit != item.suitType
        && (item.suitType != 0 || worn.GoodsBaseInfo?.s_steps != row.s_steps || !row.suitTypeList.Contains(suit));

    /// <summary>The fight power that goes with one piece of that suit.</summary>
    internal int PowerLostWithPieceOf(int suit)
    {
        int pieces = Equipment.Values.Count(worn => worn.suitType == suit);
        return SuitTemplateData.Query(stage => stage.q_suittype == suit && stage.q_suitnumber == pieces) is { } lost
            ? DataManager.Instance.CaculateFight([.. lost.suitAddonDic.Values, .. lost.suitPercentAddonDic.Values.Select(Worth)], Job)
            : 0;
    }

    /// <summary>What a share of an attribute comes to.</summary>
    private AddonInfo Worth(AddonInfo share)
    {
        long whole = Array.Find(ShownAttributes.Basic, shown => shown.NameText == share.type).Of?.Invoke(this) ?? 0;
        return new AddonInfo(share.type, (int)(whole * share.max / CONST.specialNummax));
    }
}
