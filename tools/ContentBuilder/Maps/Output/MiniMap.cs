/*
 * Paints a JPEG of a map in two passes. First the triangles of the props are filled into a grid of
 * samples finer than the pixels, where the highest surface wins. Then each pixel gets its ground
 * colour, lit and covered by water, the props averaged over it, and last the veil and the line at
 * the bounds. The grid has to be complete before the second pass reads it.
 */
using Kel.ContentBuilder.Modelling;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// A map from above, north up, with the world's origin at its bottom left. What lies beyond the bounds is veiled.
/// </summary>
internal sealed class MiniMap
{
    private const int PixelsPerMetre = 3;

    /// <summary>Props are drawn with this many samples along each side of a pixel.</summary>
    private const int Fineness = 2;

    private const float SamplesPerMetre = PixelsPerMetre * Fineness;

    private static readonly Vector3 Light = Vector3.Normalize(new(-0.5f, 0.8f, 0.4f));
    private static readonly Vector3 Shallow = Rgb.Unpack(0x8cd0cc);
    private static readonly Vector3 Deep = Rgb.Unpack(0x4c98b4);
    private static readonly Vector3 Veil = Rgb.Unpack(0x5c7c80);
    private static readonly Vector3 Ink = Rgb.Unpack(0xf0e4b8);

    /// <summary>
    /// Counted in samples, not pixels: a map of 100 m has 600 along a side.
    /// </summary>
    private readonly int _side;

    // The colour and height of the topmost prop at each sample.
    private readonly (Vector3 Color, float Height)?[] _tops;

    private MiniMap(int size)
    {
        _side = size * PixelsPerMetre * Fineness;
        _tops = new (Vector3, float)?[_side * _side];
    }

    public static byte[] Paint(MapSource map, Landscape land, IEnumerable<Placement> props, GroundPainting painting)
    {
        var view = new MiniMap(map.Size);
        // A prop set 10 m or more above the ground is left out, since from above it would hide
        // what lies beneath.
        foreach (var prop in props.Where(prop => prop.Kind.CastsShadows && prop.Position.Y < land.Heights[prop.Position.OnPlan()] + 10))
            view.Draw(prop);

        int pixels = map.Size * PixelsPerMetre;
        return Pictures.Jpeg(pixels, pixels, (x, fromTop) =>
        {
            // Rows of the picture run down while z runs north: of 300 rows, the top one is z =
            // 299.
            int z = pixels - 1 - fromTop;
            var place = new Vector2(x + 0.5f, z + 0.5f) / PixelsPerMetre;
            // Level ground comes out at about 1.03 times its painted colour; slopes turned away
            // from the light are darker.
            var ground = painting.ColorAt(place) * (0.5f + 0.68f * Vector3.Dot(land.Normal(place), Light));
            float depth = land.Depth(place);
            float outside = land.Outside[place];
            // Water is mixed into the ground before the props go on, so that bridges and boats are
            // not tinted by it.
            ground = Vector3.Lerp(
                ground, Vector3.Lerp(Shallow, Deep, Smooth(0.2f, 1.8f, depth)), Smooth(-0.03f, 0.08f, depth));

            var color = Vector3.Lerp(
                view.Over(ground, x, z), Veil, 0.4f * Smooth(0, 1, outside) + 0.4f * Smooth(0, 36, outside));
            // The line at the bounds is mixed in last, so the veil doesn't dull it.
            return new(Vector3.Lerp(color, Ink, 0.6f * Bell(outside, 0.4f, 0.4f)), 1);
        });
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>
    /// Averages the samples of a pixel, with the ground standing in where no prop is. A prop that
    /// covers one sample of four gives a quarter of the colour, which softens its edges.
    /// </summary>
    private Vector3 Over(Vector3 ground, int x, int z)
    {
        var sum = Vector3.Zero;
        for (int i = 0; i < Fineness * Fineness; i++)
            sum += _tops[(z * Fineness + i / Fineness) * _side + x * Fineness + i % Fineness]?.Color ?? ground;
        return sum / (Fineness * Fineness);
    }

    private void Draw(Placement prop)
    {
        var (vertices, indices) = (prop.Model.Mesh.Vertices, prop.Model.Mesh.Indices);
        for (int i = 0; i < indices.Count; i += 3)
        {
            Vertex a = vertices[indices[i]];
            Vertex b = vertices[indices[i + 1]];
            Vertex c = vertices[indices[i + 2]];
            // ToWorld moves points, so the position is taken off again to leave a direction. The
            // small upward push keeps normals that cancel out from giving a zero vector, which
            // would normalise to NaN.
            var normal = Vector3.Normalize(prop.ToWorld(a.Normal + b.Normal + c.Normal + Vector3.UnitY * 0.01f) - prop.Position);
            var color = Rgb.Unpack(a.Finish.Color) * (0.68f + 0.34f * Vector3.Dot(normal, Light));
            Fill(prop.ToWorld(a.Position), prop.ToWorld(b.Position), prop.ToWorld(c.Position), color);
        }
    }

    private void Fill(Vector3 first, Vector3 second, Vector3 third, Vector3 color)
    {
        Vector2 a = first.OnPlan() * SamplesPerMetre;
        Vector2 b = second.OnPlan() * SamplesPerMetre;
        Vector2 c = third.OnPlan() * SamplesPerMetre;
        // Cut to the grid, so that the indices below stay inside the array; a triangle wholly
        // outside leaves an empty range.
        var least = Vector2.Max(Vector2.Min(a, Vector2.Min(b, c)), Vector2.Zero);
        var most = Vector2.Min(Vector2.Max(a, Vector2.Max(b, c)), new(_side - 1));
        // Twice the area as seen from above, with a sign for the winding. It is zero for an
        // upright triangle, which the loop then skips before anything is divided by it.
        float area = Cross(b - a, c - a);
        for (int z = (int)MathF.Ceiling(least.Y); area != 0 && z <= most.Y; z++)
        {
            for (int x = (int)MathF.Ceiling(least.X); x <= most.X; x++)
            {
                var offset = new Vector2(x, z) - a;
                // The weights of the second and third corners: at b, u is 1 and v is 0. Dividing
                // by the signed area makes them come out alike for either winding.
                float u = Cross(offset, c - a) / area;
                float v = Cross(b - a, offset) / area;
                float height = first.Y + u * (second.Y - first.Y) + v * (third.Y - first.Y);
                // An empty sample compares as false and so is always filled. At equal heights the
                // later triangle wins.
                if (u >= 0 && v >= 0 && u + v <= 1 && !(_tops[z * _side + x]?.Height > height))
                    _tops[z * _side + x] = (color, height);
            }
        }
    }
}
