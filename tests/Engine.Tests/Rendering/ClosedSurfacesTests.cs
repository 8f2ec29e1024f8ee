/*
 * Checks that ClosedSurfaces.PutFirst moves the triangles of closed surfaces to the front of the
 * index array, in place, and returns how many indices they take.
 */
namespace Kel.Engine.Tests;

public sealed class ClosedSurfacesTests
{
    private static readonly int[] Cube = Shapes.Cube.Indices.ToArray();

    [Theory]
    [InlineData("whole", 36)]
    [InlineData("without a lid", 0)]
    [InlineData("inside out", 0)]
    [InlineData("after a loose triangle", 36)]
    public void Only_what_has_no_hole_is_closed_and_comes_first(string cube, int closed)
    {
        var loose = new MeshVertex[] { new(), new() { Position = Vector3.UnitX * 9 }, new() { Position = Vector3.UnitY * 9 } };
        // The loose corners go behind the cube's, so the cube's indices stay valid and the loose
        // triangle starts at first.
        MeshVertex[] vertices = [.. Shapes.Cube.Vertices, .. loose];
        int first = Shapes.Cube.Vertices.Length;
        // Every case makes a new array, because PutFirst reorders it and Cube is shared. Reversing
        // the whole list also turns each triangle round, so the cube faces inwards and doesn't
        // count.
        int[] triangles = cube switch
        {
            "without a lid" => Cube[..^6],
            "inside out" => [.. Cube.Reverse()],
            "after a loose triangle" => [first, first + 1, first + 2, .. Cube],
            _ => [.. Cube],
        };

        Assert.Equal(closed, ClosedSurfaces.PutFirst(triangles, vertices));
        if (closed > 0) Assert.Equal(Cube, triangles[..closed]);
    }
}
