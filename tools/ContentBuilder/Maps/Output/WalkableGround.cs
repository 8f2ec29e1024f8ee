namespace Kel.ContentBuilder.Maps;

/// <summary>Finds where people can walk on a map, and checks that all of it can be reached.</summary>
internal sealed class WalkableGround
{
    private const float Cell = 0.5f;
    private const float BodyRadius = 0.3f;
    private const float SteepestNormal = 0.7f;

    /// <summary>In square metres. Gaps between rocks and behind houses are left out without a word; anything larger is a mistake.</summary>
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
        ground.KeepReachable();
        return NavMesh.Bake(ground._grid);
    }

    private static Vector2 CentreOf((int Column, int Row) cell) => new Vector2(cell.Column + 0.5f, cell.Row + 0.5f) * Cell;

    private static (int Column, int Row) CellOf(Vector2 place) => ((int)MathF.Floor(place.X / Cell), (int)MathF.Floor(place.Y / Cell));

    /// <summary>Whether a body fits wherever in the cell it stands, and not just in the middle.</summary>
    private static bool HasRoom(Field obstacles, Vector2 corner) =>
        obstacles[corner] > BodyRadius
        && obstacles[corner + new Vector2(Cell, 0)] > BodyRadius
        && obstacles[corner + new Vector2(0, Cell)] > BodyRadius
        && obstacles[corner + new Vector2(Cell)] > BodyRadius;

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
                float height = MathF.Max(land.Heights[corner], DeckNear(corner, Cell)?.HeightAt(corner) ?? float.MinValue);
                _grid.SetHeight(column, row, MathF.Round(height * 128) / 128);
                if (row == _grid.Rows || column == _grid.Columns || land.Outside[centre] > -BodyRadius) continue;

                bool hasFooting = (land.Water[centre] > 0.6f && land.Normal(centre).Y > SteepestNormal) || DeckNear(centre, 0) != null;
                _grid.SetWalkable(column, row, hasFooting && HasRoom(layout.Obstacles, corner));
            }
        }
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
            if (!_grid.IsWalkable(column, row)) Report(point.Source, $"'{point.Name}' can't be reached from '{start.Name}'");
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
