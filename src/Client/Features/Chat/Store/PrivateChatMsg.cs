namespace Kel;

/// <summary>One message between two players.</summary>
public sealed class PrivateChatMsg
{
    public bool meSend;
    public long senderID;
    public long senderUserID;
    public long recipientID;
    public long recipientUserID;
    public long sendTime;
    public string sendMsg = "";

    /// <summary>The JSON text that it was read from, which is what the device stores.</summary>
    public string chatMsg = "";

    public bool isRead;

    public long PartnerId => meSend ? recipientID : senderID;
}
