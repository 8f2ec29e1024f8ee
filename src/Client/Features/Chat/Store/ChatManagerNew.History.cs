namespace Kel;

// The private history on the device: one text for each of the last three accounts, which all of an
// account's characters share.
public sealed partial class ChatManagerNew
{
    private const string UserListKey = "ChatUserList";
    private const int MostAccounts = 3;
    private const string MessageSeparator = "^";
    private const string EscapedSeparator = @"\u005e";

    // The account that saved longest ago comes first.
    private readonly List<long> chatUserList = [];

    // What the account's other characters have said, and what only a newer version can read.
    private readonly List<string> _keptAsTheyAre = [];

    // Whose history has been loaded. The player's object is gone by the time of the last save.
    private long _account;
    private bool _isUnsaved;

    public void LoadChatUserList()
    {
        chatUserList.Clear();
        foreach (string entry in Settings.Get(UserListKey).Split(','))
        {
            if (long.TryParse(entry, out long account) && !chatUserList.Contains(account)) chatUserList.Add(account);
        }
    }

    /// <summary>
    /// Loads the stored conversations, unless that has been done: the player's data comes again after a reconnect.
    /// </summary>
    public void LoadChatManagerXml()
    {
        if (_account != 0) return;

        _account = Player.MainPlayer.userID;

        // Another game that stored its talk in the same moment has left this account out of the list.
        Settings.CatchUp(HistoryKey(_account));
        foreach (string entry in Settings.Get(HistoryKey(_account)).Split(MessageSeparator, StringSplitOptions.RemoveEmptyEntries))
        {
            if (GetPCMByString(entry, read: true) is { } message && IsOwn(message)) ConversationWith(message.PartnerId).Add(message);
            else _keptAsTheyAre.Add(entry);
        }
    }

    /// <summary>Stores the conversations, if a message has come since the last time.</summary>
    public void OnUISocialHide()
    {
        if (!_isUnsaved || _account == 0) return;

        _isUnsaved = false;

        // Another game on the same data may have played other accounts.
        Settings.CatchUp(UserListKey);
        LoadChatUserList();
        chatUserList.Remove(_account);
        for (; chatUserList.Count >= MostAccounts; chatUserList.RemoveAt(0))
            Settings.Delete(HistoryKey(chatUserList[0]));
        chatUserList.Add(_account);
        Settings.Set(UserListKey, string.Join(',', chatUserList));

        IEnumerable<string> own = socialChatDic.Values.SelectMany(static conversation => conversation.TakeLast(MostMessages))
            .Select(static message => message.chatMsg.Replace(MessageSeparator, EscapedSeparator));
        Settings.Set(HistoryKey(_account), string.Join(MessageSeparator, _keptAsTheyAre.Concat(own)));
    }

    public void ClearPrivateChat()
    {
        OnUISocialHide();
        socialChatDic.Clear();
        unReadDic.Clear();
        _keptAsTheyAre.Clear();
        _account = 0;
    }

    private static string HistoryKey(long account) => $"Chat_{account}";

    private static bool IsOwn(PrivateChatMsg message) => message.meSend || message.recipientID == Player.MainPlayer.ID;

    private void NoteUnsavedHistory()
    {
        _isUnsaved = true;
        GameApp.Instance.Object.GetOrAdd<ChatHistorySaver>().SaveSoon();
    }
}
