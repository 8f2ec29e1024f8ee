using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// What one camera draws in one frame. The order is by queue, then from far to near (see-through things
/// in perspective only), then as added. Solid meshes of one queue are instanced, and neighbours in the
/// order that draw alike become one draw.
/// </summary>
public sealed class DrawList
{
    private readonly List<DrawCall> _added = [];
    private readonly List<DrawOrder> _order = [];
    private readonly List<DrawCall> _sorted = [];
    private readonly List<SpriteVertex> _looseQuads = [];
    private readonly List<MeshInstance> _looseInstances = [];
    private readonly List<(DrawCall Call, int Count, int PlaceInCall)> _runs = [];
    private readonly Dictionary<GroupKey, DrawCall> _groups = [];
    private Frustum _frustum;

    internal DrawList(FrameGeometry frame) => Frame = frame;

    /// <summary>The camera that is drawn for, also in the list of its shadows.</summary>
    public Camera Camera { get; private set; } = null!; // bound in Begin

    public Vector3 Eye { get; private set; }
    public ref readonly Frustum Frustum => ref _frustum;

    /// <summary>Whether this list fills the sun's shadow map.</summary>
    public bool IsShadow { get; private set; }

    internal FrameGeometry Frame { get; }

    /// <summary>
    /// Models beyond it show their distant mesh whatever their own distance says, because the view is crowded.
    /// </summary>
    internal float CrowdDistance { get; set; }

    /// <summary>The place of the renderer that is being asked, if it has one.</summary>
    internal DrawPlace? Place { get; set; }

    /// <summary>The layers that the projector draws on.</summary>
    internal int ProjectedLayers { get; set; }

    /// <summary>By what all draw distances are multiplied. A view from above, as for a map, shows everything.</summary>
    internal float DistanceScale { get; private set; }

    /// <summary>What the camera keeps free before its subject, if it has one.</summary>
    internal Opening? Opening { get; private set; }

    /// <summary>The space in which things cast shadows from the sun, if any do.</summary>
    internal Frustum? ShadowSpace { get; set; }

    internal ReadOnlySpan<DrawCall> Calls => CollectionsMarshal.AsSpan(_sorted);

    private Vector4 Clip => Place?.Clip ?? default;

