/*
 * Drives the guild window from the server's answers. OnEnable asks for the player's own record and
 * then for the standing; the answer to the latter reaches OnPlayerUnionInfoMessage, which sets the
 * tabs and picks a page through SwitchUI. Founding, leaving and dissolving end in AskStanding too,
 * so the page is picked again along the same path. Init fills _tabs, and pages are made from it
 * when first shown and kept in _pages. currShowUi is NULL until a page is picked and again after
 * Clear.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The guild window. The server's word on the player's membership decides which of its five pages shows.
/// </summary>
public sealed class UIClansmanMain : WindowSingleton<UIClansmanMain>
{
    /// <summary>The result of an operation that has succeeded.</summary>
    public const int Done = 1;

    /// <summary>
    /// The name does three jobs: "Info" finds the toggle Btn_Info, loads the asset GuildInfoPage
    /// and names the page's object. A search that finds nothing yields the default tuple, which is
    /// read as ClansmanUIType.NULL, so NULL has to be the enum's zero.
    /// </summary>
    private readonly List<(ClansmanUIType Type, Toggle Tab, string Name)> _tabs = [];
    private readonly Dictionary<string, UIController> _pages = [];
    private GridLayout BtnListGrid => field ??= Find<GridLayout>("Box/Tabs");

    public ClansmanUIType currShowUi { get; private set; }

    private static ClansmanManager Clan => ClansmanManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        AddPage(ClansmanUIType.INFO, "Info");
        AddPage(ClansmanUIType.MEMBER, "Member");
        AddPage(ClansmanUIType.AUDIT, "Audit");
        AddPage(ClansmanUIType.LIST, "List");
        AddPage(ClansmanUIType.LOG, "Log");
        return base.Init();

        void AddPage(ClansmanUIType type, string name) => _tabs.Add((type, Find<Toggle>($"Box/Tabs/Btn_{name}"), name));
    }

    // The own record first: whichever page comes up reads its rights from it.
    public override void OnEnable()
    {
        MsgManager.Instance.ReqUnionBaseMessage(UnionBase.MYUNION);
        AskStanding();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);

        // Their way to more contribution leads here, which they would cover.
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIClansmanSkill);
        GuildWidgets.ShowCurrencies(this);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        UIManager.Instance.HideCurrencyUI();
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        HidePages();
        // With NULL the next standing counts as a first one, so a page asked for through
        // UiTypeWhenMainShow can win again, and SwitchUI does not take the last page for one still
        // on show.
        currShowUi = ClansmanUIType.NULL;
        StopHearing();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        else if (_tabs.Find(page => page.Tab.Name == name) is { Type: not ClansmanUIType.NULL and var type })
            SwitchUI(type);
    }

    /// <summary>
    /// Reached from a tab, from the standing's answer and from other pages through the delegate, as
    /// the member page does for AUDIT. True only when the page has changed; asking for the page
    /// already up returns false and does not run its Show again.
    /// </summary>
    [Hears(nameof(DelegateManager.ClansmanSwitchUI))]
    public bool SwitchUI(ClansmanUIType type)
    {
        if (type == currShowUi) return false;

        HidePages();
        (ClansmanUIType found, Toggle tab, string name) = _tabs.Find(page => page.Type == type);
        if (found == ClansmanUIType.NULL) return false;

        tab.SetSilently(true);
        PageNamed(name).Show();
        currShowUi = type;
        return true;
    }

    /// <summary>
    /// INFO, MEMBER and AUDIT need a guild; the other two tabs stay for everybody. The grid is
    /// arranged last, when each tab's new state is set.
    /// </summary>
    public void SetButtonList()
    {
        foreach ((ClansmanUIType type, Toggle tab, _) in _tabs)
        {
            if (type is ClansmanUIType.INFO or ClansmanUIType.MEMBER or ClansmanUIType.AUDIT)
                tab.Object.SetActive(Clan.IsMainPlayerJoined);
        }

        BtnListGrid.Arrange();
    }

    private static void AskStanding() => MsgManager.Instance.ReqUnionBaseMessage(UnionBase.PLAYERUNIONINFO);

    [Hears(nameof(DelegateManager.OnUnionBaseMessage))]
    private static void OnUnionBaseMessage(ResUnionBaseMessage message)
    {
        if (message.resultMsgId != Done) return;

        switch (message.baseType)
        {
            // The standing that comes back finds currShowUi set and the player joined, so the
            // founder is taken from LIST to INFO.
            case UnionBase.CREATEUNION:
                GuildText.Founded.Toast();
                AskStanding();
                break;
            case UnionBase.UPDATENOTICE:
                GuildText.NoticeSaved.Toast();
                MsgManager.Instance.ReqUnionBaseMessage(UnionBase.MYUNION);
                break;
            case UnionBase.SUCKSINFO: GuildText.Done.Toast(); break;
            // Setting and clearing the condition bring the same baseType, so only the manager's
            // flag tells which text fits.
            case UnionBase.FILTERCONDITION: (Clan.isCleanAutoCondition ? GuildText.ConditionCleared : GuildText.Done).Toast(); break;
        }
    }

    [Hears(nameof(DelegateManager.OnDissolveUnionMessage))]
    private static void OnDissolveUnionMessage(int result)
    {
        if (result != Done) return;

        GuildText.Dissolved.Toast();
        ForgetGuild();
    }

    [Hears(nameof(DelegateManager.OnExitUnionMessage))]
    private static void OnExitUnionMessage(int result)
    {
        // The member page hears this message too and handles result 2, an expulsion. Only the
        // player's own leaving passes here.
        if (result != Done) return;

        GuildText.Left.Toast(Markup.Escape(Clan.MyUnionInfo?.unionName ?? ""));
        ForgetGuild();
    }

    // Not only the drawn line: chat, teams and the fight read the record behind it.
    private static void ForgetGuild()
    {
        Player.MainPlayer.SetUnionBaseInfo(new GuildBaseInfo());
        AskStanding();
    }

    // PERF: made when first shown, since most visits see one page of the five.
    private UIController PageNamed(string name)
    {
        if (_pages.TryGetValue(name, out UIController? known)) return known;

        SceneObject page = Assets.Load<SceneObject>($"Guild{name}Page")!.Clone(Find("Box"));
        page.Name = name;
        return _pages[name] = page.Get<UIController>()!;
    }

    private void HidePages()
    {
        foreach (UIController page in _pages.Values) page.Hide();
        foreach ((_, Toggle tab, _) in _tabs) tab.SetSilently(false);
    }

    /// <summary>
    /// Without a guild it is LIST. With one, the page left in UiTypeWhenMainShow counts only while
    /// no page is up: AUDIT asked for with currShowUi NULL opens AUDIT, but a second answer, now
    /// with currShowUi AUDIT, leads to INFO.
    /// </summary>
    [Hears(nameof(DelegateManager.OnPlayerUnionInfoMessage))]
    private void OnPlayerUnionInfoMessage()
    {
        SetButtonList();
        SwitchUI(!Clan.IsMainPlayerJoined ? ClansmanUIType.LIST
            : Clan.UiTypeWhenMainShow == ClansmanUIType.NULL || currShowUi != ClansmanUIType.NULL ? ClansmanUIType.INFO
            : Clan.UiTypeWhenMainShow);
    }

    [Hears(nameof(DelegateManager.OnResClickActivityMessage))]
    private void OnResClickActivityMessage(ResUnionClickActivityMessage message)
    {
        if (message.activityType == ActivityType.UNIONEVERYDAY) Close();
        if (message.activityType != ActivityType.UNIONMANORWAR) return;

        // Stored before the window opens, so that the manager already holds the list by then.
        Clan.ManorWarLis = message.unionManor;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIClansmanBattle);
    }
}

/// <summary>The page of the guild's rules, which is all in its template.</summary>
public sealed class UIClansmanLog : UIController;
