/*
 * Lists the fashions of one kind, keeps one cell selected and turns clicks into requests. Open
 * shows what is cached through ShowType, ShowList and Select, and the server's answers arrive
 * later in UpdateUI. There the list is either built with a new selection or refilled under the old
 * one. Select hands the cell's group to the details part through avatarFashionData and
 * selectFashion. Requests change nothing on the page by themselves; it is redrawn when
 * FashionDataUpdate is heard.
 */
namespace Kel;

/// <summary>
/// The page of the character window on which fashions are tried on, unlocked and worn. This part is its list.
/// </summary>
public sealed partial class UIFashion : Window
{
    private const int CellsPerShelf = 3;
    private const int FewestShelves = 4;
    private const string List = "UI_Fashion/fashionList";

    private static readonly Vector3 TabDot = new(63, 18, 0);

    /// <summary>
    /// The button names don't follow the kinds: fashionWeapon opens the clothes and fashionCloth
    /// the weapons. Clicks are matched by these names, and ShowType finds its toggle by them, so
    /// they must equal the names in the window.
    /// </summary>
    private static readonly (EFashionType Type, string Name)[] Tabs =
        [(EFashionType.EFT_Cloth, "fashionWeapon"), (EFashionType.EFT_Back, "fashionBack"), (EFashionType.EFT_Weapon, "fashionCloth")];

    private GridLayout Cells => field ??= Find<GridLayout>($"{List}/FashionGrid");
    private EFashionType fashionType = EFashionType.EFT_Cloth;
    /// <summary>
    /// True from an opening that names an item until the next list from the server is shown, or
    /// until the page closes.
    /// </summary>
    private bool isJump;
    private int fashionGoodsID;
    /// <summary>
    /// The groups behind the cells, in the order shown. An empty list makes UpdateUI build the page
    /// anew, as when the cache was still empty on opening.
    /// </summary>
    private List<FashionGroup> curTypeFashion = [];
    private UIFashionItem? defalutSelectObj;

    /// <summary>Whether the selected look was unlocked when it was last drawn.</summary>
    private bool selectLock;

    private static FashionManager Fashions => FashionManager.Instance;

