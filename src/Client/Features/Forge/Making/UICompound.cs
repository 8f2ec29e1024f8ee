/*
 * Shows the recipe of one placed material, lets the player set how many to make and sends the
 * request. AddCompoundMat places a material through SetMianUI, which looks up the recipe, draws
 * the slots and works out the price of one and the largest number the bag can pay for. RemoveMat
 * clears all of it. Two handlers follow the bag: UpdateByDataChange starts the number again or
 * clears the panel, and FollowCounts afterwards recounts while keeping the chosen number.
 * UpdateNumUI has to follow any change of curNum.
 */
namespace Kel;

/// <summary>Makes so many of one item out of the material that is clicked in the bag beside it.</summary>
public sealed class UICompound : WindowSingleton<UICompound>
{
    private SceneObject First => field ??= Find("mianUI/topWigit/cosumefirstMaterial");
    private SceneObject Second => field ??= Find("mianUI/topWigit/consumeSecondMaterial");
    private SceneObject Product => field ??= Find("mianUI/topWigit/Iconbg");
    private Sprite Button => field ??= Find<Sprite>("mianUI/compoBtn");
    private GoodsTemplate? secondData;
    private GoodsTemplate? targetData;
    /// <summary>
    /// Money for one product; UpdateNumUI multiplies it by curNum.
    /// </summary>
    private int ConsumeGoldNum;

    /// <summary>Of one.</summary>
    private Amount[] _price = [];

    /// <summary>The material that is placed.</summary>
    public Goods? CurAddGoods { get; private set; }

    /// <summary>The product.</summary>
    public int selectID { get; private set; }

    /// <summary>
    /// How many products the bag can pay for; 0 with no material placed.
    /// </summary>
    public long maxNum { get; private set; }

    /// <summary>
    /// Stays between 1 and maxNum, or at 0 when nothing can be made, once InitData has cleared the
    /// panel.
    /// </summary>
    public long curNum { get; private set; } = 1;

    private static Player role => Player.MainPlayer;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        InitData();
        Find<Toggle>("mianUI/showOnlyCompound").Value = UIManager.Instance.showCompound;
        // Comes after InitData, which would clear the material again. With nothing selected in the
        // bag the panel stays empty.
        AddCompoundMat(UIPackage.Instance?.packageSelectGoods);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Closing a hidden window must not clear the bag's selection.
        if (!Object.IsActiveSelf()) return;

