namespace Kel;

/// <summary>The left panel's button that asks to be taken off this map.</summary>
public sealed class LeaveMapUI : MainPart
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "LeveBtn") MsgManager.Instance.SendTransmitMessage(TransmitType.OutOfMap);
    }
}
