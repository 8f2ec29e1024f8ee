namespace Kel.Engine;

/// <summary>A light that burns as brightly as <see cref="Lighting.LampGlow"/> says. Its colour is linear.</summary>
public readonly record struct Lamp(Vector3 Position, Vector3 Color, float Reach);

/// <summary>
/// Many copies of few meshes that never move, placed in world space and without scene objects. Clones
/// share what was added.
/// </summary>
public sealed class Scenery : ObjectRenderer
{
    internal static new readonly RunningSet<Scenery> Running = new();

    [Cloned]
    private List<SceneryBatch> _batches = [];

    [Cloned]
    private List<Lamp> _lamps = [];

    internal int BatchCount => _batches.Count;

    internal ListView<Lamp> Lamps => new(_lamps);

    public override void OnEnable()
    {
        base.OnEnable();
        Running.Add(this);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        Running.Remove(this);
    }

    /// <summary>Places copies of all rigid meshes at or below an object, whose own placement does not count.</summary>
    public void Add(
        SceneObject model, ReadOnlySpan<MeshInstance> places, float drawDistance = float.PositiveInfinity, bool castsShadows = true)
    {
        Matrix4x4.Invert(model.WorldMatrix, out Matrix4x4 toModel);
        foreach (MeshRenderer piece in model.GetAllBelow<MeshRenderer>(includeInactive: true))
        {
            if (piece.Mesh is null) continue;

            MeshInstance[] instances = places.ToArray();
            Matrix4x4 inModel = piece.Object.WorldMatrix * toModel;
            foreach (ref MeshInstance instance in instances.AsSpan())
            {
                instance.ToWorld = new BoneMatrix(inModel * instance.ToWorld.ToMatrix());
            }

            _batches.Add(new SceneryBatch(piece.Mesh, piece.SharedMaterials, instances)
            {
                FarMesh = piece.FarMesh,
                FarDistance = piece.FarDistance,
                DrawDistance = Math.Min(drawDistance, piece.DrawDistance),
                CastsShadows = castsShadows && piece.CastsShadows,
            });
        }
    }

    /// <summary>Places copies of a mesh, with one material for each of its parts.</summary>
    public void Add(
        Mesh mesh, Material[] materials, ReadOnlySpan<MeshInstance> places,
        float drawDistance = float.PositiveInfinity, bool castsShadows = true, (Mesh Mesh, float Distance)? far = null) =>
        _batches.Add(new SceneryBatch(mesh, materials, places.ToArray())
        {
            FarMesh = far?.Mesh,
            FarDistance = far?.Distance ?? 0,
            DrawDistance = drawDistance,
            CastsShadows = castsShadows,
        });

    /// <summary>Of all lamps, the few nearest to what the camera looks at give light.</summary>
    public void AddLamp(Vector3 position, Vector3 linearColor, float reach) =>
        _lamps.Add(new Lamp(position, linearColor, reach));

    /// <summary>Adds what is large enough to cast a shadow that shows from afar.</summary>
    internal void SubmitLarge(DrawList list)
    {
        foreach (SceneryBatch batch in _batches) batch.SubmitLarge(list);
    }

    protected internal override void Submit(DrawList list)
    {
        bool isProjectedOn = Layers.Contains(list.ProjectedLayers, Object.Layer);
        foreach (SceneryBatch batch in _batches) batch.Submit(list, isProjectedOn);
    }
}
