/*
 * Takes a gift code from the player. Init links the field and GetBtn both ways: the button waits
 * for text, and the field submits by the button. A click sends the value untrimmed, and Close
 * empties the field for the next visit.
 */
using com.proto;

namespace Kel;

/// <summary>Sends a gift code as it was typed. The server tells its verdict.</summary>
public sealed class UIActiveCode : WelfarePane<UIActiveCode>
{
    private TextInput inputFiled => field ??= Find<TextInput>("InputFiled");

    protected override UIWelfare.ActivityType PaneType => UIWelfare.ActivityType.ActiveCode;

    public override bool Init()
    {
        Find("GetBtn").AwaitText(inputFiled, WelfareText.CodeEmpty);
        inputFiled.SubmitBy(Find("GetBtn"));
        return base.Init();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        inputFiled.Value = "";
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "GetBtn") new ReqInputGiftCodeMessage { code = inputFiled.Value }.Send();
    }
}
