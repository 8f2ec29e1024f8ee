using com.proto;

namespace Kel;

public sealed partial class Player
{
    /// <summary>When the role was created, on the server's clock.</summary>
    public long CreateTime { get; set; }

    /// <summary>Takes the new fight attributes. The fight power stays, so that its window can show the old one.</summary>
    public void SetFightBaseInfo(ResPlayerAttributeMessage msg)
    {
        if (msg.ability is { } ability) BaseAbility.SetValue(ability);
    }

    /// <summary>The experience that the worn bead has stored.</summary>
    public void SetExpBead_Exp(long exp)
    {
        GetEquip(EquipPos.EXP_BEAD)?.ExperiencePearlExp = exp;
        WindowMain.Instance?.uiTopLeft?.UpdateExperiencePearlValue();
    }
}
