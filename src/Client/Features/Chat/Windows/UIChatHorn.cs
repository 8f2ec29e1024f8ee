using com.proto;

namespace Kel;

/// <summary>Sends a line that everybody sees as a banner, for the price of an item.</summary>
public sealed class UIChatHorn : UIController
{
    private TextInput inp_horn => field ??= Find<TextInput>("Sprite_input");
    private SceneObject tra_item => field ??= Find("Panel_item");
    private UIButtonEnabled btn_send => field ??= Find<UIButtonEnabled>("Button_send");
    private int hornItemID;
    private int hornItemCount;

    public override bool Init()
    {
        inp_horn.Submitted = OnChatReqChatMessage;
        btn_send.Object.AwaitText(inp_horn, ChatText.NothingToSend);
        string[] price = GlobalConfigTemplateData.GetStr("hornItemID").Split(',');
        hornItemID = PackedText.IntOrZero(price[0]);
        hornItemCount = PackedText.IntOrZero(price.ElementAtOrDefault(1));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        btn_send.isEnabled = false;
        ShowPrice();
        inp_horn.Focus();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_send") OnChatReqChatMessage();
        if (name == "Button_close") ClearPanel();
    }

    public void ClearPanel()
    {
        TryInit();
        inp_horn.Value = "";
        SetActive(false);
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void ShowPrice() => Helper.Instance.SetConsumeItemUI(tra_item, 0, hornItemID, showNum: true, needNum: hornItemCount,
        callBack: cell => btn_send.isEnabled = cell.Get<UICostItemShow>()!.GetNumEnough());

    private void OnChatReqChatMessage()
    {
        if (string.IsNullOrWhiteSpace(inp_horn.Value)) ChatText.NothingToSend.Toast();
        else if (btn_send.isEnabled)
        {
            ChatManagerNew.Instance.OnChatReqChatMessage(Protos_ChatType.LABA, inp_horn.Value);
            ClearPanel();
        }
    }
}
