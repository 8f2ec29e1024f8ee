using com.proto;

namespace Kel;

public partial class RoleObject
{
    public readonly List<Goods> PackegGoods = [];
    public readonly List<Goods> InventoryGoods = [];

    /// <summary>How far each worn slot is strengthened.</summary>
    public readonly Dictionary<EquipPos, GoodsUpTemplate> WeaponStrongData = [];

    public GoodsUpTemplate? GoodsUpInfo;

    public long Cultivation => GetGoodsNum(GoodsId.Cultivation);

    public long GetGoodsNum(int id)
    {
        long total = 0;
        foreach (Goods item in PackegGoods) total += item.goodindex == id ? item.Amount : 0;
        return total;
    }

    public long GetNextLvNeedExp() => RoleLevelTemplateData.HasTemplate(Level) ? RoleLevelTemplateData.GetNextLvExp(Level) : 0;

    /// <summary>The fill of the experience bar; full where there is no next level.</summary>
    public float GetExpSilder() => GetNextLvNeedExp() is var needed and > 0 ? (float)((double)Exp / needed) : 1;

    public override GoodsUpTemplate? GetWeaponStrongData() => WeaponStrongData.GetValueOrDefault(EquipPos.WEAPON);

    public void SetPlayerEquipPosLvData(ResStrengthenUpInfoMessage? resGood)
    {
        if (resGood is null) return;

        GoodsUpInfo = GoodsUpTemplateData.GetTemplate(resGood.goodid);
        if (GoodsUpInfo is not null) KeepStrength(GoodsUpInfo);
    }

    public void SetOtherStrongInfo(List<Strengthen> slots)
    {
        foreach (Strengthen slot in slots)
        {
            if (GoodsUpTemplateData.GetGoodsUpTemplate(slot.posid, slot.level) is not { } row) return;
            KeepStrength(row);
        }
    }

    public void SetStrengthenUp(ResStrengthenUpMessage? resGood)
    {
        foreach (Strengthen slot in resGood?.streng ?? [])
        {
            if (GoodsUpTemplateData.GetGoodsUpTemplate(slot.posid, slot.level) is not { } row) continue;

            KeepStrength(row);
            DelegateManager.StrengthUpItem?.Invoke(true);
        }
    }

    private void TakeStrength(List<Strengthen> slots)
    {
        // A figure in a window stands for one role after another.
        WeaponStrongData.Clear();
        SetOtherStrongInfo(slots);
    }

    private void KeepStrength(GoodsUpTemplate row)
    {
        WeaponStrongData[(EquipPos)row.q_postionid] = row;

        // Figures are dressed from the record.
        List<Strengthen> slots = Attribute.strengThen;
        if (slots.Find(slot => slot.posid == row.q_postionid) is not { } kept) slots.Add(kept = new Strengthen { posid = row.q_postionid });
        kept.level = row.q_uplevel;

        // Given its owner again, a weapon takes its new glow. On entering, the levels may come later than the weapon.
        if ((EquipPos)row.q_postionid == EquipPos.WEAPON && weapon.Exists()) weapon.Role = this;
    }
}
