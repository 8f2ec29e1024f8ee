/*
 * Turns the server's messages into notices, toasts, windows and icon data, with one handler for
 * each kind. A broadcast gets its text from AddTip and goes to the UIManager and the chat. A
 * system error goes through ErrorTextId, then to the login session or a toast. Broadcasts and pop
 * messages have their values filled in by Filled, which escapes them.
 */
using System.Globalization;
using com.proto;

namespace Kel;

// What the server has to tell the player.
public sealed partial class MsgManager
{
    private const int BroadcastTip = 0;
    private const int HoveringTip = 1;
    private const int MaintenanceMarquee = 2;
    private const int KickedOutError = 103;

    /// <summary>
    /// The language id of a system error. The known codes come in runs, whose texts follow each other.
    /// </summary>
    public static int ErrorTextId(int errorCode) => errorCode switch
    {
        >= 1 and <= 6 => 830481 + (errorCode - 1),
        >= 20 and <= 22 => 830487 + (errorCode - 20),
        >= 100 and <= 104 => 830490 + (errorCode - 100),
        >= 201 and <= 207 => 830495 + (errorCode - 201),
        >= 400 and <= 404 => 830502 + (errorCode - 400),
        _ => errorCode,
    };

    /// <summary>Asks for the notice board. The server is always asked for all of it, whatever the time.</summary>
    public void ReqNoticeMessage(long time) =>
        new ReqNoticeMessage { time = 1, channel = $"{AllSDKManager.Instance.GetPlatFormID()}" }.Send();

    [MessageHandler]
    public void ResNoticeMessage(ResNoticeMessage msg) => DelegateManager.ResNoticeMessage?.Invoke(msg);

    [MessageHandler]
    public void ResBroadcastTipMessage(ResBroadcastMessage msg)
    {
        // Without a notice there is nothing to compose, whatever the type.
        if (msg.notice is not { } notice) return;

        string text = AddTip(msg.sourceServer, notice);
        switch (msg.type)
        {
            case BroadcastTip:
                UIManager.Instance.ShowBroadcastTip(text, notice.layer);
                ChatManagerNew.Instance.SetBroadcast(text);
                break;
            case HoveringTip:
                UIManager.Instance.ShowHoveringTip(text, notice.layer);
                ChatManagerNew.Instance.SetBroadcast(text);
                break;
            // Without a chosen server the maintenance text is dropped, and it doesn't go to the
            // chat as the other two types do. An unknown type shows nothing.
            case MaintenanceMarquee when GameApp.Instance.ChoseServerInfo is not null:
                WindowEffectCenter.Instance?.SetServerMaintainNotice(text, msg.countDown);
                break;
        }
    }

    [MessageHandler]
    public void ResPopMessage(ResPopMessage msg)
    {
        // A content id other than 0 wins over the text that came along.
        UINormalTips.ShowNormalTip(Filled(msg.contentID, msg.content, msg.@params));
        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void ResSysErrorMsgMessage(ResSysErrorMsgMessage msg)
    {
        // Doesn't end the handler: the reason is still shown below.
        if (msg.errorCode == KickedOutError) GameApp.Instance.OnBeKickout();

        // Code 103 gives 830490 + 3 = 830493. A code outside the runs, such as 300, is its own
        // text id.
        int textId = ErrorTextId(msg.errorCode);
        string text = LanguageTemplateData.GetString(textId);
        // Words sent by the server win over those of the table.
        string reason = msg.errorContent != "" ? msg.errorContent : text;
        // The login session may take the reason for itself. The toast comes when it declines, and
        // also when there is no login window, since null isn't true.
        if (WindowLogin.Instance?.Session.TakeRefusal(reason) != true) UINormalTips.ShowNormalTip(reason);
        WindowWaitServer.HideWaitUI();
        Log.Error($"收到系统错误消息,errorCode={textId}({text}),errorContent={msg.errorContent}");
    }

    [MessageHandler]
    public void ResKickoutMsg(ResKickoutPlayerMessage msg)
    {
        Log.Warning($"角色被服务器主动踢下线,被踢原因:{msg.reason}");
        GameApp.Instance.ReturnLogin(selectRole: false, sendLoginOutMsg: false, CallSdkLoginOut: true);
        GameApp.Instance.CreateGateConnect(forceConnect: true);
        UINormalTips.ShowNormalTip(msg.reason);
    }

    /// <summary>Something is lacking: the window shows the ways to get it.</summary>
    [MessageHandler]
    public void ResAlertMessage(ResAlertMessage msg) => UIManager.Instance.OpenWindow(UI_ID_ENUM.UICommonGoto, msg);

    [MessageHandler]
    public void ResMenuChoiceMessage(ResMenuChoiceMessage msg)
    {
        // The window id comes as text; one that is no number is ignored.
        if (int.TryParse(msg.uid, CultureInfo.InvariantCulture, out int windowId))
        {
            UIManager.Instance.CommonGotoConfig(windowId, msg.value, 0);
        }
    }

    [MessageHandler]
    public void ResShowIconMessage(ResShowIconMessage msg)
    {
        // All icons are stored before the buttons are updated, so one update covers them.
        foreach (iconData icon in msg.icons) UITemplateData.UpdateIconDisplayInfo(icon.iconId, icon);
        TopRight?.UpdateButtons();
    }

    [MessageHandler]
    public void OnResProgressBarMessage(ResProgressBarMessage msg) => UIMyProgressBar.Instance?.ProgressBar = msg;

    /// <summary>
    /// From server S1 and author Ann the text begins "[S1][Ann]:", followed by title and content;
    /// an empty name leaves out its brackets too. Title and content choose differently: a title id
    /// wins over the title's text, but a content text wins over its id, which is why 0 is passed
    /// for the id then.
    /// </summary>
    private static string AddTip(int sourceServer, Notice notice)
    {
        string server = GameApp.Instance.ChoseServerInfo is null
            ? ""
            : GameApp.Instance.GetServerName((uint)sourceServer);

        // In its brackets, a name such as "Decade" would be read as a colour.
        return (server == "" ? "" : Markup.Escape($"[{server}]"))
            + (notice.author == "" ? "" : Markup.Escape($"[{notice.author}]:"))
            + Filled(notice.titleID, notice.title, notice.@params)
            + Filled(notice.content != "" ? 0 : notice.contentID, notice.content, notice.@params);
    }

    // Any value may be a name that a player has chosen, so markup and references count only in the text itself.
    private static string Filled(int textId, string textWithoutId, List<string> values)
    {
        // Escaped before they are filled in, because afterwards a value couldn't be told from the
        // markup of the text around it.
        List<string> plain = values.ConvertAll(Markup.Escape);
        return textId != 0
            ? LanguageTemplateData.GetString(textId, plain)
            : LanguageTemplateData.GetString(textWithoutId, plain);
    }
}
