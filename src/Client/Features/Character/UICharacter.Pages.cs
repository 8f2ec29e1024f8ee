/*
 * Switches the character window between its pages. Open calls InitialUI, and tab clicks come
 * through ClickTab; both lead to ShowPage, which closes the other panels, sets header, equipment
 * and figure, then opens the bag if the page has one, and last the panel. CharacterPage describes
 * what a page needs. A panel with a template of its own is built on first use in place of its
 * placeholder. goodsType and goodsID, set by Open, are handed to the bag once and then cleared.
 */
namespace Kel;

public sealed partial class UICharacter
{
    private const int ResolveQuality = 2;

    private static readonly Vector3 BagPlace = new(268, 64, 0);

    public ECharaType openType;

    private int goodsType;
    private int goodsID;

    /// <summary>
    /// Another player's window has its own row of tabs; a null role counts as the local player's.
    /// </summary>
    private SceneObject Tabs => Find(role?.IsMainRole() == false ? "comparePanelBtn" : "ChangePanelBtns");

    /// <summary>Whether the template holds that page.</summary>
    public bool HasPage(ECharaType type) => CharacterPage.Of(type) is { } page
        && (page.Panel is null || Object.Find(page.Panel) is not null);

    public void ShowCharacterInfoUI() => ShowPage(ECharaType.ECT_CHARACTER);

    public void ShowPackUI() => ShowPage(ECharaType.ECT_BACKPACKAGE);

    public void OpenResolveUI() => ShowPage(ECharaType.ECT_RESOLVE);

    public void OpenShopUI()
    {
        // The server's list of wares may find the window closed.
        if (bShow) ShowPage(ECharaType.ECT_SHOP);
        else UIManager.Instance.OpenCharacterUI(Player.MainPlayer, ECharaType.ECT_SHOP);
    }

    public void OpenInventoryUI() => ShowPage(ECharaType.ECT_Inventory);

