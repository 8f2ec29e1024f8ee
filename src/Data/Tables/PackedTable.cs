using System.Collections;
using System.Collections.Concurrent;

namespace Kel.Data;

/// <summary>The rows of one table in their final form, stored column by column and read by column name.</summary>
public sealed class PackedTable : IReadOnlyList<TableRow>
{
    private readonly Dictionary<string, Array> _valuesByColumn;
    private readonly ConcurrentDictionary<string, Dictionary<int, int>> _indexes = new();

    public PackedTable(string name, IReadOnlyList<PackedColumn> columns, RowPlace[] places)
    {
        if (columns.FirstOrDefault(column => column.Values.Length != places.Length) is { } uneven)
            throw new ArgumentException($"Column {uneven.Name} of {name} does not have {places.Length} values.");

        Name = name;
        Columns = columns;
        Places = places;
        _valuesByColumn = columns.ToDictionary(column => column.Name, column => column.Values);
    }

    public string Name { get; }

    public IReadOnlyList<PackedColumn> Columns { get; }

    /// <summary>The file and line of each row.</summary>
    public RowPlace[] Places { get; }

    public int Count => Places.Length;

    public TableRow this[int index] => new(this, index);

    /// <summary>The values of a column; throws when the table has no such column.</summary>
    public Array Values(string column) =>
        _valuesByColumn.GetValueOrDefault(column)
            ?? throw new KeyNotFoundException($"{Name} has no column '{column}'.");

    /// <summary>The first row with this value in an integer column. The first call for a column indexes it.</summary>
    public TableRow? Find(string column, int value)
    {
        Dictionary<int, int> index = _indexes.GetOrAdd(column, static (name, table) => table.BuildIndex(name), this);
        return index.TryGetValue(value, out int row) ? this[row] : null;
    }

    public IEnumerator<TableRow> GetEnumerator()
    {
        for (int row = 0; row < Count; row++)
            yield return this[row];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private Dictionary<int, int> BuildIndex(string column)
    {
        var index = new Dictionary<int, int>(Count);
        for (int row = 0; row < Count; row++)
            index.TryAdd(this[row].Int(column), row);
        return index;
    }
}
