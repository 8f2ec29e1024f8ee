using System.Reflection;

namespace Kel;

public enum EUIEvent
{
    OnClick = 0,
    OnPress = 3,
    OnRelease = 4,
}

public enum EBtnType
{
    OK = 1,
    Cancel = 2,
    Close = 3,
}

/// <summary>
/// A panel or cell. It is hidden by scale, so its routines run on. Overrides of <see cref="Init"/> call the base last.
/// </summary>
public class UIController : ScriptView
{
    private MethodInfo? _onOpen;
    private MethodInfo? _onShow;
    private MethodInfo? _onHide;
    private MethodInfo? _onClose;
    private MethodInfo? _onUIEvent;

    public bool IsInited { get; private set; }

    public override void OnCreate() => TryInit();

    /// <summary>Runs <see cref="Init"/> and binds the script controller, unless that has been done.</summary>
    public override void TryInit()
    {
        if (IsInited) return;

        IsInited = true;
        Init();
        base.TryInit();
    }

    /// <summary>
    /// Finds the widgets, once. The base prepares the panels below, of which one that fails harms no other.
    /// </summary>
    public virtual bool Init()
    {
        IsInited = true;
        using var panels = Scratch<UIController>.Rent();
        Object.GetAllBelow(panels.Items, includeInactive: true);
        foreach (UIController panel in panels.Items)
        {
            if (!panel.IsInited) Faults.Guard($"{panel.GetType().Name} in {Name}", panel.TryInit);
        }

        return true;
    }

    public override Type? InitCtlScriptRt()
    {
        if (base.InitCtlScriptRt() is not { } type) return null;

        ScriptDomain domain = GameApp.AppDomain;
        _onOpen = domain.FindMethod(type, "OnOpen", 1);
        _onShow = domain.FindMethod(type, "OnShow", 1);
        _onHide = domain.FindMethod(type, "OnHide", 1);
        _onClose = domain.FindMethod(type, "OnClose", 1);
        _onUIEvent = domain.FindMethod(type, "OnUIEvent", 1);
        return type;
    }

    public virtual void Open(params object?[] args)
    {
        TryInit();
        SetActive(true);
        SortLayer();
        CallScript(_onOpen, args);
        if (HearsWhileOpen) Hear();
    }

    /// <summary>Brings it back after <see cref="Hide"/>. What has changed meanwhile must be drawn anew.</summary>
    public virtual void Show(params object?[] args)
    {
        TryInit();
        SetActive(true);
        CallScript(_onShow, args);
        if (HearsWhileOpen) Hear();
    }

    public virtual void Close(bool showLastWindow = true, bool hideBySelf = true) =>
        Vanish(closes: true, showLastWindow, hideBySelf);

    public virtual void Hide(bool showLastWindow = true, bool hideBySelf = true) =>
        Vanish(closes: false, showLastWindow, hideBySelf);

    public virtual void SetActive(bool active) => Object.SetActiveScale(active);

    /// <summary>The player returns to the login: forget what belongs to the account.</summary>
    public virtual void Clear()
    {
    }

    /// <param name="obj">The clicked object, if its template says <c>click="object"</c>.</param>
    public virtual void _OnClick(string name, SceneObject? obj)
    {
    }

    public virtual void OnUIEvent(string name, EUIEvent uiEvent) => Report(name, null, uiEvent);

    public virtual void OnUIEvent(SceneObject widget, EUIEvent uiEvent) => Report(widget.Name, widget, uiEvent);

    /// <summary>The answer to a message box that was shown without a callback.</summary>
    public virtual void OnMessageBox(int languageId, EBtnType button)
    {
    }

    protected void Write(string path, string text) => Find<Label>(path).Text = text;

    /// <summary>Takes its place among the windows. A panel stays where its template has put it.</summary>
    protected virtual void SortLayer()
    {
    }

    private void Vanish(bool closes, bool showLastWindow, bool hideBySelf)
    {
        TryInit();
        bool isCovered = !closes && !hideBySelf;
        if (HearsWhileOpen && !isCovered) StopHearing();
        SetActive(false);
        if (controller is not null) CallScript(closes ? _onClose : _onHide, [showLastWindow, hideBySelf]);
    }

    private void Report(string name, SceneObject? widget, EUIEvent uiEvent)
    {
        if (uiEvent == EUIEvent.OnClick) _OnClick(name, widget);
        if (controller is not null) CallScript(_onUIEvent, [name, uiEvent]);
    }

    private void CallScript(MethodInfo? hook, object?[] args)
    {
        if (hook is null || controller is null) return;

        try
        {
            GameApp.AppDomain.Invoke(hook, controller, [args]);
        }
        catch (Exception error)
        {
            Log.Fault($"PanelLogic {controllerFullName} {(hook == _onOpen ? "OnOpen" : "OnClose")} Erro {error}");
        }
    }
}
