using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>How the widget shader reads a texture. The numbers are also in Widgets.glsl.</summary>
[Flags]
internal enum PaintMode
{
    Straight = 0,
    Premultiplied = 1,

    /// <summary>The texture's one channel says how much is covered.</summary>
    Coverage = 2,
    Grey = 4,
}

/// <summary>What a quad is filled with; the colours are packed.</summary>
internal readonly record struct Paint(Texture Texture, PaintMode Mode, uint Top, uint Bottom)
{
    public static Paint Plain(Color color) => new(Texture.White, PaintMode.Straight, color.Packed, color.Packed);
}

/// <summary>Four corners side by side: bottom left, top left, top right, bottom right.</summary>
internal readonly record struct Quad(Vector4 X, Vector4 Y, Vector4 U, Vector4 V, Paint Paint, bool IsUpright);

/// <summary>The quads of one widget, in its own space.</summary>
internal sealed class QuadList
{
    private readonly List<Quad> _quads = [];

    public ReadOnlySpan<Quad> Span => CollectionsMarshal.AsSpan(_quads);

    public void Reserve(int count) => _quads.EnsureCapacity(count);

    public void Clear() => _quads.Clear();

    public void Add(Bounds2 place, Bounds2 uv, in Paint paint) =>
        _quads.Add(new Quad(Xs(place), Ys(place), Xs(uv), Ys(uv), paint, true));

    public void AddPlain(Bounds2 place, Color color) =>
        Add(place, new Bounds2(Vector2.Zero, Vector2.One), Paint.Plain(color));

    /// <summary>Adds the piece between the middle of a rectangle and three points, given as shares of it.</summary>
    public void AddFan(Bounds2 place, Bounds2 uv, in Paint paint, Vector2 first, Vector2 second, Vector2 third)
    {
        var across = new Vector4(0.5f, first.X, second.X, third.X);
        var up = new Vector4(0.5f, first.Y, second.Y, third.Y);
        _quads.Add(new Quad(
            Between(place.Min.X, place.Max.X, across), Between(place.Min.Y, place.Max.Y, up),
            Between(uv.Min.X, uv.Max.X, across), Between(uv.Min.Y, uv.Max.Y, up), paint, false));
    }

    private static Vector4 Between(float from, float to, Vector4 shares) => new Vector4(from) + shares * (to - from);

    private static Vector4 Xs(Bounds2 box) => new(box.Min.X, box.Min.X, box.Max.X, box.Max.X);

    private static Vector4 Ys(Bounds2 box) => new(box.Min.Y, box.Max.Y, box.Max.Y, box.Min.Y);
}
