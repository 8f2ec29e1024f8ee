/*
 * Guards the save format by comparing what the serializer would write now with the lines of the
 * saved-names.txt files under the tests folder. SavedNames walks the JSON contracts from Character
 * and from the types that WorldRecords finds in the server's source text. The test takes the
 * differences both ways, and uses KeyOf to catch a spent name or number in new use.
 */
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Kel.LocalServer.Tests;

/// <summary>
/// The lists name what saves hold: the world's records, each member with its type, and each enum's member with its number.
/// What is given up stays there as spent, since old saves keep its value for ever.
/// </summary>
public sealed partial class SavedNamesTests
{
    private const string List = "saved-names.txt";

    private static readonly string Tests = Path.Combine(Repository.Root!, "tests", "LocalServer.Tests");

    [Fact]
    public void Whatever_a_save_holds_keeps_its_name_and_type()
    {
        string[] listed = [.. Directory.EnumerateFiles(Tests, List, SearchOption.AllDirectories).SelectMany(File.ReadLines)];
        SortedSet<string> saved = SavedNames();

        string[] spent = Array.FindAll(listed, line => line.StartsWith("spent ", StringComparison.Ordinal));
        string[] gone = [.. listed.Except(saved).Except(spent)];
        string[] added = [.. saved.Except(listed)];
        string[] reused = [.. saved.IntersectBy(spent.Select(KeyOf), KeyOf)];

        Assert.True(gone.Length == 0, $"""
            Every save has these, and would lose them:
            {string.Join('\n', gone)}

            Mark a member that has a new name with [JsonPropertyName("its old one")]. What has a new type needs a new name as well.
            A class of State or Shelf keeps its name, and an enum's member its number. Write "spent " before the lines in {List} of what
            is given up for good, and delete those of what has only moved into a class with another name.
            """);
        // Checked before added, because a spent name that comes back is in both, and the advice to
        // add its line would hide that old saves hold other values under it.
        Assert.True(reused.Length == 0, $"""
            Old saves still hold values for these from something that was given up. Choose another name, or another number in an enum:
            {string.Join('\n', reused)}
            """);
        Assert.True(added.Length == 0, $"""
            Add these lines to {Path.Combine(Tests, "Ground", List)}, or to a file of that name beside your feature's tests:
            {string.Join('\n', added)}
            """);
    }

    private static SortedSet<string> SavedNames()
    {
        var names = new SortedSet<string>(StringComparer.Ordinal);
        var seen = new HashSet<Type>();
        Add(typeof(Character));
        foreach (Type record in WorldRecords())
        {
            names.Add(record.Name);
            Add(record);
        }

        return names;

        void Add(Type type)
        {
            // A type is walked once, which also ends the walk where types refer to each other in a
            // circle.
            if (!seen.Add(type)) return;

            if (Nullable.GetUnderlyingType(type) is { } value) Add(value);
            if (type.IsEnum) names.UnionWith(Enum.GetNames(type).Select(name => $"{type.Name}.{name} {Enum.Parse(type, name):d}"));

            JsonTypeInfo form = Records.Format.GetTypeInfo(type);
            if (form.ElementType is { } element) Add(element);
            foreach (JsonPropertyInfo member in form.Properties)
            {
                // What has no getter isn't written, and extension data only carries members that
                // this version doesn't know. The name taken below is the JSON one, so
                // [JsonPropertyName] keeps a renamed member's line.
                if (member.Get is null || member.IsExtensionData) continue;

                names.Add($"{NameOf(type)}.{member.Name} {NameOf(member.PropertyType)}");
                Add(member.PropertyType);
            }
        }
    }

    /// <summary>By what a save finds it: a member's name, or the number in its enum.</summary>
    private static string KeyOf(string line) => BesidesKey().Replace(line, "");

    private static IEnumerable<Type> WorldRecords()
    {
        // A lookup gives nothing for a name it lacks, so a match on a type parameter drops out,
        // while types that share a name are all taken.
        ILookup<string, Type> types = typeof(GameServer).Assembly.GetTypes().ToLookup(type => type.Name);
        return Directory.EnumerateFiles(Path.Combine(Repository.Root!, "src", "LocalServer"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => RecordUse().Matches(File.ReadAllText(file)))
            .SelectMany(use => types[use.Groups[1].Value])
            .Distinct();
    }

    /// <summary>
    /// Writes generic arguments out, nested ones too, as in Dictionary&lt;Int32,
    /// List&lt;Amount&gt;&gt;, so a change of element type changes the line.
    /// </summary>
    private static string NameOf(Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
        : type.Name;

    [GeneratedRegex(@"(?:State|Shelf)<(\w+)>\(\)")]
    private static partial Regex RecordUse();

    /// <summary>
    /// Cuts the prefix, a member's type, or an enum member's name before its number: "spent
    /// Item.Old String" becomes "Item.Old", and "spent Mood.Glad 3" becomes "Mood 3".
    /// </summary>
    [GeneratedRegex(@"^spent | [A-Z].*|\.\w+(?= -?\d)")]
    private static partial Regex BesidesKey();
}
