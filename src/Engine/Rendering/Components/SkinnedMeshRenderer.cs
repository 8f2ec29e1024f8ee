namespace Kel.Engine;

/// <summary>Draws a mesh in the pose of an animator. All copies of a mesh with like materials are one draw.</summary>
public sealed class SkinnedMeshRenderer : ModelRenderer
{
    /// <summary>How far a pose may reach beyond the model at rest.</summary>
    private const float Reach = 1.6f;

    /// <summary>Without one the mesh is drawn as it was modelled.</summary>
    public Animator? Animator { get; set; }

    private protected override (Vector3 Centre, float Radius) BoundsOf(Mesh mesh)
    {
        float scale = Animator?.Set.Skeleton.RestScale ?? 1;
        return (mesh.Centre * scale, mesh.Radius * scale * Reach);
    }

    private protected override ShaderVariant Pose(DrawList list, bool isDistant, ref MeshInstance instance)
    {
        if (Animator is null || Animator.Set.Skeleton.Joints.IsEmpty) return ShaderVariant.None;

        instance.FirstBone = Animator.Pose(list.Frame, isDistant);
        return ShaderVariant.Skinned;
    }
}
