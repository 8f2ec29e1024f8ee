/*
 * Fills the centre blocks that follow the attributes: description, expiry, suit and experience
 * bead. Fill calls each method once, and each shows its block only where it applies, which often
 * depends on whether _shown has a real item or a mere kind. The suit block counts the pieces that
 * the wearer has on and colours the pieces and stages by that count. IsFullBead serves the bead's
 * block and the card's title alike.
 */
namespace Kel;

// The blocks of the suit, the description, the expiry and the experience bead.
public sealed partial class TipsCard
{
    /// <summary>
    /// Both ends belong to the range.
    /// </summary>
    private const int FirstPill = 1500, LastPill = 1600;
    private const int LimitedPerDay = 216;
    private const int FirstGuardian = 21102001, SecondGuardian = 21102002;
    private const int MillisecondsPerMinute = 60_000;

    private bool IsFullBead => TipsContext.IsBead(Row) && _shown.Item?.ExperiencePearState == TipsContext.FullBead;

    private void FillDescription()
    {
        bool isOwnedAccessory = Row.Type == TipsContext.Accessory && _shown.Item is not null;
        // An accessory still gets its description when it is shown as a mere kind.
        if (_shown.IsEquipment || _shown.IsComparison || isOwnedAccessory) return;

        // A pill's text takes in an amount of experience that depends on the local player's
        // present level.
        string text = Row.s_subType is >= FirstPill and <= LastPill
            ? LanguageTemplateData.GetString(Row.q_describe, $"{ExperiencedanTemplateData.GetExp(Player.MainPlayer.Level, Row.s_subType)}")
            : LanguageTemplateData.GetString(Row.q_describe);
        // Block is called only once there is text, as an empty block would still get a line and
        // take up room.
        if (text != "") Write(Block("goodsDetailDes"), "Label", text);
    }

    private void FillExpiry()
    {
        if (_shown.Item is { lasthastime: not 0 } item && Row.q_existtime != 0)
        {
            // An item's last minute is not yet its end.
            long minutes = Math.Max(1, (item.lasthastime - GameApp.ServerTime) / MillisecondsPerMinute);
            // With 150,000 ms left this shows 2 minutes, and with 59,000 it shows 1 instead of 0.
            // The raised value would hide an end that has passed, so IsExpired is asked first.
            Show(TipsText.TimeLeft, item.IsExpired ? Tinted(Bad, TipsText.Expired.Format()) : Helper.Instance.SetLastMinTime(minutes));
        }
        else if (_shown.Item is null && Row.q_id is FirstGuardian or SecondGuardian)
        {
            Show(Row.q_id == FirstGuardian ? TipsText.FirstGuardian : TipsText.SecondGuardian, "");
        }

        void Show(TipsText title, string time)
        {
            Write(Block("Guardian"), "title", title.Format());
            Write(Block("Guardian"), "time", time);
        }
    }

    private void FillSuit()
    {
        // The item's own suit goes before the first that its template lists; 0 means none.
        int suit = _shown.Item is { suitType: not 0 } item ? item.suitType : Row.suitTypeList.FirstOrDefault();
        SuitTemplate[] stages = suit == 0
            ? []
            : Array.FindAll(SuitTemplateData.Rows, stage => stage.q_suittype == suit);
        // The first stage gives the name and the list of pieces for the whole suit, so its place
        // in the table matters.
        if (stages is not [var first, ..]) return;

        // The slots of the suit's pieces that are worn now. The shown item counts only if it is
        // among them.
        int[] suitPos = [.. _shown.Wearer.Equipment.Values
            .Where(worn => worn.suitType == suit)
            .Select(worn => worn.GoodsBaseInfo?.q_Equiptype ?? 0)];
        SceneObject block = Block("suitAtt");
        Write(block, "attTitle", $"{LanguageTemplateData.GetString(first.q_suitname)}({suitPos.Length}/{first.suitPosNameDic.Count})");
        ShowRows(
            block.Find("suitAttGrid")!,
            first.suitPosNameDic.Where(piece => IsSuitSlot(piece.Key)).OrderBy(piece => piece.Key),
            (row, piece) =>
                Write(row, "Label_Item_Name", LanguageTemplateData.GetString(piece.Value)).Color = suitPos.Contains(piece.Key)
                    ? QualityColor
                    : Inactive);
        ShowRows(block.Find("suitEffectTable")!, stages, (row, stage) => SetSuitAttData(row, stage, suitPos.Length));
        // ShowRows has arranged the two lists inside, so the block around them is laid out last.
        block.Get<TableLayout>()!.Arrange();
    }

    /// <summary>
    /// A piece for any other slot is logged and gets no row.
    /// </summary>
    private static bool IsSuitSlot(int slot)
    {
        bool fits = (EquipPos)slot is >= EquipPos.WEAPON and <= EquipPos.BLET;
        if (!fits) Log.Error("装备位置有错");
        return fits;
    }

    private void SetSuitAttData(SceneObject row, SuitTemplate stage, int wornPieces)
    {
        string[] effects =
        [
            .. stage.suitAddonDic.Values.Select(Helper.BonusLine),
            .. stage.suitPercentAddonDic.Values
                .Select(addon => $"{LanguageTemplateData.GetString(addon.type)} + {ShownAttributes.Percent(addon.min)}"),
            .. stage.activeSkillList.Select(LanguageTemplateData.GetString),
        ];
        // With 3 pieces on, a stage for 2 is coloured and one for 4 is grey.
        Color color = wornPieces >= stage.q_suitnumber ? QualityColor : Inactive;
        row.Name = $"Active{stage.q_suitnumber}";
        Write(row, "activeNum", $"{stage.q_suitnumber}{TipsText.Pieces.Format()}").Color = color;
        Write(row, "attItem", string.Join('\n', effects)).Color = color;
    }

    private void FillBead()
    {
        if (_shown.Item is not { } item) return;

        bool isBead = TipsContext.IsBead(Row);
        if (isBead || Row.s_subType == LimitedPerDay)
        {
            Write(Block("zEXppUseTime"), "Label", TipsText.UsedToday.With(item.haveUseTimes, item.MaxUseTimes));
        }

        if (!isBead) return;

        long capacity = Row.q_heroexp;
        // Capped, so that 1,200 stored in a bead of 1,000 reads 1000/1000 and fills the slider
        // exactly.
        long stored = Math.Min(item.ExperiencePearlExp, capacity);
        Block("zExperience").Part<Slider>("Slider").Value = capacity > 0 ? (float)stored / capacity : 0;
        // The colour goes by the bead's state, not by comparing the two numbers.
        Write(Block("zExperience"), "Slider/numLabel", $"{Tinted(IsFullBead ? Good : Bad, stored)}/{capacity}");
        if (!IsFullBead) return;

        int vip = _shown.Wearer.VipLevel;
        // A q_extraexp of 0.25 on a capacity of 1,000 adds 250. The cast drops any fraction, and a
        // VIP level without a row adds 0.
        long bonus = (long)(capacity * (VIPTemplateData.FindTemplate(vip)?.q_extraexp ?? 0));
        Write(Block("zExppDesc"), "Label", TipsText.BeadYield.With(capacity) + (vip < 1 ? "" : TipsText.BeadVipYield.With(bonus, vip)));
    }
}
