using com.proto;

namespace Kel;

// The names of channels, slots, posts and states, and the progress of a condition.
public sealed partial class Helper
{
    private const int WeaponSlotText = 700680; // The other slots follow.

    public string GetEquipPosName(EquipPos pos) =>
        pos is >= EquipPos.WEAPON and <= EquipPos.BLET ? Text(WeaponSlotText + (pos - EquipPos.WEAPON)) : "";

    /// <summary>A condition in words, with its progress in red or green; empty for one that isn't shown.</summary>
    public string GetConditionStr(AchCondition condition) => ConditionText.Of(condition);

    public static string GoodsName(int goodsId) => GetGoodsIconOrName(goodsId, isGoodsName: true);
}
