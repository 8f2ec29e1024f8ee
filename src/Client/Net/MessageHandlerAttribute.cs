using System.Reflection;
using com.proto;

namespace Kel;

/// <summary>Marks a manager's method as a lasting handler of the message class that it takes.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MessageHandlerAttribute : Attribute
{
    private const BindingFlags Methods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly MethodInfo RegisterOne =
        typeof(MessageHandlerAttribute).GetMethod(nameof(Register), BindingFlags.Static | BindingFlags.NonPublic)!;

    /// <summary>Registers every marked method of the owner; doing so twice changes nothing.</summary>
    public static void RegisterAll(object owner)
    {
        foreach (MethodInfo method in HandlersOf(owner)) RegisterOne.MakeGenericMethod(MessageOf(method)).Invoke(null, [owner, method]);
    }

    /// <summary>The message classes that the owner's marked methods take.</summary>
    internal static IEnumerable<Type> MessagesOf(object owner) => HandlersOf(owner).Select(MessageOf);

    private static IEnumerable<MethodInfo> HandlersOf(object owner) =>
        owner.GetType().GetMethods(Methods).Where(method => method.IsDefined(typeof(MessageHandlerAttribute)));

    private static Type MessageOf(MethodInfo handler) => handler.GetParameters().Single().ParameterType;

    private static void Register<T>(object owner, MethodInfo method) where T : class, IMessage, new() =>
        NetManager.On(method.CreateDelegate<Action<T>>(owner));
}
