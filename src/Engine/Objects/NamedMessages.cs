/*
 * Delivers a message by reflection: the first method of that name whose parameter accepts the
 * value is called, and the rest are passed over. The search climbs from the component's runtime
 * class to its bases, and its result is kept per class and name.
 */
using System.Reflection;

namespace Kel.Engine;

/// <summary>Delivers <see cref="SceneObject.Send"/>.</summary>
internal static class NamedMessages
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// An empty array records that a class has no such method, so misses aren't searched again
    /// either.
    /// </summary>
    private static readonly Dictionary<(Type, string), (MethodInfo Method, Type? Parameter)[]> Receivers = [];

    public static bool Deliver(Component target, string name, object? value)
    {
        if (target.IsDestroyed) return false;

        (Type, string) key = (target.GetType(), name);
        if (!Receivers.TryGetValue(key, out var methods)) Receivers[key] = methods = Search(target.GetType(), name);

        foreach ((MethodInfo method, Type? parameter) in methods)
        {
            // Null fits only reference types. The value 5 skips a method taking a string and can
            // still reach one without parameters.
            if (parameter is not null && !(value is null ? !parameter.IsValueType : parameter.IsInstanceOfType(value)))
                continue;

            try
            {
                // Unwrapped, so that the report gets the method's own exception; a throwing method
                // still counts as a receiver.
                method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, parameter is null ? null : [value], null);
            }
            catch (Exception error)
            {
                target.Report(error);
            }

            return true;
        }

        return false;
    }

    /// <summary>
    /// Base classes are visited one by one because reflection on a derived class leaves out their
    /// private methods.
    /// </summary>
    private static (MethodInfo, Type?)[] Search(Type? type, string name) => type is null ? [] :
    [
        .. type.GetMethods(Declared)
            .Where(method => method.Name == name && method.GetParameters().Length <= 1)
            .OrderByDescending(method => method.GetParameters().Length)
            .Select(method => (method, method.GetParameters().FirstOrDefault()?.ParameterType)),
        .. Search(type.BaseType, name),
    ];
}
