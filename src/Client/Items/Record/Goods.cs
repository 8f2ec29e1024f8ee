using com.proto;

namespace Kel;

/// <summary>The client's copy of one item: a stack in the bag, or something that is worn or shown.</summary>
public sealed partial class Goods
{
    public const int VipHole = 5;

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

    /// <summary>The item's listing, when it stands for one of the auction house.</summary>
    public GoodsAutcion? goodAuction;

    /// <summary>The forge's lists show it as worn.</summary>
    public bool isEquip;

    /// <summary>The attributes as the server rolled them; <see cref="BaseAddon"/> says which ones count.</summary>
    public List<AddonInfo> baseAddon = [];

    public long Amount { get; set; }

    /// <summary>The item's cell; -1 when it takes none.</summary>
    public int PackegPos { get; set; }

    /// <summary>An <see cref="EquipPos"/> while it is worn.</summary>
    public int EquipPosition { get; set; } = int.MaxValue;

    public long ExperiencePearlExp { get; set; }

    public GoodsTemplate? GoodsBaseInfo => GoodsTemplateData.FindTemplate(goodindex);

    /// <summary>Whether it takes a cell; currencies don't.</summary>
    public bool IsListed => GoodsBaseInfo is { c_backpack_display: 0 };

    /// <summary>An expiry time of 0 means never.</summary>
    public bool IsExpired => lasthastime != 0 && GameApp.ServerTime >= lasthastime;

    /// <summary>How often its sub-type has been used today.</summary>
    public int haveUseTimes => (int)(DailyUses?.useCount ?? 0);

    public int MaxUseTimes => (int)(DailyUses?.useMaxCount ?? 0);

    public bool IsCdTime => GameApp.ServerTime - cdStartTime < GoodsBaseInfo?.q_goodusecd;

    /// <summary>Of an experience bead: 0 empty, 1 filling, 2 full.</summary>
    public int ExperiencePearState =>
        ExperiencePearlExp >= GoodsBaseInfo?.q_heroexp ? 2 : ExperiencePearlExp > 0 ? 1 : 0;

    /// <summary>
    /// The item's attributes: as the server rolled them for equipment of some quality, else those of its kind.
    /// </summary>
    public List<AddonInfo> BaseAddon
    {
        get => GoodsBaseInfo switch
        {
            null or { s_quality: not 0, Type: GoodsKind.Equipment or GoodsKind.Bloodstone } => baseAddon,
            { Type: GoodsKind.Rune } =>
                AddonInfo.GetAddonInfoList(RuneItemTemplateData.GetRuneAttribute(goodindex, Level), Player.MainPlayer.Job),
            var row => AddonInfo.GetAddonInfoList(row.s_attributeindex, Player.MainPlayer.Job),
        };
        set => baseAddon = value;
    }

    private DayCount? DailyUses =>
        Player.MainPlayer.Attribute.dayCount.Find(uses => uses.goodsSubType == GoodsBaseInfo?.s_subType);

    public static Goods From(ItemAttribute record)
    {
        var item = new Goods { PackegPos = record.gridId };
        item.SetBaseInfo(record);
        return item;
    }

    public void SetBaseInfo(ItemAttribute bin)
    {
        ID = bin.id;
        bBind = bin.bind;
        GraphicsID = bin.modelId;
        goodindex = bin.modelId;
        if (GoodsBaseInfo is not { } row)
        {
            Log.Error($"物品配置表错误: {goodindex}");
            return;
        }

        OrgName = row.q_name;
        DisName = row.DisplayName;
        Level = bin.level;
        Amount = bin.count;
        PackegPos = bin.gridId;
        suitType = bin.suitType;
        startgettime = bin.createTime;
        lasthastime = bin.losttime;
        ExperiencePearlExp = bin.exp;
        baseAddon = AddonInfo.GetAddonInfoList(bin.equipAttr, 0);
        if (!string.IsNullOrEmpty(bin.upaddonattr))
            recastInfoData.curAtt = DataManager.Instance.GetRecastInfoDataList(bin.upaddonattr);
        SetInlayInfo(bin.inlays);
    }

    public void SetBaseInfo(Equipment bin)
    {
        ID = bin.id;
        goodindex = bin.CharEuipID;
        if (GoodsBaseInfo is not { } row) return;

        OrgName = DisName = row.DisplayName;
        GraphicsID = row.c_artModelid;
        if (bin.EuipPOS == (int)EquipPos.EXP_BEAD)
        {
            ExperiencePearlExp = bin.exp;
            Log.Error($"经验珠经验值{bin.exp}");
        }

        baseAddon = AddonInfo.GetAddonInfoList(bin.equipAttr, 0);
        SetInlayInfo(bin.inlays);
    }
}
