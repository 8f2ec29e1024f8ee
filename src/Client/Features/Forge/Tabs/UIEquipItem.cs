/*
 * Draws one row for a piece of equipment, in the way that fType demands. SetData stores the item
 * and calls UpdateUI, which draws the common part and then passes through ShowLevels to the parts
 * for levels, holes and stars; each of these returns or skips its work on the tabs it is not meant
 * for. The same methods also hear game events, so a row can refresh one part without a full
 * redraw. The red dot asks CanImprove, which reads light data directly but takes the answer for
 * inlay and recast from _isDue, as last computed by Reckon.
 */
namespace Kel;

/// <summary>A row of the equipment lists. What it shows beside the item depends on the tab that its template is for.</summary>
public sealed class UIEquipItem : RowController, IStandsFor
{
    /// <summary>
    /// Matches the cells jewelry0 to jewelry5 of the template.
    /// </summary>
    private const int Holes = 6;

    private static readonly Vector3 DotPlace = new(150, 38, 0);

    /// <summary>
    /// Nothing in this class sets it, yet nearly all drawing branches on it, and parts reached
    /// through OwnPart are touched only for the matching type.
    /// </summary>
    public EForgeType fType;

    /// <summary>The worn item can take a stone, or be recast. See <see cref="Reckon"/>.</summary>
    private bool _isDue;

    private Sprite equipIconSprite => field ??= Find<Sprite>("icon");
    private Label equipNameValueLabel => field ??= Find<Label>("equip_Name/equip_Value");
    private Label equipStrongLvValueLabel => field ??= Find<Label>("equip_lv/equip_Value");

    /// <summary>
    /// Each read passes through Latest, whereas goodsData stays as the last UpdateUI left it.
    /// </summary>
    public Goods? equipData { get => field?.Latest(); private set; }

    public GoodsTemplate? goodsData { get; private set; }

    /// <summary>
    /// 0 stands for a row without an item.
    /// </summary>
    long IStandsFor.Subject => equipData?.ID ?? 0;

    public bool isEquip { get; private set; }

    private static Player role => Player.MainPlayer;

    /// <summary>
    /// The null check must come first, because Strength and Stars use goodsData without one. Types
    /// other than strengthening and stars fall to _isDue.
    /// </summary>
    private bool CanImprove => goodsData is not null && fType switch
    {
        EForgeType.EFT_STRENGTHEN => Strength is { } current && UIStrong.Rise(current).IsReady,
        EForgeType.EFT_UPSTAR => Stars is { } stars && UIUpStar.Rise(UIUpStar.NextOf(stars)).IsReady,
        _ => _isDue,
    };

    /// <summary>
    /// Strength belongs to the equipment slot and not to the item, so another piece in the same
    /// slot has the same level. Null where the slot has no entry.
    /// </summary>
    private GoodsUpTemplate? Strength => role.WeaponStrongData.GetValueOrDefault((EquipPos)goodsData!.q_Equiptype);

    /// <summary>
    /// Kept by slot as well, here under the plain number.
    /// </summary>
    private GoodsItemUpStar? Stars => role.PlayerEquipPosStarLvDics.GetValueOrDefault(goodsData!.q_Equiptype);

    public override bool Init()
    {
        Object.Find("isEquip").SetActiveScale(false);
        // Registered once with a function, so the dot follows the row as it is given other items.
        this.ShowDotWhile(() => CanImprove, DotPlace);
        return base.Init();
    }

    /// <summary>
    /// The fields are stored before TryInit and UpdateUI, as both the dot and the drawing work from
    /// them.
    /// </summary>
    public void SetData(Goods goods, bool isEquip)
    {
        equipData = goods;
        this.isEquip = isEquip;
        TryInit();
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Keeps the former template if the item has none at the moment. Without an item or any
        // template, the row stays as it was.
        goodsData = equipData?.GoodsBaseInfo ?? goodsData;
        if ((equipData, goodsData) is not ({ } item, { } row)) return;

        equipIconSprite.SpriteName = row.c_icon;
        Find<Sprite>("equip_plate").SpriteName = GoodsManager.GetLevelIconName(row.s_quality);
        Find<Sprite>("bg").SpriteName = Helper.GetIconBgNameByQuality(row.s_quality);
        Helper.Instance.SetItemEffect(equipIconSprite, row.q_showeffect);
        UIGoodsItem.SetStarsAndTraits(equipIconSprite.Object, row.s_stars, row.s_steps);
        equipNameValueLabel.ShowNameOf(row);
        // Three ways to caption a row: a suit puts its prefix before the name, inlay and recast
        // keep the plain name, and the other types show the slot's name in its place.
        if (fType == EForgeType.EFT_SUIT) ShowSuit(item, row);
        else if (fType is not (EForgeType.EFT_INLAY or EForgeType.EFT_RECAST))
        {
            equipNameValueLabel.Text = Helper.Instance.GetEquipPosName((EquipPos)row.q_Equiptype);
        }

        // Calls the event handler directly, with true so that it does not return at once. Holes
        // and stars are drawn through it too.
        ShowLevels(true);
        Object.Find("isEquip").SetActiveScale(isEquip);
        Find("equip_lv").SetActiveScale(fType is EForgeType.EFT_STRENGTHEN or EForgeType.EFT_RECAST);
    }

