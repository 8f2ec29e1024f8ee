namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIHeroBtn
{
    /// <summary>The length and the end of the cooldown that <see cref="UpdateCC"/> shows.</summary>
    public long ccTime, ccOverTime;

    public bool GetEquip() => cfg is not null;

    /// <summary>Covers the icon until the later of the hero's own cooldown and the shared one is over.</summary>
    public void UpdateCDTime()
    {
        if (Cover(Math.Max(cdOverTime, HeroManager.Instance.HeroCommonCoolingEnd), hv?.q_soulcd ?? 0, UpdateCDTime))
            return;

        cdOverTime = 0;
        SetPower();
    }

    public void UpdateCC()
    {
        if (!Cover(ccOverTime, ccTime, UpdateCC)) ccOverTime = 0;
    }

    private bool Cover(long end, long length, Action again)
    {
        isCd = Now < end;
        sli_cd.Value = isCd ? (float)(end - Now) / length : 0;
        effect.SetActive(!isCd);
        if (isCd) StartTimer(again.Method.Name, again, Step);
        return isCd;
    }
}
