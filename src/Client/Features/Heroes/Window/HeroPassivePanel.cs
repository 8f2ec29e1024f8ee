/*
 * Shows a hero's passive skills slot by slot, with what the last wash offers beside each and the
 * price of washing again. Init numbers the cells by their place in the grid, and that number ties
 * a cell to its skills, its lock button and the entries of lockPos. On an update each cell reports
 * whether its offer is worse, and the panel gathers this in bTips, which UIHero reads before it
 * saves. A click on a lock only sends a request, so the cells change with the next UpdatePanel.
 */
using com.proto;

namespace Kel;

/// <summary>The tab on which a hero's passive skills are washed anew, locked and saved.</summary>
public sealed class HeroPassivePanel : HeroPart
{
    private List<HeroPassiveItem> skillList =>
        field ??= Find("Panel/Grid").GetAllBelow<HeroPassiveItem>(includeInactive: true);
    private int heroId;
    private bool _isUnsaved;

    /// <summary>What waits to be saved is worse in some slot.</summary>
    public bool bTips { get; private set; }

    public override bool Init()
    {
        foreach ((int slot, HeroPassiveItem item) in skillList.Index()) item.Init(slot);
        return base.Init();
    }

    public void UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero)) return;

        SetActive(true);
        heroId = hero.modelId;
        bTips = false;
        // The |= calls UpdatePanel on each cell even when bTips is already true. A
        // short-circuiting || would leave the later cells stale.
        foreach (HeroPassiveItem item in skillList) bTips |= item.UpdatePanel(hero);
        Rewind("Panel", hero);

        List<int> bList = PackedText.LenientInts(GlobalConfigTemplateData.GetStr("WashConsumeLock").Replace('_', ','));
        // The number of locked slots picks the multiplier: with a list of 2, 4, 8 and two locks,
        // bList[1] gives 4. No locks, or more locks than the list has entries, gives 1.
        int times = hero.lockPos.Count is > 0 and int locked && locked <= bList.Count ? bList[locked - 1] : 1;
        Amount[] price = Array.ConvertAll(Amount.Of(HeroTemplateData.GetTemplate(heroId)?.q_resetexpend), part => part * times);
        Find<CostRow>("Grid").Show(Prices.Shortened, price);
        Find("UpdatePassiveBt").Offer(() => Readiness.Holding(price));
        Find("UpdatePassiveBtC").Offer(() => Readiness.Holding(price));

        _isUnsaved = hero.unSavePassiveSkill.Count > 0;
        Find("SavePassiveBt").SetActive(_isUnsaved);
        Find("UpdatePassiveBt").SetActive(_isUnsaved);
        Find("UpdatePassiveBtC").SetActive(!_isUnsaved);
    }

    public void ClickLock(int slot)
    {
        if (skillList.ElementAtOrDefault(slot) is not { } item) return;

        // The hero is copied now, because the confirmation may be answered after the panel has
        // turned to another one.
        int hero = heroId;
        bool locks = !item.bLock;
        if (locks && _isUnsaved) WindowMessageTips.ConfirmFinal(HeroTexts.LockDropsWash.Format(), Send);
        else Send();

        void Send() => HeroManager.Instance.ReqLockPassiveSkill(hero, slot, locks);
    }
}

/// <summary>One slot: its passive skill, what the last wash offers in its place, and its lock.</summary>
public sealed class HeroPassiveItem : HeroPart
{
    internal const string LockPrefix = "LockPassive";

    private Sprite lockSprite => field ??= Find<Sprite>(LockPrefix);
    private int _slot;
    private int heroId;

    public bool bLock { get; private set; }

    public void Init(int slot)
    {
        TryInit();
        _slot = slot;
        // The getter finds the sprite under the bare prefix and keeps it before the new name is
        // set. UIHero reads the slot back from that name, so LockPassive2 locks slot 2.
        lockSprite.Object.Name = $"{LockPrefix}{slot}";
    }

    public override void OnDisable() => heroId = 0;

    /// <returns>What is offered is worse than what it has.</returns>
    public bool UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero)) return false;

        // Must be compared before heroId is overwritten. The effect below is for a refresh of the
        // hero already shown, not for switching to one.
        bool isSameHero = heroId == hero.modelId;
        heroId = hero.modelId;
        string? current = hero.passiveSkillId.Find(IsMine);
        SetActive(current is not null);
        if (current is null) return false;

        string offered = hero.unSavePassiveSkill.Find(IsMine) ?? "";
        HeroAllSkill newSkill = Find<HeroAllSkill>("NewPassive");
        int level = Find<HeroAllSkill>("PassiveSkill").SetPassiveSkillData(current);
        int newLevel = newSkill.SetPassiveSkillData(offered);
        newSkill.SetbClick(offered != "");
        if (offered != "" && isSameHero && HeroManager.Instance.bPlayPassiveSkillParticle)
        {
            newSkill.Find<Sprite>("Icon").PlayerUIEffect("L_UI_shenjiangjineng");
        }

        bLock = hero.lockPos.Contains(_slot);
        lockSprite.SpriteName = bLock ? "Icon_lock01" : "Icon_lock02";
        return newLevel > 0 && newLevel < level;
    }

    /// <summary>
    /// The slot is the part after the last underscore: 1001_2 belongs to slot 2. With the
    /// underscore in the suffix, slot 1 does not match 1001_11.
    /// </summary>
    private bool IsMine(string passive) => passive.EndsWith($"_{_slot}", StringComparison.Ordinal);
}
