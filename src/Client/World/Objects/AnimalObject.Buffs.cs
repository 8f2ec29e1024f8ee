namespace Kel;

public partial class AnimalObject
{
    private const float WholeRate = 10000;

    public Dictionary<long, BasicBuff> Buffs { get; } = [];

    private bool IsHeldByBuff
    {
        get
        {
            foreach (BasicBuff buff in Buffs.Values)
            {
                if (!buff.CanMove) return true;
            }

            return false;
        }
    }

    /// <summary>A buff that it has already is only brought up to date.</summary>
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
        }

        if (IsHeldByBuff) StopMove();
    }

    public virtual void RemoveBuff(long id)
    {
        if (Buffs.Remove(id, out BasicBuff? buff)) buff.Clear();
        else DestroyAura(id);
    }

    public void ClearBuff()
    {
        foreach (BasicBuff buff in Buffs.Values) buff.Clear();
        Buffs.Clear();
    }

    /// <summary>Plays the auras again, for a model that has just arrived.</summary>
    public void ShowBuffEffect()
    {
        foreach (BasicBuff buff in Buffs.Values) buff.PlayBuffEffect();
    }

    /// <summary>What the buffs add to experience; 1 doubles it.</summary>
    public virtual float ExpRate() => Buffs.Values.Sum(static buff => buff.ExpRate) / WholeRate;

    public override bool CanMove() => !IsHeldByBuff && base.CanMove();

    public override bool CanBeSelect(MapObject? selectObjcet)
    {
        foreach (BasicBuff buff in Buffs.Values)
        {
            if (!buff.CanBeSelect) return false;
        }

        return base.CanBeSelect(selectObjcet);
    }
}
