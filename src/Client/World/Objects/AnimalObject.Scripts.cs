using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class AnimalObject
{
    private const float WholeRate = 10000;

    public WeaponObject? Weapon => weapon;

    public void ShowFactionName(int factionid) => (hudHead as AnimalHUDHead)?.ShowFactionName(factionid);

    public void NoneQuestIcon() => (hudHead as MonsterHUDHead)?.NoneQuestIcon();

    public int HeadIcon => Attribute.icon;

    public virtual bool IsAutoFindWay => false;

    /// <summary>What the buffs add to experience; 1 doubles it.</summary>
    public virtual float ExpRate() => Buffs.Values.Sum(static buff => buff.ExpRate) / WholeRate;

    public virtual void ChangeAllStates()
    {
    }

    public virtual void SetFashionData(ResOnFashionPosMessage? fashion)
    {
        Attribute.fashion = fashion;
        SetModelID(Attribute.modelId);
    }
}
