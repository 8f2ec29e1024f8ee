namespace Kel.Engine;

/// <summary>
/// The round opening towards a camera's subject, in all that stands between the two. The shaders cut it (Opening.glsl);
/// here is decided what has to be drawn with it.
/// </summary>
/// <param name="Subject">The head of the figure that stays in sight.</param>
/// <param name="Radius">How much is kept free round the subject.</param>
internal readonly record struct Opening(Vector3 Eye, Vector3 Subject, float Radius)
{
    /// <summary>What is nearer to the eye dissolves, too.</summary>
    private const float BeforeEye = 1.8f;

    private const float KneesBelowHead = 1.25f;

    public static Opening? Of(Camera camera)
    {
        if (camera.Subject is not { } subject) return null;

        // From afar there is room for those whom the subject fights; from near by that would be the whole picture.
        Vector3 eye = camera.Object.Position;
        return new Opening(eye, subject, Math.Clamp(Vector3.Distance(eye, subject) * 0.17f, 0.9f, 2.2f));
    }

    /// <summary>Whether a body of that radius could hide the subject: from afar a boss, from near by also a moth.</summary>
    public bool CouldBeFilledBy(float radius) => radius > Radius * 1.2f;

    /// <summary>Whether a ball comes close enough before the eye to dissolve.</summary>
    public bool IsBeforeEye(Vector3 centre, float radius) => Vector3.DistanceSquared(centre, Eye) < Square(radius + BeforeEye);

    /// <summary>Whether a ball reaches into the cone from the eye to the subject's surroundings.</summary>
    public bool MayCut(Vector3 centre, float radius)
    {
        if (centre.Y + radius < Subject.Y - KneesBelowHead) return false;

        Vector3 sight = Subject - Eye;
        float share = Maths.Clamp01(Vector3.Dot(centre - Eye, sight) / sight.LengthSquared());
        return Vector3.DistanceSquared(centre, Eye + sight * share) < Square(radius + Radius * share);
    }

    /// <summary>
    /// How much is left of a copy when the eye, looking down through it, comes near or into it: nobody wants to see its inside.
    /// </summary>
    public float ShareOf(in MeshInstance copy, Mesh mesh)
    {
        float above = Maths.InverseLerp(2, 4, Eye.Y - Subject.Y);
        if (above == 0 || !Matrix4x4.Invert(copy.ToWorld.ToMatrix(), out Matrix4x4 toMesh)) return 1;

        Vector3 outside = Vector3.Max(Vector3.Abs(Vector3.Transform(Eye, toMesh) - mesh.Centre) - mesh.Extents, Vector3.Zero);
        return 1 - above * (1 - Maths.InverseLerp(0.2f, 3, outside.Length()));
    }

    /// <summary>The same for a body, whose ball has room for all its poses.</summary>
    public float ShareOf(Vector3 centre, float radius) => Maths.InverseLerp(0.4f, 0.75f, Vector3.Distance(centre, Eye) / radius);

    private static float Square(float value) => value * value;
}
