/*
 * Feeds goods to one weapon to raise its level. SetData opens the panel, and ShowWeapon draws the
 * weapon, its progress and a cell for each food. Feeding clicks just send requests; the display
 * follows when OnUserWeaponChange is called with the weapon's id and fetches its new state.
 * ClearPanel forgets the weapon and closes the panel, and the owning window reads isOpen to decide
 * whether to pass changes on.
 */
using com.proto;

namespace Kel;

/// <summary>Feeds a weapon: one item, enough for its level, or enough for all levels that the realm allows.</summary>
public sealed class UIWeaponExp : Window
{
    private const int RiseEffect = 5501;

    private UICostItemShow tra_this => field ??= Find<UICostItemShow>("Panel_this");
    private Label lab_lv => field ??= Find<Label>("Label_level");
    private Slider sli_exp => field ??= Find<Slider>("Slider_exp");
    private Label lab_exp => field ??= Find<Label>("Slider_exp/Label");
    private Label lab_need => field ??= Find<Label>("Label_need");
    private SceneObject obj_item => field ??= Find("Sprite_item");
    private GridLayout tra_item => field ??= Find<GridLayout>("Panel_item");
    private ItemAttribute? data;

    public bool isOpen { get; private set; }

    /// <summary>The items in their order, each as far as it is held, until they give that much experience.</summary>
    public static List<WeaponUpLevelItem> Portions(long need, IEnumerable<(int Id, long Held, int Exp)> foods)
    {
        List<WeaponUpLevelItem> portions = [];
        // Skipping foods that give no experience also keeps the division below from dividing by
        // zero.
        foreach ((int id, long held, int exp) in foods.Where(food => food is { Held: > 0, Exp: > 0 }))
        {
            // Rounds up, but not beyond what is held. For a need of 250 with two foods of 100 and
            // five of 30, the first gives 2 of the wanted 3 and leaves 50; the second gives (50 +
            // 29) / 30 = 2, which overshoots by 10 and ends the loop.
            long count = Math.Clamp((need + exp - 1) / exp, 0, held);
            portions.Add(new WeaponUpLevelItem { goodid = id, num = count });
            if ((need -= count * exp) <= 0) break;
        }

        return portions;
    }

    public void SetData(ItemAttribute? weapon)
    {
        // The callback gets false on opening and true on closing; a null weapon causes both in
        // turn.
        DelegateManager.OnHideWeaponModel?.Invoke(false);
        isOpen = true;
        SetActive(true);
        if (weapon is null) ClearPanel();
        else ShowWeapon(weapon);
    }

    public void ClearPanel()
    {
        data = null;
        isOpen = false;
        tra_item.Object.DestroyChildsPool(destroyAllChildren: true);
        DelegateManager.OnHideWeaponModel?.Invoke(true);
        SetActive(false);
    }

    public void OnUserWeaponChange(long id)
    {
        if (id != data?.id || MagicWeaponManager.Instance.GetItemByID(id) is not { } weapon) return;

        // Here data is still the weapon as last shown, so the levels must be compared before
        // ShowWeapon replaces it.
        if (weapon.level > data.level)
            UIManager.Instance.PlayUIEffect(RiseEffect, Object, lab_exp, new Vector3(-25, 110, 0));
        ShowWeapon(weapon);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_close") ClearPanel();
        // ClearPanel has set data to null, so a click on Button_close ends here too.
        if (data is not { MayRise: true } weapon) return;

        // "one" is one click for all levels, and "max" fills up a single one.
        if (name is "Button_one" or "Button_max") CombatUpgrade(weapon, allLevels: name == "Button_one");
        else if (name == "Button_use" && obj?.Parent?.Get<UICommonItem>() is { } cell)
            MagicWeaponManager.Instance.OnReqWeaponUpLevelMessage(
                weapon.id, [new WeaponUpLevelItem { goodid = cell.Index, num = 1 }]);
    }

    private static int ExpOf(int food) => MagicWeaponTemplateData.GetTemplate(food)?.q_weaponExp ?? 0;

    /// <summary>
    /// Foods are spent in the order of weapon.Foods, and the last one used may give more than is
    /// lacking.
    /// </summary>
    private static void CombatUpgrade(ItemAttribute weapon, bool allLevels) => MagicWeaponManager.Instance.OnReqWeaponUpLevelMessage(
        weapon.id,
        Portions(weapon.ExpLacking(allLevels), weapon.Foods.Select(food => (food, Player.MainPlayer.GetGoodsNum(food), ExpOf(food)))));

    private void ShowWeapon(ItemAttribute weapon)
    {
        data = weapon;
        SetItemBaseAtt(weapon);
        ShowItem(weapon);
    }

    private void SetItemBaseAtt(ItemAttribute weapon)
    {
        tra_this.SetData(weapon.modelId, isEnabled: false);
        weapon.ShowProgress(lab_lv, sli_exp, lab_exp);

        int realm = weapon.LevelRow()?.q_jingjie ?? 0;
        // The note stays empty once IsLevelIUp accepts the realm; a missing level row counts as
        // realm 0.
        lab_need.Text = HolyManager.Instance.IsLevelIUp(realm)
            ? ""
            : WeaponText.NeedsRealm.With(HolyManager.GetRealmName(realm, b: true, bColor: false, bBrackets: false));
        int[] foods = weapon.Foods;
        foreach (string button in (string[])["Button_one", "Button_max"])
        {
            // The condition captures this weapon and its foods, so the buttons must be offered
            // anew for each new weapon object.
            Find(button).Offer(() => weapon.Rise
                .Then(Readiness.When(Array.Exists(foods, static food => Player.MainPlayer.GetGoodsNum(food) > 0), WeaponText.NothingToFeed)));
        }
    }

    // The cells stay, so that a press which an answer crosses still becomes a click.
    private void ShowItem(ItemAttribute weapon)
    {
        tra_item.ShowCells(obj_item, weapon.Foods, (row, food) =>
        {
            UICommonItem cell = row.GetOrAdd<UICommonItem>();
            // _OnClick reads this index back as the id of the food to use.
            cell.SetIndex(food);
            cell.Find<UICostItemShow>("Item").SetData(food, showNum: true);
            cell.Find<Label>("Name").Text = Helper.GoodsName(food);
            cell.Find<Label>("Exp").Text = WeaponText.ExpGiven.Format(ExpOf(food));
            cell.Find("Button_use").Offer(() => weapon.Rise.Then(Readiness.Holding(food, 1)));
        });
    }
}
