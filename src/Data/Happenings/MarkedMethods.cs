using System.Reflection;

namespace Kel.Data;

/// <summary>Finds the methods of an object that carry a mark, those of all parts of its class.</summary>
public static class MarkedMethods
{
    private const BindingFlags Methods = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    public static IEnumerable<(MethodInfo Method, T Mark)> Marked<T>(this object owner) where T : Attribute =>
        from method in owner.GetType().GetMethods(Methods)
        where method.IsDefined(typeof(T))
        orderby method.MetadataToken
        from mark in method.GetCustomAttributes<T>()
        select (method, mark);

    /// <exception cref="InvalidOperationException">The method takes or gives something else than that delegate.</exception>
    public static Delegate Bind(this object owner, MethodInfo method, Type shape) =>
        Delegate.CreateDelegate(shape, method.IsStatic ? null : owner, method, throwOnBindFailure: false)
        ?? throw new InvalidOperationException($"{owner.GetType().Name}.{method.Name} must have the shape of {shape}.");
}
