namespace Kel.Data;

/// <summary>A walkable rectangle, with its share of <see cref="PatchMap.Portals"/>.</summary>
internal record struct Patch(Vector2 Min, Vector2 Max, int FirstPortal, int EndPortal, int Region)
{
    // A point exactly on the rim could count as lying in the cell beyond it.
    private const float Rim = 0.005f;

    public readonly Vector2 Nearest(Vector2 point) =>
        Vector2.Clamp(point, Min + new Vector2(Rim), Max - new Vector2(Rim));
}

/// <summary>The edge over which one leaves a patch for another, with its ends as the walker sees them.</summary>
internal readonly record struct Portal(int To, Vector2 Left, Vector2 Right);

/// <summary>The walkable cells joined into rectangles, which a search crosses in one step each.</summary>
internal sealed class PatchMap
{
    public const int None = -1;

    // Larger patches make the search quicker, and its guess of a way's length worse.
    private const int LongestSide = 16;
    private const int Unclaimed = -2;

    private readonly int _columns;
    private readonly int _rows;
    private readonly float _cellSize;
    private readonly int[] _patchOfCell;

    public PatchMap(WalkGrid grid, IEnumerable<CutOut> cutOuts)
    {
        _columns = grid.Columns;
        _rows = grid.Rows;
        _cellSize = grid.CellSize;
        _patchOfCell = new int[_columns * _rows];
        for (int i = 0; i < _patchOfCell.Length; i++)
            _patchOfCell[i] = grid.IsWalkable(i % _columns, i / _columns) ? Unclaimed : None;
        foreach (CutOut cutOut in cutOuts) Carve(cutOut);

        var blocks = new List<Block>();
        for (int i = 0; i < _patchOfCell.Length; i++)
        {
            if (_patchOfCell[i] == Unclaimed) blocks.Add(Claim(i % _columns, i / _columns, blocks.Count));
        }

        var portals = new List<Portal>();
        Patches = [.. blocks.Select(block => Link(block, portals))];
        Portals = [.. portals];
        for (int i = 0; i < Patches.Length; i++)
        {
            if (Patches[i].Region == None) Flood(i, RegionCount++);
        }
    }

    public Patch[] Patches { get; }

    public Portal[] Portals { get; }

    public int RegionCount { get; }

    public int At(int column, int row) =>
        (uint)column < _columns && (uint)row < _rows ? _patchOfCell[row * _columns + column] : None;

    public int At(Vector2 point) =>
        point.X >= 0 && point.Y >= 0 ? At((int)(point.X / _cellSize), (int)(point.Y / _cellSize)) : None;

    /// <summary>The patch nearest to a point, of one region or of any.</summary>
    public int Nearest(Vector2 point, int region = None)
    {
        int best = None;
        float least = float.PositiveInfinity;
        for (int i = 0; i < Patches.Length; i++)
        {
            float distance = Vector2.DistanceSquared(point, Patches[i].Nearest(point));
            if (distance < least && (region == None || Patches[i].Region == region))
            {
                best = i;
                least = distance;
            }
        }

        return best;
    }

    private void Carve(CutOut cutOut)
    {
        // Wide enough that a thin box leaves no gap between two cells.
        float margin = _cellSize * 0.6f;
        var reach = new Vector2(cutOut.Size.Length() / 2 + 2 * margin);
        Vector2 from = (cutOut.Center - reach) / _cellSize;
        Vector2 to = (cutOut.Center + reach) / _cellSize;
        for (int row = Math.Max((int)from.Y, 0); row <= Math.Min((int)to.Y, _rows - 1); row++)
        {
            for (int column = Math.Max((int)from.X, 0); column <= Math.Min((int)to.X, _columns - 1); column++)
            {
                if (cutOut.Covers(new Vector2(column + 0.5f, row + 0.5f) * _cellSize, margin))
                    _patchOfCell[row * _columns + column] = None;
            }
        }
    }

    /// <summary>Grows in both directions by turns: squares give fewer patches than strips.</summary>
    private Block Claim(int column, int row, int patch)
    {
        (int width, int depth) = (1, 1);
        for (bool wider = true, deeper = true; wider || deeper;)
        {
            wider = wider && width < LongestSide && IsUnclaimed(new Block(column + width, row, 1, depth));
            if (wider) width++;
            deeper = deeper && depth < LongestSide && IsUnclaimed(new Block(column, row + depth, width, 1));
            if (deeper) depth++;
        }

        for (int i = 0; i < depth; i++) _patchOfCell.AsSpan((row + i) * _columns + column, width).Fill(patch);
        return new Block(column, row, width, depth);
    }

    private bool IsUnclaimed(Block block)
    {
        for (int i = 0; i < block.Width * block.Depth; i++)
        {
            if (At(block.Column + i % block.Width, block.Row + i / block.Width) != Unclaimed) return false;
        }

        return true;
    }

    private Patch Link(Block block, List<Portal> portals)
    {
        int first = portals.Count;
        Vector2 min = new(block.Column, block.Row);
        Vector2 max = min + new Vector2(block.Width, block.Depth);

        // Clockwise, so that each side runs from the left to the right of somebody who looks out over it.
        LinkSide(min with { Y = max.Y }, Vector2.UnitX, block.Width, portals);
        LinkSide(max, -Vector2.UnitY, block.Depth, portals);
        LinkSide(min with { X = max.X }, -Vector2.UnitX, block.Width, portals);
        LinkSide(min, Vector2.UnitY, block.Depth, portals);
        return new Patch(min * _cellSize, max * _cellSize, first, portals.Count, None);
    }

    private void LinkSide(Vector2 start, Vector2 along, int length, List<Portal> portals)
    {
        Vector2 firstBeyond = start + (along + new Vector2(-along.Y, along.X)) / 2;
        int Beyond(int step) => At((firstBeyond + along * step) * _cellSize);

        for (int from = 0, to = 1; from < length; from = to++)
        {
            int neighbour = Beyond(from);
            while (to < length && Beyond(to) == neighbour) to++;
            if (neighbour != None)
                portals.Add(new Portal(neighbour, (start + along * from) * _cellSize, (start + along * to) * _cellSize));
        }
    }

    private void Flood(int start, int region)
    {
        var open = new Stack<int>([start]);
        while (open.TryPop(out int index))
        {
            ref Patch patch = ref Patches[index];
            if (patch.Region != None) continue;
            patch.Region = region;
            for (int i = patch.FirstPortal; i < patch.EndPortal; i++) open.Push(Portals[i].To);
        }
    }

    private readonly record struct Block(int Column, int Row, int Width, int Depth);
}
