using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// The plain shapes that buildings are made of. Each returns the mesh, so that more of the same finish can follow.
/// </summary>
internal static class PropShapes
{
    /// <summary>A box that stands on <paramref name="foot"/>.</summary>
    public static MeshBuilder Slab(this MeshBuilder mesh, Vector3 foot, Vector3 size, float taper = 1)
    {
        mesh.Box(foot + Vector3.UnitY * (size.Y / 2), size, taper: taper);
        return mesh;
    }

    /// <summary>A straight round bar.</summary>
    public static MeshBuilder Rod(this MeshBuilder mesh, Vector3 from, Vector3 to, float radius, int columns = 6)
    {
        float length = Vector3.Distance(from, to);
        mesh.Lathe(from, [new(radius, 0), new(radius, length), new(0, length)], columns, Turn.Between(Vector3.UnitY, (to - from) / length));
        return mesh;
    }

    /// <summary>An open surface that turns its front towards <paramref name="facing"/>.</summary>
    public static int Skin(this MeshBuilder mesh, int columns, int rows, Vector3 facing, Func<float, float, Vector3> point)
    {
        var normal = Vector3.Cross(point(0.55f, 0.5f) - point(0.45f, 0.5f), point(0.5f, 0.55f) - point(0.5f, 0.45f));
        return mesh.Surface(columns, rows, point, closed: false, flip: Vector3.Dot(normal, facing) < 0);
    }

    /// <summary>
    /// An upright rectangle that stands on <paramref name="foot"/> and faces +Z, cut up finely enough to take shade.
    /// </summary>
    public static MeshBuilder Panel(this MeshBuilder mesh, Vector3 foot, float width, float height)
    {
        mesh.Skin(width > 1.2f ? 3 : 1, height > 1.2f ? 3 : 1, Vector3.UnitZ, (u, v) =>
            foot + new Vector3((u - 0.5f) * width, (1 - v) * height, 0));
        return mesh;
    }

    /// <summary>A triangle that is lit as if it faced <paramref name="normal"/>.</summary>
    public static void Triangle(this MeshBuilder mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 normal)
    {
        if (Vector3.Dot(Vector3.Cross(b - a, c - a), normal) < 0) (b, c) = (c, b);
        mesh.Indices.AddRange([mesh.Add(a, normal, default), mesh.Add(b, normal, default), mesh.Add(c, normal, default)]);
    }
}
