using System.Text;

namespace tavo.core;

/// <summary>
/// Cuts the text of one table file into rows of cells. Malformed quoting throws a <see cref="FormatException"/>.
/// </summary>
internal sealed class CSVReader
{
    private const char Quote = '"';
    private const string TwoQuotes = "\"\"";
    private static readonly string[] CommentMarkers = ["##", "!!", "//", "=="];

    private readonly List<Row> rowAL = [];

    /// <summary>The last logical line that was cut.</summary>
    public string resourceData = "";

    public int RowCount => rowAL.Count;

    public int ColCount { get; private set; }

    /// <summary>The line of the file on which the row being read began; after an error, the row at fault.</summary>
    public int CurrentLine { get; private set; }

    public string this[int row, int col]
    {
        get
        {
            string[] cells = this[row];
            if (col < 0) throw new InvalidOperationException("列数不能小于0");
            if (col >= ColCount) throw new InvalidOperationException("没有当前列的数据");
            return col < cells.Length ? cells[col] : "";
        }
    }

    public string[] this[int row] => RowAt(row).Cells;

    /// <summary>The line of the file on which a row begins, counted from 1.</summary>
    public int LineOf(int row) => RowAt(row).Line;

    /// <summary>
    /// The cell as a value. A cell written as two quotes reads as those two characters, but it is how the export and
    /// spreadsheet programs write an empty text.
    /// </summary>
    public string ValueAt(int row, int col) => RowAt(row).QuotedEmpty.Contains(col) ? "" : this[row, col];

    /// <summary>Whether a row has no content at all: a blank line, or only commas.</summary>
    public bool IsBlank(int row) => this[row].All(string.IsNullOrWhiteSpace);

    public void LoadFromString(string text) => LoadFromStream(new MemoryStream(Encoding.UTF8.GetBytes(text)));

    public void LoadFromStream(Stream stream)
    {
        using var input = new StreamReader(stream, Encoding.UTF8, detectEncodingFromByteOrderMarks: true);
        string pending = "";
        for (int number = 1; input.ReadLine() is { } line; number++)
        {
            if (CommentMarkers.Any(marker => line.StartsWith(marker, StringComparison.Ordinal))) continue;

            if (pending == "") CurrentLine = number;
            pending = pending == "" ? line : $"{pending}\r\n{line}";
            if (IsOdd(pending.AsSpan().Count(Quote))) continue;

            AddRow(pending);
            pending = "";
        }

        if (pending != "") throw new FormatException("CSV Format Error");
    }

    private Row RowAt(int row)
    {
        if (row < 0) throw new InvalidOperationException("Less than 0");
        if (row >= RowCount) throw new InvalidOperationException("Much than max row");
        return rowAL[row];
    }

    private void AddRow(string line)
    {
        resourceData = line;
        string[] written = [.. SplitCells(line)];
        int[] quotedEmpty = [.. Enumerable.Range(0, written.Length).Where(col => written[col] == TwoQuotes)];
        rowAL.Add(new Row(Array.ConvertAll(written, Unquote), quotedEmpty, CurrentLine));
        ColCount = Math.Max(ColCount, written.Length);
    }

    private static IEnumerable<string> SplitCells(string line)
    {
        string? open = null;
        foreach (string part in line.Split(','))
        {
            bool complete = open == null ? !StartsQuoted(part) || IsWholeQuotedCell(part) : EndsQuoted(part);
            open = open == null ? part : $"{open},{part}";
            if (!complete) continue;

            yield return open;
            open = null;
        }

        if (open != null) throw new FormatException("Error CSV Format");
    }

    private static string Unquote(string cell)
    {
        if (StartsQuoted(cell))
        {
            if (!EndsQuoted(cell)) throw new FormatException($"Error Format \" {cell}");
        }
        else if (cell.Length < 3 || cell[0] != Quote)
        {
            return cell;
        }

        return cell[1..^1].Replace(TwoQuotes, "\"");
    }

    private static bool IsWholeQuotedCell(string part) =>
        EndsQuoted(part) && part.Length >= 3 && !IsOdd(part.AsSpan().Count(Quote));

    private static bool StartsQuoted(string text) => IsOdd(text.Length - text.AsSpan().TrimStart(Quote).Length);

    private static bool EndsQuoted(string text) => IsOdd(text.Length - text.AsSpan().TrimEnd(Quote).Length);

    private static bool IsOdd(int count) => count % 2 == 1;

    private sealed record Row(string[] Cells, int[] QuotedEmpty, int Line);
}
