namespace kel.core;

/// <summary>
/// The text of one authoring file, named "RowClass.csv" or "RowClass.topic.csv", in the folder of any feature.
/// </summary>
public sealed record TableFile(string Name, string Text)
{
    /// <summary>Below the content folder.</summary>
    public const string Folder = "Tables";

    public const string SearchPattern = "*.csv";

    public string Table => TableOf(Name);

    public static string TableOf(string fileName) => Path.GetFileName(fileName).Split('.')[0];

    /// <summary>By table, then by the number that may stand for a topic; a file without one comes first.</summary>
    public static IEnumerable<TableFile> InJoiningOrder(IEnumerable<TableFile> files) => files
        .OrderBy(file => file.Table, StringComparer.Ordinal)
        .ThenBy(file => NumberOf(file.Name))
        .ThenBy(file => Path.GetFileName(file.Name), StringComparer.Ordinal)
        .ThenBy(file => file.Name, StringComparer.Ordinal);

    /// <summary>The files of one table in and below a folder, in joining order.</summary>
    public static IEnumerable<TableFile> ReadFolder(string folder, string table) => InJoiningOrder(Directory
        .EnumerateFiles(folder, SearchPattern, SearchOption.AllDirectories)
        .Where(path => TableOf(path) == table)
        .Select(path => new TableFile(Path.GetFileName(path), File.ReadAllText(path))));

    private static int NumberOf(string path) =>
        int.TryParse(Path.GetFileName(path).Split('.')[1], out int number) ? number : 0;
}
