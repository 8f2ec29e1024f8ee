using System.Reflection;
using com.proto;

namespace Kel;

/// <summary>
/// Marks a method of a <see cref="ClientFeature"/> or of the hub as a lasting handler of the message class that it
/// takes, and one of a <see cref="HearingComponent"/> as a handler for as long as that is enabled.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MessageHandlerAttribute : Attribute
{
    private static readonly MethodInfo RegisterOne =
        typeof(MessageHandlerAttribute).GetMethod(nameof(Register), BindingFlags.Static | BindingFlags.NonPublic)!;

    private static readonly MethodInfo RemoveOne =
        typeof(MessageHandlerAttribute).GetMethod(nameof(Remove), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>Registers every marked method of the owner; doing so twice changes nothing.</summary>
    public static void RegisterAll(object owner) => ForAll(owner, RegisterOne);

    public static void RemoveAll(object owner) => ForAll(owner, RemoveOne);

    /// <summary>The message classes that the owner's marked methods take.</summary>
    internal static IEnumerable<Type> MessagesOf(object owner) =>
        owner.Marked<MessageHandlerAttribute>().Select(marked => MessageOf(marked.Method));

    internal static Type MessageOf(MethodInfo handler) => handler.GetParameters().Single().ParameterType;

    private static void ForAll(object owner, MethodInfo step)
    {
        foreach (var (method, _) in owner.Marked<MessageHandlerAttribute>())
        {
            Type message = MessageOf(method);
            step.MakeGenericMethod(message).Invoke(null, [owner.Bind(method, typeof(Action<>).MakeGenericType(message))]);
        }
    }

    private static void Register<T>(Action<T> handler) where T : class, IMessage, new() => NetManager.On(handler);

    private static void Remove<T>(Action<T> handler) where T : class, IMessage, new() => NetManager.RemoveOn(handler);
}
