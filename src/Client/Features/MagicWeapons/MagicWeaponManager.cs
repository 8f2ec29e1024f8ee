using com.proto;

namespace Kel;

/// <summary>The local player's magic weapons, as the server has sent them.</summary>
public sealed partial class MagicWeaponManager : Singleton<MagicWeaponManager>
{
    /// <summary>The two lists, by the value of a record's <c>equipWeapon</c>.</summary>
    public const int InBag = 0, InBattle = 1;

    /// <summary>
    /// The key of the main weapon's slot. Those of the others are the sub-types of the five elements.
    /// </summary>
    public const int MainSlot = 0, FirstElement = 901, Elements = 5;

    /// <summary>The skill that the skill tips show when they open next.</summary>
    public string showSkillTipsId = "";

    /// <summary>Where the window opens next: "tab,sub-tab,target".</summary>
    public string startSequence = "";

    private readonly OrderedDictionary<long, ItemAttribute> backPackItemDic = [];
    private readonly OrderedDictionary<long, ItemAttribute> equipItemDic = [];
    private int formationLv;
    private long mainItemID;
    private int newWeapon;

    public int FormationLv
    {
        get => formationLv;
        set
        {
            formationLv = value;
            DelegateManager.OnWeaponFormationLevelUp?.Invoke();
        }
    }

    /// <summary>The weapon that fights beside the player; 0 for none.</summary>
    public long MainItemID
    {
        get => mainItemID;
        set
        {
            mainItemID = value;
            DelegateManager.OnBattleWeaponChange?.Invoke();
            DelegateManager.OnUserWeaponListChange?.Invoke();
        }
    }

    /// <summary>One could fight beside the player.</summary>
    public bool LacksMain => MainItemID == 0 && backPackItemDic.Count + equipItemDic.Count > 0;

    /// <summary>The kind that was gained last. Setting it opens the showcase.</summary>
    public int NewWeapon
    {
        get => newWeapon;
        set
        {
            newWeapon = value;
            UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Weapon, value);
        }
    }

    public void ResetStartSequence() => startSequence = "";

    public int GetTotalType() => StartField(0);

    public int GetSecondaryType() => StartField(1);

    public int GetDetailedTarget() => StartField(2);

    public ItemAttribute? GetItemByID(long id) =>
        backPackItemDic.GetValueOrDefault(id) ?? equipItemDic.GetValueOrDefault(id);

    /// <summary>Starts afresh from the role's record; the bag's list follows it, after a reconnect too.</summary>
    public void SetRole(PlayerAttribute role)
    {
        backPackItemDic.Clear();
        equipItemDic.Clear();
        FormationLv = role.weaponFormatoinLevel;
        MainItemID = role.fightWeapon;
        foreach (ItemAttribute record in role.weapon) AddItem(InBattle, record, first: false);
    }

    /// <param name="first">The weapon has just been gained.</param>
    public void AddItem(int list, ItemAttribute record, bool first)
    {
        if (ListOf(list) is { } weapons)
        {
            bool isKnown = weapons.ContainsKey(record.id);
            weapons[record.id] = record;
            if (isKnown) DelegateManager.OnUserWeaponChange?.Invoke(record.id);
            else if (list == InBattle) DelegateManager.OnBattleWeaponChange?.Invoke();
            else if (first && !equipItemDic.ContainsKey(record.id)) NewWeapon = record.modelId;
        }

        DelegateManager.OnUserWeaponListChange?.Invoke();
    }

    public void DeleteItem(int list, long id)
    {
        if (ListOf(list) is not { } weapons) return;

        if (weapons.Remove(id) && list == InBattle) DelegateManager.OnBattleWeaponChange?.Invoke();
        DelegateManager.OnUserWeaponListChange?.Invoke();
    }

    /// <summary>Each key takes the place of the weapon's skill of the same type.</summary>
    public void ItemSkillChange(long id, List<string> skills)
    {
        if (GetItemByID(id) is not { } weapon) return;

        List<int> changed = [];
        foreach (string key in skills)
        {
            if (PassiveSkillTemplateData.GetTemplate(key) is not { q_skilltype: var type }) continue;

            int place = weapon.skillId.FindIndex(held => PassiveSkillTemplateData.FindTemplate(held)?.q_skilltype == type);
            if (place < 0) continue;

            weapon.skillId[place] = key;
            changed.Add(type);
        }

        DelegateManager.OnUserWeaponChange?.Invoke(id);
        DelegateManager.OnWeaponSkillChange?.Invoke(changed);
    }

    public int GetFightByFormula(int type, int add) => WeaponFormulas.Power(type, add, Player.MainPlayer.Job);

    public override void Clear()
    {
        formationLv = 0;
        mainItemID = 0;
        newWeapon = 0;
        backPackItemDic.Clear();
        equipItemDic.Clear();
        DeleteCompanions(force: true);
        base.Clear();
    }

    private OrderedDictionary<long, ItemAttribute>? ListOf(int list) => list switch
    {
        InBag => backPackItemDic,
        InBattle => equipItemDic,
        _ => null,
    };

    private int StartField(int index) => PackedText.IntOrZero(startSequence.Split(',').ElementAtOrDefault(index));
}
