/*
 * Draws a button for each title group with a cell for each of its titles, and beside them either
 * the sum of what the owned titles give or the details of the chosen one. selectObj tells the two
 * views apart: null means the overview. Open asks the server for the title data and draws at once
 * from TitleTemplateData; the UpdateTitleList event draws again through UpdateUI. Clicks arrive in
 * _OnClick by object name, so the names written while drawing and the prefixes there must agree.
 * Wearing, taking off and activating only send a request and change nothing here.
 */
namespace Kel;

/// <summary>All titles by group, with either the sum of the owned ones or the details of one.</summary>
public sealed class UITitle : Window
{
    private const int TitleData = 17;
    /// <summary>
    /// The group that SetTitleSorBtn leaves out while GameApp.HidesSensitiveUI holds.
    /// </summary>
    private const int SensitiveGroup = 2;
    /// <summary>
    /// Neither prefix may contain the other, as _OnClick looks for them anywhere in a name:
    /// "ItemBtn_3" doesn't contain "Item_", so a group is not taken for a cell.
    /// </summary>
    private const string GroupPrefix = "ItemBtn_";
    private const string CellPrefix = "Item_";
    private const string Stage = "model/Panel";
    private const float FigureScale = 186;

    private static readonly Vector3 FigureFeet = new(0, -196, 0);
    private static readonly Vector3 GroupDot = new(120, 28, 0);
    private static readonly Vector3 CellDot = new(108, 22, 0);

    /// <summary>
    /// One entry per attribute type, in the order in which the owned titles first bring it.
    /// </summary>
    private readonly OrderedDictionary<EGOODS_ADDON_PRO, AddonInfo> totalAddonDic = [];

    private TableLayout Groups => field ??= Find<TableLayout>("titleList/sortBtnPanel/Table");
    private GridLayout Attributes => field ??= Find<GridLayout>("property/drag/Panel/Grid");
    private Widget Icon => field ??= Find<Widget>($"{Stage}/curTitle/titleIcon");
    private ModelView ModelStage => field ??= Find<ModelView>("model/modelPos");
    /// <summary>
    /// Counts timed and worn titles as well as owned ones; brought up to date only by
    /// SetOverViewAttData.
    /// </summary>
    private int haveTitle;

    /// <summary>How many titles could be activated when the list was drawn.</summary>
    private int _ready;
    /// <summary>
    /// The title last chosen. It keeps its value when the overview returns, so selectObj, not this,
    /// tells whether a title is chosen.
    /// </summary>
    private int curTitleID;
    private TitleSerVerData? curEquipTitleData;
    private SceneObject? selectObj;

    private static Player role => Player.MainPlayer;

    // Looked up anew each time, since a sort replaces the records of the bag.
    private Goods? activeGoods => UnlockItemOf(TitleTemplateData.FindTemplate(curTitleID));

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        MsgManager.Instance.LoadPlayerData(TitleData);
        ShowCharactorModel();

