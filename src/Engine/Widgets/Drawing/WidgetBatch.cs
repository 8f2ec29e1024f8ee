/*
 * Turns the quads of many widgets into one world-space mesh and a list of draws over ranges of it.
 * Begin empties both, Add must be called in drawing order, End closes the last range, and Submit
 * may then be repeated for as long as the content stays the same. A range is closed by EndDraw
 * when the clip region or queue changes, or when a quad needs a texture and all slots are taken.
 * Each vertex carries its slot number, so one draw can mix several textures.
 */
using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>
/// Gathers the quads of widgets, in the world's space, into as few draws as their textures and clip regions allow.
/// </summary>
internal sealed class WidgetBatch
{
    private const int Slots = 8;

    private static readonly Shader WidgetShader = MakeShader();
    private static readonly Shader OneTextureShader = MakeShader("ONE_TEXTURE");
    private static readonly int[] SlotIds = [.. Enumerable.Range(0, Slots).Select(slot => Shader.PropertyId($"_Texture{slot}"))];
    private static readonly int ClipRectId = Shader.PropertyId("_ClipRect");
    private static readonly int ClipSoftnessId = Shader.PropertyId("_ClipSoftness");

    private readonly QuadMesh _mesh = new();
    /// <summary>
    /// The material at an index belongs to the draw at that index. They outlive Begin and are used
    /// again, so there are at least as many as draws.
    /// </summary>
    private readonly List<Material> _materials = [];
    private readonly List<(int First, int Count, int Queue)> _draws = [];
    private readonly Texture?[] _textures = new Texture?[Slots];
    private ClipRegion _clip;
    private int _firstQuad;
    private int _queue;
    private int _slots = Slots;

    public void Begin()
    {
        _mesh.Set([]);
        _draws.Clear();
        _firstQuad = 0;

        // A software driver reads every slot for every pixel, which costs far more than the draws that slots save.
        _slots = RenderQuality.Current.PlainShading && Renderer.Device.IsSoftware ? 1 : Slots;
    }

    /// <param name="pixelsPerUnit">Above 0, corners are moved onto the screen's pixels.</param>
    public void Add(in OrderedItem item, ReadOnlySpan<Quad> quads, int queue, float pixelsPerUnit)
    {
        if (!quads.IsEmpty) Add(item, quads, item.Target.Object.WorldMatrix, queue, pixelsPerUnit);
    }

    /// <param name="toWorld">In place of the matrix of the widget's object.</param>
    public void Add(in OrderedItem item, ReadOnlySpan<Quad> quads, Matrix4x4 toWorld, int queue, float pixelsPerUnit)
    {
        if (quads.IsEmpty) return;
        // The old draw must be closed before the two fields change, because EndDraw reads its clip
        // region and queue from them.
        if (item.Clip != _clip || queue != _queue) EndDraw(_mesh.QuadCount);

        _clip = item.Clip;
        _queue = queue;
        // Only without rotation do upright edges stay parallel to the pixel grid.
        bool snaps = pixelsPerUnit > 0 && toWorld.M12 == 0 && toWorld.M21 == 0;
        var grid = new PixelGrid(pixelsPerUnit);
        if (snaps && item.Target is Label)
        {
            // A label's glyphs already lie on whole pixels from its origin.
            toWorld.M41 = grid.Xs(new Vector4(toWorld.M41)).X;
            toWorld.M42 = grid.Ys(new Vector4(toWorld.M42)).X;
            snaps = false;
        }

        // The screen is flat: a widget far in front or behind must not leave the camera's range.
        if (pixelsPerUnit > 0) (toWorld.M13, toWorld.M23, toWorld.M43) = (0, 0, 0);

        float light = item.Target is Sprite { ShowsPressedPicture: false } or Picture ? item.Light : 0;
        // From 0 to 256 rather than 255, so that full alpha changes nothing: 255 * 256 >> 8 is 255
        // again. At 0.5 it is 255 * 128 >> 8 = 127.
        uint alpha = (uint)(item.Alpha * 256);
        // The mesh is extended for all the quads at once, so its own count can't tell which quad
        // is being written; index does, for a draw that ends midway.
        int index = _mesh.QuadCount;
        Span<SpriteVertex> corners = _mesh.Extend(quads.Length);
        // Null at the start of each call, so that the first quad looks up its slot: the slots may
        // have been emptied just above.
        Texture? texture = null;
        int slot = 0;
        foreach (ref readonly Quad quad in quads)
        {
            if (quad.Paint.Texture != texture)
            {
                texture = quad.Paint.Texture;
                slot = SlotOf(quad.Paint.Texture, index);
            }

            Vector4 x = quad.X * toWorld.M11 + quad.Y * toWorld.M21 + new Vector4(toWorld.M41);
            Vector4 y = quad.X * toWorld.M12 + quad.Y * toWorld.M22 + new Vector4(toWorld.M42);
            Vector4 z = quad.X * toWorld.M13 + quad.Y * toWorld.M23 + new Vector4(toWorld.M43);
            // Fans are left out, as their corners may lie anywhere within the rectangle and
            // rounding would bend their slanted edges.
            if (snaps && quad.IsUpright) (x, y) = (grid.Xs(x), grid.Ys(y));

            var extra = new Vector4(slot, (int)quad.Paint.Mode, light, 0);
            uint top = Faded(quad.Paint.Top, alpha);
            uint bottom = Faded(quad.Paint.Bottom, alpha);
            // The corners follow Quad's order, so 1 and 2 take the top colour, 0 and 3 the bottom
            // one.
            corners[3] = new SpriteVertex(new Vector3(x.W, y.W, z.W), new Vector2(quad.U.W, quad.V.W), bottom, extra);
            corners[2] = new SpriteVertex(new Vector3(x.Z, y.Z, z.Z), new Vector2(quad.U.Z, quad.V.Z), top, extra);
            corners[1] = new SpriteVertex(new Vector3(x.Y, y.Y, z.Y), new Vector2(quad.U.Y, quad.V.Y), top, extra);
            corners[0] = new SpriteVertex(new Vector3(x.X, y.X, z.X), new Vector2(quad.U.X, quad.V.X), bottom, extra);
            corners = corners[4..];
            index++;
        }
    }

