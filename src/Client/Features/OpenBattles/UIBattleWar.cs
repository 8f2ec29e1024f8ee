namespace Kel;

/// <summary>The way into the camp battle. The server decides whether the player may go.</summary>
public sealed class UIBattleWar : Window
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_GO") MsgManager.Instance.SendTransmitMessage(TransmitType.BattleWar);
        if (name == "Btn_close") Close();
    }
}
