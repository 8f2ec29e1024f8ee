/*
 * Renders a model to an image in plain code. Take moves copies of the vertices into picture space,
 * Fill covers each triangle pixel by pixel, and Shade turns colour, normal and openness into the
 * final pixel. The nearest surface wins through a depth value per pixel, so triangles may come in
 * any order. The projection is parallel: distance does not change size.
 */
using Kel.ContentBuilder.Modelling;
using SkiaSharp;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// The point of a model's middle plane that is looked at, the metres that the picture spans, and how far
/// the model turns aside.
/// </summary>
internal readonly record struct Framing(float Height, float Forward, float Span, float Yaw);

/// <summary>Draws a model at rest, without a graphics driver, in a soft light from the upper left.</summary>
internal sealed class Photograph
{
    /// <summary>
    /// Towards the viewer's left, up and forward. Normals are turned with the model but not flipped
    /// like the positions, so the light stays put while the model turns.
    /// </summary>
    private static readonly Vector3 ToLight = Vector3.Normalize(new(-0.45f, 0.5f, 0.75f));
    private static readonly Vector3 ShadeTint = new(0.74f, 0.68f, 0.78f);
    private static readonly Vector3 LightTint = new(1.04f, 1.01f, 0.97f);

    private readonly int _size;
    private readonly SKBitmap _texture;
    private readonly SKColor[] _pixels;
    private readonly float[] _nearness;

    private Photograph(int size, SKBitmap texture)
    {
        (_size, _texture) = (size, texture);
        _pixels = new SKColor[size * size];
        // The lowest value lets the first surface at a pixel pass the depth test. Pixels that
        // nothing covers stay transparent.
        _nearness = [.. Enumerable.Repeat(float.MinValue, size * size)];
    }

    public static SKImage Take(Model model, Framing framing, int size)
    {
        using var texture = SKBitmap.Decode(model.Texture);
        var photograph = new Photograph(size, texture);
        var turn = Matrix4x4.CreateRotationY(float.DegreesToRadians(framing.Yaw));
        // Moves the looked-at point to the origin, turns, scales and shifts to the centre, in that
        // order. Y is flipped because rows count downwards: with a span of 2 and a size of 512, a
        // point .5 above the centre lands on row 256 - 128 = 128.
        var toPicture = Matrix4x4.CreateTranslation(0, -framing.Height, -framing.Forward) * turn
            * Matrix4x4.CreateScale(new Vector3(1, -1, 1) * size / framing.Span) * Matrix4x4.CreateTranslation(size / 2f, size / 2f, 0);
        Vertex[] seen = [.. model.Mesh.Vertices.Select(vertex => vertex with
        {
            Position = Vector3.Transform(vertex.Position, toPicture), Normal = Vector3.TransformNormal(vertex.Normal, turn),
        })];
        foreach (int[] corners in model.Mesh.Indices.Chunk(3))
            photograph.Fill(seen[corners[0]], seen[corners[1]], seen[corners[2]]);

        using var bitmap = new SKBitmap(size, size) { Pixels = photograph._pixels };
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// Twice the signed area; the sign tells which way round the corners run.
    /// </summary>
    private static float Area(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private void Fill(Vertex a, Vertex b, Vertex c)
    {
        float area = Area(a.Position, b.Position, c.Position);
        // A triangle seen edge-on covers nothing, and its area would be the divisor below.
        if (MathF.Abs(area) < 1e-6f) return;

        // Cuts the bounding box to the picture. For a triangle wholly outside, least exceeds most
        // and the loops do not run.
        var least = Vector3.Max(Vector3.Min(a.Position, Vector3.Min(b.Position, c.Position)), Vector3.Zero);
        var most = Vector3.Min(Vector3.Max(a.Position, Vector3.Max(b.Position, c.Position)), new(_size - 1));
        for (int y = (int)least.Y; y <= most.Y; y++)
        {
            for (int x = (int)least.X; x <= most.X; x++)
            {
                Vector3 point = new(x + 0.5f, y + 0.5f, 0);
                // Dividing by the signed area makes the weights positive inside for either
                // winding, so triangles facing away are filled as well.
                float u = Area(point, b.Position, c.Position) / area;
                float v = Area(a.Position, point, c.Position) / area;
                float w = 1 - u - v;
                float nearness = u * a.Position.Z + v * b.Position.Z + w * c.Position.Z;
                // Rounding can push w just below 0 on an edge, so it gets a little slack against
                // pinholes. On equal depth the earlier triangle stays.
                if (u < 0 || v < 0 || w < -1e-5f || nearness <= _nearness[y * _size + x]) continue;

                _nearness[y * _size + x] = nearness;
                // Colour, normal and openness are blended, but gloss, skin and glow come from the
                // first corner for the whole triangle.
                _pixels[y * _size + x] = Shade(
                    (u * Rgb.Unpack(a.Finish.Color) + v * Rgb.Unpack(b.Finish.Color) + w * Rgb.Unpack(c.Finish.Color))
                        * Texel(u * a.Uv + v * b.Uv + w * c.Uv),
                    Vector3.Normalize(u * a.Normal + v * b.Normal + w * c.Normal),
                    u * a.Openness + v * b.Openness + w * c.Openness,
                    a.Finish);
            }
        }
    }

    /// <summary>
    /// Takes the nearest pixel without smoothing. The clamp is needed at uv = 1, which would
    /// otherwise index one past the end; the mask drops alpha.
    /// </summary>
    private Vector3 Texel(Vector2 uv) => Rgb.Unpack(0xffffff & (uint)_texture.GetPixel(
        Math.Clamp((int)(uv.X * _texture.Width), 0, _texture.Width - 1),
        Math.Clamp((int)(uv.Y * _texture.Height), 0, _texture.Height - 1)));

    private static SKColor Shade(Vector3 color, Vector3 normal, float openness, Finish finish)
    {
        float facing = Vector3.Dot(normal, ToLight);
        // Light needs both a surface turned to it and open surroundings. Skin moves the start from
        // -.1 to -.5, so light wraps further round it.
        float lit = Curves.Smooth(-0.1f - 0.4f * finish.Skin, 0.6f, facing) * Curves.Smooth(0.2f, 0.85f, openness);
        color *= Vector3.Lerp(ShadeTint * (0.8f + 0.2f * openness), LightTint, MathF.Min(1, lit + finish.Glow * 2));
        float shine = finish.Gloss * 0.35f * Curves.Smooth(0.85f, 1, facing);
        float rim = 0.14f * Curves.Smooth(0.65f, 1, normal.X);
        // Clamped before the casts, as a byte cannot hold more than 255.
        color = Vector3.Clamp(color + new Vector3(shine + rim), Vector3.Zero, Vector3.One) * 255;
        return new((byte)color.X, (byte)color.Y, (byte)color.Z);
    }
}
