namespace Kel.Engine;

/// <summary>Draws a mesh in the pose of an animator. All copies of a mesh with like materials are one draw.</summary>
public sealed class SkinnedMeshRenderer : ModelRenderer
{
    /// <summary>How far a pose may reach beyond the model at rest.</summary>
    private const float Reach = 1.6f;

    /// <summary>Whoever is this far above the ground no longer treads on it.</summary>
    private const float Airborne = 0.4f;
    private const float SteepestGround = 0.7f;

    internal static new readonly RunningSet<SkinnedMeshRenderer> Running = new();

    /// <summary>Without one the mesh is drawn as it was modelled.</summary>
    public Animator? Animator { get; set; }

    public override void OnEnable()
    {
        base.OnEnable();
        Running.Add(this);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Running.Remove(this);
        if (Animator.Exists()) Animator.Detail = ModelDetail.Full;
    }

    private protected override (Vector3 Centre, float Radius) BoundsOf(Mesh mesh)
    {
        float scale = Animator?.Set.Skeleton.RestScale ?? 1;
        return (mesh.Centre * scale, mesh.Radius * scale * Reach);
    }

    private protected override ShaderVariant Pose(DrawList list, bool isDistant, ref MeshInstance instance)
    {
        if (Animator is null || Animator.Set.Skeleton.Joints.IsEmpty) return ShaderVariant.None;

        instance.FirstBone = Animator.Pose(list.Frame, isDistant);
        if (!isDistant && list.Camera.ShowsWorld && Navigation.Mesh is { } mesh)
            instance.Slope = SlopeBelow(Object.Position, mesh.Heights);
        return ShaderVariant.Skinned;
    }

    private static Vector2 SlopeBelow(Vector3 feet, HeightField ground)
    {
        if (MathF.Abs(feet.Y - ground.At(feet)) > Airborne) return default;

        Vector3 normal = ground.NormalAt(feet);
        Vector2 slope = -new Vector2(normal.X, normal.Z) / normal.Y;
        return slope * Math.Min(1, SteepestGround / Math.Max(slope.Length(), 1e-3f));
    }
}
