/*
 * Shows the items chosen in the bag, forecasts what they yield and sends the request to take them
 * apart. The bag owns the choice; _shown is the list as the last Redraw fetched it, and clicks and
 * the forecast work from that. A click on a limit stores it in UIManager and has the bag choose
 * anew. Such changes set _isStale, and the next Update redraws. Resolve asks the bag for its
 * choice once more, sends it and clears it.
 */
using com.proto;

namespace Kel;

/// <summary>Takes apart what is chosen in the bag beside it, by hand or by three limits, and forecasts the yield.</summary>
public sealed partial class UIResolve : Window
{
    /// <summary>
    /// From this quality on, AskToResolve wants a confirmation first.
    /// </summary>
    private const int resolveLimitTip = 3;
    /// <summary>
    /// Initui starts the step limit at 9 and the star limit at 0. Here curQuality only colours the
    /// labels of those two lists; the starting quality limit comes from the "blueBtn" that Initui
    /// names.
    /// </summary>
    private const int curQuality = 2, curDomLevel = 9, curStarLevel = 0;
    private const int maxDom = 9, maxStar = 4;
    private const int LeastCells = 50, LeastProducts = 5;
    private const int ListPadding = 13;
    private const int FightSettings = 2;
    private const string CellName = "goodsItem", StepRow = "domLevel", StarRow = "starLevel";

    private static readonly Dictionary<string, (int Quality, ForgeTexts Text)> QualityLimits = new()
    {
        ["blueBtn"] = (2, ForgeTexts.UpToBlue),
        ["purpleBtn"] = (3, ForgeTexts.UpToPurple),
        ["orangeBtn"] = (4, ForgeTexts.UpToOrange),
        ["redBtn"] = (5, ForgeTexts.UpToRed),
    };

    /// <summary>
    /// Leads from a product cell to its template, so that a click can show the tip. SetObtainUI
    /// rebuilds it with each forecast.
    /// </summary>
    private readonly Dictionary<SceneObject, GoodsTemplate> obtainGoods = [];

    private RecyclingList Cells => field ??= Find<RecyclingList>("mianUI/topPanel/Container/Panel/Grid");
    private SceneObject Products => field ??= Find("mianUI/award/getPanel/Grid");
    private SceneObject QualityMenu => field ??= Find("mianUI/btnPanel/resolveQulity");
    private SceneObject Steps => field ??= Find("mianUI/btnPanel/resolveLevel");
    private SceneObject Stars => field ??= Find("mianUI/btnPanel/resolveStar");
    /// <summary>
    /// Position matters: the item at index 4 is the one in the cell named "goodsItem4".
    /// </summary>
    private List<Goods> _shown = [];
    private bool _isStale;

    /// <summary>It keeps the choice, and is missing while it is still loading.</summary>
    private static UIPackage? Bag => UIPackage.Instance;

