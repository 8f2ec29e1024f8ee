using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>Draws the panels that hang in the world, such as names over heads: over the scene, far ones first, in one batch.</summary>
internal sealed class WorldPanels : IDrawSource
{
    private const int OverTheScene = Shader.TransparentQueue + 1000;

    // Texts that float away from a panel reach well beyond its own box.
    private const float ReachInUnits = 300;

    private static readonly WorldPanels Instance = new();

    private readonly HashSet<ClipPanel> _panels = [];
    private readonly List<SeenPanel> _seen = [];
    private readonly WidgetOrder _order = new(forHits: false);
    private readonly WidgetBatch _batch = new();

    private WorldPanels() => Renderer.AddSource(this);

    /// <summary>Lists a panel if it runs, has no panel above it and isn't the screen's own; else strikes it off.</summary>
    public static void Review(ClipPanel panel)
    {
        bool isInWorld = panel.IsRunning && !WidgetScreen.IsRoot(panel.Object) && panel.Object.Parent?.GetAbove<ClipPanel>() is null;
        if (isInWorld) Instance._panels.Add(panel);
        else Instance._panels.Remove(panel);
    }

    public void Collect(Camera camera, DrawList list)
    {
        if (list.IsShadow || !camera.ShowsWorld || _panels.Count == 0) return;

        FindSeen(camera, list);
        _batch.Begin();
        float pixelsAtOne = camera.PixelSize.Y / (2 * camera.HalfHeight);
        foreach (SeenPanel seen in _seen)
        {
            var scale = new DrawScale(camera.Orthographic ? pixelsAtOne : pixelsAtOne / seen.Depth, OnScreen: false);
            foreach (ref OrderedItem item in _order.Walk(seen.Root))
            {
                item.Clip = ClipRegion.None;
                if (item.Target is Widget widget) _batch.Add(item, widget.Quads(scale), OverTheScene, 0);
            }
        }

        _batch.End();
        _batch.Submit(list);
    }

    private void FindSeen(Camera camera, DrawList list)
    {
        _seen.Clear();
        Vector3 forward = camera.Object.Forward;
        foreach (ClipPanel panel in _panels)
        {
            SceneObject root = panel.Object;
            float depth = Vector3.Dot(root.Position - list.Eye, forward);
            float reach = (ReachInUnits + panel.Size.X / 2) * MathF.Abs(root.WorldScale.X);
            if (depth > camera.NearClip && root.IsShown && camera.Sees(root.Layer) && list.Frustum.Touches(root.Position, reach))
            {
                _seen.Add(new SeenPanel(root, depth));
            }
        }

        CollectionsMarshal.AsSpan(_seen).Sort();
    }

    private readonly record struct SeenPanel(SceneObject Root, float Depth) : IComparable<SeenPanel>
    {
        public int CompareTo(SeenPanel other) => other.Depth.CompareTo(Depth);
    }
}
