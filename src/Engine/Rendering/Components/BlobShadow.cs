namespace Kel.Engine;

/// <summary>A soft dark disc on the ground, for a model that has no shadow from the sun.</summary>
public sealed class BlobShadow : ObjectRenderer
{
    /// <summary>Keeps it clear of uneven ground.</summary>
    private const float Lift = 0.07f;

    /// <summary>The disc fades out towards its edge, so it is drawn larger than it looks.</summary>
    private const float SidePerRadius = 2.8f;

    private static readonly Material Shade = new(ShaderLibrary.BlobShadow);
    private static readonly Vector4 Tint = new(Lighting.Linear(0x1C2C48), 0.62f);

    public BlobShadow() => CastsShadows = false;

    public float Radius { get; set; } = 0.5f;

    /// <summary>The model whose shadow it is, if any.</summary>
    public ModelRenderer? Owner { get; set; }

    protected internal override void Submit(DrawList list)
    {
        if (!list.Camera.ShowsWorld) return;

        float side = Radius * Math.Abs(Object.WorldScale.X) * SidePerRadius;
        Vector3 centre = Object.Position + Vector3.UnitY * Lift;
        if (!list.Frustum.Touches(centre, side)) return;
        if (Owner is not null && (!Owner.IsRunning || Owner.HasSunShadowIn(list))) return;

        Matrix4x4 toWorld = Matrix4x4.CreateScale(side);
        toWorld.Translation = centre;
        float opacity = Owner?.SharedMaterial?.LinearTint.W ?? 1;
        list.Add(Shapes.Square, 0, Shade, new MeshInstance(toWorld, Tint with { W = Tint.W * opacity }));
    }
}
