namespace Kel.ContentBuilder.Notices;

/// <summary>
/// What the licences of others' work ask for wherever the game goes. Libraries bring their notices, or name a licence whose text lies
/// in this folder; works.txt has what none of them tells: of fonts, icons and native libraries.
/// </summary>
internal sealed class NoticeBook
{
    private const string Folder = "tools/ContentBuilder/Notices";
    private const string ByHand = "works";

    private readonly Dictionary<string, string> _texts = Directory.GetFiles(Path.Combine(Repository.Root!, Folder), "*.txt")
        .ToDictionary(static file => Path.GetFileNameWithoutExtension(file), File.ReadAllText);

    private readonly string _works;
    private readonly Library[] _libraries;

    /// <param name="assetsFile">Where restoring has listed what the game uses. What its pictures are made with comes along in them.</param>
    public NoticeBook(string assetsFile)
    {
        _texts.Remove(ByHand, out _works!);
        _libraries =
        [
            .. Library.AllOf(assetsFile).Concat(Library.AllOf(AssetsOf("ContentBuilder"))).DistinctBy(static library => library.Name)
                .OrderBy(static library => library.Name, StringComparer.OrdinalIgnoreCase),
        ];
    }

    public static string AssetsOf(string project) =>
        Path.Combine(Repository.Root!, "artifacts", "obj", project, "project.assets.json");

    /// <summary>What has to be written by hand.</summary>
    public IReadOnlyList<string> Missing =>
    [
        .. _libraries.Where(library => library.Licences is [] && !_texts.ContainsKey(library.Licence))
            .Select(static library => $"{library.Name} brings no licence: write {Folder}/{library.Licence}.txt"),
        .. _libraries.Where(library => library is { IsNative: true, Notices: [] } && !_works.Contains(library.Name, StringComparison.Ordinal))
            .Select(static library => $"{library.Name} brings a native library: tell in {Folder}/{ByHand}.txt whose it is"),
    ];

    public override string ToString() => string.Concat(
    [
        _works,
        .. _libraries.Select(static library => $"  {library.Name} {library.Version} ({library.Licence}), by {library.Holder}\n"),
        .. _libraries
            .SelectMany(static library => library.Licences.Concat(library.Notices), static (library, text) => (library.Name, Text: text))
            .GroupBy(static notice => notice.Text, static notice => notice.Name)
            .Select(static notice => Chapter(string.Join(", ", notice), notice.Key)),
        .. _texts.OrderBy(static text => text.Key, StringComparer.Ordinal).Select(static text => Chapter(text.Key, text.Value)),
    ]);

    private static string Chapter(string title, string text) =>
        $"\n\n{new string('=', 80)}\n{title}\n\n{text.ReplaceLineEndings("\n").Trim('\n')}\n";
}
