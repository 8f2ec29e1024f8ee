/*
 * Shows the history with one partner and sends them what is typed. ShowPanel chooses the partner,
 * hooks the message callback and fills the list; after that, each message from that partner
 * refills it from ChatManagerNew. The draft is tied to _draftPartner and not to player, so it
 * outlives ClearPanel until another partner is chosen or Clear runs. The button and the field both
 * send through Send.
 */
namespace Kel;

/// <summary>The private conversation with one partner, inside the friends' window.</summary>
public sealed class UISocialContactChat : MainPart
{
    private const float LineGap = 10;

    private static readonly Vector3 tra_browPosition = new(300, -50, 0);

    private SceneObject Mine => field ??= Find("Sprite_mine");
    private SceneObject Other => field ??= Find("Sprite_other");
    private ChatLog<PrivateChatMsg> Lines => field ??= new(
        Find("ScrollView_chat/Lines"), "Item_Pcm", LineGap, message => message.meSend ? Mine : Other);
    private ChatDraft Draft => field ??= new ChatDraft(Find<TextInput>("Sprite_input"));

    // Whom the text in the field is meant for.
    private RelationObject? _draftPartner;

    public RelationObject? player { get; private set; }

    /// <summary>The partner of a line that is begun and not sent.</summary>
    public RelationObject? AwaitsLine => Draft.Field.Value == "" ? null : _draftPartner;

    /// <summary>The emoji panel is open.</summary>
    public bool BrowShow
    {
        get => UIChatEmpression.IsOpen;
        set => UIChatEmpression.SetOpen(value, AddBrow, static () => tra_browPosition);
    }

    public override bool Init()
    {
        Find("Button_send").AwaitText(Draft.Field, ChatText.NothingToSend);
        Draft.Field.Submitted = () =>
        {
            Send();
            Draft.Field.Focus();
        };
        return base.Init();
    }

    /// <summary>With the partner that it shows already, the view and what is being typed stay.</summary>
    public void ShowPanel(RelationObject? partner)
    {
        if (partner is null)
        {
            Log.Error("私聊对象不存在，请检查");
            return;
        }

        TryInit();
        SetActive(true);
        // Worked out before ClearPanel, which sets player to null.
        bool isSame = player?.id == partner.id;
        if (!isSame) ClearPanel();
        if (_draftPartner?.id != partner.id) Draft.Clear();
        player = _draftPartner = partner;
        // Assigned and not added, so it replaces whatever was listening before, and repeated calls
        // don't stack up.
        DelegateManager.OnPrivateChatMsg = OnPrivateChatMsg;
        Find<Label>("Partner/Label").Text = partner.name;
        ShowChatHistory();
        if (!isSame) Lines.JumpToEnd();
    }

    /// <summary>The press that chose the partner has taken it from the field.</summary>
    public void TakeCaret() => Draft.Field.Focus();

    /// <summary>
    /// Leaves the draft and _draftPartner alone, so that coming back to the same partner finds the
    /// unsent text.
    /// </summary>
    public void ClearPanel()
    {
        TryInit();
        player = null;
        DelegateManager.OnPrivateChatMsg -= OnPrivateChatMsg;
        BrowShow = false;
        Lines.Clear();
    }

    public override void Clear()
    {
        ClearPanel();
        Draft.Clear();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_send") Send();
        if (name == "Button_brow") BrowShow = !BrowShow;
    }

    private void OnPrivateChatMsg(long partnerId)
    {
        // Without a partner, player?.id is null, which equals no id, so the message is passed
        // over.
        if (partnerId != player?.id) return;

        ShowChatHistory();
        Lines.GlideToEnd();
    }

    private void ShowChatHistory()
    {
        IReadOnlyList<PrivateChatMsg> messages = ChatManagerNew.Instance.GetChatLogByPlayerID(player!.id) ?? [];
        Lines.Show([.. messages.OrderBy(static message => message.sendTime)]);
        Find("Empty").SetActive(messages.Count == 0);
    }

    private void Send()
    {
        string text = Draft.Field.Value;
        // The first check to fail gives its toast and ends the attempt. The draft moves on only
        // when SendPrivateChat returns true, so a refused text stays.
        if (player is not { id: not 0 }) ChatText.NoPartner.Toast();
        else if (string.IsNullOrWhiteSpace(text)) ChatText.NothingToSend.Toast();
        else if (text.Contains('^')) ChatText.NoCarets.Toast();
        else if (ChatManagerNew.Instance.SendPrivateChat(player, text)) Draft.BeginNext();
    }

    /// <summary>
    /// A known emoji is appended and closes the panel, NonePicked just closes it, and another id
    /// leaves it open.
    /// </summary>
    private void AddBrow(int id)
    {
        if (EmojiTemplateData.FindTemplate(id) is { } emoji) Draft.Append(emoji);
        else if (id != UIChatEmpression.NonePicked) return;

        BrowShow = false;
    }
}
