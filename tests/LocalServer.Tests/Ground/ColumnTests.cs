using System.Text.RegularExpressions;

namespace Kel.LocalServer.Tests;

/// <summary>The server reads its tables by the columns' names, which no compiler checks.</summary>
public sealed partial class ColumnTests
{
    private static readonly Dictionary<string, Type[]> TypesOf = new()
    {
        ["Int"] = [typeof(int[])],
        ["Long"] = [typeof(long[]), typeof(int[])],
        ["Float"] = [typeof(float[]), typeof(int[])],
        ["Bool"] = [typeof(bool[])],
        ["Text"] = [typeof(string[])],
        ["Numbers"] = [typeof(string[])],
        ["Point"] = [typeof(string[])],
        ["Texts"] = [typeof(string[][])],
        ["Find"] = [typeof(int[])],
    };

    [Fact]
    public void Every_column_that_the_server_names_is_there_with_that_type()
    {
        PackedTableSet tables = PackedTableSet.Open(PackageFolder.Shipped);
        var sources = Directory.EnumerateFiles(Path.Combine(Repository.Root!, "src", "LocalServer"), "*.cs", SearchOption.AllDirectories)
            .Select(static file => (Folder: Path.GetDirectoryName(file)!, Text: File.ReadAllText(file)))
            .ToLookup(static source => source.Folder, static source => source.Text);
        PackedTable[] all = [.. sources.SelectMany(static folder => folder).SelectMany(TablesIn).Distinct()];

        List<string> wrong = [];
        foreach (var folder in sources)
        {
            // Every feature gets the rows of items from the bag.
            PackedTable[] own = [tables["GoodsTemplate"], .. folder.SelectMany(TablesIn).Distinct()];
            foreach (Match read in folder.SelectMany(static text => Read().Matches(text)))
            {
                (string method, string column) = (read.Groups[1].Value, read.Groups[2].Value);
                PackedColumn[] found = ColumnsOf(own, column);
                if (found.Length == 0) found = ColumnsOf(all, column);
                if (!found.Any(there => TypesOf[method].Contains(there.Values.GetType())))
                    wrong.Add($"{Path.GetFileName(folder.Key)}: {method}(\"{column}\")");
            }
        }

        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        IEnumerable<PackedTable> TablesIn(string text) =>
            Quoted().Matches(text).Select(match => tables.Find(match.Groups[1].Value)).OfType<PackedTable>();
    }

    private static PackedColumn[] ColumnsOf(PackedTable[] tables, string column) =>
        [.. tables.SelectMany(static table => table.Columns).Where(there => there.Name == column)];

    [GeneratedRegex("""
        "(\w+)"
        """)]
    private static partial Regex Quoted();

    [GeneratedRegex("""\.(Int|Long|Float|Bool|Text|Numbers|Point|Texts|Find)\("(\w+)"[,)]""")]
    private static partial Regex Read();
}
