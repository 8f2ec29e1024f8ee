/*
 * Lets the player pick a recipe, fill its holes from the bag and send a request to compose it.
 * Open drops the old choice; SetComposeUI makes a recipe the selected one and draws its places,
 * goal, odds and buttons. A click on a hole leads to the popup, back through SetClickHoleData to
 * Put or Empty, and on to RefreshChoice. These steps share selectData, selectGoodsList and the ids
 * in the cells, and Put and Empty keep the last two in step. OnBagChanged empties the holes whose
 * items have left the bag.
 */
using com.proto;

namespace Kel;

/// <summary>The compose window: a recipe out of the menu, its materials, the holes for chosen items, and the odds.</summary>
public sealed partial class UICompose : WindowSingleton<UICompose>
{
    private const int LeftHoles = 2, RightHoles = 5;
    private const int Once = 1, AsOftenAsPossible = 2;
    private const int WithComposeAll = 1, WithAddAll = 2, ComposeAlone = 3;
    private const int MenuWithEffect = 2;
    /// <summary>
    /// Values of q_subTypeAB: with 0 all the holes share the whole subTypeList, with 1 the hole of
    /// index i takes the kind at place i.
    /// </summary>
    private const int AnyKind = 0, OneKindToAHole = 1;
    /// <summary>
    /// Stands in q_minormaterial instead of a list of materials, and turns the left places into
    /// holes for the player's choice.
    /// </summary>
    private const string LeftToChoice = "-1";
    private const float HoleWidth = 68;
    private const float RoomBetweenMaterials = 70;

    /// <summary>The ids of the items in the holes, in the order of choosing.</summary>
    public readonly List<long> selectGoodsList = [];

    /// <summary>By recipe: all that it takes besides what the player chooses.</summary>
    private readonly Dictionary<int, Amount[]> _fixedCosts = [];

    private SceneObject Content => field ??= Find("ComposeContent");
    private UIComposeConsumeItem[] consumeLeftPosList => field ??= Holes("leftHole", LeftHoles);
    private UIComposeConsumeItem[] consumeRightPosList => field ??= Holes("rightHole", RightHoles);
    private UIComposeAddListTip composeALTips => field ??= Find<UIComposeAddListTip>(nameof(UIComposeAddListTip));

    /// <summary>
    /// Worked out in SetProbability and read by the check of the add-all button, so that asking
    /// again doesn't search the bag.
    /// </summary>
    private bool _hasCandidates;

    /// <summary>
    /// Null from Open until a recipe is shown; what depends on a recipe returns early while it is
    /// null.
    /// </summary>
    public HechengTemplate? selectData { get; private set; }

    private static Player role => Player.MainPlayer;

    private GoodsTemplate? Goal => selectData is null ? null : GoalOf(selectData);

