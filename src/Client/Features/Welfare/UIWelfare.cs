/*
 * Runs the welfare window: a column of tabs, and one pane opened beside it. A click goes to
 * ShowTab, which either opens the pane at once or asks the server for the reward list; in the
 * second case UpdateUIbyServ opens the pane when the answer is announced, and may lay out the tabs
 * anew. _chosen is the marked tab, while ashowType is the pane on show and is set by the pane
 * itself as it opens, so the two can differ while something is pending. Close resets both.
 */
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>An entry of the welfare window's menu.</summary>
public readonly record struct SWelfareMenu(int index, int type, int nameLaguage);

/// <summary>
/// The recurring rewards: a column of tabs, and beside it one <see cref="WelfarePane{T}"/> at a time.
/// </summary>
public sealed class UIWelfare : WindowSingleton<UIWelfare>
{
    /// <summary>
    /// A tab's name is this prefix and its type, which _OnClick reads back: Btn_AC020 gives 20.
    /// </summary>
    private const string TabPrefix = "Btn_AC";
    private const int TabsInView = 7;

    private static readonly Color CaptionColor = Color.FromBytes(59, 29, 12);

    /// <summary>The type of the pane that is shown; that of online time stands for level and power too.</summary>
    public ActivityType ashowType = None;

    /// <summary>
    /// The configured menu in the order of its index. Once it holds entries, InitLeftMenu does not
    /// read the configuration again.
    /// </summary>
    private readonly List<SWelfareMenu> leftMenuList = [];

    /// <summary>The menu that is laid out.</summary>
    private readonly List<SWelfareMenu> leftMenuListFromServer = [];
    /// <summary>
    /// The types announced since the window was opened, without duplicates. They make up the tabs
    /// when no configured entry is left to lay out.
    /// </summary>
    private readonly List<int> ids = [];
    /// <summary>
    /// Close leaves this as it is, so an opening without a type begins with the one given last.
    /// </summary>
    private ActivityType outsideType = None;
    private ActivityType _chosen = None;

    private TableLayout leftGrid => field ??= Find<TableLayout>("Left/ActivePanel/Grid");
    private ScrollArea ActivePanel => field ??= Find<ScrollArea>("Left/ActivePanel");
    private SceneObject activeSelectObj => field ??= Find("Left/ActivePanel/Btn_AC");
    private SceneObject rightTrans => field ??= Find("Right");

    /// <summary>Also the types of the index rewards.</summary>
    public enum ActivityType
    {
        None = int.MinValue,
        EverDaySignAC = 10,
        GrandSignAC = 11,
        EveryDayLoginAC = 20,
        OnlineTimeAC = 30,
        LevelUpAC = 40,
        FihtReward = 50,
        OperationActive = 60,
        ActiveCode = 70,
        ResourceFind = 80,
        Metallurgy = 90,
    }

    protected override bool HearsWhileOpen => true;

