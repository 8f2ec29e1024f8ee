/*
 * Records the star row of an equipment slot from either of two server messages, which name the
 * slot and the level differently. Both methods replace the slot's earlier row, and a null message
 * changes nothing.
 */
using com.proto;

namespace Kel;

public sealed partial class Player
{
    /// <summary>The stars that each slot has reached.</summary>
    public readonly Dictionary<int, GoodsItemUpStar?> PlayerEquipPosStarLvDics = [];

    /// <summary>The row that was stored last.</summary>
    public GoodsItemUpStar? upstarData;

    public void SetPlayerEquipPosStarLvData(ResRefinelevelUpMessage? msg)
    {
        if (msg is not null)
            PlayerEquipPosStarLvDics[msg.ID] = upstarData = GoodsItemUpStarData.GetTemplate(msg.UpLevel);
    }

    public void SetPlayerEquipPosStarLvData(ResStrengthenUpInfoMessage? msg)
    {
        if (msg is not null)
            PlayerEquipPosStarLvDics[msg.pos] = upstarData = GoodsItemUpStarData.GetTemplate(msg.upStarLevel);
    }
}
