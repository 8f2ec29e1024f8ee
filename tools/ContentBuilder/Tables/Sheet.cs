using kel.core;
using tavo.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>One table file, cut into cells.</summary>
internal sealed class Sheet
{
    private const string ServerPrefix = "srv_";

    private readonly CSVReader _reader = new();

    /// <exception cref="ContentException">The quoting is malformed, or the two title lines are missing.</exception>
    public Sheet(TableFile file)
    {
        File = file;
        try
        {
            _reader.LoadFromString(file.Text);
        }
        catch (FormatException error)
        {
            throw new ContentException(new ContentProblem(file.Name, _reader.CurrentLine, $"a quoted cell is malformed ({error.Message})"));
        }

        if (_reader.RowCount < TemplateDataSet.DATA_START_INDEX)
            throw new ContentException(
                new ContentProblem(file.Name, 1, "a table file begins with a line of titles and a line of captions"));

        Titles = TemplateDataSet.TitleNames(_reader);
        Rows = [.. Enumerable.Range(0, _reader.RowCount).Skip(TemplateDataSet.DATA_START_INDEX).Where(row => !_reader.IsBlank(row))];
    }

    public TableFile File { get; }

    public string Table => File.Table;

    public bool IsForServer => Table.StartsWith(ServerPrefix, StringComparison.Ordinal);

    public string[] Titles { get; }

    /// <summary>The numbers of the rows that hold data.</summary>
    public int[] Rows { get; }

    public string this[int row, int column] => _reader.ValueAt(row, column);

    /// <summary>Empty when the file has no such column.</summary>
    public string this[int row, string title] => ColumnOf(title) is >= 0 and var column ? this[row, column] : "";

    public int ColumnOf(string title) => Array.IndexOf(Titles, title);

    public string Caption(int column) => this[1, column];

    public int CellCount(int row) => _reader[row].Length;

    public RowPlace PlaceOf(int row) => new(Path.GetFileName(File.Name), _reader.LineOf(row));

    /// <summary>The column of a problem counts cells, from 1.</summary>
    public ContentProblem Problem(int row, int column, string reason) =>
        new(File.Name, _reader.LineOf(row), reason, Math.Max(column, 0) + 1);
}
