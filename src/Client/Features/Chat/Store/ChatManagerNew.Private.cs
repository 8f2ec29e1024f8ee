using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using com.proto;

namespace Kel;

// The private conversations, one for each partner.
public sealed partial class ChatManagerNew
{
    private const int MostPartners = 30;
    private const int MostMessages = 50;
    private const int LongestPrivateJson = 4096;

    /// <summary>
    /// How many messages of each partner the player has not seen. A partner without any has no entry.
    /// </summary>
    public readonly Dictionary<long, int> unReadDic = [];

    private readonly OrderedDictionary<long, List<PrivateChatMsg>> socialChatDic = [];

    /// <summary>A whole number, whether it is written as a number or as a text; 0 for anything else.</summary>
    public static long bInt64(JsonElement value) =>
        long.TryParse(value.ToString(), CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>None for a message that can't be read.</summary>
    public static PrivateChatMsg? GetPCMByString(string str, bool read)
    {
        try
        {
            if (str.Length > LongestPrivateJson) throw new JsonException($"It has {str.Length} characters.");

            using var document = JsonDocument.Parse(str);
            JsonElement message = document.RootElement;
            return new PrivateChatMsg
            {
                senderID = Number("p"),
                senderUserID = Number("su"),
                meSend = Number("p") == Player.MainPlayer.ID,
                recipientID = Number("t"),
                recipientUserID = Number("tu"),
                sendTime = Number("te"),
                sendMsg = OneLine(message.GetProperty("c").ToString()),
                chatMsg = str,
                isRead = read,
            };

            long Number(string key) => bInt64(message.GetProperty(key));
        }
        catch (Exception error) when (IsUnreadableJson(error))
        {
            Log.Error($"A private message can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The message is filed when the server sends it back. False without a connection.</summary>
    public bool SendPrivateChat(RelationObject user, string msg)
    {
        var message = new JsonObject
        {
            ["p"] = GameApp.Account.SelectPlayerID,
            ["n"] = Player.MainPlayer.DisName,
            ["tn"] = user.name,
            ["t"] = user.id == 0 ? 1 : user.id,
            ["c"] = msg,
        };
        return new Chat_ReqPrivateChatMessage { chats = message.ToJsonString() }.Send();
    }

    public void AddNewPrivateChat(string chat)
    {
        if (GetPCMByString(chat, read: false) is not { } message) return;

        long partner = message.PartnerId;
        if (socialChatDic.GetValueOrDefault(partner)?.Exists(known => known.sendTime == message.sendTime) == true) return;

        if (!socialChatDic.ContainsKey(partner) && socialChatDic.Count >= MostPartners)
        {
            unReadDic.Remove(socialChatDic.GetAt(0).Key);
            socialChatDic.RemoveAt(0);
        }

        List<PrivateChatMsg> conversation = ConversationWith(partner);
        if (conversation.Count >= MostMessages) conversation.RemoveAt(0);
        conversation.Add(message);
        NoteUnsavedHistory();
        UnReadListChange(partner, add: false);
        DelegateManager.OnPrivateChatMsg?.Invoke(partner);
    }

    /// <param name="add">True: the player has looked. False: one more message is unread.</param>
    public void UnReadListChange(long id, bool add)
    {
        if (add) unReadDic.Remove(id);
        else unReadDic[id] = unReadDic.GetValueOrDefault(id) + 1;
        DelegateManager.OnPrivateUnReadChange?.Invoke(unReadDic);
    }

    /// <summary>
    /// Nobody can open a conversation with a partner whom the server no longer lists, as one whose character was deleted. So
    /// its words must not count as unread for ever.
    /// </summary>
    public void ForgetUnreadOfOthers(RelationTable contacts)
    {
        foreach (long partner in unReadDic.Keys.Where(id => !contacts.ContainsKey(id)).ToList()) UnReadListChange(partner, add: true);
    }

    /// <summary>The conversation with a player, oldest first, which then counts as read.</summary>
    public IReadOnlyList<PrivateChatMsg>? GetChatLogByPlayerID(long userId)
    {
        UnReadListChange(userId, add: true);
        if (!socialChatDic.TryGetValue(userId, out List<PrivateChatMsg>? conversation)) return null;

        foreach (PrivateChatMsg message in conversation) message.isRead = true;
        return conversation;
    }

    /// <summary>Bad syntax, a value of the wrong kind, a missing key, or half a surrogate pair.</summary>
    internal static bool IsUnreadableJson(Exception error) =>
        error is JsonException or InvalidOperationException or KeyNotFoundException or ArgumentException;

    private List<PrivateChatMsg> ConversationWith(long partner)
    {
        if (!socialChatDic.TryGetValue(partner, out List<PrivateChatMsg>? conversation))
            socialChatDic[partner] = conversation = [];
        return conversation;
    }
}