    public void ShowTitleUI() => UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Title));

    /// <summary>
    /// Null for a page without a panel, and for a placeholder that has no controller yet; ShowPage
    /// then turns to MakePanel.
    /// </summary>
    private UIController? PanelOf(CharacterPage page) =>
        page.Panel is null ? null : Object.Find(page.Panel)?.Get<UIController>();

    /// <summary>
    /// The clone takes over the placeholder's name, position and order among its siblings, and the
    /// placeholder goes at once, so that the next PanelOf finds the clone under the same name. A
    /// page with a template must therefore name a panel as well.
    /// </summary>
    private UIController? MakePanel(CharacterPage page)
    {
        if (page.Template is null || Assets.Load<SceneObject>(page.Template) is not { } template) return null;

        SceneObject place = Find(page.Panel!);
        SceneObject made = template.Clone(Object);
        made.Name = place.Name;
        made.LocalPosition = place.LocalPosition;
        made.SiblingIndex = place.SiblingIndex;
        place.DestroyNow();
        return made.Get<UIController>();
    }

    private void InitialUI(bool isOwn)
    {
        Find("ChangePanelBtns").SetActiveScale(isOwn);
        Find("comparePanelBtn").SetActiveScale(!isOwn);
        ShowTabs();

        // A link may name a page that can't be shown, or the titles, which are a window of their own.
        ECharaType wanted = openType;
        // The wish was copied because ShowPage overwrites openType. If the page is missing, the
        // character page goes up first, and the ShowPage below then only reports the refusal and
        // leaves it standing.
        if (!HasPage(wanted)) ShowCharacterInfoUI();
        if (wanted == ECharaType.ECT_TITLE) ShowTitleUI();
        else ShowPage(wanted);
    }

    private void ShowTabs()
    {
        foreach (SceneObject tab in Tabs.Children)
        {
            // Each tab's name must be known to CharacterPage, or this fails on null; a new tab
            // needs its entry there.
            ECharaType leadsTo = CharacterPage.OfTab(tab.Name)!.Type;
            tab.SetActive(HasPage(leadsTo) && (leadsTo != ECharaType.ECT_Peakedness || Player.MainPlayer.PeakLevel > 0));
        }
    }

    // The first level of the peak may be gained while the window is open.
    [On]
    private void OnLevelChanged(LevelChanged _) => ShowTabs();

    private void ClickTab(string name)
    {
        if (CharacterPage.OfTab(name) is not { Type: var type }) return;
        // The tab of the open page does nothing, except for these two, which are opened afresh.
        if (type == openType && type is not (ECharaType.ECT_Peakedness or ECharaType.ECT_Compare)) return;

        ShowPage(type);
        if (type == ECharaType.ECT_CHARACTER && AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(
                SubmitType.DetailedAttributeBtn, new Dictionary<string, object> { ["ClickTimes"] = 1 });
        }
    }

    private void ShowPage(ECharaType type)
    {
        if (role is null) return;
        // This check precedes every change, so a refused page leaves the current one and openType
        // as they were.
        if (!HasPage(type))
        {
            UIManager.TellIfRefused(false);
            return;
        }

        CharacterPage page = CharacterPage.Of(type)!;
        openType = type;
        curUItype = EReturnType.ERT_CharaInfo;
        ClosePanels(except: page);
        ShowHeader(page);
        Find(Area).SetActive(page.ShowsEquipment);
        // This follows the switching of the equipment area, since ShowCharactorModel does nothing
        // while the stage inside it isn't shown. On a page without equipment the figure has to
        // wait.
        if (roleObject is null) ShowCharactorModel();

        // The bag opens first: a panel may ask it for its selection while opening.
        UIController? shown = PanelOf(page) ?? MakePanel(page);
        if (page.Bag == 0) CloseBag();
        else OpenBag(page);

        // Two panels need the role handed to them and the rest open without arguments. A page
        // without a panel leaves null here, which matches no case.
        switch (shown)
        {
            case UICharacterMessage information: information.SetData(role); break;
            case UICompare comparison: comparison.SetData(role); break;
            case { } panel: panel.Open(); break;
        }
    }

    private void ShowHeader(CharacterPage page)
    {
        Find<Label>("MainMenu_Panel/Label").Text = page.Title.Format();
        Find<Sprite>("MainMenu_Panel/title").ShowFitted(page.TitleSprite);
        Find("MainMenu_Panel/middleLine").SetActiveScale(page.ShowsEquipment || page.Bag != 0);
        foreach (SceneObject tab in Tabs.Children) tab.Get<Toggle>()!.SetSilently(tab.Name == page.Tab);
    }

    private void OpenBag(CharacterPage page)
    {
        int mode = page.Bag;
        // With an item selected in the bag, a page that would open it for buying opens it for
        // selling.
        if (mode == BagMode.Buy && UIPackage.Instance?.packageSelectGoods is not null) mode = BagMode.Sell;
        if (page.Type is ECharaType.ECT_RESOLVE or ECharaType.ECT_SHOP)
            UIManager.Instance.showResolveQuality = ResolveQuality;

        GameObjectManager.Instance.packagecurtype = mode;
        UIManager.Instance.OpenPakageUI(BagPlace, Object, showBg: false, mode, showButtons: true, goodsType, goodsID);

        // Whoever comes back to this page has seen what it was to point at.
        goodsType = goodsID = 0;
    }

    /// <summary>Also calls off a bag that is still loading.</summary>
    private static void CloseBag() => UIManager.Instance.CloseWindow(UI_ID_ENUM.UIPackage, showLastWindow: false);

    private void ClosePages()
    {
        ClosePanels(except: null);
        CloseBag();
    }

    private void ClosePanels(CharacterPage? except)
    {
        foreach (CharacterPage page in CharacterPage.All)
        {
            // Panels that are not built yet or not active are passed over, so Close runs only on
            // open ones.
            if (page != except && PanelOf(page) is { } panel && panel.Object.IsActiveSelf()) panel.Close();
        }
    }
}
