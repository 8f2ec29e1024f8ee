namespace Kel.ContentBuilder.Maps;

/// <summary>Finds where people can walk on a map, and checks that all of it can be reached.</summary>
internal sealed class WalkableGround
{
    private const float Cell = 0.5f;
    private const float BodyRadius = 0.3f;
    private const float SteepestNormal = 0.7f;

    /// <summary>
    /// In square metres. Gaps between rocks and behind houses are left out without a word; anything
    /// larger is a mistake.
    /// </summary>
    private const float LargestNook = 40;

    private readonly MapSource _map;
    private readonly WalkGrid _grid;

    private WalkableGround(MapSource map)
    {
        _map = map;
        _grid = new((int)(map.Size / Cell), (int)(map.Size / Cell), Cell);
    }

    public static NavMesh Bake(MapSource map, Landscape land, Layout layout)
    {
        var ground = new WalkableGround(map);
        ground.Survey(land, layout);
        ground.KeepOff(layout.Obstacles);
        ground.FillNotches();
        ground.KeepReachable();
        return NavMesh.Bake(ground._grid);
    }

    private static Vector2 CentreOf((int Column, int Row) cell) =>
        new Vector2(cell.Column + 0.5f, cell.Row + 0.5f) * Cell;

    private static (int Column, int Row) CellOf(Vector2 place) =>
        ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Y / Cell));

    /// <summary>How far the nearest obstacle is from somebody who stands in the worst corner of the cell.</summary>
    private static float RoomIn((int Column, int Row) cell, Field obstacles)
    {
        Vector2 corner = new Vector2(cell.Column, cell.Row) * Cell;
        float south = MathF.Min(obstacles[corner], obstacles[corner + new Vector2(Cell, 0)]);
        float north = MathF.Min(obstacles[corner + new Vector2(0, Cell)], obstacles[corner + new Vector2(Cell)]);
        return MathF.Min(south, north);
    }

    private void Survey(Landscape land, Layout layout)
    {
        Deck[] decks = [.. layout.Props.SelectMany(prop => prop.Decks)];
        Deck? DeckNear(Vector2 place, float margin)
        {
            foreach (var deck in decks)
            {
                bool isNear = Vector2.Distance(place, deck.Outline.Centre.OnPlan()) < deck.Outline.Reach + margin;
                if (isNear && deck.Outline.Distance(place) < margin) return deck;
            }
            return null;
        }

        for (int row = 0; row <= _grid.Rows; row++)
        {
            for (int column = 0; column <= _grid.Columns; column++)
            {
                Vector2 corner = new Vector2(column, row) * Cell;
                Vector2 centre = CentreOf((column, row));
                float height = MathF.Max(
                    land.Heights[corner], DeckNear(corner, Cell)?.HeightAt(corner) ?? float.MinValue);
                _grid.SetHeight(column, row, MathF.Round(height * 128) / 128);
                if (row == _grid.Rows || column == _grid.Columns || land.Outside[centre] > -BodyRadius) continue;

                bool hasFooting = (land.Water[centre] > 0.6f && land.Normal(centre).Y > SteepestNormal)
                    || DeckNear(centre, 0) != null;
                _grid.SetWalkable(column, row, hasFooting && layout.Obstacles[centre] > BodyRadius);
            }
        }
    }

    /// <summary>
    /// Takes off the cells in which a body fits in the middle, but brushes an obstacle at the rim. Where nothing else
    /// leads through a gap, a lane of them stays, the widest there is.
    /// </summary>
    private void KeepOff(Field obstacles)
    {
        var tight = Enumerable.Range(0, _grid.Columns * _grid.Rows)
            .Select(i => (Column: i % _grid.Columns, Row: i / _grid.Columns))
            .Where(cell => _grid.IsWalkable(cell.Column, cell.Row) && RoomIn(cell, obstacles) <= BodyRadius)
            .OrderBy(cell => RoomIn(cell, obstacles))
            .ToList();

        // A lane that has turned out to lead nowhere is taken off from its end.
        for (int before = 0; before != tight.Count;)
        {
            before = tight.Count;
            foreach ((int column, int row) in tight) _grid.SetWalkable(column, row, IsPassage(column, row));
            tight.RemoveAll(cell => !_grid.IsWalkable(cell.Column, cell.Row));
        }
    }

    /// <summary>
    /// Takes off the cells that one can leave only backwards: whoever slides along a wall would be caught in them.
    /// </summary>
    private void FillNotches()
    {
        for (bool hasChanged = true; hasChanged;)
        {
            hasChanged = false;
            for (int i = 0; i < _grid.Columns * _grid.Rows; i++)
            {
                (int column, int row) = (i % _grid.Columns, i / _grid.Columns);
                if (!_grid.IsWalkable(column, row) || HasWayOn(column, row)) continue;

                _grid.SetWalkable(column, row, false);
                hasChanged = true;
            }
        }
    }

    private bool HasWayOn(int column, int row)
    {
        int sides = 0;
        if (_grid.IsWalkable(column - 1, row)) sides++;
        if (_grid.IsWalkable(column + 1, row)) sides++;
        if (_grid.IsWalkable(column, row - 1)) sides++;
        if (_grid.IsWalkable(column, row + 1)) sides++;
        return sides > 1;
    }

    /// <summary>
    /// Whether some of the cells beside this one hang together only through it, as far as the eight around it tell.
    /// </summary>
    private bool IsPassage(int column, int row)
    {
        int groups = 0;
        foreach ((int x, int y) in (ReadOnlySpan<(int, int)>)[(1, 0), (0, 1), (-1, 0), (0, -1)])
        {
            if (!_grid.IsWalkable(column + x, row + y)) continue;

            // The next side is a quarter turn on, behind the corner between the two.
            bool joinsNext = _grid.IsWalkable(column + x - y, row + y + x) && _grid.IsWalkable(column - y, row + x);
            if (!joinsNext) groups++;
        }
        return groups > 1;
    }

    private void KeepReachable()
    {
        var start = _map.Points.Find(point => point.Name == MapPlan.SpawnPoint) ?? _map.Points[0];
        var reachable = TakeArea(CellOf(start.Place));
        if (reachable.Count == 0) throw start.Source.Error($"nobody can stand at '{start.Name}'");

        var problems = new List<ContentProblem>();
        for (int i = 0; i < _grid.Columns * _grid.Rows; i++)
        {
            if (!_grid.IsWalkable(i % _grid.Columns, i / _grid.Columns)) continue;

            var area = TakeArea((i % _grid.Columns, i / _grid.Columns));
            if (area.Count * Cell * Cell <= LargestNook) continue;

            var place = CentreOf(area[area.Count / 2]);
            Report(_map.Header,
                $"{area.Count * Cell * Cell:F0} square metres round {place.X:F0},{place.Y:F0} can't be reached from '{start.Name}'");
        }

        foreach ((int column, int row) in reachable) _grid.SetWalkable(column, row, true);
        foreach (var point in _map.Points)
        {
            (int column, int row) = CellOf(point.Place);
            if (!_grid.IsWalkable(column, row))
                Report(point.Source, $"'{point.Name}' can't be reached from '{start.Name}'");
        }
        if (problems.Count > 0) throw new ContentException(problems);

        void Report(Statement source, string reason) => problems.Add(new(source.File, source.Line, reason));
    }

    /// <summary>The walkable cells that hang together with this one. They are taken off the grid.</summary>
    private List<(int Column, int Row)> TakeArea((int Column, int Row) first)
    {
        var area = new List<(int Column, int Row)>();
        Take(first.Column, first.Row);
        for (int i = 0; i < area.Count; i++)
        {
            (int column, int row) = area[i];
            Take(column - 1, row);
            Take(column + 1, row);
            Take(column, row - 1);
            Take(column, row + 1);
        }
        return area;

        void Take(int column, int row)
        {
            if (!_grid.IsWalkable(column, row)) return;

            _grid.SetWalkable(column, row, false);
            area.Add((column, row));
        }
    }
}