    private static Player Me => Player.MainPlayer;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        foreach ((EFashionType type, string name) in Tabs)
            Find($"UI_Fashion/sortBtn/{name}").ShowDotWhile(() => Fashions.HasBegunAny(type), TabDot);
        return base.Init();
    }

    /// <param name="args">None, or whether to jump, the item that a fashion's conditions name, and its kind.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        FashionManager.Fetch();
        // The kind is taken over only for a jump. Otherwise the page opens on the tab that was
        // last shown.
        if (args is [bool jump, int item, EFashionType type, ..])
        {
            isJump = jump;
            fashionGoodsID = item;
            fashionType = jump ? type : fashionType;
        }

        // Old choices go before ShowType, because ShowType already selects a cell and fills them
        // again.
        ForgetChoices();
        ShowType(fashionType);
        UpdateUIByServers();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        isJump = false;
        ForgetChoices();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "FashionItem": Select(obj!.Get<UIFashionItem>()!); break;
            case "colorBtn": ClickColour(obj!.Get<UIColorBtnItem>()!); break;
            case "upLevelBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_HouseCabint, Fashions.treLevel); break;
            case "unLockBtn": Ask(isBuy ? FashionWish.Buy : FashionWish.Unlock); break;
            // This case must stand before the two below it: in the air it catches both buttons,
            // and no request is sent.
            case "equipBtn" or "unEquipBtn" when Me.IsJump || Me.IsAutoJump: FashionText.NotInTheAir.Toast(); break;
            case "equipBtn": Ask(FashionWish.Wear); break;
            case "unEquipBtn": Ask(FashionWish.TakeOff); break;
            // For an unknown name Array.Find gives a default tuple whose Name is null, so the
            // click is ignored.
            case var _ when Array.Find(Tabs, tab => tab.Name == name) is { Name: not null } tab: ShowType(tab.Type); break;
        }
    }

    /// <param name="type"><see cref="FashionNews"/>.</param>
    [Hears(nameof(DelegateManager.FashionDataUpdate))]
    public void UpdateUI(int type)
    {
        // A full ShowList scrolls to the start and selects anew, so it runs only for a pending
        // jump or an empty page. Other lists and changes of state refill the cells in place.
        if (type == FashionNews.List && (isJump || curTypeFashion.Count == 0))
        {
            ShowList();

            // Only now, since this list has replaced the selection that was made on opening.
            isJump = false;
        }

        // The cabinet asks for the list again, and what is being tried on stays chosen.
        else if (type is FashionNews.List or FashionNews.State) RefillCells();

        ShowDetails();
        UpdateUIByServers();
    }

    // Money, fragments and levels come while the page is open.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    [Hears(nameof(DelegateManager.UpdateMoney))]
    [Hears(nameof(DelegateManager.UpdatePlayerData))]
    private void OnHoldingsChanged()
    {
        // Only the condition rows are redrawn, and only when Recount reports true. The texts and
        // the figure don't depend on what the player holds.
        if (selectFashion?.Recount() == true) ShowConditions(selectFashion);
    }

    // The strength that comes with a level is told before it.
    [On]
    private void OnLevelChanged(LevelChanged _) => OnHoldingsChanged();

    private void Ask(FashionWish wish)
    {
        if (selectFashion is not null)
            MsgManager.Instance.ReqTreasurePavilionMessage(selectFashion.serverFashionInfo.modelID, (int)wish);
    }

    private void ShowType(EFashionType type)
    {
        fashionType = type;
        Find<Toggle>($"UI_Fashion/sortBtn/{Array.Find(Tabs, tab => tab.Type == type).Name}").Value = true;
        Find("UI_Fashion/colorRoot").SetActive(type == EFashionType.EFT_Cloth);
        if (type == EFashionType.EFT_Cloth) Find<ClipPanel>(List).BaseRegion = new(0, 0, 300, 380);
        if (type == EFashionType.EFT_Back) Find<ClipPanel>(List).BaseRegion = new(0, -30, 300, 440);
        ShowList();
    }

    private void ShowList()
    {
        List<UIFashionItem> cells = FillCells();
        Find("UI_Fashion/Empty").SetActive(cells.Count == 0);

        // There are three cells to a shelf, and at least four shelves: 11 cells give 11 / 3 + 1 =
        // 4, and 12 give 5.
        Find<GridLayout>($"{List}/bgGrid").ShowCopies(
            Find($"{List}/fashionBgItem"), Math.Max(FewestShelves, cells.Count / CellsPerShelf + 1));
        Find<ScrollArea>(List).ResetToStart();

        // A jump looks first for the cell whose conditions name the item, then for the one whose
        // default look is equipped. Failing both, the first cell is taken, and with no cells
        // nothing is selected.
        UIFashionItem? equipItem =
            cells.FindLast(cell => isJump && NamesJumpItem(cell))
                ?? cells.FindLast(static cell => DefaultOf(cell).isEquip);
        if ((equipItem ?? cells.FirstOrDefault()) is { } chosen) Select(chosen);
    }

    private static FashionInfo DefaultOf(UIFashionItem cell) => FashionManager.GetDefaultFashion(cell.fashionData)!;

    /// <summary>
    /// The conditions are split and compared part by part, so item 12 is not found in a part that
    /// reads 112.
    /// </summary>
    private bool NamesJumpItem(UIFashionItem cell) =>
        DefaultOf(cell).fashionGoodsData!.q_conditions.Split(':', ',').Contains($"{fashionGoodsID}");

    private List<UIFashionItem> FillCells()
    {
        // Groups are sorted by the key of their first entry. A kind that the cache doesn't hold
        // gives an empty list.
        curTypeFashion = [.. (Fashions.fashionDataCache.GetValueOrDefault((int)fashionType) ?? []).Values
            .OrderBy(static group => group.GetAt(0).Key)];
        List<UIFashionItem> cells = [];
        Cells.ShowCells(Find($"{List}/fashionItem"), curTypeFashion, (cell, group) =>
        {
            // The name is what _OnClick matches, so a cell under another name could not be
            // selected.
            cell.Name = "FashionItem";
            cells.Add(cell.Get<UIFashionItem>()!);
            cells[^1].SetData(group, locking: false);
        });
        return cells;
    }

    /// <summary>
    /// FillCells draws all cells with locking off. The selected one is then drawn again with
    /// locking on if it was locked when last drawn and is unlocked now, which holds once for each
    /// unlocking because selectLock is updated after it.
    /// </summary>
    private void RefillCells()
    {
        FillCells();
        if (defalutSelectObj is not { } cell) return;

        bool isUnlocked = DefaultOf(cell).serverFashionInfo.unlock;
        if (isUnlocked && !selectLock) cell.SetData(cell.fashionData, locking: true);
        selectLock = isUnlocked;
    }

    private void Select(UIFashionItem cell)
    {
        defalutSelectObj = cell;
        avatarFashionData = cell.fashionData;
        foreach (SceneObject each in Cells.Object.Children) each.Get<Toggle>()!.SetSilently(each == cell.Object);
        selectLock = DefaultOf(cell).serverFashionInfo.unlock;
        // The colour with isColor set comes first; a group without one shows its default look.
        selectFashion = avatarFashionData.Values.FirstOrDefault(static colour => colour.isColor) ?? DefaultOf(cell);
        ShowDetails();
    }

    /// <summary>The cabinet's figures.</summary>
    private void UpdateUIByServers()
    {
        // A level without a row counts as strength 0. Without a row for the next level the total
        // stands alone, as 120 instead of 120/200.
        TreasurePavilionTemplate? TreData = TreasurePavilionTemplateData.FindTemplate(Fashions.treLevel);
        TreasurePavilionTemplate? next = TreasurePavilionTemplateData.FindTemplate(Fashions.treLevel + 1);
        Write("treasureShelf/upLevel/Level", $"{Fashions.treLevel}");
        Write(
            "treasureShelf/fight/fightValue",
            $"{TreData?.attDic.Values.Sum(static addon => (long)AddonInfo.GetAddonAtckValue(addon, Me.Job)) ?? 0}");
        Write("treasureShelf/toalTSDot", next is null ? $"{Fashions.treasure}" : $"{Fashions.treasure}/{next.q_treasure}");
        if (next is null) Log.Error($"珍宝阁等级为：{Fashions.treLevel + 1}没有配置数据！");
    }
}
