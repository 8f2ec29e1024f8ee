/*
 * Receives chat from the server and paces the channel lines. AddNewChatMsg queues a line and
 * starts a timer if none runs; each tick of ShowChatContent hands one line to ChatManagerNew, and
 * the tick that finds the queue empty stops the timer. Private messages skip the queue and are
 * filed at once.
 */
using com.proto;

namespace Kel;

// Channel lines reach the chat at a pace that can be read; a flood loses its oldest.
public sealed partial class GameObjectManager
{
    private const int MostWaitingChatLines = 30;
    /// <summary>
    /// That is 20 lines a second, so a full queue of 30 drains in about 1.5 seconds.
    /// </summary>
    private const float SecondsPerChatLine = 0.05f;

    private readonly Queue<Chat_ResChatMessage> ChatMessageQueue = [];

    [MessageHandler]
    public void OnResChat(Chat_ResChatMessage message) => AddNewChatMsg(message);

    [MessageHandler]
    public void OnChatResPrivateChatMessage(Chat_ResPrivateChatMessage message)
    {
        foreach (string chat in message.chats) ChatManagerNew.Instance.AddNewPrivateChat(chat);
    }

    public void AddNewChatMsg(Chat_ResChatMessage res)
    {
        if (ChatMessageQueue.Count >= MostWaitingChatLines) ChatMessageQueue.Dequeue();
        ChatMessageQueue.Enqueue(res);
        if (!HasTimer(nameof(ShowChatContent)))
            StartTimer(nameof(ShowChatContent), ShowChatContent, 0, SecondsPerChatLine);
    }

    private void ShowChatContent()
    {
        if (ChatMessageQueue.TryDequeue(out Chat_ResChatMessage? line)) ChatManagerNew.Instance.SetNewChat(line);
        else CancelTimer(nameof(ShowChatContent));
    }

    /// <summary>
    /// The timer may go on running; its next tick finds nothing and cancels it.
    /// </summary>
    [Clears]
    private void ForgetWaitingChat() => ChatMessageQueue.Clear();

    [On]
    private static void LoadHistory(RoleReceived _) => ChatManagerNew.Instance.LoadChatManagerXml();
}
