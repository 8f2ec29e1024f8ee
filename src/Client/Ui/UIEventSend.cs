namespace Kel;

/// <summary>Reports the clicks, or the presses and releases, of a control to the panel that owns it.</summary>
public sealed partial class UIEventSend : Component, IClickHandler, IPressHandler
{
    internal const string NewFunctionEffect = "L_UI_shenjiangjishu";

    /// <summary>Unless set, the nearest panel on or above the control.</summary>
    public UIController? uiController;

    /// <summary>The receiver gets the control's object besides its name.</summary>
    public bool sendObject;

    /// <summary>What it reports. Presses and releases alternate, whichever of the two is set.</summary>
    public EUIEvent uiEvent;

    /// <summary>
    /// False while its function is locked: it then reports nothing, and shows the text <see cref="openTips"/>.
    /// </summary>
    public bool isOpen = true;

    public int openTips;

    /// <summary>A click ends the effect that marks the button of a new function.</summary>
    public bool checkEffect = true;

    /// <summary>Of a click; empty for none.</summary>
    public string Sound = "ui_click";

    private bool _isHeld;

    public override void OnEnable() => GetRedPoint();

    /// <summary>The click already means something else, and so do the dot and the lock.</summary>
    public override void OnRenamed()
    {
        GetRedPoint();
        isOpen = true;
        if (UIManager.Instance.Exists()) UIManager.Instance.LockByName(Object);
    }

    public void OnClick()
    {
        if (uiEvent != EUIEvent.OnClick || Refuses()) return;

        if (Sound != "" && SoundManager.Instance.Exists()) SoundManager.Instance.Play2DSound(Sound);
        if (checkEffect) Object.Find(NewFunctionEffect)?.Get<Effect>()?.Destroy();
        int sent = NetManager.SentCount;
        Report(EUIEvent.OnClick);
        if (NetManager.SentCount != sent && Object.Exists()) Object.GetOrAdd<FollowsReadiness>().AwaitAnswer();
    }

    public void OnPress(bool down)
    {
        if (uiEvent == EUIEvent.OnClick) return;

        bool isAccepted = down ? Get<HoldButton>() is { HasActed: true } || !Refuses() : _isHeld;
        if (!isAccepted) return;

        _isHeld = down;
        Report(down ? EUIEvent.OnPress : EUIEvent.OnRelease);
    }

    private void GetRedPoint()
    {
        if (RedPointTemplateData.HasTemplate(Name)) Object.GetOrAdd<UIRedPoint>();
    }

    private bool Refuses()
    {
        if (!isOpen)
        {
            UINormalTips.ShowNormalTip(openTips);
            return true;
        }

        // Or an impatient second click would pay again, or buy what the first has brought into reach.
        FollowsReadiness? offer = Get<FollowsReadiness>();
        if (offer is { IsOffered: true, AwaitsAnswer: true }) return true;
        if (offer?.Ask() is not { IsReady: false } answer) return false;

        if (offer.HasJustAsked) return true;
        if (answer.Remedy is { } remedy) remedy();
        else UINormalTips.ShowNormalTip(answer.Reason);
        return true;
    }

    private void Report(EUIEvent happened)
    {
        UIController? receiver = uiController.Exists() ? uiController : Object.GetAbove<UIController>();
        if (sendObject) receiver?.OnUIEvent(Object, happened);
        else receiver?.OnUIEvent(Name, happened);
    }
}
