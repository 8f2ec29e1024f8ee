/*
 * Rebuilds tables from a byte array in one forward pass, so each method must consume just what its
 * counterpart in the writer produced. Read starts the pass and turns the errors of damaged input
 * into one exception type. ReadSet fills the pool before the first table, since ReadText only
 * looks up numbers in it. Lists of items go through ReadMany, which checks their count.
 */
using System.Runtime.InteropServices;

namespace Kel.Data;

/// <summary>
/// Reads what <see cref="PackedTableWriter"/> wrote. The bytes may be a download, so no count is trusted.
/// </summary>
internal sealed class PackedTableReader(BinaryReader input)
{
    private string[] _pool = [];

    public static PackedTable[] Read(byte[] bytes)
    {
        using var input = new BinaryReader(new MemoryStream(bytes));
        try
        {
            return new PackedTableReader(input).ReadSet();
        }
        catch (Exception error) when (error is IOException or FormatException or ArgumentException)
        {
            // A short stream arrives here as an IOException, and columns that PackedTable refuses
            // as an ArgumentException. InvalidDataException is neither, so the one for a wrong
            // signature passes through unwrapped.
            throw new InvalidDataException("The packed tables are damaged.", error);
        }
    }

    private PackedTable[] ReadSet()
    {
        if (input.ReadInt32() != PackedTableWriter.Signature)
            throw new InvalidDataException("These are not packed tables.");

        _pool = ReadMany(input.ReadInt32(), input.ReadString);
        return ReadMany(input.ReadInt32(), ReadTable);
    }

    private PackedTable ReadTable()
    {
        string name = ReadText();
        // Places come before columns because their count is also the length of each column, which
        // stores none itself. The arguments are read from left to right, so their order is the
        // stored order.
        RowPlace[] places = ReadMany(input.ReadInt32(), () => new RowPlace(ReadText(), input.ReadInt32()));
        PackedColumn[] columns = ReadMany(
            input.ReadInt32(), () => new PackedColumn(ReadText(), ReadValues(places.Length)));
        return new PackedTable(name, columns, places);
    }

    private Array ReadValues(int count) => (PackedKind)input.ReadByte() switch
    {
        PackedKind.Int => ReadPlain<int>(count),
        PackedKind.Long => ReadPlain<long>(count),
        PackedKind.Float => ReadPlain<float>(count),
        PackedKind.Bool => ReadPlain<bool>(count),
        PackedKind.Text => ReadMany(count, ReadText),
        PackedKind.TextList => ReadMany(count, ReadList),
        _ => throw new FormatException("Unknown kind of column."),
    };

    private T[] ReadPlain<T>(int count) where T : unmanaged
    {
        var values = new T[count];
        input.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }

    private T[] ReadMany<T>(int count, Func<T> readOne)
    {
        // An item takes at least one byte, so a count above the bytes left is wrong: 1000 items
        // with 40 bytes left fail before the array is allocated.
        if (count < 0 || count > input.BaseStream.Length - input.BaseStream.Position) throw new EndOfStreamException();

        var items = new T[count];
        for (int i = 0; i < count; i++)
            items[i] = readOne();
        return items;
    }

    private string[]? ReadList()
    {
        // -1 gives null and 0 an empty array; any other negative count fails in ReadMany.
        int count = input.ReadInt32();
        return count == PackedTableWriter.NoList ? null : ReadMany(count, ReadText);
    }

    private string ReadText()
    {
        // Read as unsigned, a negative number becomes a huge one, so a single comparison covers
        // both ends.
        uint index = input.ReadUInt32();
        return index < _pool.Length ? _pool[index] : throw new FormatException("A text lies outside the pool.");
    }
}