    public void End() => EndDraw(_mesh.QuadCount);

    public void Submit(DrawList list)
    {
        // The vertices are already in world space, hence the identity matrix.
        for (int i = 0; i < _draws.Count; i++)
        {
            list.Add(_mesh, _draws[i].First, _draws[i].Count, _materials[i], Matrix4x4.Identity, _draws[i].Queue);
        }
    }

    private static Shader MakeShader(params string[] defines)
    {
        var shader = Shader.FromFile("Widgets", "Widgets.glsl", defines);
        // Without a depth test only the order of the draws and of the quads in them decides what
        // covers what.
        shader.State = RenderState.Transparent with { DepthTest = false };
        shader.Queue = Shader.TransparentQueue;
        shader.Overlay = true;
        return shader;
    }

    /// <summary>
    /// Scales the top byte alone and keeps the three colour bytes. An alpha above 256 could
    /// overflow that byte.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Faded(uint color, uint alpha) => (color & 0xFFFFFF) | ((color >> 24) * alpha >> 8 << 24);

    private int SlotOf(Texture texture, int quad)
    {
        for (int slot = 0; slot < _slots; slot++)
        {
            // Takes the slot that already holds the texture or else the first empty one; slots
            // fill from 0 up, so no later one can hold it.
            if ((_textures[slot] ??= texture) == texture) return slot;
        }

        // With 8 slots, a ninth texture ends the draw just before this quad and starts the next
        // one in slot 0.
        EndDraw(quad);
        _textures[0] = texture;
        return 0;
    }

    private void EndDraw(int endQuad)
    {
        // Nothing was added since the last draw, as at the very first clip region, so no empty
        // draw is made.
        if (endQuad == _firstQuad) return;
        if (_materials.Count == _draws.Count) _materials.Add(new Material(WidgetShader));

        Material material = _materials[_draws.Count];
        material.Shader = _slots == 1 ? OneTextureShader : WidgetShader;
        // Every slot is set, also the unused ones, or a reused material would keep textures from
        // an earlier frame.
        for (int slot = 0; slot < Slots; slot++) material.SetTexture(SlotIds[slot], _textures[slot] ?? Texture.White);
        (Vector2 min, Vector2 max) = _clip.Bounds;
        material.SetVector(ClipRectId, _clip == ClipRegion.None ? default : new Vector4(min, max.X, max.Y));
        material.SetVector(ClipSoftnessId, new Vector4(_clip.Softness, 0, 0));
        _draws.Add((_firstQuad, endQuad - _firstQuad, _queue));
        _firstQuad = endQuad;
        // The next draw has its own material, so its textures must be given slots afresh.
        Array.Clear(_textures);
    }

    /// <summary>
    /// The edges of the screen's pixels; the world's origin is the screen's middle, which may be inside a pixel.
    /// </summary>
    private readonly struct PixelGrid(float pixelsPerUnit)
    {
        // Without it, edges that lie exactly between two pixels would go either way.
        private const float Nudge = 0.01f;

        public Vector4 Xs(Vector4 units) => Snap(units, Screen.Width / 2f);

        public Vector4 Ys(Vector4 units) => Snap(units, Screen.Height / 2f);

        /// <summary>
        /// On a screen 101 pixels wide the middle is 50.5. At 1 pixel to the unit, 10.2 becomes
        /// 60.71, is rounded to 61 and comes back as 10.5, a true pixel edge.
        /// </summary>
        private Vector4 Snap(Vector4 units, float middle) =>
            (Vector4.Round(units * pixelsPerUnit + new Vector4(middle + Nudge)) - new Vector4(middle)) / pixelsPerUnit;
    }
}
