using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class ProtobufExtension
{
    /// <summary>Adds a handler for the reply, then sends.</summary>
    public static bool NotifyMsg<T>(this IMessage? msg, int msgID, Action<T?> action) where T : class =>
        msg is not null && NetManager.NotifyMsg(ToProtobufBytes(msg), msgID, action);
}
