/*
 * Keeps a flag for each cell and the heights of the ground, and turns both into a byte array and
 * back. The flags lie row by row in one array, which SetWalkable and IsWalkable index alike.
 * ToBytes and FromBytes are a pair: they handle the same fields in the same order, with the sizes
 * first, because the arrays must be allocated before they can be filled.
 */
using System.Runtime.InteropServices;

namespace Kel.Data;

/// <summary>
/// Where the centre of a body may be, cell by cell, and how high the ground is: what a
/// <see cref="NavMesh"/> is baked from.
/// </summary>
public sealed class WalkGrid(int columns, int rows, float cellSize)
{
    private const uint Mark = 0x3156414E; // "NAV1"
    private const int MostCells = 4096;

    private readonly bool[] _walkable = new bool[columns * rows];

    public HeightField Heights { get; } = new(columns, rows, cellSize);

    public int Columns => columns;

    public int Rows => rows;

    public float CellSize => cellSize;

    /// <summary>
    /// With 10 columns, column 3 of row 2 is at index 2 * 10 + 3 = 23.
    /// </summary>
    public void SetWalkable(int column, int row, bool walkable) => _walkable[row * columns + column] = walkable;

    public void SetHeight(int cornerColumn, int cornerRow, float height) => Heights[cornerColumn, cornerRow] = height;

    /// <summary>
    /// As an unsigned number, -1 is larger than any column count, so one comparison rejects both
    /// ends and a cell outside the grid is simply not walkable.
    /// </summary>
    public bool IsWalkable(int column, int row) =>
        (uint)column < columns && (uint)row < rows && _walkable[row * columns + column];

    internal byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Mark);
        writer.Write(columns);
        writer.Write(rows);
        writer.Write(cellSize);
        writer.Write(MemoryMarshal.AsBytes(_walkable.AsSpan()));
        writer.Write(MemoryMarshal.AsBytes(Heights.Corners));
        return stream.ToArray();
    }

    internal static WalkGrid FromBytes(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        try
        {
            if (reader.ReadUInt32() != Mark) throw new InvalidDataException("This is no walkable mesh");
            int columns = reader.ReadInt32();
            int rows = reader.ReadInt32();
            float cellSize = reader.ReadSingle();
            // Checked before anything is allocated; at 4096 x 4096 the product still fits an int.
            // The negated comparison also rejects NaN, which "cellSize <= 0" would let through.
            if (columns is < 1 or > MostCells || rows is < 1 or > MostCells || !(cellSize > 0))
            {
                throw new InvalidDataException($"A walkable mesh can't have {columns} x {rows} cells of {cellSize} m");
            }

            var grid = new WalkGrid(columns, rows, cellSize);
            reader.ReadExactly(MemoryMarshal.AsBytes(grid._walkable.AsSpan()));
            reader.ReadExactly(MemoryMarshal.AsBytes(grid.Heights.Corners));
            return grid;
        }
        catch (EndOfStreamException)
        {
            throw new InvalidDataException("The walkable mesh is cut short");
        }
    }
}
