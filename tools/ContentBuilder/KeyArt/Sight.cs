/*
 * Blends the values of a triangle's three corners by their shares, each time a property is read.
 * The shares must add up to 1, as Film.At makes them, and First must be the position in Indices
 * where the triangle begins.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>A point on a triangle.</summary>
internal readonly record struct Sight(Solid Solid, int First, Vector3 Shares, int Level)
{
    public Vector2 Uv => A.Uv * Shares.X + B.Uv * Shares.Y + C.Uv * Shares.Z;

    public Vector3 Position => A.Position * Shares.X + B.Position * Shares.Y + C.Position * Shares.Z;

    /// <summary>
    /// Blended unit normals come out shorter than 1 where the corners differ, hence the
    /// normalizing.
    /// </summary>
    public Vector3 Normal => Vector3.Normalize(A.Normal * Shares.X + B.Normal * Shares.Y + C.Normal * Shares.Z);

    public float Openness => A.Openness * Shares.X + B.Openness * Shares.Y + C.Openness * Shares.Z;

    /// <summary>
    /// Taken whole from the first corner, while Color and Glow blend theirs.
    /// </summary>
    public Finish Finish => A.Finish;

    /// <summary>Linear, with the sheet's pattern.</summary>
    public Vector3 Color
    {
        get
        {
            // Corners are made linear before blending, so the mix is one of light; the sheet is
            // already linear.
            Vector3 paint = Linear(A) * Shares.X + Linear(B) * Shares.Y + Linear(C) * Shares.Z;
            return paint * Solid.Sheet.At(Uv, Level).AsVector3();
        }
    }

    /// <summary>Light of its own.</summary>
    public float Glow => A.Finish.Glow * Shares.X + B.Finish.Glow * Shares.Y + C.Finish.Glow * Shares.Z;

    private Vertex A => Solid.Vertices[Solid.Indices[First]];

    private Vertex B => Solid.Vertices[Solid.Indices[First + 1]];

    private Vertex C => Solid.Vertices[Solid.Indices[First + 2]];

    // Close to the true curve, and much cheaper than a power.
    private static Vector3 Linear(in Vertex vertex)
    {
        Vector3 color = Rgb.Unpack(vertex.Finish.Color);
        // Maps 0 to 0 and 1 to 1, as the three factors add up to 1; 0.5 becomes about 0.215.
        return color * (color * (color * 0.305306f + new Vector3(0.682171f)) + new Vector3(0.012523f));
    }
}
