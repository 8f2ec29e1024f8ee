/*
 * Draws a fixed number of small quads in a square that moves with the camera. For each mote,
 * Submit works out its spot from a seed and the clock, wraps it into the square, lifts it above
 * the ground and fades it, then lets WritePetal or WriteFirefly fill its four vertices. Nothing is
 * kept per mote from frame to frame.
 */
namespace Kel.Engine;

/// <summary>
/// Petals or fireflies. Each one's place follows from the time alone, and repeats all over the world, so that only
/// those in a square before the camera need be drawn.
/// </summary>
internal sealed class Motes : ObjectRenderer
{
    private const int Count = 170;
    private const float Side = 40;
    private const float PetalHeight = 5;
    private const float Largest = 0.2f;

    // Right before the eye one petal would be as large as a figure.
    private const float TooNear = 1;
    private const float NearEnough = 3;

    private static readonly Vector3[] Seeds = MakeSeeds();
    private static readonly Vector3 Wind = new(0.7f, 0, 0.25f);

    private readonly Material _material = new(ShaderLibrary.Halo);

    public MoteKind Kind { get; set; }

    public Color Color { get; set; }

    protected internal override void Submit(DrawList list)
    {
        if (list.IsShadow || list.Camera.Orthographic) return;

        SceneObject camera = list.Camera.Object;
        Vector3 right = camera.Right;
        Vector3 up = camera.Up;
        // A level view puts the middle 18 m ahead, so the square still reaches slightly behind the
        // eye.
        Vector3 centre = (list.Eye + camera.Forward * (Side * 0.45f)).Flat();
        Vector3 corner = centre - new Vector3(Side / 2, 0, Side / 2);
        Span<SpriteVertex> quads = list.AddQuads(Count, _material, _material.RenderQueue, list.Eye);
        for (int i = 0; i < Count; i++)
        {
            float time = Time.Cycle * (0.7f + 0.6f * Seeds[i].Y) + i * 1.7f;
            // Taking the corner off before wrapping and adding it again keeps a mote still in the
            // world while the square moves. A spot at 30 with the corner at 100 gives -70, wraps
            // to 10 and lands at 110; with the corner at 101 it is 110 again.
            Vector3 place = Seeds[i] * Side + new Vector3(MathF.Sin(time * 0.5f), 0, MathF.Cos(time * 0.37f)) * 1.2f - corner;
            if (Kind == MoteKind.Petals) place += Wind * time;
            place = corner + new Vector3(Maths.Repeat(place.X, Side), 0, Maths.Repeat(place.Z, Side));

            // Gone at 20 m from the middle, full at 16 m, so the jump from one edge to the other
            // is never seen. It has to be measured before the height is added.
            float fade = Maths.SmoothStep(Side / 2, Side / 2 - 4, Vector3.Distance(place, centre));
            place.Y = Math.Max(Navigation.Mesh?.HeightAt(place) ?? 0, 0);
            place.Y += Kind == MoteKind.Petals ? PetalHeightAt(time) : 1.3f + 0.9f * MathF.Sin(time * 0.31f);
            fade *= Maths.SmoothStep(TooNear, NearEnough, Vector3.Distance(place, list.Eye));
            Span<SpriteVertex> quad = quads.Slice(i * 4, 4);
            // The span was taken for the full count, so a skipped mote is zeroed: its corners
            // coincide and cover nothing.
            if (fade == 0 || !list.Frustum.Touches(place, Largest)) quad.Clear();
            else if (Kind == MoteKind.Petals) WritePetal(quad, right, up, place, time, fade);
            else WriteFirefly(quad, right, up, place, time, fade);
        }
    }

    private static Vector3[] MakeSeeds()
    {
        // A fixed seed gives the same layout in each run.
        var random = new Random(Count);
        return [.. Enumerable.Range(0, Count).Select(_ => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()))];
    }

    /// <summary>
    /// Sinks by 0.55 per unit of time and starts again at the top: at time 2 it is 3.9.
    /// </summary>
    private static float PetalHeightAt(float time) => Maths.Repeat(-time * 0.55f, PetalHeight);

    private void WritePetal(Span<SpriteVertex> quad, Vector3 right, Vector3 up, Vector3 place, float time, float fade)
    {
        (float sin, float cos) = MathF.SinCos(time * 1.6f);
        Vector3 along = (right * cos + up * sin) * 0.1f;
        Vector3 across = (up * cos - right * sin) * (0.045f + 0.025f * MathF.Sin(time * 4));
        // Fades in over the topmost metre, which hides the leap from the ground back up.
        Color color = Color with { A = fade * Maths.Clamp01(PetalHeight - PetalHeightAt(time)) };
        Billboards.Write(quad, place, along, across, color, cover: 1, glow: 0);
    }

    private void WriteFirefly(Span<SpriteVertex> quad, Vector3 right, Vector3 up, Vector3 place, float time, float fade)
    {
        const float Radius = 0.13f;
        // Blinks: dark while the sine is below -0.6, full above 0.5.
        Color color = Color with { A = fade * Maths.SmoothStep(-0.6f, 0.5f, MathF.Sin(time * 1.2f)) };
        Billboards.Write(quad, place, right * Radius, up * Radius, color, cover: 0, glow: 1);
    }
}
