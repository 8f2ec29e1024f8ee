using kel.core;

namespace Kel.ContentBuilder.Windows;

/// <summary>
/// The table rows that lock a button, put a red point on it or guide a player to it. A row whose button
/// doesn't exist would do nothing, silently.
/// </summary>
internal static class ButtonRows
{
    private static readonly (string Table, string Column)[] Columns =
    [
        (nameof(FunctionLimitTemplate), nameof(FunctionLimitTemplate.BtnName)),
        (nameof(RedPointTemplate), nameof(RedPointTemplate.btnName)),
        (nameof(RedPointGroupTemplate), nameof(RedPointGroupTemplate.path)),
        (nameof(NoviceGuideGroupTemplate), nameof(NoviceGuideGroupTemplate.OperatingTarget)),
    ];

    public static IEnumerable<ContentProblem> FindProblems(PackedTableSet tables, ContentSources sources, Func<string, bool> exists) =>
        from column in Columns
        from row in tables[column.Table].Index()
        let path = row.Item.Text(column.Column)
        let button = column.Table == nameof(RedPointGroupTemplate) ? path.Split('/')[^1] : path
        where !PackedText.IsNone(button) && !exists(button)
        select ProblemIn(tables[column.Table], row.Index, sources, $"{column.Column}: no template has a button '{button}'");

    /// <summary>A mistake in a row that is packed already.</summary>
    public static ContentProblem ProblemIn(PackedTable table, int row, ContentSources sources, string reason)
    {
        RowPlace place = table.Places[row];
        SourceFile file = sources.Files("Tables", "*.csv").First(file => Path.GetFileName(file.Path) == place.File);
        return new ContentProblem(file.Path, place.Line, reason);
    }
}
