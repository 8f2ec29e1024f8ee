namespace Kel.Data;

/// <summary>The ground's height at the corners of square cells that start at the origin, blended in between.</summary>
public sealed class HeightField(int columns, int rows, float cellSize)
{
    private readonly float[] _corners = new float[(columns + 1) * (rows + 1)];

    public int Columns => columns;

    public int Rows => rows;

    public float CellSize => cellSize;

    /// <summary>The extent along x and z.</summary>
    public Vector2 Size => new(columns * cellSize, rows * cellSize);

    /// <summary>All corners, row after row.</summary>
    public Span<float> Corners => _corners;

    public ref float this[int cornerColumn, int cornerRow] => ref _corners[cornerRow * (columns + 1) + cornerColumn];

    /// <summary>Outside the field, the height of its rim.</summary>
    public float At(Vector3 point)
    {
        (int column, float across) = Split(point.X, columns);
        (int row, float along) = Split(point.Z, rows);
        int corner = row * (columns + 1) + column;
        ReadOnlySpan<float> near = _corners.AsSpan(corner, 2);
        ReadOnlySpan<float> far = _corners.AsSpan(corner + columns + 1, 2);
        return float.Lerp(float.Lerp(near[0], near[1], across), float.Lerp(far[0], far[1], across), along);
    }

    public Vector3 NormalAt(Vector3 point)
    {
        Vector3 x = Vector3.UnitX * (cellSize / 2);
        Vector3 z = Vector3.UnitZ * (cellSize / 2);
        return Vector3.Normalize(new Vector3(At(point - x) - At(point + x), cellSize, At(point - z) - At(point + z)));
    }

    private (int Cell, float Share) Split(float metres, int count)
    {
        float place = Math.Clamp(metres / cellSize, 0, count);
        int cell = Math.Min((int)place, count - 1);
        return (cell, place - cell);
    }
}
