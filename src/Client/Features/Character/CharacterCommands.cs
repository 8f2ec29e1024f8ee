namespace Kel;

/// <summary>The robot's way to what has no fixed place on the screen.</summary>
internal static class CharacterCommands
{
    /// <summary><c>select player</c>: the nearest other one, as a click on it would.</summary>
    [RobotCommand("select player")]
    public static void SelectPlayer(RobotCall call)
    {
        Player me = Player.MainPlayer;
        UIManager.Instance.SetSelectObject(Stage.FindAll<RoleObject>().Where(role => role != me && !role.ShowModelOnly)
            .MinBy(role => role.Position.DistanceXZ(me.Position)) ?? throw new RobotException("nobody is in view"));
    }

    /// <summary>
    /// <c>decline offers</c>: from here on. An offer that is left alone opens a lucky find a minute
    /// later, over whatever is next.
    /// </summary>
    [RobotCommand("decline offers")]
    public static void DeclineOffers(RobotCall call) => Player.MainPlayer.StartTimer(nameof(DeclineOffers), static () =>
    {
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip) is UIChangeEquip offer)
            offer._OnClick("Btn_CloseCheck", null);
    }, delay: 0, interval: 2);

    /// <summary><c>tips GOODS</c>: those of a kind of item.</summary>
    [RobotCommand("tips")]
    public static void Tips(RobotCall call) => UIManager.Instance.ShowGoodsTips(
        GoodsTemplateData.FindTemplate(PackedText.IntOrZero(call.Text(0))) ?? throw new RobotException("there is no such item"),
        ShowType.SHOW_MALL);
}
