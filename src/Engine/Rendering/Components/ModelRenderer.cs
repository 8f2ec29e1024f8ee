namespace Kel.Engine;

internal enum ModelDetail { Full, Distant, Unseen }

/// <summary>
/// What rigid and skinned meshes share. In the world a model that is far away, or behind many others, is "distant":
/// it shows its simpler mesh, has no ink line, and leaves its shadow to its blob.
/// </summary>
public abstract class ModelRenderer : ObjectRenderer
{
    private const float FaintestShadowCaster = 0.5f;

    private int _boundsVersion;
    private Mesh? _boundsMesh;
    private Vector3 _centre;
    private float _radius;

    public Mesh? Mesh { get; set; }

    /// <summary>
    /// The same with fewer triangles, or none, for where few pixels are left of each. It changes nothing else.
    /// </summary>
    public Mesh? MiddleMesh { get; set; }

    /// <summary>A simpler mesh with the same parts, or none.</summary>
    public Mesh? FarMesh { get; set; }

    /// <summary>From here on it is distant.</summary>
    public float FarDistance { get; set; } = 22;

    /// <summary>From here on it is not drawn.</summary>
    public float DrawDistance { get; set; } = float.PositiveInfinity;

    /// <summary>The blob that stands in for its shadow.</summary>
    public BlobShadow? Blob { get; set; }

    /// <summary>A rigid part of a figure, such as a weapon: its shadow would lie there without its bearer's.</summary>
    private bool IsGear => this is MeshRenderer && SharedMaterial is { Shader.HasOutline: true };

    /// <summary>The distance of its nearest point from the eye; null where the list can't show it.</summary>
    internal float? DistanceIn(DrawList list)
    {
        if (Mesh is null) return null;

        float distance = DistanceFrom(list, Mesh);
        return list.Frustum.Touches(_centre, _radius) ? distance : null;
    }

    /// <summary>How closely the camera of a list looks at it.</summary>
    internal ModelDetail DetailIn(DrawList list) =>
        Mesh is null || !IsDistant(list, DistanceFrom(list, Mesh)) ? ModelDetail.Full
        : list.Frustum.Touches(_centre, _radius) ? ModelDetail.Distant
        : ModelDetail.Unseen;

    /// <summary>Whether the sun's shadow map that goes with a camera's list has this model in it.</summary>
    internal bool HasSunShadowIn(DrawList list) =>
        list.ShadowSpace is { } space && IsRunning && CastsShadows && Layers.Contains(RenderQuality.ShadowCasters, Object.Layer)
        && DistanceIn(list) is { } distance && !IsDistant(list, distance) && space.Touches(_centre, 0);

    protected internal sealed override void Submit(DrawList list)
    {
        if (Mesh is null) return;

        float distance = DistanceFrom(list, Mesh);
        if (distance > DrawDistance * list.DistanceScale) return;

        bool isDistant = IsDistant(list, distance);
        if (list.IsShadow && isDistant && (Blob is { IsRunning: true } || IsGear)) return;
        if (!list.Frustum.Touches(_centre, _radius)) return;

        Mesh mesh = (isDistant ? FarMesh : distance > RenderQuality.Current.FullMeshDistance ? MiddleMesh : null)
            ?? Mesh;
        var instance = new MeshInstance(Object.WorldMatrix) { Projected = Layers.Contains(list.ProjectedLayers, Object.Layer) ? 1 : 0 };
        ShaderVariant variant = Pose(list, isDistant, ref instance);
        ShaderVariant opened = GivesWay(list, out float left) ? variant | ShaderVariant.Opening : variant;
        bool isInked = !list.IsShadow && !isDistant && distance < RenderQuality.Current.OutlineDistance;
        float shade = Object.Layer == Layers.MainPlayer && list.Opening is { } opening ? opening.ShareOfSubject : 1;
        Material[] materials = SharedMaterials;
        for (int part = 0; part < Math.Min(mesh.Parts.Length, materials.Length); part++)
        {
            Material material = materials[part];
            instance.Tint = material.LinearTint;
            instance.Tint.W *= shade;
            if (instance.Tint.W <= (list.IsShadow ? FaintestShadowCaster : 0)) continue;

            bool fades = instance.Tint.W < 1 && !list.IsShadow && material.Shader.State.Blend == BlendMode.Opaque;
            if (!fades) instance.Tint.W *= left;
            list.AddInstances(1, mesh, part, material, fades ? variant | ShaderVariant.Fade : opened, _centre).Fill(instance);
            if (isInked && !fades && material.Shader.HasOutline)
            {
                list.AddInstances(1, mesh, part, material, opened | ShaderVariant.Outline, _centre).Fill(instance);
            }
        }
    }

    /// <summary>A ball around all that the mesh can show, in the object's space.</summary>
    private protected abstract (Vector3 Centre, float Radius) BoundsOf(Mesh mesh);

    private protected virtual ShaderVariant Pose(DrawList list, bool isDistant, ref MeshInstance instance) =>
        ShaderVariant.None;

    private bool GivesWay(DrawList list, out float left)
    {
        left = 1;
        if (list.Opening is not { } opening || Object.Layer == Layers.MainPlayer) return false;
        if (!Opening.CouldBeFilledBy(_radius)) return opening.IsBeforeEye(_centre, _radius);

        left = opening.ShareOf(_centre, _radius);
        return left < 1 || opening.MayCut(_centre, _radius);
    }

    // The model that the camera follows keeps its detail however many stand before it.
    private bool IsDistant(DrawList list, float distance) =>
        distance > FarDistance * list.DistanceScale
            || (distance > list.CrowdDistance && Object.Layer != Layers.MainPlayer);

    private float DistanceFrom(DrawList list, Mesh mesh)
    {
        UpdateBounds(mesh);
        return list.Camera.ShowsWorld && !list.Camera.Orthographic
            ? Math.Max(Vector3.Distance(list.Eye, _centre) - _radius, 0)
            : 0;
    }

    private void UpdateBounds(Mesh mesh)
    {
        if (_boundsVersion == Object.WorldVersion && _boundsMesh == mesh) return;

        _boundsVersion = Object.WorldVersion;
        _boundsMesh = mesh;
        (Vector3 centre, float radius) = BoundsOf(mesh);
        Vector3 scale = Vector3.Abs(Object.WorldScale);
        _centre = Object.ToWorld(centre);
        _radius = radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z));
    }
}
