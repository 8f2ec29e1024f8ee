/*
 * Walks the tree under the screen's root once a frame, in drawing order, and gives each visible
 * widget or model a queue number. Widgets are noted in _drawn and models get a DrawPlace, which is
 * taken back at the start of the next walk. The batch is filled again only when _drawn or the
 * screen's size differs from the frame before; otherwise Submit hands over the mesh it still
 * holds.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// Draws the widgets under the screen's root, and gives the models and particles among them their places in the order.
/// </summary>
internal sealed class ScreenPainter : IDrawSource
{
    /// <summary>
    /// A rectangle wholly outside 0 to 1, since an all-zero one means that nothing is clipped.
    /// </summary>
    private static readonly Vector4 Nowhere = new(-2, -2, -1, -1);

    private readonly WidgetOrder _order = new(forHits: false);
    private readonly WidgetBatch _batch = new();
    private readonly List<ObjectRenderer> _placed = [];
    private List<Drawn> _drawn = [];
    private List<Drawn> _drawnBefore = [];
    private (int Width, int Height) _screenBefore;

    public void Collect(Camera camera, DrawList list)
    {
        // Leaving before anything is reset keeps the places and _drawnBefore intact during shadow
        // passes and for other cameras.
        if (list.IsShadow || !WidgetScreen.Owns(camera)) return;

        foreach (ObjectRenderer renderer in _placed) renderer.Place = null;
        _placed.Clear();
        (_drawn, _drawnBefore) = (_drawnBefore, _drawn);
        _drawn.Clear();

        var scale = new DrawScale(Screen.PixelsPerUnit, OnScreen: true);
        int queue = Shader.TransparentQueue;
        bool amongModels = false;
        foreach (ref OrderedItem item in _order.Walk(WidgetScreen.Root))
        {
            // Skipped before the queue is looked at, so that an unseen widget between two models
            // doesn't part them.
            if (item.Target is Widget widget && (IsCutAway(widget, item.Clip) || widget.Quads(scale).IsEmpty)) continue;

            // Widget, model, widget get queues n, n + 1 and n + 2. Depth is cleared before each
            // run of models, so that earlier ones can't hide them.
            if (amongModels != item.Target is ObjectRenderer)
            {
                amongModels = !amongModels;
                queue++;
                if (amongModels) list.ClearDepth(queue);
            }

            if (item.Target is Widget shown)
                _drawn.Add(new Drawn(item, shown.Version, shown.Object.WorldVersion, queue));
            else Place((ObjectRenderer)item.Target, item, queue);
        }

        bool isSame = CollectionsMarshal.AsSpan(_drawn).SequenceEqual(CollectionsMarshal.AsSpan(_drawnBefore));
        if (!isSame || _screenBefore != (Screen.Width, Screen.Height)) Refill(scale.Pixels);
        _batch.Submit(list);
    }

    private static bool IsCutAway(Widget widget, in ClipRegion clip) =>
        clip != ClipRegion.None && clip.Bounds.Intersect(widget.WorldBounds).IsEmpty;

    private void Refill(float pixelsPerUnit)
    {
        _screenBefore = (Screen.Width, Screen.Height);
        _batch.Begin();
        foreach (ref Drawn drawn in CollectionsMarshal.AsSpan(_drawn))
        {
            // LastQuads is enough, as the walk has already asked each of these widgets for its
            // Quads.
            _batch.Add(drawn.Item, ((Widget)drawn.Item.Target).LastQuads, drawn.Queue, pixelsPerUnit);
        }

        _batch.End();
    }

    private void Place(ObjectRenderer renderer, in OrderedItem item, int queue)
    {
        // From places around the screen's middle to shares of it: minus half the size becomes 0,
        // plus half becomes 1.
        Vector2 min = item.Clip.Bounds.Min / Screen.Size + new Vector2(0.5f);
        Vector2 max = item.Clip.Bounds.Max / Screen.Size + new Vector2(0.5f);
        bool isGone = item.Alpha == 0 || item.Clip.Bounds.IsEmpty;
        renderer.Place = new DrawPlace(queue, isGone ? Nowhere : item.Clip == ClipRegion.None ? default : new Vector4(min, max.X, max.Y));
        if (renderer.Object.Layer != Layers.Exempt) renderer.Object.Layer = Layers.UI;
        _placed.Add(renderer);
    }

    /// <summary>
    /// All that decides a widget's vertices: while these stay the same for all, the last frame's are drawn again.
    /// </summary>
    private readonly record struct Drawn(OrderedItem Item, int Version, int WorldVersion, int Queue);
}
