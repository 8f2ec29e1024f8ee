namespace Kel.Data;

public sealed partial class NavMesh
{
    /// <summary>Whether one can walk from one point to the other in a straight line.</summary>
    public bool IsClear(Vector3 from, Vector3 to) => IsClear(FromAbove(from), FromAbove(to));

    /// <summary>Where a straight walk ends that glides along the walls in its way.</summary>
    public Vector3 Slide(Vector3 from, Vector3 to)
    {
        Vector2 move = FromAbove(to - from);
        if (Snap(FromAbove(from)) is not { } place || !float.IsFinite(move.Length())) return from;
        if (IsClear(place, place + move)) return OnGround(place + move);

        int steps = (int)MathF.Ceiling(move.Length() * 4 / _grid.CellSize);
        for (int i = 0; i < steps; i++)
        {
            Vector2 next = Glide(place, move / steps);
            if (next == place) break;
            place = next;
        }

        return OnGround(place);
    }

    private Vector2 Glide(Vector2 place, Vector2 step)
    {
        if (IsClear(place, place + step)) return place + step;

        // A slanting wall is a staircase of cells; following its overall direction keeps the walker from
        // catching on each stair.
        Vector2 wall = WallDirection(place);
        Vector2 along = step - wall * MathF.Max(Vector2.Dot(step, wall), 0);
        Vector2 alongX = new(MathF.Sign(along.X) * along.Length(), 0);
        Vector2 alongZ = new(0, MathF.Sign(along.Y) * along.Length());
        foreach (Vector2 detour in (ReadOnlySpan<Vector2>)[along, alongX, alongZ])
        {
            if (detour != default && Vector2.Dot(detour, step) >= 0 && IsClear(place, place + detour))
                return place + detour;
        }

        return place;
    }

    /// <summary>The direction in which the blocked cells around a place lie, on the whole.</summary>
    private Vector2 WallDirection(Vector2 place)
    {
        const int Reach = 2;
        Vector2 sum = default;
        for (int row = -Reach; row <= Reach; row++)
        {
            for (int column = -Reach; column <= Reach; column++)
            {
                var offset = new Vector2(column, row);
                if (offset != default && !IsOpen(place + offset * _grid.CellSize))
                    sum += offset / offset.LengthSquared();
            }
        }

        return sum.LengthSquared() > 1e-6f ? Vector2.Normalize(sum) : default;
    }

    /// <summary>Visits every cell that the line touches.</summary>
    private bool IsClear(Vector2 from, Vector2 to)
    {
        if (!IsOpen(from) || !IsOpen(to)) return false;

        PatchMap map = Map;
        from /= _grid.CellSize;
        to /= _grid.CellSize;
        int column = (int)from.X;
        int row = (int)from.Y;
        int lastColumn = (int)to.X;
        int lastRow = (int)to.Y;
        int stepX = to.X > from.X ? 1 : -1;
        int stepZ = to.Y > from.Y ? 1 : -1;
        Vector2 span = Vector2.Abs(to - from);
        float toNextColumn = stepX > 0 ? column + 1 - from.X : from.X - column;
        float toNextRow = stepZ > 0 ? row + 1 - from.Y : from.Y - row;
        while (column != lastColumn || row != lastRow)
        {
            if (row == lastRow || (column != lastColumn && toNextColumn * span.Y < toNextRow * span.X))
            {
                column += stepX;
                toNextColumn++;
            }
            else
            {
                row += stepZ;
                toNextRow++;
            }

            if (map.At(column, row) == PatchMap.None) return false;
        }

        return true;
    }
}
