/*
 * Switches the mail window between the inbox and the letter page, holding neither mails nor texts
 * itself. ShowPanel is the way into a page: it clears both parts, records curType and opens the
 * one asked for. Changes in the mailbox reach the inbox only while curType says that it is in
 * front.
 */
namespace Kel;

public enum Mail_Type { Mail_Receiver, Mail_Letter, Mail_Normal }

/// <summary>The mail window: the inbox and the page for writing.</summary>
public sealed class UIMail : Window
{
    /// <summary>
    /// The page's number is added to this, so the inbox tab depends on function 231 and the letter
    /// tab on 232.
    /// </summary>
    private const int InboxFunction = 231;
    private const string TabPrefix = "Toggle_Mail_";

    private static readonly Mail_Type[] Pages = [Mail_Type.Mail_Receiver, Mail_Type.Mail_Letter];

    private UIMailReceiver mr => field ??= Find<UIMailReceiver>("Box/Inbox");
    private UIMailLetter ml => field ??= Find<UIMailLetter>("Box/Letter");
    private Mail_Type curType = Mail_Type.Mail_Normal;

    protected override bool HearsWhileOpen => true;

    /// <param name="args">A player's name, to write to that player at once.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        foreach (Mail_Type page in Pages)
            TabOf(page).Object.SetActive(DataManager.Instance.FunctionCanUse(InboxFunction + (int)page));

        // A fight has hidden it with a letter.
        if (ml.IsBegun && args is []) return;

        // A name leads to the letter. Otherwise the first number of the mailbox's startSequence
        // decides, and an empty sequence gives 0, the inbox.
        ShowPanel(args is [string, ..] ? Mail_Type.Mail_Letter : (Mail_Type)MailManager.Instance.GetTotalType(), args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        ShowPanel(Mail_Type.Mail_Normal);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear() => ShowPanel(Mail_Type.Mail_Normal);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_close") Close();
        foreach (Mail_Type page in Pages)
        {
            // A click on the tab already in front must do nothing, since ShowPanel would wipe a
            // letter that is being written.
            if (name == TabOf(page).Name && page != curType) ShowPanel(page);
        }
    }

    private Toggle TabOf(Mail_Type page) => Find<Toggle>($"Box/Tabs/{TabPrefix}{(int)page}");

    private void ShowPanel(Mail_Type page, params object?[] args)
    {
        // Both parts are cleared whichever page follows, so turning to the inbox discards the
        // letter's texts. Mail_Normal is not among Pages and leaves both hidden.
        mr.ClearPanel();
        ml.ClearPanel();
        curType = page;
        if (Pages.Contains(page)) TabOf(page).Value = true;
        if (page == Mail_Type.Mail_Receiver) mr.Open();
        if (page == Mail_Type.Mail_Letter) ml.Open(args);
    }

    /// <summary>After an outage the mailbox is another one.</summary>
    [On(Order.Late)]
    private void AskAnew(RoleReceived _)
    {
        if (curType == Mail_Type.Mail_Receiver) mr.Open();
    }

    [Hears(nameof(DelegateManager.OnMailListChange))]
    private void OnMailListChange()
    {
        if (curType == Mail_Type.Mail_Receiver) mr.OnMailListChange();
    }

    [Hears(nameof(DelegateManager.OnMailChange))]
    private void OnMailChange(long id, int type)
    {
        if (curType == Mail_Type.Mail_Receiver) mr.OnMailChange(id, type);
    }
}
