/*
 * Ties the march button to a chain of conditions, and on a click just sends the transmit request.
 */
namespace Kel;

/// <summary>The way into the camp battle. The server decides whether the player may go.</summary>
public sealed class UIBattleWar : Window
{
    private const int CampBattle = 1031;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // The lambda reads the camp and the hours anew at each call, so the button isn't bound to
        // their values at opening.
        Find("Detail/Btn_GO").Offer(
            static () => Readiness.When(Player.MainPlayer.FactionID != 0, OpenBattleUiText.NoCamp)
                .Then(BattleWidgets.FreeToMarch).Then(OpeningHours.Now(Activities.HoursOf(CampBattle))),
            caption: Find<Label>("Detail/Btn_GO/Label"));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_GO") MsgManager.Instance.SendTransmitMessage(TransmitType.BattleWar);
        if (name == "Btn_close") Close();
    }
}
