using com.proto;

namespace Kel;

/// <summary>Asks whether gems may make up for missing bound gems.</summary>
public sealed class UIReplaceMoneyTips : Window
{
    private Label _content = null!; // bound in Init
    private Toggle _remember = null!;

    public static void SendReqBindGoldDifiMessage(bool remember, bool useGold) => new ReqBindGoldDifiMessage { isRecord = remember, useGold = useGold }.Send();

    public override bool Init()
    {
        _content = Find<Label>("Lb_Content");
        _remember = Find<Toggle>("Remember");
        return base.Init();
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

        _content.Text = MallText.BoundGemsShort.Format(question.num);
        _remember.Value = false;
        base.Open(args);
    }

    // The question leaves the list of windows: as a "last window" it would come back with a question that has been answered.
    public override void Close(bool showLastWindow = true, bool hideBySelf = true) => base.Close(showLastWindow: false);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Yes" or "Btn_No") SendReqBindGoldDifiMessage(_remember.Value, useGold: name == "Btn_Yes");
        if (name is "Btn_Yes" or "Btn_No" or "Btn_Close") Close();
    }
}
