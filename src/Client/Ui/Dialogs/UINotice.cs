/*
 * Shows the login's notices as tabs and the text of the chosen one. OpenBoard reuses the existing
 * board or loads its template first. Open draws an empty board with a loading text, starts a timer
 * and asks the server. The answer reaches OnNotices, which stops the timer and draws; if it takes
 * longer than six seconds, another text stands there until it comes.
 */
using com.proto;

namespace Kel;

/// <summary>The notice board of the login. It has no window id.</summary>
public sealed class UINotice : WindowSingleton<UINotice>
{
    private const int LoadingText = 1060161;
    private const int NoNoticeText = 1060162;
    private const int SilenceText = 1060111;
    private const float PatienceSeconds = 6;
    private const string Patience = nameof(Patience);

    private IReadOnlyList<LoginNotice> _notices = [];

    public static void OpenBoard()
    {
        // Instance is looked up again once the template is there, since an earlier call may have
        // created the board meanwhile.
        if (Instance is { } board) board.Open();
        else AssetLoader.LoadAsset<SceneObject>(nameof(UINotice), template => (Instance ?? Create(template))?.Open());
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Draw(new ResNoticeMessage(), LoadingText);
        StartTimer(Patience, () => Draw(new ResNoticeMessage(), SilenceText), PatienceSeconds);
        // Assigned and not added, so that opening twice doesn't draw twice, and done before the
        // request goes out.
        DelegateManager.ResNoticeMessage = OnNotices;
        MsgManager.Instance.ReqNoticeMessage(1);
    }

    public override void OnDisable() => DelegateManager.ResNoticeMessage -= OnNotices;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<UICommonItem>() is { } tab) Read(_notices[tab.Index]);
        else Close(showLastWindow: false);
    }

    private static UINotice? Create(SceneObject? template) =>
        template is null ? null : UIManager.Instance.Instantiate(template).Get<UINotice>();

    private static void DrawTab(UICommonItem tab, LoginNotice notice)
    {
        tab.Object.Name = $"Tab{tab.Index}";
        foreach (Label label in tab.labelList) label.Text = notice.catalog;
        tab.Get<Toggle>()!.SetSilently(tab.Index == 0);
    }

    private void OnNotices(ResNoticeMessage message)
    {
        CancelTimer(Patience);
        Draw(message, NoNoticeText);
    }

    private void Draw(ResNoticeMessage message, int textIfEmpty)
    {
        // The tabs are drawn from this list, so a tab's index is valid in it.
        _notices = message.notices;
        Find<Label>("Box/Official").Text = message.officialInfo;
        Find<Label>("Box/Empty").Text = _notices.Count == 0 ? LanguageTemplateData.GetString(textIfEmpty) : "";
        Find<GridLayout>("Box/Tabs/Grid").ShowRows(_notices, DrawTab);
        // An empty notice clears what the page showed before.
        Read(_notices.Count > 0 ? _notices[0] : new LoginNotice());
    }

    private void Read(LoginNotice notice)
    {
        Find<Label>("Box/Title").Text = notice.showTitle ? notice.title : "";
        Find("Box/Line").SetActive(notice.showTitle);
        Find<Label>("Box/Author").Text = notice.author;
        // A backslash followed by the letter n, two characters in the text, becomes a line break.
        Find<Label>("Box/Page/Content").Text = notice.content.Replace("\\n", "\n");
        Find<ScrollArea>("Box/Page").ResetToStart();
    }
}