    /// <param name="args">The <see cref="ActivityType"/> to begin with.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [ActivityType type, ..]) outsideType = type;
        InitLeftMenu();
        // This settles _chosen and creates the tabs, so both the count and the choice below depend
        // on it having run.
        AddActiveBtn(outsideType);
        if (leftGrid.Object.ChildCount > TabsInView) AddScrollCompnent();
        if (_chosen != None) ShowTab(_chosen);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The pane is found through ashowType, so it has to be closed before that is reset below.
        SetOpenUIEnable(ashowType);
        CancelLoadingPanes();
        base.Close(showLastWindow, hideBySelf);
        Choose(None);
        Helper.Instance.ClearGridChild(leftGrid.Object);
        ids.Clear();
        ashowType = None;
        WindowWaitServer.HideWaitUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        else if (name.StartsWith(TabPrefix, StringComparison.Ordinal)
            && int.TryParse(name.AsSpan(TabPrefix.Length), out int type))
        {
            ShowTab((ActivityType)type);
        }
    }

    [Hears(nameof(DelegateManager.UpdateUIWelfare))]
    public void UpdateUIbyServ(int type, List<int>? menus)
    {
        bool opensPane = (ActivityType)type switch
        {
            // The days come first, and their pane needs the second list too.
            EverDaySignAC => false,

            // The main screen asks for this list too, after every reconnect.
            OperationActive => _chosen is None or OperationActive,
            _ => true,
        };
        if (opensPane) OpenPane((ActivityType)type);
        // An answer without a menu may still have opened its pane above, but it leaves the tabs
        // alone.
        if (menus is not [_, ..]) return;

        // Without a click on the chosen tab: that would ask again, and be answered with a menu again.
        RefreshMenu();
        // The mark stays on the player's tab; the type given on opening counts only while nothing
        // is chosen.
        AddActiveBtn(_chosen == None ? outsideType : _chosen);
    }

    /// <summary>Closes the pane of that type, if it is loaded.</summary>
    public void SetOpenUIEnable(ActivityType type)
    {
        // GrandSignAC shares its pane with EverDaySignAC, so the pane is closed under the latter
        // type only.
        if (type != GrandSignAC) UIManager.Instance.GetInstantiateWindow(PaneOf(type))?.Close(showLastWindow: false);
    }

    /// <summary>
    /// Several types can share one pane. None means that a type has no pane, and ShowTab and
    /// OpenPane test for it.
    /// </summary>
    private static UI_ID_ENUM PaneOf(ActivityType type) => type switch
    {
        EverDaySignAC or GrandSignAC => UI_ID_ENUM.UI_EveryDaySign,
        EveryDayLoginAC => UI_ID_ENUM.UI_EverDayLogin,
        OnlineTimeAC or LevelUpAC or FihtReward => UI_ID_ENUM.UI_OnlineTime,
        OperationActive => UI_ID_ENUM.UI_OperationActive,
        ActiveCode => UI_ID_ENUM.UI_ActiveCode,
        ResourceFind => UI_ID_ENUM.UI_ResourceFind,
        Metallurgy => UI_ID_ENUM.UI_Metallurgy,
        _ => UI_ID_ENUM.None,
    };

    /// <summary>
    /// Captions for tabs built from bare ids. A type without one gives 0, for which ShowButton
    /// takes the text of the template tab.
    /// </summary>
    private static int FixedCaption(int type) => (int)((ActivityType)type switch
    {
        EverDaySignAC => WelfareText.SignInTab,
        EveryDayLoginAC => WelfareText.LoginTab,
        OnlineTimeAC => WelfareText.OnlineTab,
        LevelUpAC => WelfareText.LevelTab,
        FihtReward => WelfareText.PowerTab,
        OperationActive => WelfareText.OperationTab,
        ResourceFind => WelfareText.RecoveryTab,
        Metallurgy => WelfareText.MetallurgyTab,
        _ => default,
    });

    /// <summary>
    /// Entries are parted by semicolons and their fields by commas: index, type, caption. So
    /// "2,30,0" is a tab for online time with index 2 and the template's caption.
    /// </summary>
    private static IEnumerable<SWelfareMenu> ConfiguredMenu() =>
        PackedText.Entries(GlobalConfigTemplateData.GetStr("Fulishunxu"), ';', ',', minFields: 3)
            .Select(static fields =>
                new SWelfareMenu(PackedText.IntOrZero(fields[0]), PackedText.IntOrZero(fields[1]), PackedText.IntOrZero(fields[2])));

    private static string TabName(ActivityType type) => $"{TabPrefix}{(int)type:000}";

    /// <summary>
    /// A pane that arrived after the player has moved on would take the place of the one that is wanted.
    /// </summary>
    private static void CancelLoadingPanes()
    {
        UIManager ui = UIManager.Instance;
        if (!ui.Exists() || !ui.IsLoadingWindows) return;

        // Only panes that are not instantiated yet are closed; a loaded one is left to
        // SetOpenUIEnable.
        foreach (UI_ID_ENUM pane in Enum.GetValues<ActivityType>().Select(PaneOf).Where(pane => ui.GetInstantiateWindow(pane) is null))
        {
            ui.CloseWindow(pane);
        }
    }

    private void ShowTab(ActivityType type)
    {
        Choose(type);
        // These three open without asking for a list. The others wait for the answer, and a type
        // without a pane is merely marked.
        if (type is ActiveCode or ResourceFind or Metallurgy) OpenPane(type);
        else if (PaneOf(type) != UI_ID_ENUM.None) IndexRewards.Ask(type, WelfareAct.List);
    }

    private void OpenPane(ActivityType type)
    {
        // A type without a pane leaves the present mark and pane untouched.
        if (PaneOf(type) == UI_ID_ENUM.None) return;

        // An answer may come after another tab has been clicked.
        Choose(type == GrandSignAC ? EverDaySignAC : type);
        // This must come before OpenWindow, or it would also cancel the pane that is being opened.
        CancelLoadingPanes();
        // The type goes along because a shared pane cannot tell from its window id which one is
        // meant.
        UIManager.Instance.OpenWindow(PaneOf(type), rightTrans, (int)type);
    }

    private void InitLeftMenu()
    {
        if (leftMenuList.Count > 0) return;

        leftMenuList.AddRange(ConfiguredMenu().OrderBy(entry => entry.index));
        leftMenuListFromServer.AddRange(leftMenuList);
    }

    private void RefreshMenu()
    {
        // Only multiples of ten become tabs: 10 and 20 are taken, 11 is not. Types already known
        // keep their place.
        ids.AddRange([.. GameObjectManager.Instance.ActivityIDs.Where(type => type % 10 == 0).Except(ids)]);
        leftMenuListFromServer.Clear();
        // If no entry matches, the list stays empty and AddActiveBtn builds the tabs from the ids.
        leftMenuListFromServer.AddRange(ConfiguredMenu().Where(entry => ids.Contains(entry.type)));
    }

    /// <summary>Lays out the tabs, and marks the wanted one, or else the first of a configured menu.</summary>
    private void AddActiveBtn(ActivityType wanted)
    {
        bool isConfigured = leftMenuListFromServer.Count > 0;
        // A configured entry needs its type among the server's activities, except for the three
        // panes that open without a list.
        List<SWelfareMenu> menu = isConfigured
            ? leftMenuListFromServer.FindAll(static entry =>
                GameObjectManager.Instance.ActivityIDs.Contains(entry.type)
                    || (ActivityType)entry.type is ActiveCode or ResourceFind or Metallurgy)
            : ids.ConvertAll(static type => new SWelfareMenu(0, type, FixedCaption(type)));

        Helper.Instance.ClearGridChild(leftGrid.Object, name: TabPrefix);
        foreach ((int place, SWelfareMenu entry) in menu.Index())
        {
            ShowButton(Helper.Instance.Instatiate(leftGrid.Object, activeSelectObj, place), entry);
        }

        // If 40 is wanted but a configured menu lacks it and begins with 10, then 10 is chosen.
        // Without a configured menu the choice is None.
        Choose(menu.Exists(entry => entry.type == (int)wanted) ? wanted
            : isConfigured && menu is [var first, ..] ? (ActivityType)first.type
            : None);
        // The first tab only looks selected here: _chosen stays None, so Open asks for nothing on
        // its behalf.
        if (_chosen == None && menu.Count > 0) Helper.Instance.SetToggle(leftGrid.Object.Children[0].Get<Toggle>());
        leftGrid.Arrange();
    }

    private void ShowButton(SceneObject tab, SWelfareMenu entry)
    {
        var type = (ActivityType)entry.type;
        tab.Name = TabName(type);
        tab.Write(
            "namelabel",
            entry.nameLaguage == 0 ? activeSelectObj.Part<Label>("namelabel").Text : LanguageTemplateData.GetString(entry.nameLaguage));
        // Type 30 gives ic_welfare_30; a type outside the enum gets no icon.
        tab.Part<Sprite>("icon").SpriteName = Enum.IsDefined(type) ? $"ic_welfare_{entry.type}" : "";
        tab.Find("coner").SetActiveScale(type == OperationActive);
    }

    private void Choose(ActivityType type)
    {
        _chosen = type;
        foreach (SceneObject tab in leftGrid.Object.Children)
        {
            // No tab bears the name made from None, so Choose(None) unmarks them all.
            bool isChosen = tab.Name == TabName(type);
            Helper.Instance.SetToggle(tab.Get<Toggle>(), isChosen);
            tab.Part<Label>("namelabel").Color = isChosen ? Color.White : CaptionColor;
        }
    }

    private void AddScrollCompnent()
    {
        ActivePanel.Enabled = true;
        ActivePanel.ResetToStart();
    }
}
