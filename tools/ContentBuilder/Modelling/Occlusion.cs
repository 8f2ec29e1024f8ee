/*
 * Shades a mesh by casting rays from its vertices against its own triangles. Bake turns one fixed
 * set of directions to each vertex's normal, adds up how far the rays get in a TriangleTree, evens
 * the result out along triangle edges with two passes of Spread, and multiplies it into Openness.
 * Positions and normals must be final beforehand, and a second Bake adds its shade to the first.
 */
using System.Runtime.InteropServices;

namespace Kel.ContentBuilder.Modelling;

/// <summary>Bakes soft shade into a mesh's vertices. It gives half of the painted look.</summary>
public static class Occlusion
{
    private const float GoldenAngle = 2.39996f;
    private const float Darkest = 0.12f;

    /// <param name="reach">Only what is nearer than this casts shade.</param>
    /// <param name="ground">The height of a floor that casts shade too.</param>
    public static void Bake(MeshBuilder mesh, float reach, int rays = 24, float? ground = null, float strength = 1)
    {
        if (mesh.Triangles == 0) return;

        var tree = new TriangleTree(mesh);
        var directions = Hemisphere(rays);
        float fullWeight = directions.Sum(direction => direction.Y);
        var vertices = CollectionsMarshal.AsSpan(mesh.Vertices);
        var openness = new float[vertices.Length];
        for (int i = 0; i < vertices.Length; i++)
        {
            var normal = vertices[i].Normal;
            var toNormal = Turn.Between(Vector3.UnitY, normal);
            float open = 0;
            foreach (var local in directions)
            {
                var direction = Vector3.Transform(local, toNormal);
                // Lifts the start off the surface, by 0.03 for a ray along the normal and a reach
                // of 1, so that rays do not hit the vertex's own triangles.
                var origin = vertices[i].Position + (normal * 2 + direction) * (reach * 0.01f);
                float free = ground is { } floor && direction.Y < 0
                    ? Math.Clamp((floor - origin.Y) / direction.Y, 0, reach)
                    : reach;
                // The root softens distant hits: one at a quarter of the reach still leaves the
                // ray half open. local.Y is the cosine to the normal, so grazing rays matter
                // least.
                open += local.Y * MathF.Sqrt(tree.Cast(origin, direction, free) / reach);
            }
            openness[i] = 1 - strength * (1 - open / fullWeight);
        }

        Spread(openness, mesh.Indices);
        Spread(openness, mesh.Indices);
        for (int i = 0; i < vertices.Length; i++) vertices[i].Openness *= Math.Clamp(openness[i], Darkest, 1);
    }

    private static Vector3[] Hemisphere(int rays) => [.. Enumerable.Range(0, rays).Select(i =>
    {
        // Even steps in height give each ray an equal share of the hemisphere.
        float y = 1 - (i + 0.5f) / rays;
        float radius = MathF.Sqrt(1 - y * y);
        return new Vector3(radius * MathF.Cos(i * GoldenAngle), y, radius * MathF.Sin(i * GoldenAngle));
    })];

    // A single vertex that touches another layer of cloth must not leave a dark spot.
    private static void Spread(float[] openness, List<int> indices)
    {
        var sums = new float[openness.Length];
        var counts = new int[openness.Length];
        for (int i = 0; i < indices.Count; i++)
        {
            int a = indices[i];
            int b = indices[i % 3 == 2 ? i - 2 : i + 1];
            sums[a] += openness[b];
            sums[b] += openness[a];
            counts[a]++;
            counts[b]++;
        }

        for (int i = 0; i < openness.Length; i++)
        {
            if (counts[i] == 0) continue;

            float around = sums[i] / counts[i];
            // Keeps half the difference from the neighbours' mean, within limits: 0.3 among
            // neighbours at 0.8 rises to 0.76, while 1 there falls to 0.9.
            openness[i] = around + Math.Clamp((openness[i] - around) / 2, -0.04f, 0.2f);
        }
    }
}
