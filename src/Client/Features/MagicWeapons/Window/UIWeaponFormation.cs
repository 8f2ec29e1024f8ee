/*
 * Lets the player choose weapons of one quality and give them up for the next formation level.
 * ShowFormationMsg loads cfg for the present level, and Needed, derived from it, steers the weapon
 * list, the circle of slots and the button, so it must run before OnUserWeaponListChange. Choices
 * live in chooseItemIdList, where an id's place is also its slot. UpdateChooseList brings slots,
 * button and check marks into line after clicks and list changes.
 */
using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>Raises the formation, for which spare weapons of one quality are given up.</summary>
public sealed class UIWeaponFormation : Window
{
    private const int RiseEffect = 5504;
    private const float CircleRadius = 122;

    /// <summary>
    /// The button's condition and the check marks keep hold of this list, so it is changed in
    /// place.
    /// </summary>
    private readonly List<long> chooseItemIdList = [];

    private Label lab_lv => field ??= Find<Label>("Panel_msg/Label_level");
    private Label lab_now0 => field ??= Find<Label>("Panel_msg/Label_now_main");
    private Label lab_now1 => field ??= Find<Label>("Panel_msg/Label_now_other");
    private Label lab_next0 => field ??= Find<Label>("Panel_msg/Label_next_main");
    private Label lab_next1 => field ??= Find<Label>("Panel_msg/Label_next_other");
    private Label lab_cost => field ??= Find<Label>("Panel_msg/Label_cost");
    private static readonly Vector3 ButtonDot = new(82, 18, 0);

    private SceneObject btn_upgrade => field ??= Find("Panel_msg/Button_upgrade");
    private WeaponList WeaponRows => field ??= new WeaponList(Find("Panel_item"));
    private List<SceneObject> chooseItemList = [];
    /// <summary>
    /// The row of the present level; its q_num and q_quality are the price of the next one.
    /// </summary>
    private WeaponFormationTemplate? cfg;

    private static MagicWeaponManager Weapons => MagicWeaponManager.Instance;

    /// <summary>How many weapons the next level takes; 0 when there is none.</summary>
    private int Needed => cfg is { q_quality: not 0 } ? cfg.q_num : 0;

    public override bool Init()
    {
        chooseItemList = [.. Find("Sprite_formation").Children];
        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        if (!ShowFormationMsg()) ClearBaseMsg();
        OnUserWeaponListChange();
    }

    public void ClearPanel()
    {
        ClearBaseMsg();
        WeaponRows.Release();
        chooseItemIdList.Clear();
    }

    public void OnUserWeaponListChange()
    {
        List<ItemAttribute> eligible = Needed == 0 ? [] : Weapons.GetIdenticalQualityByQuality(cfg!.q_quality);
        WeaponRows.Show(eligible);
        WeaponRows.ScrollToTop();
        // Drops choices that are no longer eligible. UpdateChooseList comes after this, as it
        // takes for granted that each chosen id still has a weapon.
        chooseItemIdList.RemoveAll(id => !eligible.Exists(weapon => weapon.id == id));
        UpdateChooseList();
    }

    public void OnWeaponFormationLevelUp()
    {
        UIManager.Instance.PlayUIEffect(RiseEffect, Object, lab_lv, new Vector3(-78, 0, 0));
        // The choice was made for the former level, whose quality and count may no longer apply.
        chooseItemIdList.Clear();
        ShowFormationMsg();
        OnUserWeaponListChange();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Sending leaves the choice in place; OnWeaponFormationLevelUp empties it.
        if (name == "Button_upgrade") Weapons.OnReqWeaponLineUpLevelMessage(chooseItemIdList);
        else if (WeaponList.Clicked(name, obj) is { } clicked) Choose(clicked.id);
        else if (obj is not null && chooseItemList.IndexOf(obj) is >= 0 and var slot && slot < chooseItemIdList.Count)
        {
            // Later choices each move up one slot.
            chooseItemIdList.RemoveAt(slot);
        }

        UpdateChooseList();
    }

    private static void ShowShares(WeaponFormationTemplate? row, Label main, Label others)
    {
        main.SetActiveScale(row is not null);
        others.SetActiveScale(row is not null);
        if (row is not null)
        {
            main.Text = WeaponText.MainShare.With(Percent(row.q_ratiomajor));
            others.Text = WeaponText.OtherShare.With(Percent(row.q_ratiominor));
        }

        // Seven digits leave out what single precision adds to 0.3.
        static string Percent(float ratio) => (ratio * 100).ToString("G7", CultureInfo.InvariantCulture);
    }

    private void Choose(long id)
    {
        // Clicking a chosen weapon again changes nothing; it is taken back by clicking its slot.
        if (!chooseItemIdList.Contains(id) && chooseItemIdList.Count < Needed) chooseItemIdList.Add(id);
    }

    /// <summary>Leaves only what holds at the top too: the present shares, and the note that it is the top.</summary>
    private void ClearBaseMsg() => (lab_lv.Text, lab_next0.Text, lab_next1.Text) = ("", "", "");

    /// <summary>Whether there is a next level.</summary>
    private bool ShowFormationMsg()
    {
        int level = Weapons.FormationLv;
        cfg = WeaponFormationTemplateData.GetTemplate(level);
        lab_lv.Text = WeaponText.FormationLevel.With(level);
        ShowShares(cfg, lab_now0, lab_now1);
        ShowShares(Needed == 0 ? null : WeaponFormationTemplateData.GetTemplate(level + 1), lab_next0, lab_next1);
        Find("Panel_msg/Heading_next").SetActiveScale(Needed != 0);
        List<AddonInfo> totals = Weapons.TotalsAt(level);
        Find("Panel_msg/Heading_totals").SetActiveScale(totals.Count > 0);
        Find<GridLayout>("Panel_msg/Totals/Grid").ShowUpgrade(totals, Needed == 0 ? [] : Weapons.TotalsAt(level + 1));
        // The cost texts follow OtherShare in the order of quality, so quality 1 takes the very
        // next text. Quality 0 can't get that far, since Needed is then 0.
        lab_cost.Text = Needed == 0
            ? WeaponText.TopFormation.Format()
            : (WeaponText.OtherShare + cfg!.q_quality).With(Needed);
        return Needed != 0;
    }

    private void UpdateChooseList()
    {
        foreach ((int place, SceneObject slot) in chooseItemList.Index())
        {
            UICostItemShow cell = slot.GetBelow<UICostItemShow>(includeInactive: true)!;
            if (place < chooseItemIdList.Count)
                cell.SetData(Weapons.GetItemByID(chooseItemIdList[place])!.modelId, isEnabled: false);
            else cell.SetActiveScale(false);

            slot.SetActive(place < Needed);
            (float right, float up) = MathF.SinCos(MathF.Tau * place / Math.Max(Needed, 1));
            // The sine goes right and the cosine up, so slot 0 is at the top and the others follow
            // clockwise: with 4 needed, slot 1 is at (122, 0) and slot 2 at (0, -122). With none
            // needed, the divisor of 1 avoids a division by zero.
            slot.LocalPosition = new Vector3(right, up, 0) * CircleRadius;
        }

        // Needed is tested first, because at 0 the test of the count would pass.
        btn_upgrade.Offer(
            () => Readiness.When(Needed != 0, NotReadyText.AtTop)
                .Then(Readiness.When(chooseItemIdList.Count >= Needed, NotReadyText.NothingChosen)),
            ButtonDot);
        // The list of weapons also keeps this test for cells that it fills later.
        WeaponRows.Check(chooseItemIdList.Contains);
    }
}
