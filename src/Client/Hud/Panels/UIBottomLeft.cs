namespace Kel;

/// <summary>The corner of the joystick, with the buttons for the mount and for speaking.</summary>
public sealed class UIBottomLeft : UIController
{
    private const int RidingFunction = 222;

    private SceneObject joystickRoot = null!; // bound in Init
    private SceneObject _functionButtons = null!;
    private SceneObject Btn_Mount = null!;

    public override bool Init()
    {
        joystickRoot = Object.GetBelow<Joystick>(includeInactive: true)!.Object;
        _functionButtons = Find("funcBtn");
        Btn_Mount = Find("funcBtn/Btn_Mount");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        DelegateManager.SetMountButton -= SetMountButtonState;
        DelegateManager.SetMountButton += SetMountButtonState;
        joystickRoot.SetActiveScale(Joystick.IsUseJoystick);
        UpdateButtons();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.SetMountButton -= SetMountButtonState;
        DelegateManager.OnUIBottomLeftHide?.Invoke();
    }

    public override void OnDestroy()
    {
        DelegateManager.SetMountButton -= SetMountButtonState;
        base.OnDestroy();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_voice") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Chat_New);
        if (name != "Btn_Mount") return;

        Player player = Player.MainPlayer;
        if (SceneManager.Instance.CurMapNoRide) player.AiTaskContainer.StopAllAI();
        player.SetMountOn(!player.IsRide, tip: true);
    }

    /// <summary>Leaves out what is locked or leads nowhere.</summary>
    public void UpdateButtons()
    {
        SetMountButtonState(true);
        Find("funcBtn/Button_voice").SetActiveScale(UIManager.HasWindow(UI_ID_ENUM.UI_Chat_New));
    }

    public void SetMountButtonState(bool isShow) => Btn_Mount.SetActiveScale(isShow && DataManager.Instance.FunctionCanUse(RidingFunction));

    public void _FilmUITop(bool istop)
    {
        _functionButtons.SetActiveScale(istop);
        SetMountButtonState(true);
    }
}
