using System.Reflection;
using System.Runtime.Loader;

namespace Kel.Engine;

/// <summary>Finds classes and marked methods in the engine and in all that is built on it, so that no central list grows.</summary>
public static class Discovery
{
    /// <summary>Of the engine, and of every loaded assembly that refers to it, with those they bring that do too.</summary>
    public static IReadOnlyList<Type> Types => field ??= [.. FindAssemblies().SelectMany(assembly => assembly.GetTypes())];

    /// <summary>One new object of each class that implements <typeparamref name="T"/>.</summary>
    public static IEnumerable<T> Instances<T>() => Types
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(T)))
        .Select(type => (T)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>The methods of static classes that carry the mark.</summary>
    public static IEnumerable<(TMark Mark, MethodInfo Method)> Methods<TMark>() where TMark : Attribute =>
        from type in Types
        where type is { IsAbstract: true, IsSealed: true }
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        from mark in method.GetCustomAttributes<TMark>()
        select (mark, method);

    private static List<Assembly> FindAssemblies()
    {
        Assembly engine = typeof(Discovery).Assembly;
        List<Assembly> found = [engine, .. AssemblyLoadContext.Default.Assemblies.Where(UsesEngine)];
        for (int i = 1; i < found.Count; i++)
        {
            // Assemblies load on first use, which may be yet to come. Ours all have one version, so few others are loaded for nothing.
            var ours = found[i].GetReferencedAssemblies().Where(name => name.Version == engine.GetName().Version);
            found.AddRange([.. ours.Select(Assembly.Load).Where(UsesEngine).Except(found)]);
        }

        return found;

        bool UsesEngine(Assembly assembly) => assembly.GetReferencedAssemblies().Any(name => name.Name == engine.GetName().Name);
    }
}
