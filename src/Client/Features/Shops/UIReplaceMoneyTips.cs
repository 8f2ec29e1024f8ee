using com.proto;

namespace Kel;

/// <summary>Asks whether gems may make up for missing bound gems.</summary>
public sealed class UIReplaceMoneyTips : Window
{
    private Label Content => field ??= Find<Label>("Lb_Content");
    private Toggle Remember => field ??= Find<Toggle>("Remember");

    public static void SendReqBindGoldDifiMessage(bool remember, bool useGold)
    {
        if (remember) Player.MainPlayer.KeepsGems = !useGold;
        new ReqBindGoldDifiMessage { isRecord = remember, useGold = useGold }.Send();
    }

    /// <param name="args">The server's question.</param>
    public override void Open(params object?[] args)
    {
        TryInit();
        if (args is not [ResBindGoldDifiMessage question, ..])
        {
            Close();
            return;
        }

        Content.Text = MallText.BoundGemsShort.Format(question.num);
        Remember.Value = false;
        base.Open(args);
    }

    // The question leaves the list of windows: as a "last window" it would come back with a question
    // that has been answered.
    public override void Close(bool showLastWindow = true, bool hideBySelf = true) => base.Close(showLastWindow: false);

    // What it would pay for stays behind.
    [On]
    private void GiveUp(MapLeaving _) => Close();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Yes" or "Btn_No") SendReqBindGoldDifiMessage(Remember.Value, useGold: name == "Btn_Yes");
        if (name is "Btn_Yes" or "Btn_No" or "Btn_Close") Close();
    }
}
