namespace Kel.Engine;

/// <summary>
/// The flickering glow round each lamp of a scene, as strong as <see cref="Lighting.LampGlow"/> says.
/// </summary>
internal sealed class LampHalos : ObjectRenderer
{
    private const float RadiusByReach = 0.24f;
    private const float Opacity = 0.55f;
    private const float Farthest = 150;

    // In radii: from nearer by it would lie over the whole picture like a fog.
    private const float Blinding = 0.8f;
    private const float Harmless = 3;

    private readonly Material _material = new(ShaderLibrary.Halo);

    public Lamp[] Lamps { get; set; } = [];

    protected internal override void Submit(DrawList list)
    {
        float glow = Lighting.Current.LampGlow;
        if (list.IsShadow || glow <= 0) return;

        Vector3 right = list.Camera.Object.Right;
        Vector3 up = list.Camera.Object.Up;
        foreach (Lamp lamp in Lamps)
        {
            Vector3 toEye = list.Eye - lamp.Position;
            float distance = toEye.Length();
            float radius = lamp.Reach * RadiusByReach + 0.3f;
            if (distance > Farthest || !list.Frustum.Touches(lamp.Position, radius)) continue;

            // Drawn a little before the lamp, whose own housing would cut it.
            Vector3 color = Vector3.SquareRoot(Vector3.Normalize(lamp.Color));
            Vector3 centre = lamp.Position + toEye.Normalized() * 0.4f;
            float flicker = 1 + 0.07f * MathF.Sin(Time.Cycle * 6 + lamp.Position.X * 5 + lamp.Position.Z);
            float strength = Opacity * glow * flicker * Maths.SmoothStep(radius * Blinding, radius * Harmless, distance);
            Span<SpriteVertex> quad = list.AddQuads(1, _material, _material.RenderQueue, list.Eye);
            var tint = new Color(color.X, color.Y, color.Z, strength);
            Billboards.Write(quad, centre, right * radius, up * radius, tint, cover: 0, glow: 0.1f);
        }
    }
}
