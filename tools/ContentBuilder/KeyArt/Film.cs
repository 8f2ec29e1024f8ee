/*
 * Finds the nearest triangle for each point of a picture, on the processor. The constructor does
 * the work: it turns the solids into facets, then exposes the film in bands of rows that run in
 * parallel. A band writes only its own rows, so the shared arrays need no locks. Afterwards the
 * film is only read: Sees tells whether a point has a triangle, and SolidAt and At may be asked
 * only where it does.
 */
namespace Kel.ContentBuilder.KeyArt;

/// <summary>
/// What an eye sees at each of its points: the nearest triangle. No graphics driver is needed, and every
/// machine gets the same picture.
/// </summary>
internal sealed class Film
{
    private const int Band = 16;
    private const float Nearest = 0.05f;

    private readonly Facet[] _facets;
    /// <summary>
    /// Holds the facet's index plus 1, so that the 0 of a new array means nothing was seen.
    /// </summary>
    private readonly int[] _seen;
    private readonly float[] _nearness;

    /// <param name="toPoints">From the world to points of the film, before the division by w.</param>
    public Film(int width, int height, Matrix4x4 toPoints, IReadOnlyList<Solid> solids)
    {
        (Width, Height) = (width, height);
        _seen = new int[width * height];
        _nearness = new float[width * height];
        // AsOrdered keeps facets in the order of the solids. Expose lets the earlier of two
        // equally near facets win, so a changing order could change the picture.
        _facets = [.. solids.AsParallel().AsOrdered().SelectMany(solid => FacetsOf(solid, toPoints))];
        // The division rounds up: a height of 100 gives 7 bands, the last with the rows 96 to 99.
        Parallel.For(0, (height + Band - 1) / Band, band => Expose(band * Band, Math.Min(height, (band + 1) * Band)));
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>1 / distance; 0 where nothing stands.</summary>
    public float NearnessAt(int x, int y) => _nearness[y * Width + x];

    public bool Sees(int x, int y) => _seen[y * Width + x] != 0;

    public Solid SolidAt(int x, int y) => _facets[_seen[y * Width + x] - 1].Solid;

    public Sight At(int x, int y)
    {
        ref readonly Facet facet = ref _facets[_seen[y * Width + x] - 1];
        Vector3 shares = facet.SharesAt(x + 0.5f, y + 0.5f);
        // The shares arrive divided by distance. Dividing by their sum, which is 1 / distance,
        // makes them add up to 1 with perspective accounted for.
        return new(facet.Solid, facet.First, shares / (shares.X + shares.Y + shares.Z), facet.Level);
    }

    private IEnumerable<Facet> FacetsOf(Solid solid, Matrix4x4 toPoints)
    {
        Vector4[] points = [.. solid.Vertices.Select(vertex => Vector4.Transform(new Vector4(vertex.Position, 1), toPoints))];
        for (int first = 0; first < solid.Indices.Count; first += 3)
        {
            Vector4 a = points[solid.Indices[first]], b = points[solid.Indices[first + 1]], c = points[solid.Indices[first + 2]];
            if (a.W < Nearest && b.W < Nearest && c.W < Nearest) continue;

            Vector2 least = Vector2.Zero;
            Vector2 most = new(Width - 1, Height - 1);
            float area = 0;
            // Dividing by w makes sense only when all corners lie in front of the eye. Otherwise
            // the box stays the whole film and the area 0, and the test of shares in Expose finds
            // the points.
            if (MathF.Min(a.W, MathF.Min(b.W, c.W)) >= Nearest)
            {
                Vector2 i = new Vector2(a.X, a.Y) / a.W, j = new Vector2(b.X, b.Y) / b.W, k = new Vector2(c.X, c.Y) / c.W;
                least = Vector2.Max(least, Vector2.Min(i, Vector2.Min(j, k)) - Vector2.One);
                most = Vector2.Min(most, Vector2.Max(i, Vector2.Max(j, k)));
                area = MathF.Abs((j.X - i.X) * (k.Y - i.Y) - (j.Y - i.Y) * (k.X - i.X));
            }
            if (least.X > most.X || least.Y > most.Y) continue;

            // Counted from the triangle's own corner, since large numbers that cancel out would let one
            // layer of cloth show through another.
            int left = (int)least.X, top = (int)least.Y;
            Vector3 p = From(a), q = From(b), r = From(c);
            Vector3 qr = Vector3.Cross(q, r);
            float volume = Vector3.Dot(p, qr);
            // A triangle seen edge-on or without area has no volume to divide by, and would cover
            // no points.
            if (MathF.Abs(volume) < 1e-9f) continue;

            Vector3 From(Vector4 point) => new(point.X - left * point.W, point.Y - top * point.W, point.W);

            // The three cross products over the volume invert the matrix of corners. With corners
            // at points (0,0), (10,0) and (0,10), all at distance 2, A is (-0.05, -0.05, 0.5): at
            // the first corner it gives 0.5, or 1 / 2, and on the opposite edge 0. The signed
            // volume makes shares inside positive for either winding, so both sides of a triangle
            // are seen.
            yield return new(solid, first, qr / volume, Vector3.Cross(r, p) / volume, Vector3.Cross(p, q) / volume,
                left, top, (int)most.X, (int)most.Y, LevelOf(solid, first, area));
        }
    }

    /// <summary>The sheet's level that has about one texel for each point.</summary>
    private static int LevelOf(Solid solid, int first, float area)
    {
        Vector2 a = solid.Vertices[solid.Indices[first]].Uv;
        Vector2 b = solid.Vertices[solid.Indices[first + 1]].Uv - a;
        Vector2 c = solid.Vertices[solid.Indices[first + 2]].Uv - a;
        float texels = MathF.Abs(b.X * c.Y - b.Y * c.X) * solid.Sheet.Area;
        // Both areas are doubled, which cancels out. A level has a quarter of the texels of the
        // one before, hence half the logarithm: 1600 texels on 100 points is 16 to 1, which gives
        // level 2.
        return area <= 0 || texels <= area ? 0 : (int)(0.5f * MathF.Log2(texels / area));
    }

    private void Expose(int top, int bottom)
    {
        for (int i = 0; i < _facets.Length; i++)
        {
            ref readonly Facet facet = ref _facets[i];
            for (int y = Math.Max(top, facet.Top); y < bottom && y <= facet.Bottom; y++)
            {
                for (int x = facet.Left; x <= facet.Right; x++)
                {
                    Vector3 shares = facet.SharesAt(x + 0.5f, y + 0.5f);
                    float nearness = shares.X + shares.Y + shares.Z;
                    // Negative shares lie outside the triangle or behind the eye. Nearness starts
                    // at 0, so what passes is above 0 and can be divided by.
                    if (shares.X < 0 || shares.Y < 0 || shares.Z < 0 || nearness <= _nearness[y * Width + x]) continue;
                    // Comes last because it reads the sheet. A hole records nothing, which leaves
                    // the point to whatever stands behind.
                    if (facet.Solid.IsCutOut && IsHole(facet, shares / nearness)) continue;

                    _nearness[y * Width + x] = nearness;
                    _seen[y * Width + x] = i + 1;
                }
            }
        }
    }

    private static bool IsHole(in Facet facet, Vector3 shares) =>
        new Sight(facet.Solid, facet.First, shares, facet.Level) is var sight
            && facet.Solid.Sheet.At(sight.Uv, facet.Level).W < 0.45f;

    /// <param name="A">Gives the first corner's share at a point, divided by its distance; B and C are alike.</param>
    private readonly record struct Facet(
        Solid Solid, int First, Vector3 A, Vector3 B, Vector3 C, int Left, int Top, int Right, int Bottom, int Level)
    {
        public Vector3 SharesAt(float x, float y)
        {
            // A, B and C were worked out from this same corner, so Left and Top are their origin
            // as well as the bounds of the box.
            var point = new Vector3(x - Left, y - Top, 1);
            return new(Vector3.Dot(A, point), Vector3.Dot(B, point), Vector3.Dot(C, point));
        }
    }
}
