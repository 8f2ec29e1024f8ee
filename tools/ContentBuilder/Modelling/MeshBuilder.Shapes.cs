/*
 * Builds the shapes of the mesh: the curved ones hand Grid a function from (u, v) to a point,
 * while Box writes its faces itself. Grid samples the function, asks GridNormals for summed face
 * normals and for the way a closed surface faces, then emits vertices and triangles turned to
 * agree. Every vertex goes through Add, so Region, Finish and Bind have to be set before a shape
 * is called, and Detail before a curved one.
 */
using static System.MathF;

namespace Kel.ContentBuilder.Modelling;

public sealed partial class MeshBuilder
{
    /// <summary>
    /// The shape that all curved ones are made of: a point for every (u, v) from 0 to 1, u around and v along.
    /// </summary>
    /// <param name="closed">u wraps round without a seam, and the surface turns itself to face outwards.</param>
    /// <param name="flip">Turns an open surface over.</param>
    public int Surface(int columns, int rows, Func<float, float, Vector3> point, bool closed = true, bool flip = false) =>
        Grid(Steps(columns, closed ? 5 : 2), Steps(rows, 1), point, closed, flip);

    /// <summary>
    /// An ellipsoid whose u = 0.5 looks to +Z; <paramref name="shape"/> bends each unit direction before it is scaled.
    /// </summary>
    public int Ball(Vector3 centre, Vector3 radii, int columns = 14, int rows = 9, Quaternion? rotation = null,
        Func<Vector3, Vector3>? shape = null) => Grid(Steps(columns, 5), Steps(rows, 3), (u, v) =>
    {
        float around = u * Tau;
        float down = v * PI;
        var direction = new Vector3(Sin(around) * Sin(down), Cos(down), -Cos(around) * Sin(down));
        return centre + Vector3.Transform((shape?.Invoke(direction) ?? direction) * radii, rotation ?? Quaternion.Identity);
    }, closed: true, flip: false);

    /// <summary>A tube along a smooth path.</summary>
    /// <param name="radius">Half width (towards <paramref name="side"/>) and half thickness, from 0 to 1
    /// along the path.</param>
    /// <param name="bump">A factor on the radius for every (u, v).</param>
    public int Tube(Vector3[] path, Func<float, Vector2> radius, int columns = 8, int rows = 10, Vector3? side = null,
        bool caps = true, Func<float, float, float>? bump = null)
    {
        // Across needs a sideways direction that is not parallel to the path. UnitX serves unless
        // the path runs mostly along X, where too little of it would be left to normalise.
        var sideways = side ?? (Abs(Vector3.Normalize(path[^1] - path[0]).X) > 0.9f ? Vector3.UnitZ : Vector3.UnitX);
        int lengths = Steps(rows, 2);
        // A cap is one more row at each end, shrunk to a point. With 10 lengths there are 12 rows:
        // row 0 is the tip, rows 1 to 11 run along the path from 0 to 1, and row 12 is the other
        // tip, at the same place on the path as row 11.
        int allRows = caps ? lengths + 2 : lengths;
        return Grid(Steps(columns, 4), allRows, (u, v) =>
        {
            float row = v * allRows;
            float along = caps ? Math.Clamp((row - 1) / lengths, 0, 1) : v;
            var tangent = Vector3.Normalize(Curves.Spline(path, along + 0.02f) - Curves.Spline(path, along - 0.02f));
            var x = Vector3.Normalize(Turn.Across(sideways, tangent));
            var size = radius(along) * (bump?.Invoke(u, along) ?? 1);
            if (caps && (row < 0.5f || row > allRows - 0.5f)) size = Vector2.Zero;
            return Curves.Spline(path, along) + x * (Sin(u * Tau) * size.X) - Vector3.Cross(tangent, x) * (Cos(u * Tau) * size.Y);
        }, closed: true, flip: false);
    }

    public int Tube(Vector3[] path, float startRadius, float endRadius, int columns = 8, int rows = 6) =>
        Tube(path, along => new(float.Lerp(startRadius, endRadius, along)), columns, rows);

    /// <summary>
    /// Turns a profile of (radius, height) about the vertical, with sharp edges. List the outer wall upwards.
    /// </summary>
    public int Lathe(Vector3 centre, Vector2[] profile, int columns = 16, Quaternion? rotation = null)
    {
        int first = Vertices.Count;
        // Each band between two profile points gets its own vertices, so no normal is averaged
        // across the edge they share.
        foreach (var (low, high) in profile.Zip(profile.Skip(1)))
        {
            // The facing test for closed surfaces could turn an inner wall the wrong way and finds
            // no volume in a flat band, so the order of the points decides: (1, 0) to (1, 2) faces
            // out, (1, 2) to (1, 0) faces the axis.
            Grid(Steps(columns, 4), 1, (u, v) =>
            {
                var at = Vector2.Lerp(low, high, v);
                return centre + Vector3.Transform(new(Sin(u * Tau) * at.X, at.Y, -Cos(u * Tau) * at.X), rotation ?? Quaternion.Identity);
            }, closed: false, flip: true, seamless: true);
        }
        return first;
    }

    /// <summary>A ring round the vertical.</summary>
    public int Ring(Vector3 centre, float radius, float thickness, Quaternion? rotation = null, int columns = 16, int rows = 6) =>
        Grid(Steps(columns, 5), Steps(rows, 3), (u, v) =>
        {
            float reach = radius + thickness * Cos(v * Tau);
            var point = new Vector3(Sin(u * Tau) * reach, thickness * Sin(v * Tau), Cos(u * Tau) * reach);
            return centre + Vector3.Transform(point, rotation ?? Quaternion.Identity);
        }, closed: true, flip: false);

