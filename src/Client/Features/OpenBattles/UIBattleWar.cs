namespace Kel;

/// <summary>The way into the camp battle. The server decides whether the player may go.</summary>
public sealed class UIBattleWar : Window
{
    private const int Field = 664;

    /// <summary>The windows from which one sets out for an open battle.</summary>
    private static readonly UI_ID_ENUM[] Entrances =
        [UI_ID_ENUM.UIBattleWar, UI_ID_ENUM.UIFaction, UI_ID_ENUM.UIPositionalWarfare, UI_ID_ENUM.UI_ActiveDetail, UI_ID_ENUM.UI_ActivityNew];

    /// <summary>Of the other camp than the player's, on the camps' field.</summary>
    internal static bool IsRival(MapObject role) =>
        SceneManager.Instance.CurMapModelID == Field && role is RoleObject && role.FactionID != Player.MainPlayer.FactionID;

    /// <summary>They must not cover the fight that waits there.</summary>
    internal static void CloseEntrancesOnEntering(MapTemplate map)
    {
        if (map.s_type != (int)MapType.ACTIVITY) return;

        foreach (UI_ID_ENUM window in Entrances.Where(UIManager.Instance.isActiveWindow)) UIManager.Instance.CloseWindow(window);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_GO") MsgManager.Instance.SendTransmitMessage(TransmitType.BattleWar);
        if (name == "Btn_close") Close();
    }
}
