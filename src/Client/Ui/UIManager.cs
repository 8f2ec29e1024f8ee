namespace Kel;

/// <summary>Loads, opens, caches and closes the windows. It also hosts routines that must outlive a window.</summary>
public sealed partial class UIManager : MonoSingleton<UIManager>
{
    private static readonly UI_ID_ENUM[] BaseWindows =
    [
        UI_ID_ENUM.UIProgressBar, UI_ID_ENUM.UIWaitServer, UI_ID_ENUM.UIMessageTip, UI_ID_ENUM.UI_NormalTips, UI_ID_ENUM.UILoading,
        UI_ID_ENUM.UIMain, UI_ID_ENUM.UINoviceGuide, UI_ID_ENUM.UIEffect, UI_ID_ENUM.UI_Broadcast, UI_ID_ENUM.UI_Input_Tip,
    ];

    private readonly Dictionary<UI_ID_ENUM, Window> _loaded = [];

    // The arguments with which each is to be opened when it arrives; null for one that is only preloaded.
    private readonly Dictionary<UI_ID_ENUM, object?[]?> _loading = [];

    // What has closed windows while these were loading.
    private readonly Dictionary<UI_ID_ENUM, Predicate<UIData>> _overtaken = [];

    /// <summary>Some window's template is on its way.</summary>
    public bool IsLoadingWindows => _loading.Count > 0;

    public override bool Init()
    {
        CreateRoots();
        Touch.PressedAnywhere += OnPressedAnywhere;
        return base.Init();
    }

    /// <summary>Closes all windows and lets them forget the account. They stay cached.</summary>
    public override void Clear()
    {
        foreach (UI_ID_ENUM id in _loading.Keys.ToArray()) _loading[id] = null;
        foreach (Window window in _active.Union(_loaded.Values).Reverse().ToArray())
        {
            if (window.Exists() && (window.Object.ActiveSelf || _active.Contains(window))) Guard(window, () => window.Close(false, true));
        }

        // The registry clears those that are singletons.
        foreach (UIController view in GetUIRoot().GetAllBelow<UIController>(includeInactive: true))
        {
            if (view is not ISingleton) Guard(view, view.Clear);
        }

        _active.Clear();
        winID = UI_ID_ENUM.None;
        HideAllUI(false);
    }

    /// <summary>Loads the windows that must be there at any moment, and leaves them hidden.</summary>
    public void LoadBaseUI()
    {
        foreach (UI_ID_ENUM id in BaseWindows) OpenWindow(id, preload: true, []);
    }

    /// <summary>Opens a window, inside the call if it is cached. False when it doesn't exist, or the operator has closed it.</summary>
    public bool OpenWindow(UI_ID_ENUM id, params object?[]? args) => OpenWindow(id, preload: false, args);

    public bool OpenWindow(UI_ID_ENUM id, bool preload, object?[]? args)
    {
        if (IsClosedByOperator(id)) return false;

        object?[]? opening = preload ? null : args ?? [];
        if (GetInstantiateWindow(id) is not { } window) return Load(id, opening);

        if (opening is not null) Open(window, opening);
        return true;
    }

    /// <summary>Closes the window if it is listed. One that is still loading won't open.</summary>
    public void CloseWindow(UI_ID_ENUM id, bool showLastWindow = true, bool hideBySelf = true)
    {
        if (_loading.ContainsKey(id)) _loading[id] = null;
        GetActiveWindow(id)?.Close(showLastWindow, hideBySelf);
    }

    /// <summary>The window if it is loaded, open or not.</summary>
    public Window? GetInstantiateWindow(UI_ID_ENUM id) => _loaded.TryGetValue(id, out Window? window) && window.Exists() ? window : null;

    /// <summary>Makes a closed window out of a template, in its layer.</summary>
    public SceneObject Instantiate(SceneObject template) =>
        template.Clone(GetLayerRoot(template.Get<UIData>()?.Layer ?? UILayer.Second), active: false);

    /// <summary>Makes the window of an id out of this template, and caches it.</summary>
    public Window Adopt(UI_ID_ENUM id, SceneObject template)
    {
        template.GetOrAdd<UIData>().ID = id;
        return _loaded[id] = Instantiate(template).Get<Window>()!;
    }

    /// <summary>The name of a window's template: what the window table says, else the name of its id.</summary>
    public static string TemplateOf(UI_ID_ENUM id) => UITemplateData.FindTemplate(id) is { Name: [_, ..] name } ? name : id.ToString();

    private static void Guard(Component view, Action step) => Faults.Guard($"{view.GetType().Name} on {view.Name}", step);

    private static bool IsClosedByOperator(UI_ID_ENUM id)
    {
        bool isClosed = GameApp.Instance.Gameconfigure.gameShowInfo.CloseUI.Contains((int)id);
        if (isClosed) Log.Error($"The operator has closed the window {id}");
        return isClosed;
    }

    private bool Load(UI_ID_ENUM id, object?[]? opening)
    {
        if (opening is not null) _overtaken.Remove(id);
        if (_loading.TryGetValue(id, out object?[]? earlier))
        {
            _loading[id] = opening ?? earlier;
            return true;
        }

        string name = TemplateOf(id);
        if (!AssetLoader.HasPackage(name))
        {
            Log.Error($"The window {id} has no template '{name}'");
            return false;
        }

        _loading[id] = opening;
        AssetLoader.LoadAsset<SceneObject>(name, template => OnLoaded(id, template));
        return true;
    }

    private void OnLoaded(UI_ID_ENUM id, SceneObject? template)
    {
        _loading.Remove(id, out object?[]? opening);
        if (template is null) return;
        if (template.Get<Window>() is null)
        {
            Log.Fault($"The template '{template.Name}' of {id} has no window class");
            return;
        }

        Window window = Adopt(id, template);
        bool isOvertaken = _overtaken.Remove(id, out Predicate<UIData>? closes) && closes(window.uiData!);
        if (opening is not null && !isOvertaken) Open(window, opening);
    }

    private void Open(Window window, object?[] args) => Guard(window, () =>
    {
        window.Open(args);
        OnOpenedById(window);
    });

    /// <summary>For what follows every opening, such as the pass over the buttons of locked functions.</summary>
    partial void OnOpenedById(Window window);
}