    /// <summary>The forecast: how many of each kind.</summary>
    public OrderedDictionary<int, long> obtainGoodsDic { get; } = [];

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // The order counts: the limits are stored, the bag chooses, and the list is drawn from
        // that choice. Redraw also clears the stale mark that the choosing may have set, which
        // saves a second drawing in Update.
        Initui();
        Bag?.SetResolveData();
        Redraw();
        Cells.ScrollTo(0);
    }

    // PERF: the bag chooses item by item.
    public override void Update()
    {
        // However many items have changed since the last frame, the flag costs one redraw.
        if (_isStale) Redraw();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A click folds each list except the one whose own name was clicked, which toggles.
        // Choosing a row therefore also folds the list it belongs to.
        foreach (SceneObject list in (SceneObject[])[QualityMenu, Steps, Stars]) list.Unfold(list.Name == name && !list.IsUnfolded());
        // Product cells share one name, so they are recognised by object. Those without a product
        // aren't in the dictionary and fall through.
        if (obj is not null && obtainGoods.TryGetValue(obj, out GoodsTemplate? product))
        {
            UIManager.Instance.ShowGoodsTips(product, ShowType.SHOW_Reslove);
        }
        else if (name.StartsWith(CellName, StringComparison.Ordinal)) Unchoose(name.NumberAfter(CellName));
        else if (name == "resolveBtn") AskToResolve();
        else if (name == "settingBtn") UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_SystemSet, FightSettings));
        else if (SetLimit(name))
        {
            Bag?.SetResolveData();
            _isStale = true;
        }
    }

    private static string Numbered(ForgeTexts text, int number) => text.Format(Helper.GetChineseNum(number));

    /// <summary>
    /// Hands the limit back unchanged, so that SetLimit can write the label and store the value in
    /// one expression.
    /// </summary>
    private static int ShowLimit(SceneObject list, string text, int limit, int quality = curQuality)
    {
        Label label = list.Part<Label>("selectName");
        label.Text = text;
        label.Effect = LabelEffect.None;
        label.Color = Helper.Instance.GetNameColorByQuality(quality);
        label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(quality);
        return limit;
    }

    /// <summary>
    /// Names each row by prefix and number, such as "domLevel7", which is what SetLimit later reads
    /// back from the click. The background grows with the rows: nine rows of height 30 would make
    /// it 9 * 30 + 13 = 283.
    /// </summary>
    private static void ShowRows(SceneObject list, string rowName, ForgeTexts text, int first, int count)
    {
        GridLayout grid = list.Part<GridLayout>("Tween/Grid");
        grid.Object.ShowCells(grid.Object.Children[0], Enumerable.Range(first, count), (row, number) =>
        {
            row.Name = rowName + number;
            row.Write("name", Numbered(text, number));
        });
        list.Part<Sprite>("Tween/bg").Height = (int)(count * grid.CellHeight) + ListPadding;
    }

    /// <summary>
    /// Serves both chosen items and products. A null row draws an empty cell, with the icon and the
    /// comparison mark hidden.
    /// </summary>
    private static void ShowCell(SceneObject cell, GoodsTemplate? row, long count)
    {
        Sprite icon = cell.Part<Sprite>("icon");
        icon.SetActiveScale(row is not null);
        icon.SpriteName = row?.c_icon ?? "";
        cell.Part<Sprite>("bg").SpriteName = GoodsManager.GetPlateIconName(row?.s_quality ?? GoodsManager.EmptyPlate);
        cell.Part<Sprite>("quality").SpriteName = GoodsManager.GetLevelIconName(row?.s_quality ?? 0);
        // The text is cleared for 0 and 1, as cells are drawn again with other contents.
        cell.Write("num", count >= 2 ? $"{count}" : "");
        cell.Find("comparaFather").SetActiveScale(row is not null);
        UIGoodsItem.SetStarsAndTraits(icon.Object, row?.s_stars ?? 0, row?.s_steps ?? 0);
        Helper.Instance.SetItemEffect(icon, row?.q_showeffect ?? 0);
    }

    private void Initui()
    {
        // Goes through the same path as a click, so labels and stored limits agree. Each opening
        // puts the limits back to these values.
        foreach (string limit in (string[])["blueBtn", StepRow + curDomLevel, StarRow + curStarLevel]) SetLimit(limit);
        ShowRows(Steps, StepRow, ForgeTexts.UpToSteps, 1, maxDom);
        // The last argument is a count, not the highest number: stars run from 0 to 3, steps from
        // 1 to 9.
        ShowRows(Stars, StarRow, ForgeTexts.UpToStars, 0, maxStar);
        foreach (SceneObject list in (SceneObject[])[QualityMenu, Steps, Stars]) list.SnapShut();
    }

    /// <summary>False when the name is no row of the three lists.</summary>
    private bool SetLimit(string name)
    {
        UIManager limits = UIManager.Instance;
        // Quality rows match by their whole name, the others by prefix: "starLevel2" stores 2 as
        // the star limit. The "is var" parts always match and only give the number a name.
        if (QualityLimits.TryGetValue(name, out (int Quality, ForgeTexts Text) chosen))
            limits.showResolveQuality = ShowLimit(QualityMenu, chosen.Text.Format(), chosen.Quality, chosen.Quality);
        else if (name.StartsWith(StepRow, StringComparison.Ordinal) && name.NumberAfter(StepRow) is var steps)
            limits.showResolveDomLevel = ShowLimit(Steps, Numbered(ForgeTexts.UpToSteps, steps), steps);
        else if (name.StartsWith(StarRow, StringComparison.Ordinal) && name.NumberAfter(StarRow) is var stars)
            limits.showResolveStar = ShowLimit(Stars, Numbered(ForgeTexts.UpToStars, stars), stars);
        else return false;

        return true;
    }

    [Hears(nameof(DelegateManager.AddResolveGoods))]
    private void OnChosen(Goods goods) => _isStale = true;

    // This comes after every change, also after a gain that a chosen stack has taken in.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowBag() => _isStale = true;

    private void Unchoose(int index)
    {
        // At least 50 cells are drawn, so a click can land on one past the last item.
        if (index >= _shown.Count) return;

        Bag?.RemoveResolveGoods(_shown[index].ID);
        // Drawing at once renumbers the cells, so the next click's index fits the shortened list.
        Redraw();
    }

    private void Redraw()
    {
        _isStale = false;
        // Without a bag the list is empty, and the window shows blank cells and no yield.
        _shown = Bag?.ChosenToResolve() ?? [];
        // Three items give 50 cells, 47 of them blank; 60 items give 60.
        Cells.Show(Math.Max(LeastCells, _shown.Count), (cell, index) =>
        {
            cell.Name = CellName + index;
            Goods? item = _shown.ElementAtOrDefault(index);
            ShowCell(cell, GoodsTemplateData.FindTemplate(item?.goodindex ?? 0), item?.Amount ?? 0);
        });
        SetObtainUI();
        Find("resolveBtn").Offer(() => _shown.Count > 0 ? Readiness.Ready : Readiness.Not(ForgeTexts.NothingToResolve));
    }

    private void SetObtainUI()
    {
        obtainGoodsDic.Clear();
        // Must be emptied with the forecast, or a cell that is now blank would still answer clicks
        // with its earlier product.
        obtainGoods.Clear();
        foreach (Goods item in _shown)
        {
            // Yields are per unit and add up across items: a stack of 3 giving 2 each and a stack
            // of 4 giving 1 each of the same kind make 10. An item without a decompound row adds
            // nothing.
            foreach ((int kind, int count) in DecompoundTemplateData.FindTemplate(item.goodindex)?.obtainDic ?? [])
                obtainGoodsDic[kind] = obtainGoodsDic.GetValueOrDefault(kind) + count * item.Amount;
        }

        // Cells follow the order in which the kinds first came up. Past the last kind, the lookup
        // gives kind 0 and count 0.
        Products.ShowCells(Products.Children[0], Enumerable.Range(0, Math.Max(LeastProducts, obtainGoodsDic.Count)), (cell, index) =>
        {
            (int kind, long count) = obtainGoodsDic.ElementAtOrDefault(index);
            GoodsTemplate? row = GoodsTemplateData.FindTemplate(kind);
            cell.Name = "obtainGood";
            ShowCell(cell, row, count);
            if (row is not null) obtainGoods[cell] = row;
        });
    }

    private void AskToResolve()
    {
        // An item without base info doesn't count as precious, since comparing a null quality
        // gives false.
        if (_shown.Count == 0) ForgeTexts.NothingToResolve.Toast();
        else if (_shown.Exists(static item => item.GoodsBaseInfo?.s_quality >= resolveLimitTip))
            WindowMessageTips.ConfirmFinal(ForgeTexts.ResolvePrecious.Format(), Resolve);
        else Resolve();
    }

    // The server takes all or nothing, so one item that has gone would hold up the rest.
    private void Resolve()
    {
        // The bag is asked again because the choice may have changed while the confirmation was
        // open. The pattern turns away both a missing bag and an empty choice.
        if (Bag?.ChosenToResolve() is not [_, ..] chosen) return;

        // Select is lazy: the items are read when the request goes through them, so the choice is
        // cleared only afterwards.
        MsgManager.Instance.ReqDeComposeMessage(
            chosen.Select(static item => new ItemAttribute { id = item.ID, count = item.Amount, modelId = item.goodindex }));
        Bag.ClearResolveData();
        _isStale = true;
    }
}
