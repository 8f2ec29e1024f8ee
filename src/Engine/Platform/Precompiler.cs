using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>Has the runtime compile methods before their first call, which would otherwise wait for it. For a background thread.</summary>
public static class Precompiler
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>None of their code runs.</summary>
    public static void Compile(IEnumerable<Type> types)
    {
        foreach (MethodBase method in types.SelectMany(type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared & ~BindingFlags.Static))))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters && !method.DeclaringType!.IsAssignableTo(typeof(Delegate)))
            {
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
