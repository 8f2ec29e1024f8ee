/*
 * Fills the centre blocks for base, star and random attributes and for gems, each from the subject
 * that Fill has put in _shown. Each method gathers its rows first and returns if there is nothing
 * to tell; only after that does it call Block, because Fill has hidden the blocks and Block makes
 * one visible. Where only a kind of equipment is shown, the random and gem blocks carry a hint of
 * what such an item can have instead of rows.
 */
using com.proto;

namespace Kel;

// The blocks of attributes and gems.
public sealed partial class TipsCard
{
    /// <summary>
    /// Attributes beyond these counts are logged and left out.
    /// </summary>
    private const int baseAttCount = 6, randomAttCount = 5;
    /// <summary>
    /// Only the first three base attributes get an arrow against the worn item.
    /// </summary>
    private const int MarkedRows = 3;

    /// <summary>
    /// Indexed by quality: 2 gives 3 attributes. A quality beyond the end gives 0 through
    /// ElementAtOrDefault.
    /// </summary>
    private static readonly int[] RandomCountByQuality = [0, 2, 3, 4, 5, 5];

    private bool IsForgeable =>
        _shown.IsEquipment && (EquipPos)Row.q_Equiptype is >= EquipPos.WEAPON and <= EquipPos.BLET;

    /// <summary>
    /// An item's own list comes first. Without one, a rune's attributes are looked up by its level
    /// and the local player's job, and other kinds show those of the template.
    /// </summary>
    private List<AddonInfo> BaseAttributes() => _shown.Item?.BaseAddon ?? (Row.Type == GoodsKind.Rune
        ? AddonInfo.GetAddonInfoList(RuneItemTemplateData.GetRuneAttribute(Row.q_id, Row.s_level), Player.MainPlayer.Job)
        : [.. Row.additionIndex.Values]);

    private void FillBaseAttributes()
    {
        List<AddonInfo> addons = BaseAttributes();
        if (addons.Count > baseAttCount) Log.Error("预制体BaseAttItems不足！");

        (int Index, AddonInfo Addon)[] rows = [.. addons.Take(baseAttCount).Index().Where(row => row.Item is not { min: 0, max: 0 })];
        // The rows were numbered before the all-zero ones were dropped. If the second is empty,
        // the third still has index 2, and so meets the third strengthening bonus and the right
        // limit of MarkedRows.
        if (rows.Length == 0) return;

        // Strengthening belongs to the wearer's slot and not to the item, so it is looked up by
        // slot, and a mere kind has none.
        GoodsUpTemplate? strength = _shown.Item is null
            ? null
            : _shown.Wearer.WeaponStrongData.GetValueOrDefault((EquipPos)Row.q_Equiptype);
        ShowRows(Block("baseAtt").Find("baseAttGrid")!, rows, (row, entry) =>
        {
            Write(row, "Label_Name", LanguageTemplateData.GetString(entry.Addon.type));
            Write(row, "Label_Value", $"+{Helper.Back_Addinfor(entry.Addon)}");

            // A bonus that is missing or has a min of 0 counts as none, and both labels are then
            // emptied, since the row may have served another item.
            AddonInfo? added = strength?.additionIndex.Values.ElementAtOrDefault(entry.Index) is { min: not 0 } some
                ? some
                : null;
            Write(row, "Label_Strong_Name", added is null ? "" : TipsText.Strength.Format());
            Write(row, "Label_Strong_Value", added is null ? "" : $"+{Helper.Back_Addinfor(added)}");
            AttItemCompare(entry.Index < MarkedRows ? AttCompare(entry.Addon) : 0, row);
        });
    }

    /// <summary>By how much the attribute beats that of the worn item; 0 where they aren't compared.</summary>
    private int AttCompare(AddonInfo addon) =>
        Row.s_job == Player.MainPlayer.Job && _shown.Rival?.BaseAddon.Find(worn => worn.type == addon.type) is { } rival
            ? addon.min - rival.min
            : 0;

    /// <summary>
    /// Also marks the fight value in FillPower, so both kinds of row need upObj and downObj. At
    /// most one shows, without a sign: -15 shows downObj with 15, and 0 hides both.
    /// </summary>
    private static void AttItemCompare(int difference, SceneObject row)
    {
        row.Find("upObj")!.SetActive(difference > 0);
        row.Find("downObj")!.SetActive(difference < 0);
        if (difference != 0)
            Write(row, difference > 0 ? "upObj/upValue" : "downObj/downValue", $"{Math.Abs(difference)}");
    }

    private void FillStarAttributes()
    {
        // The second list counts as plain attributes in the fight value, so only those that are shares read as such.
        (int Type, string Value)[] stars =
        [
            .. AddonInfo.GetAddonInfoList(Row.s_starsperattribute, 0).Select(addon => (addon.type, ShownAttributes.Percent(addon.max))),
            .. AddonInfo.GetAddonInfoList(Row.s_starsattribute, 0).Select(addon => (addon.type, Helper.Back_Addinfor(addon))),
        ];
        // A mere kind shows its stars only if it is equipment; a real item shows them whatever its
        // type.
        if (stars.Length == 0 || _shown is { Item: null, IsEquipment: false }) return;

        ShowRows(Block("cstarAtt").Find("starAttGrid")!, stars, (row, star) =>
        {
            Write(row, "Label_Name", LanguageTemplateData.GetString(star.Type)).Color = QualityColor;
            Write(row, "Label_Num", $"+{star.Value}").Color = QualityColor;
        });
    }

