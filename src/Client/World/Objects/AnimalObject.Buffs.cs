using com.proto;

namespace Kel;

public partial class AnimalObject
{
    public Dictionary<long, BasicBuff> Buffs { get; } = [];

    public bool IsStunned => HasBuff(static buff => buff.buffData is { Stuns: true });

    private bool IsHeldByBuff => HasBuff(static buff => !buff.CanMove);

    /// <summary>
    /// A buff that it has already is only brought up to date. The record is the creature's from here on.
    /// </summary>
    public virtual void AddBuff(BasicBuff buff)
    {
        if (Buffs.TryAdd(buff.ID, buff))
        {
            buff.Owner = this;
            PlayBuffEffect(buff);
        }
        else
        {
            Buffs[buff.ID].Update(buff);
            buff.Recycle();
        }

        if (IsHeldByBuff) StopMove();
    }

    public virtual void RemoveBuff(long id)
    {
        if (Buffs.Remove(id, out BasicBuff? buff)) buff.Clear();
        else DestroyAura(id);
        buff?.Recycle();
        if (!IsStunned && CurStatusBase is { } status && status.Shows(ActionID.DIZZINESS)) status.PlayIdle();
    }

    public void ClearBuff()
    {
        foreach (BasicBuff buff in Buffs.Values)
        {
            buff.Clear();
            buff.Recycle();
        }

        Buffs.Clear();
    }

    /// <summary>Plays the auras again, for a model that has just arrived.</summary>
    public void ShowBuffEffect()
    {
        foreach (BasicBuff buff in Buffs.Values) buff.PlayBuffEffect();
    }

    public override bool CanMove() => !IsHeldByBuff && base.CanMove();

    public override bool CanBeSelect(MapObject? selectObjcet) =>
        !HasBuff(static buff => !buff.CanBeSelect) && base.CanBeSelect(selectObjcet);

    /// <summary>
    /// The server tells of a buff's end only those who see it, so one that comes back into view may bear old ones.
    /// </summary>
    internal void DropSpentBuffs() => RemoveBuffs(static buff => buff.HasRunOut);

    // The end of a buff may have been lost with the connection, and a stun would then hold for ever.
    private void SetBuffs(List<BuffAttribute> all)
    {
        RemoveBuffs(held => !all.Exists(buff => buff.buffId == held.ID));
        foreach (BuffAttribute report in all)
        {
            BasicBuff buff = BasicBuff.From(report);

            // The record may be old: a monster is described from afar, and built when the player comes near.
            if (buff.HasRunOut) buff.Recycle();
            else AddBuff(buff);
        }
    }

    private void RemoveBuffs(Func<BasicBuff, bool> test)
    {
        if (!HasBuff(test)) return;

        foreach (long id in Buffs.Values.Where(test).Select(static buff => buff.ID).ToList()) RemoveBuff(id);
    }

    private bool HasBuff(Func<BasicBuff, bool> test)
    {
        foreach (BasicBuff buff in Buffs.Values)
        {
            if (test(buff)) return true;
        }

        return false;
    }
}
