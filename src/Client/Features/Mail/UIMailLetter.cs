/*
 * Collects a receiver, a subject and a text, and hands them to MailManager, which checks them
 * again before it sends. UIMail calls Open to show the page and ClearPanel to empty and hide it.
 */
namespace Kel;

/// <summary>Writing to another player by name. The texts stay after sending, in case the server refuses.</summary>
public sealed class UIMailLetter : MainPart
{
    private TextInput inp_name => field ??= Find<TextInput>("Input_name");
    private TextInput inp_theme => field ??= Find<TextInput>("Input_theme");
    private TextInput inp_msg => field ??= Find<TextInput>("Input_msg");

    /// <summary>
    /// One character in any field is enough, even a space. UIMail asks this when it is opened
    /// again, to keep the draft.
    /// </summary>
    internal bool IsBegun => inp_name.Value + inp_theme.Value + inp_msg.Value != "";

    public override bool Init()
    {
        Find("Button_send").AwaitText(
            inp_theme, SocialText.NoSubject, () => Readiness.When(!string.IsNullOrWhiteSpace(inp_name.Value), SocialText.NoReceiver));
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
        if (name == "Button_send")
        {
            // The name is trimmed, so one made of spaces arrives empty and MailManager answers
            // with a toast instead of a request.
            MailManager.Instance.OnReqSendMailMessage(inp_name.Value.Trim(), inp_theme.Value, inp_msg.Value, 0, null);
        }
    }
}
