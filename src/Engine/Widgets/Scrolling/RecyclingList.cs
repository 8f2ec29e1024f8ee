namespace Kel.Engine;

/// <summary>
/// A list of any length inside a <see cref="ScrollArea"/> that has only the cells in view, and fills
/// them anew as it scrolls.
/// </summary>
public sealed class RecyclingList : LayoutComponent, ITakesRoom
{
    private const int Unused = int.MinValue;
    private const float Endless = 1e6f;

    private readonly List<(SceneObject Cell, int Place)> _cells = [];
    private Action<SceneObject, int>? _fill;

    /// <summary>The pitch of the cells.</summary>
    public Vector2 Cell { get; set; } = new(100);

    /// <summary>The cells side by side across the way of scrolling.</summary>
    public int PerLine { get; set; } = 1;

    /// <summary>
    /// What cells are cloned from; without one, the first child. Children that are already there are used first.
    /// </summary>
    public SceneObject? Prototype { get; set; }

    /// <summary>After the last row comes the first again, in both directions.</summary>
    public bool Wraps { get; set; }

    /// <summary>
    /// How many lines beyond each end of the view are filled: the area moves after this list has had its turn.
    /// </summary>
    public float Margin { get; set; } = 1;

    public int Count { get; private set; }

    Bounds2 ITakesRoom.Room
    {
        get
        {
            if (Count == 0 || Area is not { } area) return Bounds2.Empty;

            Vector2 onward = area.Direction.Onward();
            Vector2 end = onward * (Wraps ? Endless : (Count + PerLine - 1) / PerLine * area.Direction.Of(Cell));
            Vector2 start = Wraps ? -end : default;
            return new Bounds2(Vector2.Min(start, end), Vector2.Max(start, end));
        }
    }

    private ScrollArea? Area => Object.GetAbove<ScrollArea>();

    /// <summary>Sets the length and fills the cells in view. The scroll position stays as far as it can.</summary>
    /// <param name="fill">Gets a cell and the index of the item that it shall show.</param>
    public void Show(int count, Action<SceneObject, int> fill)
    {
        Count = Math.Max(count, 0);
        _fill = fill;
        Refresh();
        if (Area is { Overshoot: not 0 and float beyond } area) area.Distance -= beyond;
        Settle();
    }

    /// <summary>Fills the cells in view again.</summary>
    public void Refresh()
    {
        for (int i = 0; i < _cells.Count; i++) _cells[i] = (_cells[i].Cell, Unused);
        Settle();
    }

    /// <summary>Brings an item's line to the start of the view, or as near as the list's end allows.</summary>
    public void ScrollTo(int index)
    {
        if (Area is not { } area) return;

        area.Stop();
        area.Distance = index / PerLine * area.Direction.Of(Cell);
        area.Distance -= area.Overshoot;
        Settle();
    }

    /// <summary>The cell that shows an item; none while that is out of view.</summary>
    public SceneObject? CellOf(int index) =>
        _cells.Find(cell => cell.Place != Unused && ItemAt(cell.Place) == index).Cell;

    private protected override void Settle()
    {
        if (_fill is null || Area is not { } area) return;

        float pitch = Math.Max(1, area.Direction.Of(Cell));
        float origin = area.Span(WidgetBounds.Lift(default, Object, area.Object)).Start;
        (float start, float end) = area.Span(area.Panel.Bounds);

        int first = (int)MathF.Floor((start - origin) / pitch - Margin) * PerLine;
        int last = ((int)MathF.Floor((end - origin) / pitch + Margin) + 1) * PerLine;
        if (!Wraps || Count == 0)
        {
            first = Math.Max(first, 0);
            last = Math.Min(last, Count);
        }

        if (Count == 0) last = first;

        Supply(last - first);
        Orientation across = area.Direction == Orientation.Vertical ? Orientation.Horizontal : Orientation.Vertical;
        for (int slot = 0; slot < _cells.Count; slot++)
        {
            int place = first + ((slot - first) % _cells.Count + _cells.Count) % _cells.Count;
            (SceneObject cell, int shown) = _cells[slot];
            _cells[slot] = (cell, place < last ? place : Unused);
            if (cell.HiddenByScale == place < last) cell.LocalScale = place < last ? Vector3.One : Vector3.Zero;
            if (place >= last || place == shown) continue;

            cell.LocalPosition = new Vector3(GridLayout.MiddleOf(place, Cell, PerLine, across), 0);
            _fill(cell, ItemAt(place));
        }
    }

    private int ItemAt(int place) => (place % Count + Count) % Count;

    private void Supply(int wanted)
    {
        if (_cells.Count == 0)
        {
            foreach (SceneObject child in Object.Children) _cells.Add((child, Unused));
            Prototype ??= Object.ChildCount > 0 ? Object.Children[0] : null;
        }

        while (_cells.Count < wanted && Prototype is not null) _cells.Add((Prototype.CloneAfresh(Object), Unused));
    }
}
