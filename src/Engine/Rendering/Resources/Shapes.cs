namespace Kel.Engine;

/// <summary>The few meshes that the engine needs without any content.</summary>
public static class Shapes
{
    private const uint FullCover = 255;

    /// <summary>
    /// A square of side 1 on the ground, facing up, that covers what is behind it when drawn as an effect.
    /// </summary>
    public static Mesh Square { get; } = Build("Square", [Vector3.UnitY], distance: 0, FullCover);

    /// <summary>A cube of side 1 around the origin.</summary>
    public static Mesh Cube { get; } = Build(
        "Cube", [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ], distance: 0.5f, surface: 0);

    private static Mesh Build(string name, Vector3[] faces, float distance, uint surface)
    {
        var vertices = new List<MeshVertex>();
        var indices = new List<int>();
        foreach (Vector3 normal in faces)
        {
            var across = new Vector3(normal.Y, normal.Z, normal.X);
            Vector3 along = Vector3.Cross(normal, across);
            int first = vertices.Count;
            indices.AddRange([first, first + 1, first + 2, first + 2, first + 3, first]);
            foreach (Vector2 uv in (Vector2[])[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
            {
                Vector3 position = normal * distance + across * (uv.X - 0.5f) + along * (uv.Y - 0.5f);
                vertices.Add(new MeshVertex { Position = position, Normal = normal, Uv = uv, Color = uint.MaxValue, Surface = surface });
            }
        }

        return new Mesh(name, [.. vertices], [.. indices]);
    }
}
