/*
 * Gathers a table's rows from its files, pairing each row number with its sheet, since row numbers
 * start over in each file.
 */
using kel.core;

namespace Kel.ContentBuilder.Tables;

internal static class SheetRows
{
    /// <summary>The rows of all files of a table.</summary>
    public static (Sheet Sheet, int Row)[] RowsOf(this ILookup<string, Sheet> tables, string table) =>
        [.. tables[table].SelectMany(sheet => sheet.Rows.Select(row => (sheet, row)))];

    public static int Int(this Sheet sheet, int row, string title) => PackedText.IntOrZero(sheet[row, title]);
}