    /// <summary>Draws a run of kept quads.</summary>
    public void Add(QuadMesh quads, int firstQuad, int quadCount, Material material, in Matrix4x4 toWorld, int queue)
    {
        if (quadCount <= 0) return;

        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)firstQuad + (uint)quadCount, (uint)quads.QuadCount);
        DrawCall call = NewCall(material, queue, toWorld.Translation);
        call.Quads = quads;
        call.First = firstQuad;
        call.Count = quadCount;
        call.ToWorld = toWorld;
        call.Variant = ShaderVariant.Quads;
    }

    /// <summary>Gives the corners of new quads, in world space, to be filled before anything else is added.</summary>
    public Span<SpriteVertex> AddQuads(int count, Material material, int queue, Vector3 centre)
    {
        if (count <= 0) return [];

        DrawCall call = NewCall(material, queue, centre);
        call.Quads = Frame.Quads;
        call.First = _looseQuads.Count / 4;
        call.Count = count;
        call.ToWorld = Matrix4x4.Identity;
        call.Variant = ShaderVariant.Quads;
        return FrameGeometry.Extend(_looseQuads, count * 4);
    }

    /// <summary>Draws one part of a mesh, in its material's queue.</summary>
    public void Add(Mesh mesh, int part, Material material, in MeshInstance instance) =>
        AddInstances(1, mesh, part, material, ShaderVariant.None, instance.ToWorld.Transform(mesh.Centre)).Fill(instance);

    /// <summary>Lets what comes later in the order ignore the depth of what came before.</summary>
    public void ClearDepth(int queue) => NewCall(null, queue, Eye);

    internal void Begin(Camera camera, in Matrix4x4 viewProjection, bool isShadow)
    {
        for (int i = 0; i < _order.Count; i++) _added[i].Forget();
        _order.Clear();
        _sorted.Clear();
        _groups.Clear();
        _looseQuads.Clear();
        _looseInstances.Clear();
        _runs.Clear();
        Camera = camera;
        Eye = camera.Object.Position;
        IsShadow = isShadow;
        _frustum = new Frustum(viewProjection);
        DistanceScale = DistanceScaleOf(camera);
        Opening = isShadow ? null : Engine.Opening.Of(camera);
        CrowdDistance = float.MaxValue;
        ProjectedLayers = 0;
        ShadowSpace = null;
        Place = null;
    }

    /// <summary>
    /// Gives new instances, to be filled before anything else is added; none where they are not drawn at all.
    /// </summary>
    internal Span<MeshInstance> AddInstances(int count, Mesh mesh, int part, Material material, ShaderVariant variant, Vector3 centre)
    {
        if (IsShadow && !material.Shader.State.DepthWrite) return [];

        DrawCall call = CallFor(mesh, part, material, variant, centre);
        _runs.Add((call, count, call.Count));
        call.Count += count;
        return FrameGeometry.Extend(_looseInstances, count);
    }

    /// <summary>Sorts the calls, moves their data into the frame's and joins neighbours.</summary>
    internal void Finish()
    {
        CollectionsMarshal.AsSpan(_order).Sort();
        foreach (DrawOrder order in _order)
        {
            DrawCall call = _added[order.Index];
            PlaceInFrame(call);
            if (_sorted.Count > 0 && _sorted[^1].IsContinuedBy(call)) _sorted[^1].Count += call.Count;
            else _sorted.Add(call);
        }

        ReadOnlySpan<MeshInstance> loose = CollectionsMarshal.AsSpan(_looseInstances);
        foreach ((DrawCall call, int count, int placeInCall) in _runs)
        {
            loose[..count].CopyTo(CollectionsMarshal.AsSpan(Frame.Instances)[(call.First + placeInCall)..]);
            loose = loose[count..];
        }
    }

    private static float DistanceScaleOf(Camera camera)
    {
        if (camera.Orthographic) return float.PositiveInfinity;

        RenderQuality quality = RenderQuality.Current;
        float levelness = camera.Subject is null ? 0 : Maths.SmoothStep(-0.5f, -0.15f, camera.Object.Forward.Y);
        return quality.DistanceScale * float.Lerp(1, quality.LevelSight, levelness);
    }

    private DrawCall CallFor(Mesh mesh, int part, Material material, ShaderVariant variant, Vector3 centre)
    {
        int queue = material.RenderQueue;
        if ((variant & ShaderVariant.Fade) != 0) queue = Math.Max(queue, Shader.TransparentQueue);
        bool isSolid = queue <= Shader.LastOpaqueQueue;
        var key = new GroupKey(mesh, material.BatchKey, part, (int)variant, Place?.Queue ?? queue);
        if (isSolid && _groups.TryGetValue(key, out DrawCall? group) && group.Clip == Clip) return group;

        DrawCall call = NewCall(material, queue, centre);
        call.Mesh = mesh;
        call.Part = part;
        call.Variant = variant;
        if (isSolid) _groups[key] = call;
        return call;
    }

    private void PlaceInFrame(DrawCall call)
    {
        if (call.Mesh is not null)
        {
            call.First = Frame.Instances.Count;
            FrameGeometry.Extend(Frame.Instances, call.Count);
        }
        else if (call.Quads == Frame.Quads)
        {
            ReadOnlySpan<SpriteVertex> corners = CollectionsMarshal.AsSpan(_looseQuads).Slice(call.First * 4, call.Count * 4);
            call.First = Frame.Quads.QuadCount;
            Frame.Quads.Append(corners);
        }
    }

    private DrawCall NewCall(Material? material, int queue, Vector3 centre)
    {
        if (_order.Count == _added.Count) _added.Add(new DrawCall());
        DrawCall call = _added[_order.Count];
        call.Material = material;
        call.Queue = Place?.Queue ?? queue;
        call.Clip = Clip;

        bool goesByDistance = material is not null && queue > Shader.LastOpaqueQueue && !Camera.Orthographic;
        float distance = material is null ? float.MaxValue : goesByDistance ? Vector3.DistanceSquared(Eye, centre) : 0;
        _order.Add(new DrawOrder(call.Queue, material is null ? int.MinValue : queue, distance, _order.Count));
        return call;
    }

    private readonly record struct GroupKey(Mesh Mesh, ulong Material, int Part, int Variant, int Queue);
}
