using com.proto;

namespace Kel;

/// <summary>The client's copy of one item: a stack in the bag, or something that is worn or shown.</summary>
public sealed partial class Goods
{
    public const int VipHole = 5;

    private const int EquipmentType = 2;
    private const int BloodstoneType = 10;
    private const int RuneType = 11;

    /// <summary>The server's id of this very stack.</summary>
    public long ID;

    /// <summary>The id of its kind.</summary>
    public int goodindex;
    public bool isShowNewIcon;
    public int GraphicsID;
    public string OrgName = "";
    public string DisName = "";
    public int Level;
    public int suitType;
    public bool bBind;

    /// <summary>The item whose look it has taken; 0 for its own.</summary>
    public int MagcIndex;

    // Server times: last used, made, and when it expires.
    public long cdStartTime;
    public long startgettime;
    public long lasthastime;

    private List<AddonInfo> baseAddon = [];

    public long Amount { get; set; }

    /// <summary>Its cell; -1 when it takes none.</summary>
    public int PackegPos { get; set; }

    /// <summary>An <see cref="EquipPos"/> while it is worn.</summary>
    public int EquipPosition { get; set; } = int.MaxValue;

    public long ExperiencePearlExp { get; set; }

    public GoodsTemplate? GoodsBaseInfo => GoodsTemplateData.FindTemplate(goodindex);

    public bool IsCdTime => GameApp.ServerTime - cdStartTime < GoodsBaseInfo?.q_goodusecd;

    /// <summary>Of an experience bead: 0 empty, 1 filling, 2 full.</summary>
    public int ExperiencePearState => ExperiencePearlExp >= GoodsBaseInfo?.q_heroexp ? 2 : ExperiencePearlExp > 0 ? 1 : 0;

    /// <summary>Its attributes: as the server rolled them for equipment of some quality, else those of its kind.</summary>
    public List<AddonInfo> BaseAddon
    {
        get => GoodsBaseInfo switch
        {
            null or { s_quality: not 0, Type: EquipmentType or BloodstoneType } => baseAddon,
            { Type: RuneType } => AddonInfo.GetAddonInfoList(RuneItemTemplateData.GetRuneAttribute(goodindex, Level), Player.MainPlayer.Job),
            var row => AddonInfo.GetAddonInfoList(row.s_attributeindex, Player.MainPlayer.Job),
        };
        set => baseAddon = value;
    }

    public void SetBaseInfo(ItemAttribute bin)
    {
        (ID, bBind, GraphicsID, goodindex) = (bin.id, bin.bind, bin.modelId, bin.modelId);
        if (GoodsBaseInfo is not { } row)
        {
            Log.Error($"物品配置表错误: {goodindex}");
            return;
        }

        (OrgName, DisName) = (row.q_name, row.DisplayName);
        (Level, Amount, PackegPos, suitType) = (bin.level, bin.count, bin.gridId, bin.suitType);
        (startgettime, lasthastime, ExperiencePearlExp) = (bin.createTime, bin.losttime, bin.exp);
        baseAddon = AddonInfo.GetAddonInfoList(bin.equipAttr, 0);
        SetInlayInfo(bin.inlays);
    }

    public void SetBaseInfo(Equipment bin)
    {
        (ID, goodindex) = (bin.id, bin.CharEuipID);
        if (GoodsBaseInfo is not { } row) return;

        OrgName = DisName = row.DisplayName;
        GraphicsID = row.c_artModelid;
        if (bin.EuipPOS == (int)EquipPos.EXP_BEAD) ExperiencePearlExp = bin.exp;
        baseAddon = AddonInfo.GetAddonInfoList(bin.equipAttr, 0);
        SetInlayInfo(bin.inlays);
    }

    /// <summary>The fight power of its attributes and its stars, for its own occupation or else the player's.</summary>
    public int GetAttackValue()
    {
        int job = GoodsBaseInfo is { s_job: not 0 } row ? row.s_job : Player.MainPlayer.Job;
        return DataManager.Instance.CaculateFight(
            [.. BaseAddon, .. DataManager.Instance.GetAddonInfoDic(GoodsBaseInfo?.s_starsattribute).Values], job);
    }
}
