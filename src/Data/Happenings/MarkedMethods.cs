using System.Collections.Concurrent;
using System.Reflection;

namespace Kel.Data;

/// <summary>
/// Finds the methods of an object that carry a mark: those of all parts of its class, and of the classes
/// that it builds on.
/// </summary>
public static class MarkedMethods
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static IReadOnlyList<(MethodInfo Method, T Mark)> Marked<T>(this object owner) where T : Attribute =>
        Known<T>.ByClass.GetOrAdd(owner.GetType(), static type => [.. Find<T>(type)]);

    /// <exception cref="InvalidOperationException">The method takes or gives something else than that
    /// delegate.</exception>
    public static Delegate Bind(this object owner, MethodInfo method, Type shape) =>
        Delegate.CreateDelegate(shape, method.IsStatic ? null : owner, method, throwOnBindFailure: false)
        ?? throw new InvalidOperationException($"{owner.GetType().Name}.{method.Name} must have the shape of {shape}.");

    // An override is the method that it overrides: a delegate to that one calls it. The mark may stand on either.
    private static IEnumerable<(MethodInfo Method, T Mark)> Find<T>(Type type) where T : Attribute =>
        from method in ClassesOf(type).SelectMany(MethodsOf)
            .Where(method => method.IsDefined(typeof(T)))
            .DistinctBy(method => method.GetBaseDefinition())
        from mark in method.GetCustomAttributes<T>()
        select (method, mark);

    private static IEnumerable<MethodInfo> MethodsOf(Type type) =>
        type.GetMethods(Declared).OrderBy(method => method.MetadataToken);

    private static IEnumerable<Type> ClassesOf(Type? type)
    {
        var classes = new Stack<Type>();
        for (; type is not null && type != typeof(object); type = type.BaseType) classes.Push(type);
        return classes;
    }

    // PERF: windows ask each time that they open.
    private static class Known<T>
    {
        public static readonly ConcurrentDictionary<Type, (MethodInfo Method, T Mark)[]> ByClass = [];
    }
}
