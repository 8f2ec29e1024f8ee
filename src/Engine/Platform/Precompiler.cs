using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Kel.Engine;

/// <summary>Has the runtime compile methods before their first call, which would otherwise wait for it.</summary>
public static class Precompiler
{
    private const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// The runtime notes in the folder which methods this start needs, and compiles those of the last one on another
    /// core. It ignores the notes of another build.
    /// </summary>
    public static void ReplayLastStart(string folder)
    {
        AssemblyLoadContext.Default.SetProfileOptimizationRoot(folder);
        AssemblyLoadContext.Default.StartProfileOptimization("start.profile");
    }

    /// <summary>For a background thread. None of their code runs.</summary>
    public static void Compile(IEnumerable<Type> types)
    {
        foreach (MethodBase method in types.SelectMany(
            type => type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared & ~BindingFlags.Static))))
        {
            if (!method.IsAbstract && !method.ContainsGenericParameters
                && !method.DeclaringType!.IsAssignableTo(typeof(Delegate)))
            {
                RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