        base.Close(showLastWindow, hideBySelf);
        UIPackage.Instance?.packageSelectGoods = null;
        RemoveMat(First);
    }

    public void InitData()
    {
        RemoveMat(First);

        // Two windows have such a panel, and the one that is shown is the instance.
        base.Init();
    }

    /// <summary>What has no recipe leaves the panel as it is.</summary>
    [Hears(nameof(DelegateManager.AddCompoundMat))]
    public void AddCompoundMat(Goods? goods)
    {
        if (goods is not null && SetMianUI(goods)) CurAddGoods = goods;
    }

    /// <summary>
    /// Clears the whole panel whichever slot is passed, since the second material and the product
    /// follow from the first.
    /// </summary>
    [Hears(nameof(DelegateManager.RemoveCompoundMat))]
    public void RemoveMat(SceneObject slot)
    {
        CurAddGoods = null;
        secondData = null;
        targetData = null;
        curNum = 0;
        maxNum = 0;
        ShowMaterial(First, null, 0);
        ShowMaterial(Second, null, 0);
        ShowItem(Product, null);
        UpdateNumUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        UIManager windows = UIManager.Instance;
        switch (name)
        {
            // A case whose condition fails does nothing but redraw the number, so the request
            // isn't sent at a maxNum of 0 and the steps stay within 1 and maxNum.
            case "compoBtn" when maxNum > 0: MsgManager.Instance.ReqComposeMessage(selectID, (int)curNum); break;
            case "addNumBtn" when curNum < maxNum: curNum++; break;
            case "reduceNumBtn" when curNum >= 2: curNum--; break;
            case "maxNumBtn": curNum = maxNum; break;
            case "cosumefirstMaterial" when CurAddGoods is { IsListed: true, goodindex: var kind } && role.GetGoods(kind) is { } held:
                windows.ShowGoodsTips(held, ShowType.SHOW_CompoundMaterial, selectGsood: First);
                break;
            case "consumeSecondMaterial" when secondData is { } row:
                // Prefers the tips of an item the player holds, and falls back to the template
                // when there is none.
                if (role.GetGoods(row.q_id) is { } secondGoods) windows.ShowGoodsTips(secondGoods, ShowType.SHOW_CompoundMiddle);
                else windows.ShowGoodsTips(row, ShowType.SHOW_CompoundMiddle);
                break;
            case "Iconbg" when targetData is not null: windows.ShowGoodsTips(targetData, ShowType.SHOW_CompoundMiddle); break;
            case "showOnlyCompound":
                windows.showCompound = Find<Toggle>("mianUI/showOnlyCompound").Value;
                DelegateManager.UpdatePackageEvent?.Invoke();
                // Switching the filter on also takes away a placed material that ExistComItem
                // turns down.
                if (windows.showCompound && CurAddGoods is { } placed && !Helper.Instance.ExistComItem(placed)) RemoveMat(First);
                break;
        }

        UpdateNumUI();
    }

    private static void ShowItem(SceneObject slot, GoodsTemplate? row)
    {
        Sprite icon = slot.Part<Sprite>("icon");
        icon.SetActiveScale(row is not null);
        icon.SpriteName = row?.c_icon ?? "";
        slot.Part<Sprite>("bg").SpriteName = GoodsManager.GetPlateIconName(row?.s_quality ?? GoodsManager.EmptyPlate);
        slot.Part<Sprite>("quality").SpriteName = GoodsManager.GetLevelIconName(row?.s_quality ?? 0);
        Helper.Instance.SetItemEffect(icon, row?.q_showeffect ?? 0);
    }

    private void ShowMaterial(SceneObject slot, GoodsTemplate? row, int need)
    {
        ShowItem(slot, row);
        // An empty second slot shows the lock; the first never does, as it waits for the player's
        // material.
        slot.Find("lock").SetActiveScale(row is null && slot != First);
        Label count = slot.Part<Label>("num");
        count.SetActiveScale(row is not null);
        if (row is null) return;

        // A c_backpack_display of 0 shows held and needed, such as 7/3; any other value shows the
        // needed number alone.
        count.ShowPrice(row.q_id, need, (goods, needed) => Prices.Signed(
            goods, needed, row.c_backpack_display == 0 ? $"{Prices.Held(goods)}/{needed}" : $"{needed}"));
    }

    // Once some have been made, the number starts again at 1. Whatever else comes or goes leaves it as it was chosen.
    [Hears(nameof(DelegateManager.UpdatePackageGoods))]
    private void UpdateByDataChange(EGoodsChangeType change, Goods changed)
    {
        // Compares the kind and not the ID, so a change to another stack of the same material
        // counts too.
        if (CurAddGoods is not { } placed || changed.goodindex != placed.goodindex) return;

        if (role.GetGoodsNum(placed.goodindex) <= 0) RemoveMat(First);
        else if (change != EGoodsChangeType.EGC_ADD) SetMianUI(placed);
    }

    // This alone tells of a gain that a stack has taken in, and it comes after every other change too.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowCounts()
    {
        if (CurAddGoods is not { } placed) return;

        long chosen = curNum;
        SetMianUI(placed);
        // SetMianUI has set curNum back to 1, or to 0 if nothing can be made, and that serves as
        // the lower bound. A choice of 5 with a new maxNum of 3 becomes 3; a choice of 0 with a
        // new maxNum of 2 becomes 1.
        curNum = Math.Clamp(chosen, curNum, maxNum);
        UpdateNumUI();
    }

    /// <summary>
    /// Returns false before anything is drawn if the item has no template or no recipe with
    /// materials, so the former recipe stays on show.
    /// </summary>
    private bool SetMianUI(Goods goods)
    {
        if (goods.GoodsBaseInfo is not { } row) return false;
        if (CompoundTemplateData.FindTemplate(row.q_id) is not { consumeDic.Count: > 0 } recipe)
        {
            Log.Error($"策划没有配置合成配置ID:{row.q_id}");
            return false;
        }

        int need = recipe.consumeDic.GetValueOrDefault(row.q_id);
        secondData = GoodsTemplateData.FindTemplate(recipe.composemedID);
        targetData = GoodsTemplateData.FindTemplate(recipe.q_targetgoods);
        selectID = recipe.q_targetgoods;
        ConsumeGoldNum = recipe.cosumeGoldNum;
        ShowMaterial(First, row, need);
        ShowMaterial(Second, secondData, recipe.composemedNum);
        ShowItem(Product, targetData);
        Object.Write("mianUI/topWigit/goodsName", targetData?.DisplayName ?? "");

        // Parts that cost nothing are dropped, which also keeps the division below from dividing
        // by 0.
        _price = Array.FindAll(
            [new(row.q_id, need), new(recipe.composemedID, recipe.composemedNum), new(recipe.cosumeGoldID, recipe.cosumeGoldNum)],
            static (Amount part) => part.Count > 0);
        // The scarcest part decides: 7 held at 3 each allow 2, and 500 gold at 100 each allows 5,
        // so maxNum is 2. A recipe without any cost gives 0.
        maxNum = _price.Select(static part => role.GetGoodsNum(part.ItemId) / part.Count).DefaultIfEmpty().Min();
        curNum = Math.Min(maxNum, 1);
        UpdateNumUI();
        return true;
    }

    private void UpdateNumUI()
    {
        Object.Write("mianUI/numZone/numBg/num", $"{curNum}");
        Find<Label>("mianUI/consumeMoney/num").ShowPrice(GoodsId.Money, curNum * ConsumeGoldNum);
        // Checks the price of one, which is enough because curNum is kept from passing maxNum. The
        // fields are read when the button asks, so a later material is seen without a new Offer.
        Button.Offer(
            () => Readiness.When(CurAddGoods is not null, NotReadyText.NothingChosen).Then(Readiness.Holding(_price)));
    }
}