    /// <param name="args">The keys to choose at the five levels of the menu, as far as they are given, or the material to use.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // A missing argument, or one that isn't an int, such as a Goods, becomes 0.
        for (int level = 0; level < _pending.Length; level++) _pending[level] = args.ElementAtOrDefault(level) as int? ?? 0;
        selectData = null;
        selectGoodsList.Clear();
        SetComposeData();
        SetRightBtnList();
        ResetSelectList();
        composeALTips.Close();
        if (args is [Goods material] && RecipeFor(material) is { } recipe) GoTo(recipe);
    }

    /// <summary>The bag's items that may go into a hole, and are in none yet.</summary>
    public List<Goods> CandidatesFor(HechengTemplate recipe, int holeIndex)
    {
        // With one kind to a hole and a subTypeList of [4, 9], hole 1 gets [9], and hole 2, past
        // the end, gets an empty list.
        int[] kinds = recipe.q_subTypeAB switch
        {
            AnyKind => recipe.subTypeList ?? [],
            OneKindToAHole => [.. (recipe.subTypeList ?? []).Skip(holeIndex).Take(1)],
            _ => [],
        };
        return role.GetGoodListByCondition(
            recipe.q_choose_quality, recipe.q_choose_steps, recipe.q_choose_stars, recipe.q_choose_job, kinds)
            .FindAll(item => !selectGoodsList.Contains(item.ID));
    }

    /// <param name="entry">The row of the popup whose item goes in.</param>
    public void SetClickHoleData(SceneObject? entry, UIComposeConsumeItem cell, bool isAdd)
    {
        // Taking out ignores the entry, so it may be null then; putting in needs it. An item that
        // has left the bag since the popup was drawn puts nothing in.
        if (!isAdd) Empty(cell);
        else if (role.GetGoods(entry!.Get<UICommonItem>()!.ID) is { } item) Put(cell, item);
        RefreshChoice();
    }

    public void OpenAddListTip(HechengTemplate recipe, UIComposeConsumeItem cell, int holeIndex) =>
        composeALTips.SetData(recipe, cell, holeIndex);

    public void ReqHechengMessage(int type)
    {
        if (selectData is null) return;

        var request = new ReqHechengMessage { type = type, id = selectData.q_id };
        // The ids are copied into the request, so the right holes can be emptied after sending
        // without changing what was asked for.
        request.goodsIds.AddRange(selectGoodsList);
        request.Send();
        foreach (UIComposeConsumeItem cell in consumeRightPosList.Where(cell => cell.ID != 0)) Empty(cell);
        RefreshChoice();
    }

    [MessageHandler]
    public void ResHechengMessage(ResHechengMessage msg)
    {
        if (msg.success && selectData?.q_label1 == MenuWithEffect)
        {
            Find<Widget>("effectPos").PlayerUIEffect("L_UI_chenggong", clearAll: true);
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "closeBtn": Close(); break;
            case "addAllBtn": AddAllBtnEvent(); break;
            case "composeAllBtn": ReqHechengMessage(AsOftenAsPossible); break;
            case "composeBtn": ReqHechengMessage(Once); break;
            default: ClickMenu(name, obj); break;
        }
    }

    /// <summary>The first that needs nothing else of the player's choice, if there is one.</summary>
    private HechengTemplate? RecipeFor(Goods material) => _recipes
        .Where(recipe => recipe.q_minormaterial != LeftToChoice
            && Helper.GetConfigGoods(recipe.q_minormaterial).Exists(part => part.goodsId == material.goodindex))
        .MinBy(static recipe => recipe.q_minnum);

    /// <summary>
    /// The first entry of q_goods counts as the goal. An empty list gives null, which the drawing
    /// code takes as no goal to show.
    /// </summary>
    private static GoodsTemplate? GoalOf(HechengTemplate recipe) =>
        Helper.GetConfigGoods(recipe.q_goods) is [var first, ..] ? GoodsTemplateData.FindTemplate(first.goodsId) : null;

    // PERF: two buttons ask this many times a second, and each change of the bag asks it of all recipes.
    private bool HoldsFixedCosts(HechengTemplate recipe) => HoldingFixedCosts(recipe).IsReady;

    /// <summary>
    /// The parsed price is kept by recipe id for as long as the window object lives, while the bag
    /// is counted anew on each call.
    /// </summary>
    private Readiness HoldingFixedCosts(HechengTemplate recipe)
    {
        if (!_fixedCosts.TryGetValue(recipe.q_id, out Amount[]? price))
        {
            // The mark for a free choice isn't a list of items, so it is kept out of the parsing
            // below.
            string minor = recipe.q_minormaterial == LeftToChoice ? "" : recipe.q_minormaterial;
            price = _fixedCosts[recipe.q_id] = Amount.Sum(((string[])[minor, recipe.q_cost, recipe.q_mainmaterial_selected])
                .SelectMany(static text => Amount.Of(text)));
        }

        return Readiness.Holding(price);
    }

    /// <summary>
    /// The scene numbers its holes from 1, so holeItem_1 is at index 0.
    /// </summary>
    private UIComposeConsumeItem[] Holes(string side, int count) => [.. Enumerable.Range(1, count).Select(
        number => Find($"ComposeContent/composeHole/{side}/holeItem_{number}").GetOrAdd<UIComposeConsumeItem>())];

    private Sprite Button(string name) => Content.Part<Sprite>($"operatorBtn/{name}");

    // A left hole keeps its item over a request, and must not name it again once it is used up.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        SetRedPoint();
        // Fixed materials have the ID 0 and are passed over; they belong to the recipe and not to
        // one item of the bag.
        UIComposeConsumeItem[] orphans = [.. consumeLeftPosList
            .Concat(consumeRightPosList)
            .Where(cell => cell.ID != 0 && role.GetGoodsPos(cell.ID) is null)];
        foreach (UIComposeConsumeItem cell in orphans) Empty(cell);
        if (selectData is not null) SetProbability(selectData);
    }

    /// <summary>
    /// Expects an open hole: the id of an item already in the cell would stay in selectGoodsList.
    /// Being filled leaves the cell's holeIndex alone, so Empty can restore the hole later.
    /// </summary>
    private void Put(UIComposeConsumeItem cell, Goods item)
    {
        selectGoodsList.Add(item.ID);
        cell.SetData(UIComposeConsumeItem.Filled, selectData, item.goodindex, ID: item.ID);
    }

    private void Empty(UIComposeConsumeItem cell)
    {
        // Has to come before SetData, which sets the cell's ID back to 0.
        selectGoodsList.Remove(cell.ID);
        cell.SetData(UIComposeConsumeItem.Hole, selectData, cell.holeIndex);
    }

    private void AddAllBtnEvent()
    {
        if (selectData is not { } recipe) return;
        // Asking for hole 0 is enough here, since holes of any kind share the same candidates.
        if (recipe.q_subTypeAB == AnyKind && CandidatesFor(recipe, 0).Count == 0)
        {
            ForgeTexts.NoMaterialFits.Toast();
            return;
        }

        // Put adds to selectGoodsList at once, so the next turn's candidates leave out what this
        // one took. With no candidate left MinBy gives null and the hole stays open.
        foreach (UIComposeConsumeItem cell in consumeRightPosList.Where(cell => cell.state == UIComposeConsumeItem.Hole))
        {
            // What is better than the worn piece goes last.
            if (CandidatesFor(recipe, cell.holeIndex).MinBy(GoodsManager.IsUpgrade) is { } item) Put(cell, item);
        }

        RefreshChoice();
    }

    /// <summary>
    /// Overwrites the cells without taking their ids out of selectGoodsList, so that list must be
    /// cleared separately when another recipe replaces a choice.
    /// </summary>
    private void SetComposeUI(HechengTemplate recipe)
    {
        selectData = recipe;
        ShowView(Content);
        Helper.Instance.SetConsumeItemUI(Content.Find("composeHole/composeGoal/goalPos")!, 0, Goal?.q_id ?? 0);
        Content.Find("composeHole/composeGoal/forbd").SetActiveScale(Goal is { s_job: not 0 } goal && goal.s_job != role.Job);

        bool areChosen = recipe.q_minormaterial == LeftToChoice;
        List<ConfigGoodsInfo> minor = areChosen ? [] : Helper.GetConfigGoods(recipe.q_minormaterial);
        List<ConfigGoodsInfo> main = Helper.GetConfigGoods(recipe.q_mainmaterial_selected);
        foreach ((int i, UIComposeConsumeItem cell) in consumeLeftPosList.Index())
        {
            // Fixed materials are filled without an ID. Open left holes keep the default index 0,
            // so they are all asked for as hole 0.
            if (i < minor.Count) cell.SetData(UIComposeConsumeItem.Filled, recipe, minor[i].goodsId, minor[i].goodsNum, recipe.q_display1);
            else cell.SetData(areChosen ? UIComposeConsumeItem.Hole : UIComposeConsumeItem.Locked, areChosen ? recipe : null);
        }

        foreach ((int i, UIComposeConsumeItem cell) in consumeRightPosList.Index())
        {
            // q_hole counts the main materials too. With 1 main material and a q_hole of 3, cell 0
            // is filled, cells 1 and 2 are holes with the indexes 0 and 1, and cells 3 and 4 are
            // locked.
            if (i < main.Count) cell.SetData(UIComposeConsumeItem.Filled, recipe, main[i].goodsId, main[i].goodsNum);
            else if (i < recipe.q_hole) cell.SetData(UIComposeConsumeItem.Hole, recipe, i - main.Count);
            else cell.SetData(UIComposeConsumeItem.Locked, null);
        }

        // Must follow both loops, because the widths are read from the states they set.
        GatherHoles();
        // A recipe without a cost gives the default entry with goodsId 0, which hides the row. The
        // row shows the first cost, while HoldingFixedCosts reckons with the whole list.
        ConfigGoodsInfo cost = Helper.GetConfigGoods(recipe.q_cost).FirstOrDefault();
        Content.Find("consume").SetActiveScale(cost.goodsId != 0);
        Content.Part<Sprite>("consume/icon").SpriteName = GoodsTemplateData.FindTemplate(cost.goodsId)?.c_icon ?? "";
        Content.Part<Label>("consume/value").ShowPrice(cost.goodsId, cost.goodsNum);
        RefreshChoice();
        Content.Write("tips", LanguageTemplateData.GetString(recipe.q_txt1));
        SetButtonShow(recipe.q_buttonshow);
    }

    /// <summary>Both kinds of materials stand in the middle together, without the places that the recipe leaves out.</summary>
    private void GatherHoles()
    {
        UIComposeConsumeItem[][] groups = [consumeLeftPosList, consumeRightPosList];
        float[] widths = [.. groups.Select(WidthOf)];
        // The left edge that centres both groups on 0. Widths of 68 and 148 with the gap of 70
        // make 286, so it starts at -143; the second group starts at -143 + 68 + 70 = -5 and ends
        // at 143. A group without width takes no gap either.
        float left = -(widths.Sum() + (widths.Contains(0) ? 0 : RoomBetweenMaterials)) / 2;
        foreach ((int i, UIComposeConsumeItem[] cells) in groups.Index())
        {
            SceneObject group = cells[0].Object.Parent!;
            group.SetActiveScale(widths[i] > 0);
            if (widths[i] == 0) continue;

            float firstMiddle = cells[0].Object.LocalPosition.X;
            // Moves the group so that its first cell's middle lies half a hole right of the edge,
            // wherever that cell stands within the group.
            group.LocalPosition = group.LocalPosition with { X = left + HoleWidth / 2 - firstMiddle };
            left += widths[i] + RoomBetweenMaterials;
        }
    }

    /// <summary>
    /// Measures from the first hole to the last that isn't locked, middle to middle, plus one hole
    /// for the two outer halves. Two holes 80 apart give 80 + 68 = 148.
    /// </summary>
    private static float WidthOf(UIComposeConsumeItem[] holes) =>
        Array.FindLast(holes, static hole => hole.state != UIComposeConsumeItem.Locked) is { } last
            ? last.Object.LocalPosition.X - holes[0].Object.LocalPosition.X + HoleWidth
            : 0;

    private void RefreshChoice()
    {
        if (selectData is not { } recipe) return;

        SetProbability(recipe);
        SetAttribute(recipe);
    }

    private void SetProbability(HechengTemplate recipe)
    {
        int chosen = selectGoodsList.Count;
        // A number of items without odds above 0 of its own falls back to the odds listed for 0
        // items; if those are 0 too, the label is hidden.
        float odds = recipe.GetProbability(chosen) is > 0 and var listed ? listed : recipe.GetProbability(0);
        Content.Find("composeOdds").SetActiveScale(odds != 0);
        Content.Write("composeOdds", ForgeTexts.ComposeOdds.Format(odds));

        // Items already in holes don't count as candidates, so this turns false once all that fit
        // are placed. Recipes that aren't of any kind count as having some without a search.
        _hasCandidates = recipe.q_subTypeAB != AnyKind || CandidatesFor(recipe, 0).Count > 0;
        Button("composeBtn").Offer(Making);
        Button("composeAllBtn").Offer(Making);

        // Handed over as a function, so each asking sees the current choice and bag. The number of
        // chosen items is checked ahead of the fixed costs.
        Readiness Making() =>
            Readiness.When(selectGoodsList.Count >= recipe.q_minnum, ForgeTexts.MaterialsLacking).Then(HoldingFixedCosts(recipe));
    }

    private void SetAttribute(HechengTemplate recipe)
    {
        SceneObject panel = Content.Find("composeHole/composeGoal/attribute")!;
        panel.SetActiveScale(recipe.q_display2 && Goal is not null);
        if (!recipe.q_display2 || Goal is not { } goal) return;

        // A rune takes over the experience of those that it is made of.
        bool isRune = goal.Type == GoodsKind.Rune;
        // Other goods, and a rune with nothing chosen yet, show the template's own level. Chosen
        // runes worth 100 and 250 resolveExp give the level for 350; one that is gone or has no
        // template adds 0.
        int level = !isRune || selectGoodsList.Count == 0 ? goal.s_level : RuneItemTemplateData.GetLevel(goal.q_id, selectGoodsList
            .Sum(id =>
                role.GetGoods(id) is { } rune ? RuneItemTemplateData.GetRuneTemplate(rune.goodindex, rune.Level)?.resolveExp ?? 0L : 0));
        UIComposeConsumeItem.ShowAttributes(panel, $"{goal.DisplayName} {ForgeTexts.LevelFormat.Format(level)}",
            isRune
                ? DataManager.Instance.GetAddonInfoList(RuneItemTemplateData.GetRuneAttribute(goal.q_id, level), role.Job)
                : goal.additionIndex.Values);
    }

    private void SetButtonShow(int buttons)
    {
        // An unlisted value leaves the three buttons shown or hidden as they were.
        if (buttons is WithComposeAll or WithAddAll or ComposeAlone)
        {
            Button("addAllBtn").SetActiveScale(buttons == WithAddAll);
            Button("composeAllBtn").SetActiveScale(buttons == WithComposeAll);
            Button("composeBtn").SetActiveScale(true);
        }

        Button("addAllBtn").Offer(() => Readiness.When(_hasCandidates, ForgeTexts.NoMaterialFits));
        // Comes after the visibility is set, so that the row is arranged for the buttons now
        // shown.
        Content.Find("operatorBtn")!.Arrange();
    }
}
