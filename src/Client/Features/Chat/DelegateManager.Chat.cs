/*
 * Holds the static callbacks that link the chat's code to its listeners; each is null until
 * something subscribes, so whoever raises one must allow for that.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<bool>? OnOpenOrCloseChatUI;
    public static Action<Goods>? AddGoods;
    public static Action<int>? ClickChatEmpression;
    public static Action<Chat_ResChatMessage>? OnChatResponse;
    public static Action<Protos_ChatType>? OnChatTypeChange;
    public static Action<long>? OnPrivateChatMsg;
    public static Action<Dictionary<long, int>>? OnPrivateUnReadChange;
}
