using com.proto;

namespace Kel;

/// <summary>The main screen: ten panels along the edges, which are opened and closed only through it.</summary>
public sealed partial class WindowMain : WindowSingleton<WindowMain>
{
    /// <summary>For <see cref="UpdateUI"/>: the panels are opened anew too, as after a change of map.</summary>
    public const int AllPanels = 1;

    private const int AnnouncedActivityType = 2;

    public UIBottomRight? uiBottomRight;
    public UITopRight? uiTopRight;
    public UIFunctionNotice? uiFunctionNotice;
    public UIBottomLeft? uiBottomLeft;
    public UILeft? uiLeft;
    public UITopLeft? uiTopLeft;
    public UIBottom? uiBottom;
    public UITopInfo? uiTop;
    public UIRight? uiRight;
    public UIFountionBtnList? uiFountionBtnList;

    /// <summary>
    /// The activities that have been announced, by model id. Their tip takes them out when they are over.
    /// </summary>
    public readonly OrderedDictionary<int, ActivityInfo> infoData = [];

    private readonly OrderedDictionary<MainSubPanel, UIController> subPanels = [];
    private readonly List<Window> dynamicWindows = [];

    public static bool isShow => Instance is { Object.ActiveInHierarchy: true };

    public override bool Init()
    {
        uiBottomRight = Register<UIBottomRight>(MainSubPanel.UIBottomRight);
        uiTopRight = Register<UITopRight>(MainSubPanel.UITopRight);
        uiFunctionNotice = Register<UIFunctionNotice>(MainSubPanel.UIFunctionNotice);
        uiBottomLeft = Register<UIBottomLeft>(MainSubPanel.UIBottomLeft);
        uiLeft = Register<UILeft>(MainSubPanel.UILeft);
        uiTopLeft = Register<UITopLeft>(MainSubPanel.UITopLeft);
        uiBottom = Register<UIBottom>(MainSubPanel.UIBottom);
        uiRight = Register<UIRight>(MainSubPanel.UIRight);
        uiTop = Register<UITopInfo>(MainSubPanel.UITopInfo);
        uiFountionBtnList = Register<UIFountionBtnList>(MainSubPanel.UIFountionBtnList);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        OnShown();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        OnShown();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(CheckGoingActive));
    }

    public override void Clear()
    {
        base.Clear();

        // The next role finds nothing folded, and its quests in front.
        _shownFor = null;
        isMarring = false;
        infoData.Clear();
        foreach (Window window in dynamicWindows.FindAll(window => window.Exists())) window.Close();
        dynamicWindows.Clear();
    }

    public override void Update()
    {
        DataManager data = DataManager.Instance;
        if (data.ComboRefTime > 0)
        {
            data.ComboRefTime -= Time.DeltaTime;
            return;
        }

        data.ComboRefTime = 0;
        data.ComboNum = 0;
        UpdateComboShow();
    }

    /// <param name="type"><see cref="AllPanels"/>, or any other number to follow what has changed.</param>
    public void UpdateUI(int type)
    {
        if (type == AllPanels) OpenPanels();
        FollowSituation(isReopened: type == AllPanels);
    }

    public void SetSubPanelActive(bool active, params ReadOnlySpan<MainSubPanel> panels)
    {
        foreach (MainSubPanel key in panels)
        {
            if (active) GetSubPanel(key)?.Open();
            else GetSubPanel(key)?.Close();
        }
    }

    public UIController? GetSubPanel(MainSubPanel key) =>
        subPanels.TryGetValue(key, out UIController? panel) && panel.Exists() ? panel : null;

    public bool IsSubPanelActive(MainSubPanel key) => GetSubPanel(key)?.Object.IsActiveSelf() ?? false;

    /// <summary>Makes another window a part of a panel, with which it then comes and goes.</summary>
    public void SetparentMain(SceneObject trans, MainSubPanel mainPos)
    {
        UIController? slot = mainPos switch
        {
            MainSubPanel.UICenter => this,
            MainSubPanel.UIFunctionNotice or MainSubPanel.UIFountionBtnList => null,
            _ => GetSubPanel(mainPos),
        };
        if (slot is null) return;

        trans.SetParentWithLayer(slot.Object, isReSetLocalInfo: false);
        trans.LocalScale = Vector3.One;
        if (trans.Get<UIData>() is { } data)
        {
            trans.LocalPosition = data.Position;
            data.IsInSlot = true;
        }

        if (trans.Get<Window>() is { } window && !dynamicWindows.Contains(window)) dynamicWindows.Add(window);
    }

    private T? Register<T>(MainSubPanel key) where T : UIController
    {
        T? panel = Object.GetBelow<T>(includeInactive: true);
        if (panel is not null) subPanels[key] = panel;
        return panel;
    }

    private void OnShown()
    {
        UpdateUI(AllPanels);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_OnHookTip);
        if (!HasTimer(nameof(CheckGoingActive))) StartTimer(nameof(CheckGoingActive), CheckGoingActive, 0, 1);
    }

    private void OpenPanels()
    {
        foreach (MainSubPanel key in subPanels.Keys)
        {
            if (key != MainSubPanel.UIFountionBtnList) SetSubPanelActive(true, key);
            else if (!Helper.Instance.GetMainUIShow()) SetSubPanelActive(false, key);
        }
    }

    private void CheckGoingActive()
    {
        GameObjectManager registry = GameObjectManager.Instance;
        if (!registry.Exists() || TimeLineManager.Instance.FilmGroupID != 0) return;
        if (!registry.activeList.TryGetValue(AnnouncedActivityType, out Dictionary<int, ActivityInfo>? activities))
            return;

        int announced = infoData.Count;
        foreach (ActivityInfo activity in activities.Values)
        {
            if (infoData.ContainsKey(activity.modelID)
                || !registry.GetActiveIsOpen(activity.modelID, AnnouncedActivityType)) continue;

            infoData[activity.modelID] = activity;
        }

        if (infoData.Count > announced) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ActivityNewTip);
    }
}
