namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIManager
{
    public void SetMountAndFlyButtonState()
    {
        Player player = Player.MainPlayer;
        if (!player.IsRide && player.IsFly) return;

        if (!player.IsRide) DelegateManager.SetMountButton?.Invoke(true);
        DelegateManager.SetFlyButton?.Invoke(player.IsRide);
    }

    public bool OpenWindow(UI_ID_ENUM id, object?[]? args, bool preload) => OpenWindow(id, preload, args);
}
