using com.proto;

namespace Kel;

// Recasting, and what the item adds to the fight power.
public sealed partial class Goods
{
    public readonly GoodsRecastInfo recastInfoData = new();

    public void SetEquipRecastInfo(ResObjInRefineMessage msg)
    {
        recastInfoData.SetCosts(msg.gemnum, msg.goodsid, msg.goodsnumber, msg.basegold);
        SetRecastBaseInfo(msg.newAddonData);
        recastInfoData.recastAtt = null;
    }

    public void SetEquipRecastInfo(ResObjRefineMessage msg)
    {
        recastInfoData.SetCosts(msg.gemnum, msg.goodsid, msg.goodsnumber, msg.basegold);
        SetRecastBaseInfo(msg.addon);
        if (msg.update is not null) recastInfoData.recastAtt = msg.update.randomvalue;
    }

    public void SetRecastInfo(UpAddonData recastData) => recastInfoData.curAtt = recastData.randomvalue;

    public void SetRecastBaseInfo(UpAddonData? recastBase)
    {
        if (recastBase is not null) SetRecastInfo(recastBase);
    }

    /// <summary>The player keeps what the last recast has brought.</summary>
    public void RePlaceAtt()
    {
        if (recastInfoData.recastAtt is { } offered)
        {
            recastInfoData.curAtt = offered;
            recastInfoData.recastAtt = null;
        }
    }

    /// <summary>The fight power of its attributes and its stars, for its own occupation or else the player's.</summary>
    public int GetAttackValue() => DataManager.Instance.CaculateFight(OwnAddons, Occupation);

    /// <summary>What the strengthening and the stars of the player's slot, its stones and its recasting add.</summary>
    public int GetAdditionAttackValue()
    {
        Player player = Player.MainPlayer;
        int slot = GoodsBaseInfo?.q_Equiptype ?? 0;
        int strength = player.WeaponStrongData.GetValueOrDefault((EquipPos)slot)?.GetAttackValue(player.Job) ?? 0;
        float starShare = (player.PlayerEquipPosStarLvDics.GetValueOrDefault(slot)?.q_percent ?? 0) / 100;
        int stars = (int)MathF.Ceiling(starShare * recastInfoData.GetCurAttackValue());
        return (int)(strength + stars + EquipInlayInfo.Values.Sum(PowerOfSocket) + GoodsRecastInfo.PowerOf(recastInfoData.curAtt));
    }

    /// <summary>
    /// What the arrows of the bag and of the tips say: by how much it beats the worn piece of its slot, if both are for one occupation.
    /// What has been made of either, such as gems, doesn't count.
    /// </summary>
    public int GainByItself => GoodsBaseInfo is { Type: GoodsKind.Equipment } row
        && Player.MainPlayer.GetEquip((EquipPos)row.q_Equiptype) is { } worn && worn.GoodsBaseInfo?.s_job == row.s_job
        ? Helper.Instance.CompareEquipFight(this, worn)
        : 0;

    /// <summary>What the wearer's fight power gains when it takes the place of another. A suit may lose a piece.</summary>
    public int GetGainOver(Goods? worn)
    {
        Player player = Player.MainPlayer;
        int lost = worn is { suitType: not 0 and var suit } && player.GetEquip((EquipPos)worn.EquipPosition) == worn && player.BreaksSuit(this)
            ? player.PowerLostWithPieceOf(suit)
            : 0;
        return PowerWhenWorn - (worn?.PowerWhenWorn ?? 0) - lost;
    }

    /// <summary>The fight power of the stones in its sockets.</summary>
    public int GetBloodFight() => EquipInlayInfo.Values.Sum(socket => PowerOfStone(socket.modeID));

    private int Occupation => GoodsBaseInfo is { s_job: not 0 } row ? row.s_job : Player.MainPlayer.Job;

    private IEnumerable<AddonInfo> OwnAddons =>
        [.. BaseAddon, .. DataManager.Instance.GetAddonInfoDic(GoodsBaseInfo?.s_starsattribute).Values];

    private int PowerWhenWorn =>
        DataManager.Instance.CaculateFight(OwnAddons.Where(static addon => addon.IsStrength), Occupation) + GetAdditionAttackValue();

    /// <summary>With the gems that are set into its bloodstone.</summary>
    internal static int PowerOfSocket(InlaysInfo socket) =>
        PowerOfStone(socket.modeID) + socket.inlay.Values.Sum(gem => PowerOfStone(gem.modelID));

    internal static int PowerOfStone(int id) =>
        GoodsTemplateData.FindTemplate(id)?.GetAttackValue(Player.MainPlayer.Job) ?? 0;
}
