namespace Kel.Engine;

/// <summary>Puts each child's origin into the middle of a cell.</summary>
public sealed class GridLayout : ChildLayout
{
    public float CellWidth { get; set; } = 100;

    public float CellHeight { get; set; } = 100;

    /// <summary>The way in which a line is filled: horizontal lines are rows.</summary>
    public Orientation Direction { get; set; }

    /// <summary>The cells of one line; 0 is no limit.</summary>
    public int PerLine { get; set; } = 1;

    /// <summary>A hidden child keeps its cell, so that no other shifts under the pointer when it comes or goes.</summary>
    public bool KeepsPlaces { get; set; }

    /// <summary>The middle of a cell, from the grid's top left corner.</summary>
    internal static Vector2 MiddleOf(int index, Vector2 cell, int perLine, Orientation direction)
    {
        int line = perLine > 0 ? (int)MathF.Floor((float)index / perLine) : 0;
        int along = index - line * perLine;
        Vector2 steps = direction == Orientation.Horizontal ? new Vector2(along, line) : new Vector2(line, along);
        return (steps + new Vector2(0.5f)) * new Vector2(cell.X, -cell.Y);
    }

    private protected override bool HasPlace(SceneObject child) => KeepsPlaces || base.HasPlace(child);

    private protected override Vector2 Place(List<SceneObject> children)
    {
        var cell = new Vector2(CellWidth, CellHeight);
        Vector2 size = default;
        int next = 0;
        foreach (SceneObject child in children)
        {
            Vector2 middle = MiddleOf(next++, cell, PerLine, Direction);
            Put(child, middle);
            if (WidgetBounds.TakesPart(child)) size = Vector2.Max(size, Vector2.Abs(middle) + Vector2.Abs(cell) / 2);
        }

        return size;
    }
}
