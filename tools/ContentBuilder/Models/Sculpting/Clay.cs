/*
 * Builds one skin from ellipsoids and tapered limbs by treating each as a function that gives the
 * distance to its surface, negative inside. AddLump and AddLimb store these functions and widen a
 * shared bounding box. AddTo then samples the blended Distance on a grid over that box, joins the
 * cells that the surface crosses, and has Settle move each vertex onto the skin and mix its finish
 * and bones. Pieces must be added before AddTo, and their order counts, because each blends with
 * the result of those before it.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Lumps and limbs that melt into one skin. Colours and bones flow into each other where the shapes do.
/// </summary>
internal sealed class Clay
{
    /// <summary>
    /// Measured along the diagonal of the bounding box. AddTo does not test it, so ask Allows
    /// first.
    /// </summary>
    private const int MostCellsAcross = 200;

    private readonly List<Piece> _pieces = [];
    /// <summary>
    /// The box starts inside out, so that the first Enclose sets both corners.
    /// </summary>
    private Vector3 _min = new(float.MaxValue);
    private Vector3 _max = new(float.MinValue);

    /// <param name="Under">The colour of what faces the ground.</param>
    /// <param name="Spots">The colour of the dapples on what faces the sky.</param>
    /// <param name="Blend">The width of the fillet to the pieces before it.</param>
    public readonly record struct Coat(Finish Finish, uint? Under, uint? Spots, float Blend);

    /// <summary>Adds the ellipsoid that <paramref name="space"/> makes of the unit ball.</summary>
    public void AddLump(Matrix4x4 space, int bone, Coat coat)
    {
        Matrix4x4.Invert(space, out var inverse);
        var radii = new Vector3(space.X.Length(), space.Y.Length(), space.Z.Length());
        Enclose(space.Translation, MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z)) + coat.Blend);
        _pieces.Add(new(bone, coat, point =>
        {
            var local = Vector3.Transform(point, inverse);
            float length = local.Length();
            // Scales the distance from the unit ball back to real size, which is approximate for
            // uneven radii. For a ball of radius 2 and a point 3 from its centre, length is 1.5
            // and the divisor .75, giving 1.5 * .5 / .75 = 1.
            return length * (length - 1) / MathF.Max((local / radii).Length(), 1e-6f);
        }));
    }

    public void AddLimb(Vector3 from, Vector3 to, float fromRadius, float toRadius, int bone, Coat coat)
    {
        Enclose(from, fromRadius + coat.Blend);
        Enclose(to, toRadius + coat.Blend);
        var axis = to - from;
        _pieces.Add(new(bone, coat, point =>
        {
            float along = Math.Clamp(Vector3.Dot(point - from, axis) / axis.LengthSquared(), 0, 1);
            return Vector3.Distance(point, from + axis * along) - float.Lerp(fromRadius, toRadius, along);
        }));
    }

    public bool Allows(float grain) => _pieces.Count == 0 || grain * MostCellsAcross > Vector3.Distance(_min, _max);

    /// <summary>
    /// Casts a net over the clay: a vertex in every cell that the skin crosses, a quad on every edge that it cuts.
    /// </summary>
    /// <param name="grain">The size of a cell.</param>
    public void AddTo(MeshBuilder mesh, float grain)
    {
        if (_pieces.Count == 0) return;

        // The margin of two cells keeps the border of the grid outside the skin, so that the
        // neighbours looked up below, before and after an index, exist.
        var origin = _min - new Vector3(grain * 2);
        var cells = (_max - origin) / grain + new Vector3(3);
        int columns = (int)cells.X;
        int layer = columns * (int)cells.Y;
        Vector3 PointAt(int index) =>
            origin + new Vector3(index % columns, index % layer / columns, index / layer) * grain;

        var inside = new bool[layer * (int)cells.Z];
        for (int index = 0; index < inside.Length; index++)
        {
            float distance = Distance(PointAt(index));
            inside[index] = distance < 0;
            // Points skipped here keep their false without being measured. Ten grains from the
            // skin, five are skipped. The cap ends the jump with the row, since the next index
            // starts at the other side of the grid.
            if (distance > 0) index += Math.Min((int)(distance / grain / 2), columns - 1 - index % columns);
        }

        Dictionary<int, int> vertices = [];
        int[] strides = [1, columns, layer];
        for (int index = 0; index < inside.Length - layer; index++)
        {
            for (int axis = 0; axis < 3; axis++)
            {
                if (inside[index] == inside[index + strides[axis]]) continue;

                int u = strides[(axis + 1) % 3];
                int v = strides[(axis + 2) % 3];
                // The four cells round the cut edge form the quad. Swapping u and v reverses its
                // winding, so that it faces outwards whichever end of the edge is inside.
                if (!inside[index]) (u, v) = (v, u);
                int a = VertexOf(index - u - v);
                int b = VertexOf(index - v);
                int c = VertexOf(index);
                int d = VertexOf(index - u);
                mesh.Indices.AddRange([a, b, c, a, c, d]);
            }
        }

        int VertexOf(int cell)
        {
            if (vertices.TryGetValue(cell, out int known)) return known;

            mesh.Vertices.Add(Settle(PointAt(cell) + new Vector3(grain / 2), grain) with { Uv = mesh.InRegion(new(.5f)) });
            return vertices[cell] = mesh.Vertices.Count - 1;
        }
    }

    private void Enclose(Vector3 centre, float radius)
    {
        _min = Vector3.Min(_min, centre - new Vector3(radius));
        _max = Vector3.Max(_max, centre + new Vector3(radius));
    }

    private float Distance(Vector3 point)
    {
        float distance = float.MaxValue;
        foreach (var piece in _pieces)
        {
            float own = piece.Distance(point);
            float blend = MathF.Max(piece.Coat.Blend, 1e-4f);
            // Where the two distances differ by less than blend, the result sinks below the
            // smaller one. At equal distances overlap is the whole blend, so it sinks by blend /
            // 4. The first piece meets MaxValue and passes unchanged.
            float overlap = MathF.Max(blend - MathF.Abs(own - distance), 0);
            distance = MathF.Min(distance, own) - overlap * overlap / (4 * blend);
        }
        return distance;
    }

    private Vector3 Normal(Vector3 point, float step)
    {
        float Slope(Vector3 axis) => Distance(point + axis * step) - Distance(point - axis * step);

        // The tiny addend keeps a point without any slope from normalising a zero vector to NaN.
        return Vector3.Normalize(new(Slope(Vector3.UnitX), Slope(Vector3.UnitY) + 1e-9f, Slope(Vector3.UnitZ)));
    }

    private Vertex Settle(Vector3 point, float grain)
    {
        // One step may miss, as the distance is approximate away from the skin. The clamp limits
        // each step to one cell.
        for (int pass = 0; pass < 3; pass++)
            point -= Normal(point, grain / 4) * Math.Clamp(Distance(point), -grain, grain);

        var normal = Normal(point, grain / 2);
        float nearest = _pieces.Min(piece => piece.Distance(point));
        float paint = 0;
        float pull = 0;
        var finish = default(Finish);
        BoneWeights bones = 0;
        foreach (var piece in _pieces)
        {
            // Bones reach further than colours, so that joints bend softly and markings stay crisp.
            float farther = (piece.Distance(point) - nearest) / grain;
            if (farther > 4) continue;

            float ownPull = MathF.Exp(-farther * 1.5f);
            float ownPaint = MathF.Exp(-farther * 3);
            pull += ownPull;
            paint += ownPaint;
            // Dividing by the running sum makes this a weighted mean, and the first share of 1
            // replaces the empty start. If the first piece is the nearest, a second one grain
            // farther gets .22 / 1.22 = .18 of the bones, but only .05 / 1.05 = .05 of the colour.
            bones = BoneWeights.Mix(bones, piece.Bone, ownPull / pull);
            finish = Mix(finish, FinishAt(piece.Coat, point / grain, normal), ownPaint / paint);
        }
        return new(point, normal, default, finish, bones);
    }

    private static Finish FinishAt(Coat coat, Vector3 cell, Vector3 normal)
    {
        uint color = coat.Finish.Color;
        float dapple = Curves.Smooth(.56f, .68f, Noise.At(cell.X / 2.2f, cell.Y / 2.2f, cell.Z / 2.2f));
        if (coat.Spots is { } spots) color = Rgb.Mix(color, spots, dapple * Curves.Smooth(-.2f, .4f, normal.Y));
        if (coat.Under is { } under) color = Rgb.Mix(color, under, Curves.Smooth(.1f, -.55f, normal.Y));
        return coat.Finish with { Color = color };
    }

    private static Finish Mix(Finish from, Finish to, float share) =>
        new(Rgb.Mix(from.Color, to.Color, share), float.Lerp(from.Gloss, to.Gloss, share), float.Lerp(from.Glow, to.Glow, share));

    private sealed record Piece(int Bone, Coat Coat, Func<Vector3, float> Distance);
}
