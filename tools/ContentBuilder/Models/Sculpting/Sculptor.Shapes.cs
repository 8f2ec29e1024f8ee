/*
 * Turns one shape line of a recipe into triangles and adds them to the sculptor's shared mesh.
 * AddShape has Form build the shape in a mesh of its own, then rejects degenerate results, shades
 * the vertices by their v coordinate and moves them to the pen's place. Form picks the builder by
 * command. Vases, strands and leaves follow splines through the recipe's points, and share helpers
 * for widths, row counts and the sideways direction.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

internal sealed partial class Sculptor
{
    /// <summary>
    /// Widths along the path as shares of r=, so that 1 is the widest place.
    /// </summary>
    private static readonly float[] TuftOutline = [.45f, 1, .85f, .45f, .02f];
    private static readonly float[] LeafOutline = [.2f, .8f, 1, .8f, .03f];

    private void AddShape(RecipeLine line, Pen pen)
    {
        // With two bones, v = .25 comes out as 0 and v = .75 as 1, so a bone's number falls in the
        // middle of its share of the length.
        var shape = new MeshBuilder { Finish = pen.Finish, Bind = (_, _, v) => BoneWeights.Chain(pen.Bones, v * pen.Bones.Length - .5f) };
        Form(shape, line);
        // Must come before the inverse below, which does not exist for a determinant of 0. NaN can
        // come from normalising a zero vector, as when side= is parallel to the path.
        if (shape.Triangles == 0 || pen.Space.GetDeterminant() == 0
            || shape.Vertices.Exists(vertex => float.IsNaN(vertex.Position.X)))
            throw line.Error($"this {line.Command} has no size, or its side= runs along it");

        uint? tip = line.Color("tip");
        float glow = line.Number("tipglow", pen.Finish.Glow);
        float fade = line.Number("fade", .15f);
        mesh.Region = Patterns.RegionOf(
            line.Option("paint") is { } name ? line.ToChoice<Pattern>(name) : Pattern.Plain, patternArea);
        // Normals go through the transposed inverse, which keeps them at right angles to the
        // surface when the pen scales unevenly.
        Matrix4x4.Invert(pen.Space, out var inverse);
        var forNormals = Matrix4x4.Transpose(inverse);

        int first = mesh.Vertices.Count;
        foreach (var vertex in shape.Vertices)
        {
            float along = Smooth(fade, 1, vertex.Uv.Y);
            uint color = Rgb.Mix(pen.Finish.Color, tip ?? pen.Finish.Color, along);
            mesh.Vertices.Add(vertex.WithColor(color).WithGlow(float.Lerp(pen.Finish.Glow, glow, along)) with
            {
                Position = pen.Place(vertex.Position),
                Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, forNormals)),
                Uv = mesh.InRegion(vertex.Uv),
            });
        }

        // Mirroring turns triangles inside out. Reversing the whole list flips each one back: 0 1
        // 2, 3 4 5 becomes 5 4 3, 2 1 0.
        if (pen.IsMirrored) shape.Indices.Reverse();
        mesh.Indices.AddRange(shape.Indices.Select(index => first + index));
    }

    /// <summary>
    /// A case asks only for options that it uses, so a key meant for another shape stays unasked
    /// and can be reported.
    /// </summary>
    private static void Form(MeshBuilder shape, RecipeLine line)
    {
        int Sides(int usual) => (int)Math.Clamp(line.Number("sides", usual), 2, 64);

        switch (line.Command)
        {
            case "ball":
                int columns = Sides(10);
                shape.Ball(default, line.Vector("size", Vector3.One), columns, Math.Max(2, columns * 2 / 3));
                break;
            case "box":
                shape.Box(default, line.Vector("size", Vector3.One), taper: line.Number("taper", 1));
                break;
            case "ring":
                float[] radii = line.Numbers("r");
                // The first and last radius count; a single one serves as both.
                shape.Ring(default, radii[0], radii[^1], columns: Sides(16), rows: 4);
                break;
            case "lathe":
                shape.Lathe(default, [.. ProfileOf(line).Select(point => point.AsVector2())], Sides(12));
                break;
            case "vase":
                AddVase(shape, line, Sides(14));
                break;
            case "tube":
                AddStrand(shape, line, Sides(6), line.Numbers("r"), closedEnds: true);
                break;
            case "tuft":
                AddStrand(shape, line, Sides(5), Outline(line, TuftOutline), closedEnds: false);
                break;
            case "leaf":
                AddLeaf(shape, line, Sides(2));
                break;
            default:
                throw line.Error($"'{line.Command}' is no command for a model");
        }
    }

    /// <summary>A smooth turned body, fluted if it has ribs.</summary>
    private static void AddVase(MeshBuilder shape, RecipeLine line, int sides)
    {
        var profile = ProfileOf(line);
        float ribs = line.Number("ribs", 0);
        shape.Surface(sides, RowsOf(line, profile), (u, v) =>
        {
            var at = Spline(profile, v);
            // Ribs vary the radius by 6% either way. A whole number of them lets u = 0 and u = 1
            // meet.
            float radius = at.X * (ribs > 0 ? 1 + .06f * Cos(u * Tau * ribs) : 1);
            return new(Sin(u * Tau) * radius, at.Y, -Cos(u * Tau) * radius);
        });
    }

    private static void AddStrand(MeshBuilder shape, RecipeLine line, int sides, float[] radii, bool closedEnds)
    {
        var path = PointsOf(line, first: 0, least: 2);
        var section = new Vector2(1, line.Number("flat", 1));
        shape.Tube(
            path, along => section * RadiusAt(radii, along), sides, RowsOf(line, path), SideOf(line, path), closedEnds);
    }

    /// <summary>A sheet along a path: feather, petal, ribbon, wing.</summary>
    private static void AddLeaf(MeshBuilder shape, RecipeLine line, int sides)
    {
        var path = PointsOf(line, first: 0, least: 2);
        float[] widths = Outline(line, LeafOutline);
        var side = SideOf(line, path);
        float cup = line.Number("cup", .25f);
        shape.Surface(sides, RowsOf(line, path), (u, v) =>
        {
            var tangent = Vector3.Normalize(Spline(path, v + .02f) - Spline(path, v - .02f));
            var across = Vector3.Normalize(Turn.Across(side, tangent));
            float x = u * 2 - 1;
            // Across the sheet x runs from -1 to 1, and cup lifts it by the square of x. With a
            // width of .2 and a cup of .25, the edges rise by .05 and the places halfway out by
            // .0125.
            return Spline(path, v) + (across * x + Vector3.Cross(tangent, across) * (cup * x * x)) * RadiusAt(widths, v);
        }, closed: false);
    }

    private static float[] Outline(RecipeLine line, float[] usual)
    {
        float[] radii = line.Numbers("r");
        // One number scales the usual outline: r=.2 gives a tuft the radii .09, .2, .17, .09 and
        // .004. Several numbers are taken as the outline itself.
        return radii.Length == 1 ? [.. usual.Select(share => share * radii[0])] : radii;
    }

    /// <summary>
    /// A spline can dip below the values it passes through, so the floor keeps the radius above
    /// zero.
    /// </summary>
    private static float RadiusAt(float[] radii, float along) =>
        radii.Length == 1 ? radii[0] : Max(Spline(radii, along), .0005f);

    /// <summary>
    /// Unless told, two rows for each point less one: 3 points give 5.
    /// </summary>
    private static int RowsOf(RecipeLine line, Vector3[] path) =>
        (int)Math.Clamp(line.Number("rows", path.Length * 2 - 1), 1, 128);

    private static Vector3 SideOf(RecipeLine line, Vector3[] path)
    {
        // Unless told, take the axis that the path follows least.
        var travel = path.Zip(path.Skip(1), (from, to) => Vector3.Abs(to - from)).Aggregate(Vector3.Add);
        // A straight path along y gives x, and one along x gives z.
        var least = travel.X <= Min(travel.Y, travel.Z) ? Vector3.UnitX : travel.Z <= travel.Y ? Vector3.UnitZ : Vector3.UnitY;
        return line.Vector("side", least);
    }

    /// <summary>
    /// Each word is a radius,height pair. Z stays 0, so that a profile can go through the same
    /// Spline and RowsOf as a path in space.
    /// </summary>
    private static Vector3[] ProfileOf(RecipeLine line)
    {
        Vector3[] profile = [.. ValuesOf(line).Select(word => line.ToNumbers(word) is [var radius, var height]
            ? new Vector3(radius, height, 0)
            : throw line.Error($"'{word}' is not radius,height"))];
        return profile.Length >= 2 ? profile : throw line.Error($"'{line.Command}' needs 2 or more points");
    }
}
