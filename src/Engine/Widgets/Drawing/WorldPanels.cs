/*
 * Panels enter and leave one shared set through Review; for each camera, Collect picks those in
 * view, orders them far to near and puts their widgets into a single batch. Panels without a
 * FlatOnScreen are walked and drawn in perspective, while the others are drawn from their kept
 * widgets on whole pixels, at a size that depth alone doesn't shrink. Flat panels also contend for
 * room through ScreenClaims, settled at intervals or when an unsettled one is seen. FindSeen
 * refills the lists that sharing and drawing read, so it must run before both.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// Draws the panels that hang in the world, such as names over heads: over the scene, far ones first, in one batch.
/// </summary>
internal sealed class WorldPanels : IDrawSource
{
    private const int OverTheScene = Shader.TransparentQueue + 1000;

    // Texts that float away from a panel reach well beyond its own box.
    private const float ReachInUnits = 300;

    /// <summary>
    /// How long the panels keep what they were granted of the screen: nobody notices a name that goes a moment late.
    /// </summary>
    private const double SharingSeconds = 0.05;

    /// <summary>
    /// In metres; ShowsBodyBelow turns it into pixels at the panel's depth to find how far down the
    /// body reaches.
    /// </summary>
    private const float BodyHeight = 2;

    private static readonly WorldPanels Instance = new();

    private readonly HashSet<ClipPanel> _panels = [];
    private readonly List<SeenPanel> _seen = [];
    private readonly List<float> _nearness = [];
    /// <summary>
    /// Indices into _seen, sorted by the keys in _nearness; _seen itself stays unsorted.
    /// </summary>
    private readonly List<int> _farFirst = [];
    private readonly WidgetOrder _order = new(forHits: false);
    private readonly WidgetBatch _batch = new();
    private readonly ScreenClaims _claims = new();
    private double _sharedAt;

    private WorldPanels() => Renderer.AddSource(this);

    /// <summary>
    /// Lists a panel if it runs, has no panel above it and isn't the screen's own; else strikes it off.
    /// </summary>
    public static void Review(ClipPanel panel)
    {
        // The walk from an outer panel takes in those below it, so listing a nested one too would
        // draw it twice.
        bool isInWorld = panel.IsRunning && !WidgetScreen.IsRoot(panel.Object)
            && panel.Object.Parent?.GetAbove<ClipPanel>() is null;
        if (isInWorld) Instance._panels.Add(panel);
        else Instance._panels.Remove(panel);
    }

    public void Collect(Camera camera, DrawList list)
    {
        if (list.IsShadow || !camera.ShowsWorld || _panels.Count == 0) return;

        var view = new View(camera);
        // FindSeen must stay the left operand: it fills the lists for this camera, and would be
        // skipped if the elapsed time were tested first. The absolute value also shares anew when
        // the clock has gone back.
        bool mustShare = FindSeen(camera, list, view) || Math.Abs(Time.Now - _sharedAt) >= SharingSeconds;
        if (mustShare) ShareScreen(view);
        else foreach (SeenPanel seen in _seen) seen.Flat?.Fade();

        _batch.Begin();
        foreach (int place in _farFirst)
        {
            SeenPanel seen = _seen[place];
            if (seen.Flat is null) AddInPerspective(seen, view);
            else AddFlat(seen, seen.Flat, view);
        }

        _batch.End();
        _batch.Submit(list);
    }

    private void ShareScreen(in View view)
    {
        _sharedAt = Time.Now;
        foreach (SeenPanel seen in _seen)
        {
            if (seen.Flat is not { } flat) continue;

            // A panel behind a wall yields at once and makes no claim, so it takes no room from
            // the others.
            if (flat.IsBehindWall(view.Eye)) flat.Yield(true);
            else _claims.Add(flat, view.PlaceOf(seen), view.PixelsPerUnit * flat.ScaleAt(seen.Depth), seen.Depth);
        }

        foreach (CoversNames cover in CoversNames.Shown)
        {
            if (!cover.Object.IsShown || cover.Get<Area>() is not { Alpha: > 0 } area) continue;

            // Claims are reckoned in pixels and an area's bounds in units, so both corners are
            // scaled.
            Bounds2 part = area.WorldBounds;
            _claims.Take(new Bounds2(part.Min * view.PixelsPerUnit, part.Max * view.PixelsPerUnit));
        }

        _claims.Settle();
    }

    private void AddInPerspective(in SeenPanel seen, in View view)
    {
        // One scale serves the whole panel, taken at its root's depth.
        var scale = new DrawScale(view.PixelsAt(seen.Depth), OnScreen: false);
        foreach (ref OrderedItem item in _order.Walk(seen.Root))
        {
            // Drops whatever the walk narrowed, so nothing is clipped in the world. The item is a
            // reference into the walk's own list, which the next walk refills.
            item.Clip = ClipRegion.None;
            if (item.Target is Widget widget) _batch.Add(item, widget.Quads(scale), OverTheScene, 0);
        }
    }

    private void AddFlat(in SeenPanel seen, FlatOnScreen flat, in View view)
    {
        float alpha = flat.AlphaAt(seen.Depth);
        Vector2 place = view.PlaceOf(seen);
        // Only the yielding widgets fade with Presence; the lasting ones below are still drawn
        // when it is 0.
        if (flat.Presence > 0) AddFlat(seen, flat, flat.YieldingWidgets, place, alpha * flat.Presence, view);
        if (!view.ShowsBodyBelow(place, seen.Depth)) return;

        Vector2 lasting = flat.PlaceForLasting(place, seen.Depth, view.PixelsPerUnit);
        AddFlat(seen, flat, flat.LastingWidgets, lasting, alpha * seen.Panel.Alpha, view);
    }

    private void AddFlat(
        in SeenPanel seen, FlatOnScreen flat, ReadOnlySpan<KeptWidget> widgets, Vector2 place, float alpha, in View view)
    {
        if (widgets.IsEmpty) return;

        float pixelsPerUnit = view.PixelsPerUnit * flat.ScaleAt(seen.Depth);
        float pixel = 1 / view.PixelsAt(seen.Depth);
        // Rounds from the screen's corner, because an odd size puts the middle on half a pixel:
        // with a middle of 640.5, a place of 10.2 becomes 651 - 640.5 = 10.5.
        Vector2 anchor = Vector2.Round(place + view.Middle) - view.Middle;
        Vector3 centre = view.Eye + view.Forward * seen.Depth;
        Matrix4x4 toWorld = Matrix4x4.Identity;
        foreach (ref readonly KeptWidget kept in widgets)
        {
            ReadOnlySpan<Quad> quads = kept.Widget.Quads(new DrawScale(pixelsPerUnit, OnScreen: true, MathF.Abs(kept.Scale.Y)));
            if (quads.IsEmpty) continue;

            Vector2 at = (anchor + Vector2.Round(kept.Place * pixelsPerUnit)) * pixel;
            // A unit's size in metres at this depth: 1.5 pixels per unit at 100 pixels per metre
            // gives 0.015, which perspective turns back into 1.5 pixels.
            Vector2 unit = kept.Scale * (pixelsPerUnit * pixel);
            toWorld.X = new Vector4(view.Right * unit.X, 0);
            toWorld.Y = new Vector4(view.Up * unit.Y, 0);
            toWorld.Translation = centre + view.Right * at.X + view.Up * at.Y;
            var item = new OrderedItem(kept.Widget, kept.Alpha * alpha, 0, ClipRegion.None, null);
            _batch.Add(item, quads, toWorld, OverTheScene, 0);
        }
    }

    /// <returns>Whether one of them has only just come into view.</returns>
    private bool FindSeen(Camera camera, DrawList list, in View view)
    {
        bool anyNew = false;
        _seen.Clear();
        _nearness.Clear();
        _farFirst.Clear();
        foreach (ClipPanel panel in _panels)
        {
            SceneObject root = panel.Object;
            float depth = Vector3.Dot(root.Position - view.Eye, view.Forward);
            // Depth is measured along the view direction. Dropping what lies before the near plane
            // comes first, as PixelsAt divides by depth.
            if (depth <= camera.NearClip || !root.IsShown || !camera.Sees(root.Layer)) continue;

            FlatOnScreen? flat = root.Get<FlatOnScreen>();
            // Without a FlatOnScreen the comparison is with null, hence false, and the panel
            // stays.
            if (flat?.AlphaAt(depth) == 0) continue;

            // Metres per unit, from the root's own scale or, for a flat panel, from its size on
            // the screen. At 0.01, a panel 200 wide reaches (300 + 100) * 0.01 = 4 metres.
            float unit = flat is null ? MathF.Abs(root.WorldScale.X) : view.PixelsPerUnit / view.PixelsAt(depth);
            if (!list.Frustum.Touches(root.Position, (ReachInUnits + panel.Size.X / 2) * unit)) continue;

            _farFirst.Add(_seen.Count);
            _nearness.Add(-depth);
            _seen.Add(new SeenPanel(panel, depth, flat));
            anyNew |= flat is { IsUnsettled: true };
        }

        // Sorts the indices along with the negated depths: depths 5, 20 and 10 give the order 1,
        // 2, 0.
        CollectionsMarshal.AsSpan(_nearness).Sort(CollectionsMarshal.AsSpan(_farFirst));
        return anyNew;
    }

    private readonly record struct SeenPanel(ClipPanel Panel, float Depth, FlatOnScreen? Flat)
    {
        public SceneObject Root => Panel.Object;
    }

    private readonly struct View(Camera camera)
    {
        public readonly Vector3 Eye = camera.Object.Position;
        public readonly Vector3 Right = camera.Object.Right;
        public readonly Vector3 Up = camera.Object.Up;
        public readonly Vector3 Forward = camera.Object.Forward;
        public readonly Vector2 Middle = camera.PixelSize / 2;

        /// <summary>As in the windows.</summary>
        public readonly float PixelsPerUnit = Math.Min(
            camera.PixelSize.X / Screen.DesignSize.X, camera.PixelSize.Y / Screen.DesignSize.Y);

        /// <summary>
        /// With 1080 pixels and a HalfHeight of 0.5 this is 1080; at depth 10 a metre then covers
        /// 108 pixels in perspective, but still 1080 in an orthographic view.
        /// </summary>
        private readonly float _pixelsAtOne = camera.PixelSize.Y / (2 * camera.HalfHeight);
        private readonly bool _isOrthographic = camera.Orthographic;

        /// <summary>The pixels that a metre covers.</summary>
        public float PixelsAt(float depth) => _isOrthographic ? _pixelsAtOne : _pixelsAtOne / depth;

        /// <summary>Whether anything can be seen of the body over which a panel hangs there.</summary>
        public bool ShowsBodyBelow(Vector2 place, float depth) =>
            MathF.Abs(place.X) <= Middle.X && place.Y >= -Middle.Y && place.Y - BodyHeight * PixelsAt(depth) <= Middle.Y;

        /// <summary>In pixels from the middle.</summary>
        public Vector2 PlaceOf(in SeenPanel seen)
        {
            Vector3 offset = seen.Root.Position - Eye;
            Vector2 place = new Vector2(Vector3.Dot(offset, Right), Vector3.Dot(offset, Up)) * PixelsAt(seen.Depth);
            // Holds the top of the panel's room under the ceiling, if it has one: a ceiling of 300
            // and a room reaching 40 up, at 1.5 pixels per unit, keep Y at 390 or less.
            return seen.Flat is { Ceiling: { } ceiling, Room: var room }
                ? place with { Y = Math.Min(place.Y, (ceiling - room.Max.Y) * PixelsPerUnit) }
                : place;
        }
    }
}
