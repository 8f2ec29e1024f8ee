namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIBottom
{
    public static bool iscanchange(GoodsTemplate item) =>
        (item.s_job == 0 || item.s_job == Player.MainPlayer.Job) && Player.MainPlayer.Level >= item.s_level;

    public void SetExpBar() => UpdateExp();

    public void ShowColosseum() => SetExpBar();
}