    public void UpdateLevel(int level) => ShowLevel(ForgeTexts.Strengthening, level);

    private void ShowLevel(ForgeTexts caption, int level) =>
        equipStrongLvValueLabel.Text = $"{caption.Format()}  {level}{ForgeTexts.LevelSuffix.Format()}";

    /// <summary>What only the cells of one tab have.</summary>
    private SceneObject OwnPart(string path) => Object.Find(path)!;

    private void ShowSuit(Goods item, GoodsTemplate row)
    {
        equipNameValueLabel.Text = SuitTemplateData.GetSuitPrefName(item.suitType) + row.DisplayName;
        // The description comes from the open suit tab; without one, both labels keep their text.
        if (UISuit.Instance is { } tab)
        {
            (OwnPart("suitNum").Get<Label>()!.Text, OwnPart("suitTip").Get<Label>()!.Text) = tab.DescribeSuit(item, row);
        }
    }

    /// <summary>
    /// An event that reports no change is ignored. For recast, Reckon runs first, so the dot is
    /// brought up to date along with the level.
    /// </summary>
    [Hears(nameof(DelegateManager.StrengthUpItem))]
    private void ShowLevels(bool changed)
    {
        if (!changed || goodsData is null) return;

        if (fType == EForgeType.EFT_RECAST)
        {
            Reckon();
            ShowLevel(ForgeTexts.ItemLevel, goodsData.q_Goodlevel);
        }

        // A slot that was never strengthened has no entry and shows level 0.
        if (fType == EForgeType.EFT_STRENGTHEN) UpdateLevel(Strength?.q_uplevel ?? 0);
        // Passes the row's own ID, so that the check for a matching item in UpdateInlay lets it
        // through.
        UpdateInlay(0, equipData!.ID);
        UpdateStarLv(0);
    }

    /// <summary>
    /// The argument is not read; the count comes from Stars, and a slot without an entry shows 0 of
    /// the maximum.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateUpStarInfo))]
    private void UpdateStarLv(int level)
    {
        if (fType != EForgeType.EFT_UPSTAR || goodsData is null) return;

        OwnPart("tupoLv").SetActiveScale(true);
        OwnPart("tupoLv/Label").Get<Label>()!.Text = $"{Stars?.q_upstar ?? 0}/{ForgeLook.MaxStars}";
    }

    /// <summary>
    /// Every inlay row hears the event, but only the one whose item has this ID redraws. The
    /// position is not read, as all holes are drawn again.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateInlayInfo))]
    private void UpdateInlay(int position, long id)
    {
        if (fType != EForgeType.EFT_INLAY || equipData is not { } item || item.ID != id) return;

        Reckon();
        SceneObject gemGridObj = OwnPart("jewelryGrid");
        for (int i = 0; i < Holes; i++)
        {
            SceneObject cell = gemGridObj.Find($"jewelry{i}")!;
            InlaysInfo? hole = item.EquipInlayInfo.GetValueOrDefault(i);
            // With q_holenum 3, holes 0 to 2 are shown if the item has them. A later number
            // appears only if it is the VIP hole and the player's VIP level reaches the hole's
            // level.
            cell.SetActiveScale(hole is not null && (i < goodsData!.q_holenum || (i == Goods.VipHole && role.VipLevel >= hole.level)));
            if (hole is not null) ShowHole(cell, hole);
        }

        gemGridObj.SetActiveScale(true);
        // Arranged last, once it is settled which cells are visible.
        gemGridObj.Arrange();
    }

    /// <summary>
    /// Shows either the stone or the mark of the empty hole, never both. A modeID without a
    /// template counts as empty.
    /// </summary>
    private static void ShowHole(SceneObject cell, InlaysInfo hole)
    {
        GoodsTemplate? gem = GoodsTemplateData.FindTemplate(hole.modeID);
        Sprite icon = cell.Part<Sprite>("Icon");
        Sprite ground = cell.Part<Sprite>("bg");
        Sprite sala = cell.Part<Sprite>("sala");
        icon.SetActiveScale(gem is not null);
        sala.SetActiveScale(gem is null);
        icon.SpriteName = gem?.c_icon ?? "";
        // Rows are reused, so an effect left by another item must go before the new ground is set.
        WidgetEffects.Clear(ground.Object);
        if (ForgeLook.HoleMark(hole.holetype) is { } mark)
        {
            ground.SpriteName = GoodsManager.GetPlateIconName(GoodsManager.EmptyPlate);
            sala.SpriteName = mark;
        }
    }

    // PERF: to look through all stones, and to read a recasting's rates, is too much for many times a second.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void Reckon() => _isDue = isEquip && equipData is { } item && fType switch
    {
        EForgeType.EFT_INLAY => Helper.Instance.FinInlayEquip(item),
        EForgeType.EFT_RECAST => UIRecast.Instance?.CanAfford(item) == true,
        _ => false,
    };
}
