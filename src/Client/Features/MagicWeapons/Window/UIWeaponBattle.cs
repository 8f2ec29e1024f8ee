/*
 * Shows the slots of the weapons in battle, the weapons that may go into the chosen slot, and the
 * power, attributes and skills that the formation yields. Init must fill battleObjList before
 * ShowPanel, since marks, clicks and slot contents are found through it. A click on a slot changes
 * curType and redraws the list. A click on a weapon sends an equip request, and the slots are
 * redrawn when OnBattleWeaponChange is called.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The main slot and those of the five elements, the weapons that fit the chosen one, and what all in battle give.
/// </summary>
public sealed class UIWeaponBattle : Window
{
    private const int RowsToABar = 4;
    private const float SkillGap = 5;

    /// <summary>
    /// The order counts: ShowCurType turns a key into its index, which must agree with the order of
    /// Values.
    /// </summary>
    private readonly OrderedDictionary<int, SceneObject> battleObjList = [];

    private WeaponList WeaponRows => field ??= new WeaponList(Find("Panel_item"));
    private ScrollArea tra_skill => field ??= Find<ScrollArea>("ScrollView_skill");
    private Label Power => field ??= Find<Label>("Label_power");
    private int curType = MagicWeaponManager.MainSlot;

    private static MagicWeaponManager Weapons => MagicWeaponManager.Instance;

    public override bool Init()
    {
        battleObjList[MagicWeaponManager.MainSlot] = Find("Sprite_battle");
        foreach ((int place, SceneObject slot) in Find("Panel_battle").Children.Index())
        {
            // The children of Panel_battle must stand in the order of the elements: the first gets
            // FirstElement, the second FirstElement + 1.
            battleObjList[MagicWeaponManager.FirstElement + place] = slot;
        }

        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        OnBattleWeaponChange();
        ShowCurType();
    }

    public void ClearPanel()
    {
        curType = MagicWeaponManager.MainSlot;
        WeaponRows.Release();
        ClearBaseAtt();
        ClearSkill();
    }

    public void OnUserWeaponListChange() => ShowItem();

    public void OnBattleWeaponChange()
    {
        ShowBattleItem();
        ShowBaseAtt();
        ShowFormationSkill();
    }

    public void ShowCurType()
    {
        WeaponLayout.Mark(battleObjList.Values, battleObjList.IndexOf(curType), "Sprite_check");
        ShowItem();
        UpdateScroll();
    }

    public void ShowItem() => WeaponRows.Show(
        curType == MagicWeaponManager.MainSlot ? Weapons.GetAllItem() : Weapons.GetIdenticalTypeByType(curType),
        isMarked: _ => curType == MagicWeaponManager.MainSlot && Weapons.LacksMain);

    public void UpdateScroll() => WeaponRows.ScrollToTop();

    public void ShowBattleItem()
    {
        List<ItemAttribute> inBattle = Weapons.GetBattleItem();
        foreach ((int key, SceneObject slot) in battleObjList)
        {
            UICostItemShow cell = slot.GetBelow<UICostItemShow>(includeInactive: true)!;
            // If two weapons fall to one slot, the later in the list wins.
            if (inBattle.FindLast(weapon => SlotOf(weapon) == key) is { } placed)
            {
                cell.SetData(placed.modelId, isEnabled: false, showName: true);
            }
            else cell.SetActiveScale(false);
        }
    }

    public void ShowBaseAtt()
    {
        Power.Text = WeaponText.Power.With(
            Weapons.SharesAt(Weapons.FormationLv).Sum(static share => Weapons.GetFightByFormula(share.Type, share.Value)));
        List<(int Type, int Value)> rows = Weapons.TotalsAt(Weapons.FormationLv).ConvertAll(static total => (total.type, total.max));
        Find("NoAttributes").SetActiveScale(rows.Count == 0);
        // This gives at least one bar: 0 to 3 rows give 1, and 4 rows already give 2.
        WeaponLayout.ShowAttributes(Object, rows, bars: rows.Count / RowsToABar + 1, left: -80, columnPitch: 145);
    }

    public void ShowFormationSkill()
    {
        ClearSkill();
        ItemAttribute? main = Weapons.GetItemByID(Weapons.MainItemID);
        Find("NoSkills").SetActiveScale(main is null);

        float y = 70;
        foreach (PassiveSkillTemplate skill in main?.Skills ?? [])
        {
            Label line = WeaponLayout.Copy(Find("Sprite_skill"), tra_skill.Object, "Sprite_skill", -150, y).Get<Label>()!;
            line.Text = WeaponLayout.SkillLine(skill);
            y -= line.Height + SkillGap;
        }

        tra_skill.ResetToStart();
    }

    public void ClearBaseAtt()
    {
        WeaponLayout.ClearAttributes(Object);
        Power.Text = "";
    }

    public void ClearSkill() => tra_skill.Object.DestroyChildsPool(destroyAllChildren: true);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (WeaponList.Clicked(name, obj) is { } clicked)
        {
            Weapons.OnReqWeaponEquip(curType, clicked.id);
        }
        else if (battleObjList.FirstOrDefault(slot => slot.Value == obj) is { Value: not null, Key: var key }
            && key != curType)
        {
            // With no match FirstOrDefault gives a pair whose Value is null, which the pattern
            // rejects. The chosen slot is rejected too, so clicking it again doesn't scroll the
            // list back to its top.
            curType = key;
            ShowCurType();
        }
    }

    /// <summary>
    /// The main weapon is known by its id and belongs to the main slot whatever its element.
    /// </summary>
    private static int SlotOf(ItemAttribute weapon) =>
        weapon.id == Weapons.MainItemID ? MagicWeaponManager.MainSlot : weapon.Element;
}