    /// <summary>
    /// A box with sharp edges; every face shows the whole region. <paramref name="taper"/> scales its top.
    /// </summary>
    public int Box(Vector3 centre, Vector3 size, Quaternion? rotation = null, float taper = 1)
    {
        int first = Vertices.Count;
        var turn = rotation ?? Quaternion.Identity;
        ReadOnlySpan<Vector3> normals = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        foreach (var normal in normals)
        {
            var up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ;
            int face = Vertices.Count;
            for (int corner = 0; corner < 4; corner++)
            {
                // Bit 0 of the corner picks left or right and bit 1 bottom or top, as seen from
                // outside, so corner 2 is (-1, 1).
                float x = (corner & 1) * 2 - 1;
                float y = (corner >> 1) * 2 - 1;
                var point = (normal + Vector3.Cross(up, normal) * x + up * y) * size / 2;
                // Tested before the turn, so the taper narrows the box's own top wherever that
                // ends up pointing.
                if (point.Y > 0) point *= new Vector3(taper, 1, taper);
                Add(centre + Vector3.Transform(point, turn), Vector3.Transform(normal, turn), new(0.5f + x / 2, 0.5f - y / 2));
            }
            Indices.AddRange([face, face + 1, face + 3, face, face + 3, face + 2]);
        }
        return first;
    }

    /// <summary>
    /// Detail lowers a count no further than least, or than what was asked if that is smaller: at
    /// 0.55, 14 columns become 8, and 6 with a least of 5 become 5 rather than 3.
    /// </summary>
    private int Steps(int wanted, int least) => Math.Max(Math.Min(wanted, least), (int)Round(wanted * Detail));

    private int Grid(int columns, int rows, Func<float, float, Vector3> point, bool closed, bool flip, bool seamless = false)
    {
        int first = Vertices.Count;
        int stride = columns + 1;
        var points = new Vector3[stride * (rows + 1)];
        for (int i = 0; i < points.Length; i++)
        {
            // On a closed surface the last column asks for u = 0 again, so both sides of the seam
            // match exactly despite rounding; only their texture coordinates differ.
            int column = closed ? i % stride % columns : i % stride;
            points[i] = point((float)column / columns, (float)(i / stride) / rows);
        }

        var normals = GridNormals(points, stride, closed || seamless, out bool facesInwards);
        bool turned = closed ? facesInwards : flip;
        for (int i = 0; i < points.Length; i++)
        {
            float length = normals[i].Length();
            // Dividing by a negative length normalises and reverses in one step. A point whose
            // faces have no area gets straight up rather than NaN.
            var normal = length > 1e-12f ? normals[i] / (turned ? -length : length) : Vector3.UnitY;
            Add(points[i], normal, new((float)(i % stride) / columns, (float)(i / stride) / rows));
        }

        for (int a = 0; a < stride * rows; a++)
        {
            if (a % stride == columns) continue;

            AddTriangle(a, a + stride + 1, a + stride);
            AddTriangle(a, a + 1, a + stride + 1);
        }
        return first;

        void AddTriangle(int a, int b, int c)
        {
            // Half the triangles at a pole have no area.
            if (Coincide(points[a], points[b]) || Coincide(points[b], points[c]) || Coincide(points[c], points[a]))
                return;

            // Swapping two corners reverses the winding to go with the reversed normals.
            Indices.AddRange([first + a, first + (turned ? c : b), first + (turned ? b : c)]);
        }
    }

    private static Vector3[] GridNormals(Vector3[] points, int stride, bool seamless, out bool facesInwards)
    {
        var normals = new Vector3[points.Length];
        var centre = points.Aggregate(Vector3.Add) / points.Length;
        int columns = stride - 1;
        float volume = 0;
        for (int a = 0; a < points.Length - stride; a++)
        {
            if (a % stride == columns) continue;

            int b = a + 1;
            int c = a + stride;
            int d = c + 1;
            var normal = Vector3.Cross(points[d] - points[a], points[c] - points[b]);
            // Each face and the centre span a pyramid; the sum has the sign of the enclosed
            // volume, negative when the normals point inwards.
            volume += Vector3.Dot(normal, (points[a] + points[b] + points[c] + points[d]) / 4 - centre);
            foreach (int corner in (ReadOnlySpan<int>)[a, b, c, d]) normals[corner] += normal;
        }

        // Each side of the seam has seen only its own faces until the two sums are joined.
        for (int row = 0; seamless && row < points.Length; row += stride)
            normals[row] = normals[row + columns] = normals[row] + normals[row + columns];

        foreach (int row in (ReadOnlySpan<int>)[0, points.Length - stride])
        {
            bool isPole = Coincide(points[row], points[row + 1]) && Coincide(points[row], points[row + columns / 2]);
            // The points of a pole share one normal, or the tip would shade as separate wedges. On
            // a seamless grid the last column already repeats the first one's sum, so it is left
            // out.
            if (isPole) normals.AsSpan(row, stride).Fill(normals.Skip(row).Take(columns).Aggregate(Vector3.Add));
        }

        facesInwards = volume < 0;
        return normals;
    }

    /// <summary>
    /// Points closer than about 0.000003 units count as one.
    /// </summary>
    private static bool Coincide(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-11f;
}
