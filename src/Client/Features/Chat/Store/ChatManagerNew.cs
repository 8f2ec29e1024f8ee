using com.proto;

namespace Kel;

/// <summary>Keeps the lines of the chat's channels, and which channel the player looks at.</summary>
public sealed partial class ChatManagerNew : Singleton<ChatManagerNew>
{
    /// <summary>The most characters that a chat field holds.</summary>
    public const int LongestInput = 35;

    /// <summary>No line of any sender needs more; the rest of a longer one is dropped.</summary>
    internal const int LongestLine = 400;

    private const int KeptPerChannel = 30;
    private const char PartSeparator = '^';

    private readonly List<Chat_ResChatMessage> AllChatList = [];

    public Protos_ChatType NewGetChannel
    {
        get;
        set
        {
            field = value;
            DelegateManager.OnChatTypeChange?.Invoke(value);
        }
    } = Protos_ChatType.COMPOSITE;

    public override bool Init()
    {
        LoadChatUserList();
        return base.Init();
    }

    public override void Clear()
    {
        ClearPrivateChat();
        base.Clear();
    }

    /// <summary>The line shows when the server sends it back.</summary>
    /// <param name="fun">A quick link, whose target is <paramref name="funID"/> and whose text is filled from
    /// <paramref name="strList"/>.</param>
    public bool OnChatReqChatMessage(Protos_ChatType type, string msg, IEnumerable<GoodsInfo>? goodsList = null, int fun = 0,
        long funID = 0, string strList = "")
    {
        var request = new Chat_ReqChatMessage { chatType = type, content = msg, function = fun };
        request.goods.AddRange(goodsList ?? []);
        if (funID != 0 || strList != "") request.json = new QuickLinkTarget(funID, strList).ToJson();
        return request.Send();
    }

    public void SetNewChat(Chat_ResChatMessage? res)
    {
        if (res is null || (res.function != 0 && !WriteQuickLink(res))) return;

        res.content = OneLine(res.content);
        int surplus = AllChatList.Count(line => line.chatType == res.chatType) - KeptPerChannel;
        if (surplus > 0) AllChatList.RemoveAll(line => line.chatType == res.chatType && surplus-- > 0);
        AllChatList.Add(res);

        if (res.chatType == Protos_ChatType.LABA) UIManager.Instance.ShowBroadcastTip(HornBanner(res));
        if (GetChannelIsCurChannel(res.chatType)) DelegateManager.OnChatResponse?.Invoke(res);
    }

    public bool GetChannelIsCurChannel(Protos_ChatType type) =>
        NewGetChannel == Protos_ChatType.COMPOSITE ? type != Protos_ChatType.DROP : type == NewGetChannel;

    /// <summary>The newest lines of the channel in view, oldest first.</summary>
    public List<Chat_ResChatMessage> GetCurChannel(int maxNum)
    {
        List<Chat_ResChatMessage> lines = AllChatList.FindAll(line => GetChannelIsCurChannel(line.chatType));
        lines.RemoveRange(0, Math.Max(0, lines.Count - maxNum));
        return lines;
    }

    /// <summary>The lines of <see cref="GetCurChannel"/> whose senders the player has not blocked.</summary>
    public List<Chat_ResChatMessage> GetUnblockedLines(int maxNum)
    {
        List<Chat_ResChatMessage> lines = GetCurChannel(maxNum);
        HashSet<long> blocked = BlockedSenders.Read();
        lines.RemoveAll(line => line.playerSnap is { } sender && blocked.Contains(sender.id));
        return lines;
    }

    public static string GetSpriteByChannel(Protos_ChatType type) => type switch
    {
        Protos_ChatType.WORLD => "zjm_icon_liaotian_shijie",
        Protos_ChatType.PARTY => "zongmen",
        Protos_ChatType.GROUP => "zudui",
        Protos_ChatType.PRIVATE or Protos_ChatType.SYSTEM => "zjm_icon_liaotian_xitong",
        Protos_ChatType.LABA => "xiaolaba",
        Protos_ChatType.FACTION => "zheny",
        Protos_ChatType.COMPOSITE => "zonghe",
        Protos_ChatType.RECRUIT => "zhaomu",
        Protos_ChatType.DROP => "diaoluo",
        _ => "",
    };

    internal static string OneLine(string text) =>
        (text.Length > LongestLine ? text[..LongestLine] : text).ReplaceLineEndings(" ");

    /// <summary>False for a link that our table lacks.</summary>
    private static bool WriteQuickLink(Chat_ResChatMessage line)
    {
        if (QuickLinkTemplateData.FindTemplate(line.function) is not { } link) return false;

        string[] pieces = LanguageTemplateData.GetString(link.q_language).Split(PartSeparator);
        string[] parts = pieces.Length > 1 ? QuickLinkTarget.Read(line.json).Parts : [];
        if (pieces.Length > 1 && parts.Length == 0) Log.Error("客户端解析的聊天快捷跳转内容和json解析出的组装内容不匹配");

        line.content = OneLine(string.Concat(pieces.Select((piece, i) => piece + Markup.Escape(parts.ElementAtOrDefault(i) ?? ""))));
        if (link.q_show == 1) UIManager.Instance.ShowBroadcastTip(line.content);
        return true;
    }

    private static string HornBanner(Chat_ResChatMessage line) =>
        $"{Markup.Escape(line.playerSnap?.name ?? "")}：" + string.Concat(GetStringListByRes(line).Select(static segment =>
            segment.Kind == SegmentKind.Emoji ? $"[sprite={EmojiTemplateData.AnalysisBrow(segment.Text)}]" : segment.Text));
}