    private void FillRandomAttributes()
    {
        List<UpAddonRandom> rolled = _shown.Item?.recastInfoData.curAtt ?? [];
        // The hint is only for a kind of equipment up to the slot BLET. A real item on which
        // nothing was rolled gets no block at all.
        bool promises = _shown is { Item: null, IsEquipment: true } && Row.q_Equiptype <= (int)EquipPos.BLET;
        if (rolled.Count == 0 && !promises) return;
        if (rolled.Count > randomAttCount) Log.Error("预制体RandomAttItems不足！");

        SceneObject block = Block("dRandomAtt");
        block.Find("attTips")!.SetActive(promises);
        Write(block, "attTips", TipsText.RandomHint.Format(RandomCountByQuality.ElementAtOrDefault(Row.s_quality))).Color = QualityColor;

        // Null for another player's item, for an item that isn't equipment and for a slot without
        // stars; the two labels for the stars' share are then emptied.
        GoodsItemUpStar? stars = _shown.IsEquipment && _shown.SlotStars is { q_upstar: not 0 } some ? some : null;
        ShowRows(block.Find("randomAttGrid")!, rolled.Take(randomAttCount), (row, addon) =>
        {
            Color color = Helper.Instance.GetNameColorByQuality(addon.quality);
            Write(row, "Label_Name", LanguageTemplateData.GetString(addon.type)).Color = color;
            Write(row, "Label_Value", $"+{addon.value}").Color = color;
            Write(row, "Label_up_Name", stars is null ? "" : TipsText.ByStars.Format()).Color = color;
            Write(row, "Label_up_Value", stars is null ? "" : $"+{stars.q_percent / 100 * addon.value:N0}").Color = color;
        });
    }

    private void FillGems()
    {
        // Every record has the VIP hole, a potion's too, and equipment those of later steps, which it never reaches.
        InlaysInfo[] holes = [.. (_shown.Item?.EquipInlayInfo.Values.AsEnumerable() ?? [])
            .Where(hole => hole.holetype != 0 && (hole.holeNum == Goods.VipHole || hole.level <= Row.s_steps))
            .OrderBy(hole => hole.holeNum)];
        bool promises = _shown.Item is null && IsForgeable;
        if (holes.Length == 0 && !promises) return;

        SceneObject block = Block("gemAtt");
        block.Find("attTips")!.SetActive(promises);
        Write(block, "attTips", TipsText.Holes.Format(Row.q_holenum));
        // Each hole is followed by the gems set inside its own gem, so a hole whose bloodstone
        // holds two gems takes three rows.
        ShowRows(block.Find("gemAddAttGrid")!, holes.SelectMany(WithInnerGems), FillHole);

        // A bloodstone has no attributes but those of its gems.
        static IEnumerable<InlaysInfo> WithInnerGems(InlaysInfo hole) =>
            hole.inlay.Values.Where(gem => gem.modelID != 0)
                .Select(gem => new InlaysInfo { modeID = gem.modelID, holetype = hole.holetype }).Prepend(hole);
    }

    private void FillHole(SceneObject row, InlaysInfo hole)
    {
        bool isVip = hole.holeNum == Goods.VipHole;
        // A hole's level means two things: for the VIP hole it is the VIP level that opens it, for
        // the others the item's steps, by which FillGems has already filtered them.
        bool isLocked = isVip && _shown.Wearer.VipLevel < hole.level;
        // A locked hole is treated as one without a gem, which also empties its icon and bonus
        // below.
        GoodsTemplate? gem = isLocked ? null : GoodsTemplateData.FindTemplate(hole.modeID);
        // Of the gem's attributes for the wearer's job, only the last is shown.
        AddonInfo? bonus = gem is null
            ? null
            : AddonInfo.GetAddonInfoList(gem.s_attributeindex, _shown.Wearer.Job).LastOrDefault();

        string name = gem?.DisplayName ?? (isVip ? TipsText.VipHoleLocked.With(hole.level) : Helper.Instance.SetGemHoleDesc(hole.holetype));
        Write(row, "Label_Name", isVip ? Tinted(Bad, name) : name);
        Write(row, "VipLabel", isVip ? TipsText.VipHole.Format() : "");
        Write(row, "Label_att_Name", bonus is null ? "" : LanguageTemplateData.GetString(bonus.type));
        Write(row, "Label_att_Value", bonus is null ? "" : $"+{bonus.max}");
        row.Part<Sprite>("icon").SpriteName = gem?.c_icon ?? "";
        row.Find("lock")!.SetActive(isLocked);

        Sprite plate = row.Part<Sprite>("qualityBg");
        Vector2 size = plate.Size;
        Helper.Instance.SetGemHoleQuality02(plate, hole.holetype);
        // The size from before is put back, so that the row looks the same whatever
        // SetGemHoleQuality02 does to it.
        plate.Size = size;
        plate.Object.SetActive(!isLocked);
    }
}
