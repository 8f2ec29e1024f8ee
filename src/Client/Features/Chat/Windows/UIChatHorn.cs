/*
 * Runs the horn panel, where a line is typed and sent to the LABA channel. Init reads the price
 * and ties both the field's Enter and the button to the same condition, Sending. Open shows what
 * the player holds of the price, and a line that goes out clears and hides the panel.
 */
using com.proto;

namespace Kel;

/// <summary>Sends a line that everybody sees as a banner, for the price of an item.</summary>
public sealed class UIChatHorn : UIController
{
    private TextInput inp_horn => field ??= Find<TextInput>("Sprite_input");
    private Amount[] _price = [];

    public override bool Init()
    {
        inp_horn.Submitted = OnChatReqChatMessage;
        Find("Button_send").Offer(() => Sending);
        _price = Amount.Of(GlobalConfigTemplateData.GetStr("hornItemID"));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Find<CostRow>("Panel_item").Show(static (goods, _) => $"{Prices.Held(goods)}", _price);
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

    /// <summary>
    /// The price is checked before the text.
    /// </summary>
    private Readiness Sending => Readiness.Holding(_price)
        .Then(Readiness.When(!string.IsNullOrWhiteSpace(inp_horn.Value), ChatText.NothingToSend));

    // Enter sends as well as the button does.
    private void OnChatReqChatMessage()
    {
        // Enter does not pass through the button, so the condition is checked again here and its
        // reason shown.
        if (Sending is { IsReady: false } refusal)
        {
            UINormalTips.ShowNormalTip(refusal.Reason);
            return;
        }

        // If sending fails, the panel stays open and keeps the text.
        if (ChatManagerNew.Instance.OnChatReqChatMessage(Protos_ChatType.LABA, inp_horn.Value)) ClearPanel();
    }
}
