/*
 * Compares a list of names that scripts call with the public types and members of two assemblies,
 * found by reflection. A renamed or removed member therefore fails here and not when a script
 * runs.
 */
using System.Reflection;

namespace Kel.Tests;

/// <summary>given-names.txt lists what scripts call; a name with two overloads stands there twice.</summary>
public sealed class GivenNamesTests
{
    private static readonly ILookup<string, Type> Types = new[] { typeof(GoodsManager).Assembly, typeof(GoodsTemplate).Assembly }
        .SelectMany(assembly => assembly.GetExportedTypes())
        .ToLookup(NameOf);

    [Fact]
    public void Scripts_find_all_that_they_call()
    {
        string list = Path.Combine(Repository.Root!, "tests", "Client.Tests", "Startup", "given-names.txt");

        // A name listed twice needs at least two members, so losing one of two overloads is
        // noticed.
        string[] gone = [.. File.ReadLines(list).CountBy(name => name)
            .Where(name => Count(name.Key) < name.Value)
            .Select(name => $"{name.Key} is gone: scripts call it")];

        Assert.True(gone.Length == 0, string.Join('\n', gone));
    }

    private static int Count(string name)
    {
        if (Types.Contains(name)) return 1;

        // The last dot parts member from type, so nested types keep their own dots. An unknown
        // type yields an empty group and a count of 0.
        int dot = name.LastIndexOf('.');
        if (dot < 0) return 0;

        // FlattenHierarchy adds inherited public static members, which reflection otherwise leaves
        // out.
        const BindingFlags Callable =
            BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;
        return Types[name[..dot]].Sum(type => type.GetMember(name[(dot + 1)..], Callable).Length);
    }

    /// <summary>As scripts write it: "Helper", "UIShop.Row", "Singleton" without its type parameter.</summary>
    private static string NameOf(Type type)
    {
        string name = type.Name.Split('`')[0];
        return type.DeclaringType is { } outer ? $"{NameOf(outer)}.{name}" : name;
    }
}
