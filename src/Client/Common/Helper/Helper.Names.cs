using com.proto;

namespace Kel;

// The names of channels, slots, posts and states, and the progress of a condition.
public sealed partial class Helper
{
    private const int WeaponSlotText = 700680; // The other slots follow.

    public static string GetChannelName(Protos_ChatType type) => Text(type switch
    {
        Protos_ChatType.WORLD => 740402,
        Protos_ChatType.COMPOSITE => 740403,
        Protos_ChatType.PARTY => 740404,
        Protos_ChatType.GROUP => 740405,
        Protos_ChatType.PRIVATE => 740406,
        Protos_ChatType.SYSTEM => 740407,
        Protos_ChatType.LABA => 740408,
        Protos_ChatType.FACTION => 740409,
        Protos_ChatType.RECRUIT => 701021,
        Protos_ChatType.DROP => 701019,
        _ => 0,
    });

    public string GetEquipPosName(EquipPos pos) =>
        pos is >= EquipPos.WEAPON and <= EquipPos.BLET ? Text(WeaponSlotText + (pos - EquipPos.WEAPON)) : "";

    public static string GetPostNameByUnionPost(UnionPost post) => Text(post switch
    {
        UnionPost.UNIONBADGE => 727009,
        UnionPost.UNIONPROBADGE => 727083,
        UnionPost.UNIONELDER => 727084,
        UnionPost.UNIONMEMBER => 727085,
        _ => 0,
    });

    public string GetQuestStateStr(EQuestState state) => Text(state switch
    {
        EQuestState.None => 700065,
        EQuestState.NeeDTalk or EQuestState.Doing => 700064,
        EQuestState.Over => 700063,
        _ => 0,
    });

    /// <summary>A condition in words, with its progress in red or green; empty for one that isn't shown.</summary>
    public string GetConditionStr(AchCondition condition) => ConditionText.Of(condition);

    public static string GoodsName(int goodsId) => GetGoodsIconOrName(goodsId, isGoodsName: true);
}
