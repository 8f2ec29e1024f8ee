using com.proto;

namespace Kel;

/// <summary>
/// The chat window, which slides in over the left of the main screen: the channels, the chosen one's lines, and the field.
/// </summary>
public sealed partial class UIChatNew : WindowSingleton<UIChatNew>
{
    private const int MostLines = 30;
    private const float LineGap = 8;
    private const string ChannelPrefix = "Item_Channel_";

    private static readonly Color OtherChannelColor = new(0.94f, 0.85f, 0.70f, 1);
    private static readonly Color ChosenChannelColor = new(0.46f, 0.37f, 0.286f, 1);

    public bool IsShow;

    private readonly OrderedDictionary<Protos_ChatType, SceneObject> channelObjDic = [];
    private UIChatHorn uiCH => field ??= Find<UIChatHorn>("Panel_horn");
    private TweenPosition TweenPos => field ??= Get<TweenPosition>()!;
    private SceneObject Line => field ??= Find("Panel_chat/Sprite_chat");
    private ChatLog<Chat_ResChatMessage> chatLog => field ??= new(Find("Panel_chat/ScrollView_chat/Table"), "Item_Chat", LineGap, _ => Line);
    private SceneObject Empty => field ??= Find("Panel_chat/Empty");
    private Protos_ChatType chatType = Protos_ChatType.COMPOSITE;
    private bool _isStale;
    private bool _jumpsToEnd;

    public static bool IsOnScreen => Instance is { IsShow: true, Object.IsShown: true };

    /// <summary>Where something stands that would lie over the open chat, which is further to the left on a wider screen.</summary>
    /// <param name="beside">On a screen of the design's size.</param>
    internal static float KeepClear(float home, float beside) =>
        IsOnScreen ? Math.Max(home, beside - (Screen.Size.X - Screen.DesignSize.X) / 2) : home;

    /// <summary>While it is on, new lines neither show nor move the view.</summary>
    private bool m_updateLock
    {
        get;
        set
        {
            field = value;
            Find("Toggle_lock/lock").SetActiveScale(value);
        }
    }

    public bool AutoVoice
    {
        get;
        set
        {
            field = value;
            Find("Toggle_voice/Sprite").SetActiveScale(value);
        }
    }

    public override bool Init()
    {
        Find<ScrollArea>("Panel_chat/ScrollView_chat").DragEnded = () => m_updateLock &= !chatLog.IsAtEnd;
        InitInput();
        CreateChannel();
        return base.Init();
    }

    /// <param name="args">The number 0 also opens the horn's panel.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        StopListening();
        DelegateManager.AddGoods = AddGoods;
        DelegateManager.OnChatResponse += OnChatResponse;
        DelegateManager.OnChatTypeChange += OnChatTypeChange;
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UILeft);
        TweenPos.FinishedOnce = null;
        TweenPos.Restart();

        RestChannel();
        ShowPanel(ChatManagerNew.Instance.NewGetChannel);
        if (args is [0, ..]) ShowHornPanel();
        IsShow = true;
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        StopListening();
        uiCH.ClearPanel();
        Draft.Clear();
        BrowShow = false;
        ClosePickingBag();
        base.Close(showLastWindow, hideBySelf);

        // Closed from outside, it has not slid out, and the quest tracker still waits for the word to come back.
        if (IsShow) DelegateManager.OnOpenOrCloseChatUI?.Invoke(false);
        IsShow = false;
        m_updateLock = false;
    }

    public override void Clear()
    {
        chatGoods.Clear();
        chatLog.Clear();
    }

    public void HideUI() => Close();

    /// <summary>The window closes when it has left the screen. The keys are the game's at once.</summary>
    public void SlideOut()
    {
        uiData!.HasLostKeys = true;
        DelegateManager.OnOpenOrCloseChatUI?.Invoke(false);
        TweenPos.FinishedOnce = HideUI;
        TweenPos.Reverse();
    }

    /// <summary>The lines are refilled once before the frame is drawn, however many have come.</summary>
    public override void LateUpdate()
    {
        // A team, guild or camp may be joined or left while the window is open.
        if (IsShow && _membership != Membership)
        {
            RestChannel();
            ShowInputState();
        }

        if (_isStale) ShowCurChatLog();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Button_close": SlideOut(); break;
            case "Toggle_voice": AutoVoice = !AutoVoice; break;
            case "Toggle_lock": m_updateLock = !m_updateLock; break;
            case "Button_horn": ShowHornPanel(); break;
            case "Button_show": OpenPickingBag(); break;
            case "Button_brow": BrowShow = !BrowShow; break;
            case "Button_send": FilterSendMsg(); break;
        }

        foreach ((Protos_ChatType channel, SceneObject toggle) in channelObjDic)
        {
            if (toggle.Name == name && channel != chatType) ChatManagerNew.Instance.NewGetChannel = channel;
        }
    }

    private void StopListening()
    {
        DelegateManager.AddGoods -= AddGoods;
        DelegateManager.OnChatResponse -= OnChatResponse;
        DelegateManager.OnChatTypeChange -= OnChatTypeChange;
    }

    private void OnChatResponse(Chat_ResChatMessage line) => _isStale |= !m_updateLock;

    [On]
    private void OnBlockedSendersChanged(BlockedSendersChanged _) => _isStale |= IsShow && !m_updateLock;

    private void OnChatTypeChange(Protos_ChatType channel)
    {
        Draft.Clear();
        ShowPanel(channel);
    }

    private void ShowPanel(Protos_ChatType channel)
    {
        chatType = channel;
        _isStale = true;
        _jumpsToEnd = true;
        ChangeChannelToggle();
        ShowInputState();
        if (Draft.Field.Get<HitArea>()!.IsRunning) Draft.Field.Focus();
    }

    private void ShowCurChatLog()
    {
        _isStale = false;
        List<Chat_ResChatMessage> lines = ChatManagerNew.Instance.GetUnblockedLines(MostLines);
        chatLog.Show(lines);
        Empty.SetActive(lines.Count == 0);
        if (_jumpsToEnd) chatLog.JumpToEnd();
        else chatLog.GlideToEnd();
        _jumpsToEnd = false;
    }

    private void ChangeChannelToggle()
    {
        foreach ((Protos_ChatType channel, SceneObject toggle) in channelObjDic)
        {
            toggle.Find("Sprite_check").SetActiveScale(channel == chatType);
            toggle.Part<Label>("Label").Color = channel == chatType ? ChosenChannelColor : OtherChannelColor;
        }
    }

    private void RestChannel()
    {
        channelObjDic.GetValueOrDefault(Protos_ChatType.PARTY)?.SetActive(HasGuild);
        Find<GridLayout>("Table_channel").Arrange();
    }

    private void CreateChannel()
    {
        foreach (string entry in GlobalConfigTemplateData.GetStr("ChatChannel").Split(','))
        {
            var channel = (Protos_ChatType)PackedText.IntOrZero(entry);
            if (channelObjDic.ContainsKey(channel)) continue;

            SceneObject toggle = channelObjDic[channel] = Find("Sprite_channel").Clone(Find("Table_channel"));
            toggle.Name = ChannelPrefix + entry;
            toggle.Write("Label", Helper.GetChannelName(channel));
            toggle.SetActive(true);
        }
    }
}
