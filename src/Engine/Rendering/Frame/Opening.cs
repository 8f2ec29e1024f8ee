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

    /// <summary>Creatures are never opened further than this, as Opening.glsl knows too.</summary>
    private const float LeastRadius = 0.9f;

    private const float KneesBelowHead = 1.25f;

    private const float HipsBelowHead = 0.8f;

    /// <summary>How many times as wide it becomes in a house that would fill the picture.</summary>
    private const float MostWidening = 3;

    /// <summary>
    /// A tree, a gate or a parasol vanishes as a whole before it covers a good part of the picture, also beside the
    /// subject. Of houses and hills, which are larger, only what is in the way does.
    /// </summary>
    private const float LargestProp = 7;

    /// <summary>From above, props are whole from this share of the way to the subject on.</summary>
    private const float MostPropsGone = 0.55f;

    /// <summary>
    /// A lamp or a bush beside the eye fills a quarter of the picture, at eye level too. It is whole from this share of the way on.
    /// </summary>
    private const float MostSmallPropsGone = 0.5f;

    /// <summary>The same from above, where a parasol would fill the picture's lower middle.</summary>
    private const float MostSmallPropsGoneFromAbove = 0.78f;

    private const float LargestSmallProp = 3;

    private const float LargestBody = 10;

    /// <summary>How much is left of the subject itself: with a wall at its back, the eye would see nothing but its hair.</summary>
    public float ShareOfSubject => float.Lerp(0.55f, 1, Maths.InverseLerp(1.5f, 2.5f, Vector3.Distance(Eye, Subject)));

    /// <summary>From 0 to 1: how far the eye looks down over houses, as it does from the usual distance.</summary>
    private float FromAbove => Maths.InverseLerp(1.5f, 3, Eye.Y - Subject.Y);

    private float FromAboveTrees => Maths.InverseLerp(0.5f, 2.2f, Eye.Y - Subject.Y);

    public static Opening? Of(Camera camera)
    {
        if (camera.Subject is not { } subject) return null;

        // From afar there is room for those whom the subject fights; from near by that would be the whole picture.
        Vector3 eye = camera.Object.Position;
        return new Opening(eye, subject, Math.Clamp(Vector3.Distance(eye, subject) * 0.17f, LeastRadius, 2.2f));
    }

    /// <summary>Whether a body could hide the subject, as an ape or a boss does. Its ball has room for all its poses.</summary>
    public static bool CouldBeFilledBy(float radius) => radius > LeastRadius * 1.45f;

    /// <summary>Whether a ball comes close enough before the eye to dissolve.</summary>
    public bool IsBeforeEye(Vector3 centre, float radius) =>
        Vector3.DistanceSquared(centre, Eye) < Square(radius + BeforeEye);

    /// <summary>Whether <see cref="Cut"/> may leave less of a ball of scenery.</summary>
    public bool MayOpen(Vector3 centre, float radius) =>
        MayCut(centre, radius) || IsNear(centre, radius);

    /// <summary>Whether a ball reaches into the cone from the eye to the subject's surroundings.</summary>
    public bool MayCut(Vector3 centre, float radius)
    {
        if (centre.Y + radius < Subject.Y - KneesBelowHead) return false;

        Vector3 sight = Subject - Eye;
        float share = Maths.Clamp01(Vector3.Dot(centre - Eye, sight) / sight.LengthSquared());
        float widest = Radius * float.Lerp(1, MostWidening, FromAbove);
        Vector3 nearest = Eye + sight * share;
        nearest.Y -= Math.Clamp(nearest.Y - centre.Y, 0, HipsBelowHead * share);
        return Vector3.DistanceSquared(centre, nearest) < Square(radius + widest * share);
    }

    /// <summary>
    /// Opens a copy the wider, the nearer the eye comes to it while looking down through it. In the end nothing is left
    /// of it, for nobody wants to see its inside.
    /// </summary>
    /// <param name="radius">That of the copy's ball.</param>
    public void Cut(ref MeshInstance copy, Mesh mesh, float radius)
    {
        float above = FromAbove;
        float propsGone = ShareWithout(radius);
        if (above + propsGone == 0 || !Matrix4x4.Invert(copy.ToWorld.ToMatrix(), out Matrix4x4 toMesh)) return;

        Vector3 outside = Vector3.Max(
            Vector3.Abs(Vector3.Transform(Eye, toMesh) - mesh.Centre) - mesh.Extents, Vector3.Zero);
        float share = outside.Length() / Vector3.Distance(Subject, Eye);
        copy.Widening = above * (MostWidening - 1) * (1 - Maths.InverseLerp(0.13f, 0.53f, share));
        copy.Tint.W *= 1 - above * (1 - Maths.InverseLerp(0.16f, 0.3f, share));
        if (propsGone > 0) copy.Tint.W *= Maths.InverseLerp(0.85f * propsGone, propsGone, share);
    }

    /// <summary>
    /// How much is left of a body, whose ball has room for all its poses, when the eye comes near or into it. What is larger than any
    /// creature, as the finery of a feast is, surrounds the subject and stays.
    /// </summary>
    public float ShareOf(Vector3 centre, float radius) =>
        radius > LargestBody ? 1 : Maths.InverseLerp(0.65f, 1, Vector3.Distance(centre, Eye) / radius);

    private bool IsNear(Vector3 centre, float radius) =>
        ShareWithout(radius) is > 0 and var share
            && Vector3.DistanceSquared(centre, Eye) < Square(radius + share * Vector3.Distance(Subject, Eye));

    /// <summary>
    /// The share of the way to the subject on which props of that size vanish. At eye level trees may hang into the picture.
    /// </summary>
    private float ShareWithout(float radius) => radius switch
    {
        > LargestProp => 0,
        > LargestSmallProp => MostPropsGone * FromAboveTrees,
        _ => Math.Max(MostSmallPropsGoneFromAbove * FromAboveTrees, MostSmallPropsGone),
    };

    private static float Square(float value) => value * value;
}
