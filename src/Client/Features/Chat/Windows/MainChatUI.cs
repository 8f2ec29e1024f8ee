using com.proto;

namespace Kel;

/// <summary>The newest lines of the chosen channel, at the bottom of the main screen. A click opens the chat window.</summary>
public sealed class MainChatUI : MainPart
{
    private const float LineGap = 2;
    private const float PlateMargin = 12;
    private const float EmptyPlateHeight = 32;

    private static readonly (int Lines, float Height) Expanded = (20, 142);
    private static readonly (int Lines, float Height) Collapsed = (3, 76);

    private Sprite spr_frame => field ??= Find<Sprite>("Sprite_frame");
    private Label lab_channel => field ??= Find<Label>("Label_channel");
    private SceneObject Line => field ??= Find("Sprite_chat");
    private ChatLog<Chat_ResChatMessage> Small => field ??= new(Find("Panel_small/Lines"), "Item_Chat", LineGap, _ => Line);
    private ChatLog<Chat_ResChatMessage> Big => field ??= new(Find("Panel_big/Lines"), "Item_Chat", LineGap, _ => Line);
    private bool isOpen = true;
    private bool _isStale;

    /// <summary>How far it reaches above its usual height, as it does until there are heroes.</summary>
    public float Surplus => Math.Max(0, spr_frame.Height - Collapsed.Height);

    public override void OnEnable() => ShowChatLog();

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ShowChatLog();
    }

    public override void Clear()
    {
        Small.Clear();
        Big.Clear();
    }

    public void OpenPanel(bool collapse)
    {
        isOpen = !collapse;
        Find("Panel_small").SetActive(collapse);
        Find("Panel_big").SetActive(isOpen);
        Find("ScrollBar_big").SetActive(isOpen);
        ShowChatLog();
    }

    /// <summary>The lines are refilled once before the frame is drawn, however many have come.</summary>
    public void ShowChatLog() => _isStale = true;

    public override void LateUpdate()
    {
        // The chat window shows the same lines, and would leave the right half of these.
        bool isCovered = UIChatNew.IsOnScreen;
        if (isCovered != Object.HiddenByScale) Object.SetActiveScale(!isCovered);
        if (!_isStale || isCovered) return;

        _isStale = false;
        ChatManagerNew chat = ChatManagerNew.Instance;
        (int most, float fullHeight) = isOpen ? Expanded : Collapsed;
        List<Chat_ResChatMessage> lines = chat.GetUnblockedLines(most);

        // The channel's name would stand over the lines.
        lab_channel.Text = lines.Count == 0 ? Helper.GetChannelName(chat.NewGetChannel) : "";
        ChatLog<Chat_ResChatMessage> log = isOpen ? Big : Small;
        log.Show(lines);
        log.JumpToEnd();

        // The first lines stand at the foot of the screen, and the plate grows with them.
        spr_frame.Height = Math.Clamp(log.Height + PlateMargin, EmptyPlateHeight, fullHeight);
        log.StandAtFoot();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (SceneManager.Instance.CurMapModelID == TimeLineManager.NewcomerMap) return;

        DelegateManager.OnOpenOrCloseChatUI?.Invoke(true);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Chat_New);
    }

    [Hears(nameof(DelegateManager.OnChatResponse))]
    private void OnChatResponse(Chat_ResChatMessage line) => ShowChatLog();

    [On]
    private void OnBlockedSendersChanged(BlockedSendersChanged _) => ShowChatLog();

    [Hears(nameof(DelegateManager.OnChatTypeChange))]
    private void OnChatTypeChange(Protos_ChatType channel) => ShowChatLog();
}
