using System.Globalization;

namespace Kel.Data;

/// <summary>One row of a packed table. Asking for a column that is missing or of another type throws.</summary>
public readonly struct TableRow(PackedTable table, int index)
{
    public RowPlace Place => table.Places[index];

    public int Int(string column) => Value<int>(column);

    public long Long(string column) => table.Values(column) is int[] narrow ? narrow[index] : Value<long>(column);

    public float Float(string column) => table.Values(column) is int[] whole ? whole[index] : Value<float>(column);

    public bool Bool(string column) => Value<bool>(column);

    public string Text(string column) => Value<string>(column);

    /// <summary>The entries of a list column.</summary>
    public IReadOnlyList<string> Texts(string column) => Value<string[]?>(column) ?? [];

    /// <summary>A text column of the form "x,y,z".</summary>
    public Vector3 Point(string column)
    {
        float[] axes = Array.ConvertAll(
            Text(column).Split(','), field => float.Parse(field, CultureInfo.InvariantCulture));
        return axes.Length == 3 ? new Vector3(axes) : throw new FormatException($"{Place}: {column} is not x,y,z.");
    }

    private T Value<T>(string column) => table.Values(column) is T[] values
        ? values[index]
        : throw new InvalidCastException($"Column '{column}' of {table.Name} does not hold {typeof(T).Name}.");
}
