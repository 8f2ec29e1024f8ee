/*
 * Turns tables into one byte array, using two streams because the pool must stand before the
 * tables but is complete only after the last of them. Write first sends each table through
 * WriteTable into the body, while WriteText collects the texts and leaves their numbers there.
 * Then it writes signature and pool to a second stream and appends the body. PackedTableReader
 * reads in this same order, so a change to either needs the same change in the other.
 */
using System.Runtime.InteropServices;

namespace Kel.Data;

/// <summary>
/// The numeric values, from Int = 0 to TextList = 5, are stored in front of each column, so
/// reordering the members would change the meaning of bytes already written.
/// </summary>
internal enum PackedKind : byte { Int, Long, Float, Bool, Text, TextList }

/// <summary>
/// Writes the stored form: a signature, every distinct text once, then the tables. Texts are numbers into that pool,
/// so the many equal cells share one string after loading; number columns are copied as they lie in memory.
/// </summary>
internal sealed class PackedTableWriter
{
    public const int Signature = 0x314C4254; // "TBL1"
    public const int NoList = -1;

    /// <summary>
    /// Maps each text to its number. Keys come out in the order they were added, so a text's
    /// position in the written pool equals its number.
    /// </summary>
    private readonly OrderedDictionary<string, int> _pool = [];
    private readonly BinaryWriter _body;

    private PackedTableWriter(BinaryWriter body) => _body = body;

    public static byte[] Write(IReadOnlyList<PackedTable> tables)
    {
        using var body = new MemoryStream();
        var writer = new PackedTableWriter(new BinaryWriter(body));
        writer._body.Write(tables.Count);
        foreach (PackedTable table in tables)
            writer.WriteTable(table);

        using var whole = new MemoryStream();
        using var head = new BinaryWriter(whole);
        head.Write(Signature);
        head.Write(writer._pool.Count);
        foreach (string text in writer._pool.Keys)
            head.Write(text);
        // This goes around the head writer straight into its stream, which works because
        // BinaryWriter has already passed on what it was given.
        body.WriteTo(whole);
        return whole.ToArray();
    }

    private void WriteTable(PackedTable table)
    {
        WriteText(table.Name);
        // Written once for the whole table: the constructor of PackedTable has made sure that each
        // column has as many values as there are places.
        _body.Write(table.Count);
        foreach (RowPlace place in table.Places)
        {
            WriteText(place.File);
            _body.Write(place.Line);
        }

        _body.Write(table.Columns.Count);
        foreach (PackedColumn column in table.Columns)
        {
            WriteText(column.Name);
            WriteValues(column.Values);
        }
    }

    private void WriteValues(Array values)
    {
        switch (values)
        {
            case int[] ints:
                WritePlain(PackedKind.Int, ints);
                break;
            case long[] longs:
                WritePlain(PackedKind.Long, longs);
                break;
            case float[] floats:
                WritePlain(PackedKind.Float, floats);
                break;
            case bool[] bools:
                WritePlain(PackedKind.Bool, bools);
                break;
            case string[] texts:
                _body.Write((byte)PackedKind.Text);
                Array.ForEach(texts, WriteText);
                break;
            case string[]?[] lists:
                _body.Write((byte)PackedKind.TextList);
                Array.ForEach(lists, WriteList);
                break;
            default:
                throw new ArgumentException($"A column cannot hold {values.GetType().Name}.");
        }
    }

    private void WritePlain<T>(PackedKind kind, T[] values) where T : unmanaged
    {
        _body.Write((byte)kind);
        _body.Write(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    private void WriteList(string[]? list)
    {
        // Null is written as -1 and an empty list as 0, so the two stay distinct; neither is
        // followed by texts.
        _body.Write(list?.Length ?? NoList);
        Array.ForEach(list ?? [], WriteText);
    }

    private void WriteText(string text)
    {
        // The count is taken before the text is added and a known text keeps its number: "a", "b",
        // "a" are written as 0, 1, 0.
        _pool.TryAdd(text, _pool.Count);
        _body.Write(_pool[text]);
    }
}
