using com.proto;

namespace Kel;

public partial class RoleObject
{
    /// <summary>How far each worn slot is strengthened.</summary>
    public readonly Dictionary<EquipPos, GoodsUpTemplate> WeaponStrongData = [];

    public GoodsUpTemplate? GoodsUpInfo;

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
        if (slots.Find(slot => slot.posid == row.q_postionid) is not { } kept)
            slots.Add(kept = new Strengthen { posid = row.q_postionid });
        kept.level = row.q_uplevel;

        // Given its owner again, a weapon takes its new glow. On entering, the levels may come later than the weapon.
        if ((EquipPos)row.q_postionid == EquipPos.WEAPON && weapon.Exists()) weapon.Role = this;
    }
}
