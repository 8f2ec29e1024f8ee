using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class MapObject
{
    /// <summary>The point that far beyond the target, as seen from here.</summary>
    public Vector3 HitBack(MapObject target, float move)
    {
        const float LeastMove = 0.1f;
        return (target.Position + (target.Position - Position).Normalized() * (move == 0 ? LeastMove : move)).OnGround();
    }

    /// <summary>
    /// Like <see cref="SetMapObjectData"/>, but a player or monster takes its place only once it can move.
    /// </summary>
    public IEnumerator SetData(Snapshot data)
    {
        OnBorn(false);
        if (data.person is { } person) SetAttribute(person);
        while (curStatusBase is null && Type is (ObType.Player or ObType.Monster)) yield return null;

        if (data.absInfo is { } place) UpdateAbsInfo(place);
    }

    public virtual void SetState(int state) => State = state;

    public virtual string GetBelongRole() => "";

    public virtual void StopSing()
    {
    }

    public virtual void StopRide()
    {
    }

    public virtual void StopJump()
    {
    }

    public virtual void StopAvatar()
    {
    }

    public virtual void StopGather()
    {
    }

    public virtual bool CanBeHurt(MapObject? attacker) => CanBeHurt();

    public virtual bool CanBeHurtBack() => false;

    public virtual void sethighlightable()
    {
    }

    public virtual bool CanUseItem() => !GetBehavior(RoleBehavior.NoUseItem);

    public virtual bool CanGather() => IsAlive;

    public virtual bool CanChangeAvatar() => IsAlive;

    public virtual void SetCultivation(long cultivation) => Attribute.cultivation = cultivation;

    public virtual bool CanUseSkill() => !GetBehavior(RoleBehavior.NoSkill);
}
