namespace Kel;

/// <summary>
/// The corner of the joystick, with the button for speaking. The layout has its one button for riding in
/// <see cref="UIBottom"/>.
/// </summary>
[Undrawn("Btn_Mount")]
public sealed partial class UIBottomLeft : UIController
{
    private SceneObject joystickRoot => field ??= Object.GetBelow<Joystick>(includeInactive: true)!.Object;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        joystickRoot.SetActiveScale(Joystick.IsUseJoystick);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.OnUIBottomLeftHide?.Invoke();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_voice") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Chat_New);
        else if (name == "Btn_Mount") ToggleMount();
    }

    private static void ToggleMount()
    {
        Player player = Player.MainPlayer;
        if (SceneManager.Instance.CurMapNoRide) player.AiTaskContainer.StopAllAI();
        player.SetMountOn(!player.IsRide, tip: true);
    }
}
