namespace Kel;

/// <summary>Writing to another player by name. The texts stay after sending, in case the server refuses.</summary>
public sealed class UIMailLetter : MainPart
{
    private TextInput inp_name = null!; // bound in Init
    private TextInput inp_theme = null!;
    private TextInput inp_msg = null!;

    public override bool Init()
    {
        inp_name = Find<TextInput>("Input_name");
        inp_theme = Find<TextInput>("Input_theme");
        inp_msg = Find<TextInput>("Input_msg");
        return base.Init();
    }

    /// <param name="args">The receiver's name, if it is known.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [string receiver, ..]) inp_name.Value = receiver;
    }

    public void ClearPanel()
    {
        TryInit();
        inp_name.Value = inp_theme.Value = inp_msg.Value = "";
        SetActive(false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_send") MailManager.Instance.OnReqSendMailMessage(inp_name.Value.Trim(), inp_theme.Value, inp_msg.Value, 0, null);
    }
}
