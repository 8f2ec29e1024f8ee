using com.proto;

namespace Kel;

/// <summary>
/// What the server has said of the player's heroes besides their records, and the requests about them.
/// </summary>
public sealed partial class HeroManager : Singleton<HeroManager>
{
    private const int FragmentSubType = 482;

    public readonly Dictionary<int, MayHeroCompoud> heroActiveDic = [];
    public readonly List<AddonInfo> ActiveFormatinInfos = [];
    public readonly Dictionary<long, ItemAttribute> heroFragmentDic = [];
    public readonly Dictionary<long, ItemAttribute> heroUpgradeItemDic = [];

    /// <summary>The hero on which the window opens next; 0 for the first.</summary>
    public int OpenHeroId;

    public HeroTotalType OpenBtType;
    public long HeroCommonCoolingEnd;

    /// <summary>A wash has been asked for, and its answer is to be shown with an effect.</summary>
    public bool bPlayPassiveSkillParticle;

    /// <summary>No feeding waits for its answer.</summary>
    public bool bUpgrade = true;

    /// <summary>What a change into a hero is paid with.</summary>
    public long TransformPower
    {
        get;
        set
        {
            field = value;
            DelegateManager.TransformPowerChange?.Invoke();
        }
    }

    /// <summary>Setting it opens the showcase.</summary>
    public int NewGetHeroModelID
    {
        get;
        set
        {
            field = value;
            if (HeroTemplateData.FindTemplate(value) is { q_show: 1 })
                UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Hero, value);
        }
    }

    /// <summary>The rows of the bonds that are in effect.</summary>
    public List<int> ActiveFormationList
    {
        get;
        set
        {
            field = value;
            ActiveFormatinInfos.Clear();
            ActiveFormatinInfos.AddRange(value.Select(id => FormationTemplateData.FindTemplate(id)?.AttInfo).OfType<AddonInfo>());
        }
    } = [];

    /// <summary>All heroes rest after a form. Only the one that was worn may stand by meanwhile.</summary>
    internal Readiness Placing(Hero hero) => Readiness.When(
        UIHeroBtnList.IsGrooveAtRest && (HeroCommonCoolingEnd <= GameApp.ServerTime || hero.changeCD == HeroCommonCoolingEnd),
        HeroTexts.NotReadyToPlace);

    public void OnReqHeroCompoundMessage(int modelId) => new ReqHeroCompoundMessage { heroModelId = modelId }.Send();

    /// <param name="type">1 places it in battle, 2 withdraws it; 0 follows the opening film.</param>
    public void OnReqSetFightHeroMessage(int modelId, int type) =>
        new ReqSetFightHeroMessage { heroModelId = modelId, type = type }.Send();

    /// <param name="type">1 takes its form, 2 ends that.</param>
    public void ReqChangeHero(int heroModelId, int type) =>
        new ReqChangeFightHeroMessage { heroModelId = heroModelId, type = type }.Send();

    public void OnReqHeroLevelUpMessage(int modelId, int heroLevelGoodsId)
    {
        if (!bUpgrade) return;

        bUpgrade = false;
        new ReqHeroLevelUpMessage { heroModelId = modelId, heroLevelGoodsId = heroLevelGoodsId }.Send();
    }

    public void OnReqHeroStarUpMessage(int modelId, int itemId) =>
        new ReqHeroStarUpMessage { heroModelId = modelId, heroItemid = itemId }.Send();

    public void OnReqSkillUpLevelMessage(int modelId, int skillId, int skillLv) =>
        new ReqSkillUpLevelMessage { heroModelId = modelId, skillId = skillId, level = skillLv }.Send();

    /// <param name="type">1 washes, 2 saves what the wash has brought.</param>
    public void OnReqPassiveSkillConcise(int modelId, int type) =>
        new ReqPassiveSkillConciseMessage { heroModelId = modelId, type = type }.Send();

    public void ReqLockPassiveSkill(int modelId, int pos, bool isLock) =>
        new ReqLockPassiveSkillMessage { heroModelId = modelId, passiveSkillPos = pos, isLock = isLock }.Send();

    public void InitHeroDic() => HeroTemplateData.InitHeroDic();

    public void AddNewHero(Hero? hero)
    {
        if (hero is null) return;

        HeroTemplateData.UpdateHerodata(hero);
        UIHero.Instance?.HeroValueChangeMsg(hero.modelId);
    }

    public void OnHeroUpGrade(ResHeroLevelUpMessage msg)
    {
        if (msg.hero is null) return;

        HeroTemplateData.UpdateHerodata(msg.hero);
        UIHero.Instance?.HeroUpgarde(msg);
    }

    public void ChangeHeroBattleStatus(int modelId, int pos)
    {
        HeroTemplateData.GetHero(modelId).battleGrid = pos;
        UIHero.Instance?.HeroValueChangeMsg(modelId);
    }

    public void UpdateHeroActive(List<MayHeroCompoud>? list)
    {
        if (list is null) Log.Error("未激活神将变更消息Null");
        foreach (MayHeroCompoud entry in list ?? [])
        {
            heroActiveDic[entry.heroId] = entry;
            UIHero.Instance?.HeroValueChangeMsg(entry.heroId);
        }
    }

    /// <param name="skill">The skill's id and new level, as "60801_2".</param>
    public void ResSkillUpLevel(int id, string skill)
    {
        Hero hero = HeroTemplateData.GetHero(id);
        int place = skill.Split('_') is [var raised, _, ..]
            ? hero.skillId.FindIndex(known => known.Split('_')[0] == raised)
            : -1;
        if (place < 0) return;

        hero.skillId[place] = skill;
        AddNewHero(hero);
    }

    /// <summary>Keeps the record of an item of the bag, if it is one for heroes.</summary>
    public void NoteItem(ItemAttribute item, GoodsTemplate row)
    {
        if (row.Type == GoodsKind.HeroItem) AddNewItemToDic(item);
        if (row.s_subType == FragmentSubType) AddNewFragmentToDic(item);
    }

    public void AddNewFragmentToDic(ItemAttribute item) => heroFragmentDic[item.id] = item;

    public void AddNewItemToDic(ItemAttribute item) => heroUpgradeItemDic[item.id] = item;

    /// <param name="num">How many are left.</param>
    public void DeleteHeroFragment(long id, long num) => Recount(heroFragmentDic, id, num);

    /// <inheritdoc cref="DeleteHeroFragment"/>
    public void DeleteHeroItem(long id, long num) => Recount(heroUpgradeItemDic, id, num);

    public void SetOpenData(HeroTotalType type, int id)
    {
        OpenBtType = type;
        OpenHeroId = id;
    }

    public void ResOpenData() => SetOpenData(HeroTotalType.AllBt, 0);

    private static void Recount(Dictionary<long, ItemAttribute> items, long id, long count)
    {
        if (count == 0) items.Remove(id);
        else items.GetValueOrDefault(id)?.count = count;
    }
}
