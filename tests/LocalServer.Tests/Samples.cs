using System.Collections;
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Records of the protocol with something in every field.</summary>
internal static class Samples
{
    public static IEnumerable<Type> Classes<T>() =>
        typeof(T).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(T)));

    /// <summary>The requests that the server handles. The others are dropped unread.</summary>
    public static IEnumerable<Type> RequestsOf(GameServer server) =>
        Classes<IMessage>().Where(type => type.Name.Contains("Req") && server.Handles(((IMessage)Activator.CreateInstance(type)!).Id));

    /// <param name="next">Gives the number that each value is made from.</param>
    public static object Filled(Type type, Func<int> next, int depth = 0)
    {
        if (type == typeof(string)) return $"灯{next()}";
        if (type == typeof(byte[])) return BitConverter.GetBytes(next());
        if (type.IsEnum) return Enum.GetValues(type).Cast<object>().Last();
        if (type == typeof(uint) || type == typeof(ulong)) return Convert.ChangeType((uint)next(), type);
        if (type.IsPrimitive) return Convert.ChangeType(next(), type);

        object record = Activator.CreateInstance(type)!;
        foreach (var property in depth < 2 ? type.GetProperties().Where(property => property.Name != "msgID") : [])
        {
            if (property.CanWrite) property.SetValue(record, Filled(property.PropertyType, next, depth + 1));
            else ((IList)property.GetValue(record)!).Add(Filled(property.PropertyType.GenericTypeArguments[0], next, depth + 1));
        }

        return record;
    }
}
