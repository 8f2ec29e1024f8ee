/*
 * Offers loaded scripts a small surface over the creature's head lines, fashion, experience bonus
 * and bind points. Most of it reads or passes on state that the rest of the class keeps.
 * SetFashionData and SetBindPont change the creature: the one asks for its model again, the other
 * redirects where GetBindPos will point.
 */
using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class AnimalObject
{
    public WeaponObject? Weapon => weapon;

    /// <summary>
    /// Head lines of another kind make the cast null, and the call does nothing.
    /// </summary>
    public void ShowFactionName(int factionid) => (hudHead as AnimalHUDHead)?.ShowFactionName(factionid);

    public void NoneQuestIcon() => (hudHead as MonsterHUDHead)?.NoneQuestIcon();

    public int HeadIcon => Attribute.icon;

    public virtual bool IsAutoFindWay => false;

    /// <summary>What the buffs add to experience; 1 doubles it.</summary>
    public virtual float ExpRate() => (float)(Buffs.Values.Sum(static buff => buff.ExpRate) / CONST.specialNummax);

    public virtual void ChangeAllStates()
    {
    }

    public virtual void SetFashionData(ResOnFashionPosMessage? fashion)
    {
        // Stored first, so that whatever the model change sets off already reads the new fashion.
        Attribute.fashion = fashion;
        SetModelID(Attribute.modelId);
    }

    /// <summary>Borrows a bind point of another body.</summary>
    public void SetBindPont(int bindType, AnimalObject animalObj)
    {
        // Both getters may look the points up anew; if either body has none, nothing changes.
        if (BodyPoint is not { } own || animalObj.BodyPoint is not { } lent) return;

        // The assignments are the purpose and the switch's own value is dropped. If a borrowed
        // point ceases to exist, GetBindPos falls back to Object.
        _ = bindType switch
        {
            BindPoints.Up => own.Up = lent.Up,
            BindPoints.Medium or BindPoints.Chest => own.Medium = lent.Medium,
            BindPoints.Feet or BindPoints.Ground => own.Down = lent.Down,
            BindPoints.LeftHand => own.BindLeftHand = lent.BindLeftHand,
            BindPoints.RightHand => own.BindRightHand = lent.BindRightHand,
            BindPoints.Head => own.BindHead = lent.BindHead,
            BindPoints.Spine => own.BindSpine = lent.BindSpine,
            BindPoints.Hit => own.Hit = lent.Hit,
            BindPoints.Wing => own.Wing = lent.Wing,
            BindPoints.Weapon => own.BindWeaponPoint = lent.BindWeaponPoint,
            _ => null,
        };
    }
}
