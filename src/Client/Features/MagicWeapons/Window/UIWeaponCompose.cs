/*
 * Lists the recipes for magic weapons of the chosen element as a row of cards, each with its
 * product, skills, price and button. ShowPanel takes the element from MagicWeaponManager's target,
 * then ShowItem marks the tab and rebuilds the cards. The button sends a request to compose one
 * piece, and the cards are rebuilt when OnWeaponComposeSuccseed is invoked. ClearPanel drops that
 * callback, so a ShowPanel should be matched by a ClearPanel.
 */
namespace Kel;

/// <summary>The recipes that make magic weapons, by element.</summary>
public sealed class UIWeaponCompose : Window
{
    private const int WeaponRecipe = 2;
    private const float SkillPitch = 54;
    private const float FirstCard = -300, CardPitch = 257;

    private static readonly Vector3 ButtonDot = new(62, 18, 0);

    /// <summary>
    /// Built once, at first use. Recipes whose product has no goods template are filtered out
    /// first, which lets ToLookup read the template without a check. An element without recipes
    /// yields an empty sequence, not an error.
    /// </summary>
    private ILookup<int, CompoundTemplate> composeList => field ??= CompoundTemplateData.Rows
        .Where(recipe => recipe.q_type == WeaponRecipe && GoodsTemplateData.FindTemplate(recipe.q_id)?.Type == GoodsKind.MagicWeapon)
        .ToLookup(recipe => GoodsTemplateData.FindTemplate(recipe.q_id)!.s_subType);
    private SceneObject obj_item => field ??= Find("Sprite_compose");
    private ScrollArea tra_item => field ??= Find<ScrollArea>("ScrollView_item");
    private SceneObject[] toggleDic = [];
    private int curType;

    public override bool Init()
    {
        toggleDic = WeaponLayout.MakeTabs(
            Object, MagicWeaponManager.Elements, static _ => "Item_Toggle", WeaponText.FirstElement, new(-251, 202), new(124, 0));
        foreach ((int place, SceneObject tab) in toggleDic.Index())
        {
            tab.Get<Sprite>()!.SpriteName = $"cmn_{MagicWeaponManager.FirstElement + place}";
        }

        return base.Init();
    }

    public void ShowPanel()
    {
        // Assignment replaces whatever callback was set before.
        DelegateManager.OnWeaponComposeSuccseed = OnNewWeaponAdd;
        SetActive(true);
        int element = MagicWeaponManager.Instance.GetDetailedTarget() - MagicWeaponManager.FirstElement;
        // A target outside the range of elements falls back to the first one.
        curType = MagicWeaponManager.FirstElement + (element is >= 0 and < MagicWeaponManager.Elements ? element : 0);
        ShowItem();
        MagicWeaponManager.Instance.ResetStartSequence();
    }

    public void ClearPanel()
    {
        DelegateManager.OnWeaponComposeSuccseed = null;
        curType = 0;
        ClearItem();
    }

    public void OnNewWeaponAdd() => ShowItem();

    public void OnComposeWeapon(int goodsId) => MsgManager.Instance.ReqComposeMessage(goodsId, 1);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_compose" && obj?.Parent?.Get<UICommonItem>() is { } cell)
        {
            // Index holds the recipe's q_targetgoods, put there by CreateItem.
            OnComposeWeapon(cell.Index);
        }
        else if (Array.IndexOf(toggleDic, obj) is >= 0 and var element
            && MagicWeaponManager.FirstElement + element != curType)
        {
            curType = MagicWeaponManager.FirstElement + element;
            ShowItem();
        }
    }

    /// <summary>Brings cards that don't fill the row into its middle.</summary>
    private static float Indent(int cards) => Math.Max(0, -FirstCard - CardPitch * (cards - 1) / 2);

    private void ClearItem() => tra_item.Object.DestroyChildsPool(destroyAllChildren: true);

    private void ShowItem()
    {
        WeaponLayout.Mark(toggleDic, curType - MagicWeaponManager.FirstElement);
        ClearItem();
        foreach ((int place, CompoundTemplate recipe) in composeList[curType].Index())
        {
            // One card lands at -300 + 300 = 0, two at -128.5 and 128.5, three at -257, 0 and 257.
            // From four cards on the indent is 0 and the row starts at -300.
            CreateItem(recipe, FirstCard + CardPitch * place + Indent(composeList[curType].Count()));
        }
    }

    private void CreateItem(CompoundTemplate recipe, float x)
    {
        UICommonItem cell = WeaponLayout.Copy(obj_item, tra_item.Object, "Compose_Item", x).GetOrAdd<UICommonItem>();
        cell.SetIndex(recipe.q_targetgoods);
        cell.Find<UICostItemShow>("Product").SetData(recipe.q_id);
        cell.Find<Label>("Name").Text = Helper.GoodsName(recipe.q_id);

        string[] skills =
            (MagicWeaponTemplateData.GetTemplate(recipe.q_id)?.q_passiveSkill ?? "").Split(
                ',', StringSplitOptions.RemoveEmptyEntries);
        // The last argument moves the start left by half a pitch for each further skill, which
        // keeps the row centred: 0 for one skill, -27 for two, -54 for three.
        UISkillShow.ShowRow(
            cell.Find("Panel_skill"), skills.Select(UISkillShow.WithLevel), scale: 0.6f, SkillPitch, SkillPitch / 2 * (1 - skills.Length));

        // Parts with a count of 0 are dropped, so a recipe that takes no gold shows no gold cost.
        Amount[] price = Array.FindAll(
            [
                .. recipe.consumeDic.Select(static cost => new Amount(cost.Key, cost.Value)),
                new(recipe.cosumeGoldID, recipe.cosumeGoldNum),
            ],
            static part => part.Count > 0);
        cell.Find<CostRow>("Costs").Show(price);
        cell.Find("Button_compose").Offer(() => Readiness.Holding(price), ButtonDot);
    }
}