        // What is known already, so that the window doesn't stand blank, or with another character's
        // list, until the answer.
        UpdateUI();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // ShowCharactorModel builds no figure while the window is inactive, so one that is still
        // missing is made up for here.
        if (ModelStage.Figure is null) ShowCharactorModel();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        // With no cell chosen, the UpdateUI of a later Open shows the overview again.
        Select(null);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // A click on a group chooses its first title, so the grid must hold at least one cell.
            case var _ when name.Contains(GroupPrefix): Choose(obj!.Find("Tween/Grid")!.Children[0]); break;
            case var _ when name.Contains(CellPrefix): Choose(obj!); break;
            case "overviewBtn": ShowOverview(); break;
            case "equipBtn": Decide(TitleWish.Wear); break;
            case "unEquipBtn": Decide(TitleWish.TakeOff); break;
            // The item is looked up at the click; if it has left the bag by then, no case matches
            // and nothing is sent.
            case "activeBtn" when activeGoods is { } item:
                MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
                break;
            case "closeBtn": Close(); break;
        }
    }

    [Hears(nameof(DelegateManager.UpdateTitleList))]
    public void UpdateUI()
    {
        SetTitleSorBtn();
        // With a cell chosen, SetItemData has refreshed the details while filling that cell, and
        // the overview would drop the choice.
        if (selectObj is null) ShowOverview();
    }

    // An item that activates a title may come while the window is open.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        // Most bag changes leave this count alone and cost no redraw. If _ready is 1 and an item
        // for a second title arrives, the count is 2 and UpdateUI runs, which stores the new
        // count.
        if (TitleTemplateData.States.Count(CanActivate) != _ready) UpdateUI();
    }

    public void SetOverViewAttData()
    {
        // Starts from nothing each time, so repeated calls don't add the same titles twice.
        totalAddonDic.Clear();
        haveTitle = 0;
        foreach (TitleSerVerData title in TitleTemplateData.States.Where(static title => title.titleState != TitleState.NotOwned))
        {
            haveTitle++;
            // The worn title goes to the player too, from where SetTitleOverViewDesc reads it
            // back.
            if (title.titleState == TitleState.Worn) role.TitleData = curEquipTitleData = title;
            foreach ((EGOODS_ADDON_PRO type, AddonInfo addon) in title.templateData!.titleAddonDic)
            {
                // The first addon of a type is the template's own object, so a sum goes into a new
                // AddonInfo; adding in place would change the template. 10 to 20 and 5 to 5 give
                // 15 to 25.
                totalAddonDic[type] = totalAddonDic.TryGetValue(type, out AddonInfo? sum)
                    ? new AddonInfo(addon.type, sum.min + addon.min, sum.max + addon.max)
                    : addon;
            }
        }
    }

    /// <summary>
    /// Both buttons that lead here are hidden in the overview, so curTitleID is the title whose
    /// details are shown.
    /// </summary>
    private void Decide(int wish)
    {
        // The card of a new title that still waits would put that one on later.
        UIGetTitle.ForgetWaiting();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_GetTitle, showLastWindow: false);
        MsgManager.Instance.ReqShowOrHideTitle(curTitleID, wish);
    }

    private static bool CanActivate(TitleSerVerData title) =>
        title.titleState == TitleState.NotOwned && UnlockItemOf(title.templateData) is not null;

    /// <summary>
    /// Stops at the first title that can be activated; an empty group gives false.
    /// </summary>
    private static bool CanActivateAny(OrderedDictionary<int, TitleSerVerData> group)
    {
        // PERF: a group's button asks this many times a second.
        foreach ((_, TitleSerVerData title) in group)
        {
            if (CanActivate(title)) return true;
        }

        return false;
    }

    /// <summary>
    /// Null when there is no row, when the row names no item (0), or when the bag holds none.
    /// </summary>
    private static Goods? UnlockItemOf(TitleTemplate? row) =>
        row is { q_unlockitem: not 0 } ? role.GetGoods(row.q_unlockitem) : null;

    private void ShowOverview()
    {
        // The sums come first, since the description reads haveTitle, totalAddonDic and the
        // player's title.
        SetOverViewAttData();
        SetTitleOverViewDesc();
    }

    private void SetTitleSorBtn()
    {
        _ready = TitleTemplateData.States.Count(CanActivate);
        SceneObject table = Groups.Object;
        // Child 0 is no group button and stays as it is. Child 1 is the mould for new ones, so the
        // table must have it. With three group buttons and five groups, places 1 to 3 are used
        // again and 4 and 5 are cloned.
        int place = 1;
        foreach ((int id, OrderedDictionary<int, TitleSerVerData> titles) in TitleTemplateData.titleSerDataDic)
        {
            // Skipped before place moves on, so the hidden group leaves no gap.
            if (id == SensitiveGroup && GameApp.HidesSensitiveUI) continue;

            SceneObject button = place < table.ChildCount ? table.Children[place] : table.Children[1].CloneAfresh(table);
            place++;
            button.Name = $"{GroupPrefix}{id}";
            button.SetActive(true);
            // The group's name stands in the row of each title; the first is read, so a group may
            // not be empty.
            button.Write(
                "btnName", LanguageTemplateData.GetString(titles.GetAt(0).Value.templateData!.q_title_groupname));
            // Set again at each draw, because a button used again may now stand for another group.
            button.ShowDotWhile(() => CanActivateAny(titles), GroupDot);
            button.Part<GridLayout>("Tween/Grid").ShowRows([.. titles.Values], SetItemData);
        }

        // Surplus buttons are hidden, not destroyed, so that a longer list can use them again.
        for (; place < table.ChildCount; place++) table.Children[place].SetActive(false);
        Groups.Arrange();
    }

    /// <summary>
    /// Cells are used again for other titles, so each part that depends on the state is set both
    /// ways, never only switched on.
    /// </summary>
    private void SetItemData(UICommonItem cell, TitleSerVerData title)
    {
        bool isLocked = title.titleState == TitleState.NotOwned;
        cell.Object.Name = $"{CellPrefix}{title.titleID}";
        cell.SetID(title.titleID);
        cell.Find<Label>("itemName").Text = LanguageTemplateData.GetString(title.templateData!.q_title_name);
        Label state = cell.Find<Label>("itemState");
        state.Text = title.titleState switch
        {
            TitleState.Worn => TitleText.Worn.Format(),
            TitleState.Timed => TitleText.Timed.Format(),
            _ => "",
        };
        state.SetActiveScale(state.Text != "");
        cell.Find("lock").SetActive(isLocked);
        cell.Find("Select").SetActive(cell.Object == selectObj);
        cell.ShowDotWhile(() => CanActivate(title), CellDot);
        // The details follow the chosen cell, so a title just put on changes its buttons without
        // another click.
        if (cell.Object == selectObj) SetTitleDesc(title.titleID);
    }

    private void Choose(SceneObject cell)
    {
        Select(cell);
        // Must precede SetTitleDesc, whose buttons look for the unlocking item of curTitleID.
        curTitleID = (int)cell.Get<UICommonItem>()!.ID;
        SetTitleDesc(curTitleID);
    }

    private void Select(SceneObject? cell)
    {
        // The old mark goes before the new one comes, so choosing the same cell twice leaves it
        // marked.
        selectObj?.Find("Select")!.SetActive(false);
        (selectObj = cell)?.Find("Select")!.SetActive(true);
        Groups.Find("overviewBtn/Select").SetActive(cell is null);
    }

    private void SetTitleOverViewDesc()
    {
        Select(null);
        curEquipTitleData = role.TitleData;
        ShowTitle(curEquipTitleData);
        Find<Label>("property/collect/attValue").Text = $"{haveTitle}/{TitleTemplateData.Rows.Length}";
        SetTitleAtt([.. totalAddonDic.Values]);
        SetEquipBtnState(null);
    }

    private void SetTitleDesc(int id)
    {
        // An unknown id, or a title without a template, leaves the panel as it was.
        if (TitleTemplateData.GetTitleData(id) is not { templateData: { } row } title) return;

        ShowTitle(title);
        Find<Label>("property/getWay/wayDesc").Text = LanguageTemplateData.GetString(row.q_title_source);
        SetTitleAtt([.. row.titleAddonDic.Values]);
        SetEquipBtnState(title.titleState);
    }

    private void ShowTitle(TitleSerVerData? title)
    {
        Icon.Object.SetActive(title?.templateData is not null);
        Find($"{Stage}/titleTime").SetActive(title is not null);
        if (title?.templateData is not { } row) return;

        TitleLooks.Play(Icon, row);
        Find<Label>($"{Stage}/titleTime/timeDesc").Text = TitleLooks.TimeOf(title, GameApp.ServerTime, Helper.GetServerUTCTime());
    }

    private void SetTitleAtt(List<AddonInfo> addons)
    {
        Attributes.ShowRows(addons, static (row, addon) =>
        {
            row.Object.Name = "att";
            row.Find<Label>("attName").Text = LanguageTemplateData.GetString(addon.type);
            row.Find<Label>("attValue").Text = Helper.Back_Addinfor(addon);
        });
        // Reckoned from the same list as the rows, so the overview gives the total of the summed
        // attributes and a title gives its own.
        Find<Label>("property/totalFightValue/attValue").Text = $"{TitleLooks.GetTotalFightValue(addons)}";
    }

    /// <param name="state">None for the overview.</param>
    private void SetEquipBtnState(TitleState? state)
    {
        Find("property/collect").SetActive(state is null);
        Find("property/getWay").SetActive(state is not null);
        Find("property/drag/tips").SetActive(state is null && haveTitle == 0);
        // Owned and timed titles can be put on and the worn one taken off; one not owned shows
        // unActive, and activeBtn too if its item is in the bag. A null state hides all four.
        Find($"{Stage}/equipBtn").SetActive(state is TitleState.Owned or TitleState.Timed);
        Find($"{Stage}/unEquipBtn").SetActive(state == TitleState.Worn);
        Find($"{Stage}/activeBtn").SetActive(state == TitleState.NotOwned && activeGoods is not null);
        Find($"{Stage}/unActive").SetActive(state == TitleState.NotOwned);
    }

    private void ShowCharactorModel()
    {
        Find<Label>($"{Stage}/name").Text = role.DisName;
        // The name is written in any case, but the figure waits for the Show of an active window.
        if (!Object.ActiveInHierarchy) return;

        ModelStage.ShowRole(role.Attribute, FigureFeet, FigureScale, roleObject =>
        {
            roleObject.WeaponData = role.WeaponData;
            StartRoutine(Helper.DelayToInvokeDo(() =>
            {
                // The figure is read again after the delay, as it may have gone meanwhile; only an
                // OC_WARRIOR with a status is faded to the standing action.
                if (ModelStage.Figure is { Job: (int)EOCCUPATION.OC_WARRIOR, CurStatusBase: { } status })
                {
                    status.CrossFade(ActionID.FSTAND, 0.05f);
                }
            }, 0.1f));
        });
    }
}
