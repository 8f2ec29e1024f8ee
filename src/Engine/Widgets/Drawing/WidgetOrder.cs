using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>What the panels above something leave of the world's plane.</summary>
internal readonly record struct ClipRegion(Bounds2 Bounds, Vector2 Softness)
{
    public static readonly ClipRegion None = new(new Bounds2(new Vector2(-1e9f), new Vector2(1e9f)), default);
}

internal enum OrderRole { None, Widget, Renderer, HitArea }

/// <summary>A widget, a renderer or a hit area, with all that it inherits from above.</summary>
internal record struct OrderedItem(Component Target, float Alpha, float Light, ClipRegion Clip, DrawBeside? Beside)
{
    public int Depth { get; set; }

    public int Sequence { get; set; }
}

/// <summary>
/// Walks a tree into the one order in which it is drawn and, backwards, hit. The walk is cheap enough to be made afresh
/// whenever it is needed, so no change to a tree has to be reported.
/// </summary>
/// <param name="forHits">Whether it lists hit areas, or else what is drawn.</param>
internal sealed class WidgetOrder(bool forHits)
{
    private const int PlacesBetween = 8;

    private readonly List<OrderedItem> _items = [];
    private readonly List<OrderedItem> _unsorted = [];
    private readonly List<long> _ranks = [];
    private SceneObject? _except;
    private bool _hasBeside;

    /// <param name="except">A branch that is left out.</param>
    public Span<OrderedItem> Walk(SceneObject root, SceneObject? except = null)
    {
        _except = except;
        _items.Clear();
        _hasBeside = false;
        if (root.IsShown) Visit(root, default(OrderedItem) with { Alpha = 1, Clip = ClipRegion.None });
        SortFrom(0, 0);
        if (_hasBeside) MoveBeside();
        return CollectionsMarshal.AsSpan(_items);
    }

    private void Visit(SceneObject target, OrderedItem inherited)
    {
        ClipPanel? panel = null;
        int outerDepth = inherited.Depth;
        foreach (Component component in target.Components)
        {
            component.HandDown(ref inherited);
            panel ??= component as ClipPanel;
        }

        _hasBeside |= inherited.Beside is not null;
        if (forHits && inherited.Alpha == 0) return;

        int first = _items.Count;
        if (panel is not null)
        {
            outerDepth = inherited.Depth;
            inherited.Depth = 0;
        }

        if (panel is { Clips: true }) inherited.Clip = Narrow(inherited.Clip, panel);
        foreach (Component component in target.Components)
        {
            bool isWanted = component.OrderRole switch
            {
                OrderRole.Widget => !forHits && inherited.Alpha > 0,
                OrderRole.Renderer => !forHits,
                OrderRole.HitArea => forHits,
                _ => false,
            };
            if (isWanted && component.IsRunning)
                _items.Add(inherited with { Target = component, Sequence = _items.Count });
        }

        foreach (SceneObject child in target.Children)
        {
            if (child != _except && WidgetBounds.TakesPart(child)) Visit(child, inherited);
        }

        if (panel is not null) SortFrom(first, outerDepth);
    }

    private static ClipRegion Narrow(ClipRegion outer, ClipPanel panel) =>
        new(outer.Bounds.Intersect(panel.WorldBounds), Vector2.Max(outer.Softness, panel.Softness));

    // Orders a panel's contents, which then count as one item of that depth.
    private void SortFrom(int first, int depth)
    {
        Span<OrderedItem> items = CollectionsMarshal.AsSpan(_items)[first..];
        for (int i = 1; i < items.Length; i++)
        {
            if (items[i].Depth >= items[i - 1].Depth) continue;

            SortByDepth(items);
            break;
        }

        for (int i = 0; i < items.Length; i++)
        {
            items[i].Depth = depth;
            items[i].Sequence = first + i;
        }
    }

    private void MoveBeside()
    {
        Span<OrderedItem> items = CollectionsMarshal.AsSpan(_items);
        foreach (ref OrderedItem item in items)
        {
            int target = item.Beside is null ? -1 : IndexOf(items, item.Beside.Target);
            item.Depth = target < 0
                ? item.Sequence * PlacesBetween
                : target * PlacesBetween + Math.Clamp(item.Beside!.Offset, -3, 3);
        }

        SortByDepth(items);
    }

    // PERF: an item is large, so only its depth and its place take part in the sorting.
    private void SortByDepth(Span<OrderedItem> items)
    {
        _ranks.Clear();
        _unsorted.Clear();
        _unsorted.AddRange(items);
        for (int i = 0; i < items.Length; i++) _ranks.Add((long)items[i].Depth << 32 | (uint)i);
        CollectionsMarshal.AsSpan(_ranks).Sort();
        for (int i = 0; i < items.Length; i++) items[i] = _unsorted[(int)_ranks[i]];
    }

    private static int IndexOf(Span<OrderedItem> items, Widget? widget)
    {
        for (int i = 0; i < items.Length; i++)
        {
            if (items[i].Target == widget) return i;
        }

        return -1;
    }
}
