using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>The copies of one mesh, sorted into square cells so that most are culled many at a time.</summary>
internal sealed class SceneryBatch
{
    private const float CellSide = 24;

    /// <summary>The last share of the draw distance, over which a copy shrinks away instead of vanishing.</summary>
    private const float ShrinkingShare = 0.2f;

    private const float WindReach = 0.35f;

    /// <summary>
    /// With plain shading, undergrowth becomes distant this much earlier: it has more triangles than all else together.
    /// </summary>
    private const float PlainUndergrowthDetail = 0.3f;

    /// <summary>The radius from which a copy counts as large.</summary>
    private const float LargeRadius = 1.5f;

    private static readonly int GivesWayId = Shader.PropertyId("_GivesWay");
    private static readonly List<MeshInstance> Near = [];
    private static readonly List<MeshInstance> Far = [];
    private static readonly List<MeshInstance> Opened = [];

    private readonly Mesh _mesh;
    private readonly Material[] _materials;
    private readonly Cell[] _cells;
    private readonly bool _givesWay;

    public SceneryBatch(Mesh mesh, Material[] materials, MeshInstance[] instances)
    {
        (_mesh, _materials) = (mesh, materials);
        _givesWay = materials.Any(material => material.GetVector(GivesWayId).X > 0);
        _cells = [.. instances.GroupBy(CellOf).Select(cell => MakeCell([.. cell]))];
    }

    public Mesh? FarMesh { get; init; }
    public float FarDistance { get; init; }
    public float DrawDistance { get; init; }
    public bool CastsShadows { get; init; }

    /// <summary>Whether it is grass, herbs and the like, and has to cost little.</summary>
    private bool IsPlainUndergrowth =>
        RenderQuality.Current.PlainShading && !CastsShadows && _mesh.Radius < LargeRadius;

    public void Submit(DrawList list, bool isProjectedOn)
    {
        if (list.IsShadow && !CastsShadows) return;

        float drawDistance = DrawDistance * list.DistanceScale;

        // Shadows are cast near the eye only, where two versions would cost a draw more than they save.
        float farDistance = FarMesh is null || list.IsShadow
            ? float.PositiveInfinity
            : FarDistance * list.DistanceScale;
        if (IsPlainUndergrowth) farDistance *= PlainUndergrowthDetail;
        Opening? opening = _givesWay ? list.Opening : null;
        foreach (ref readonly Cell cell in _cells.AsSpan())
        {
            Vector3 outside = Vector3.Max(Vector3.Abs(list.Eye - cell.Centre) - cell.Extents, Vector3.Zero);
            if (outside.Length() >= drawDistance || !list.Frustum.Touches(cell.Centre, cell.Extents)) continue;

            Gather(cell, list, farDistance, drawDistance, opening);
        }

        Flush(Near, _mesh, list, isProjectedOn);
        Flush(Opened, _mesh, list, isProjectedOn, ShaderVariant.Opening);
        if (FarMesh is not null) Flush(Far, FarMesh, list, isProjectedOn);
    }

    /// <summary>Adds the large casters in their simplest form, however far from the eye.</summary>
    public void SubmitLarge(DrawList list)
    {
        if (!CastsShadows) return;

        foreach (Cell cell in _cells)
        {
            for (int i = 0; i < cell.Balls.Length; i++)
            {
                Vector4 ball = cell.Balls[i];
                if (ball.W >= LargeRadius && list.Frustum.Touches(ball.AsVector3(), ball.W)) Far.Add(cell.Instances[i]);
            }
        }

        Flush(Far, FarMesh ?? _mesh, list, isProjectedOn: false);
    }

    private static (int, int) CellOf(MeshInstance instance) =>
        ((int)MathF.Floor(instance.ToWorld.X.W / CellSide), (int)MathF.Floor(instance.ToWorld.Z.W / CellSide));

    private void Gather(in Cell cell, DrawList list, float farDistance, float drawDistance, Opening? opening)
    {
        // Each blade would be shaded with the opening, though grass hides little more than feet.
        bool mayHide = !IsPlainUndergrowth;
        for (int i = 0; i < cell.Balls.Length; i++)
        {
            Vector3 centre = cell.Balls[i].AsVector3();
            float radius = cell.Balls[i].W;
            float distance = Vector3.Distance(list.Eye, centre) - radius;
            if (distance >= drawDistance || !list.Frustum.Touches(centre, radius)) continue;

            MeshInstance instance = cell.Instances[i];
            if (radius > CellSide && !list.Frustum.Touches(centre, ExtentsOf(instance.ToWorld))) continue;

            float size = (1 - distance / drawDistance) / ShrinkingShare;
            if (size < 1) instance.ToWorld = new BoneMatrix(Matrix4x4.CreateScale(size) * instance.ToWorld.ToMatrix());
            if (opening is not { } cut || !(cut.IsBeforeEye(centre, radius) || (mayHide && cut.MayOpen(centre, radius))))
            {
                (distance > farDistance ? Far : Near).Add(instance);
                continue;
            }

            if (mayHide) cut.Cut(ref instance, _mesh, radius);
            if (instance.Tint.W > 0) Opened.Add(instance);
        }
    }

    // The ball around a flat piece of ground reaches far into views that show nothing of it; its box does not.
    private Vector3 ExtentsOf(in BoneMatrix toWorld)
    {
        Vector4 own = _mesh.Extents.AsVector4();
        return new Vector3(Along(toWorld.X), Along(toWorld.Y), Along(toWorld.Z));

        float Along(Vector4 row) => Vector4.Dot(Vector4.Abs(row), own) + WindReach;
    }

    private void Flush(
        List<MeshInstance> gathered, Mesh mesh, DrawList list, bool isProjectedOn, ShaderVariant variant = ShaderVariant.None)
    {
        if (gathered.Count == 0) return;

        Add(CollectionsMarshal.AsSpan(gathered), mesh, list, variant, gathered[0].ToWorld.Transform(mesh.Centre), isProjectedOn);
        gathered.Clear();
    }

    private void Add(ReadOnlySpan<MeshInstance> copies, Mesh mesh, DrawList list, ShaderVariant variant, Vector3 centre, bool isProjectedOn)
    {
        for (int part = 0; part < Math.Min(mesh.Parts.Length, _materials.Length); part++)
        {
            Material material = _materials[part];
            bool isOneColored = IsPlainUndergrowth && mesh.ReadsOneTexel && material.Shader == ShaderLibrary.Lit;
            ShaderVariant shading = variant == ShaderVariant.None && isOneColored ? ShaderVariant.Corners : variant;
            Span<MeshInstance> added = list.AddInstances(copies.Length, mesh, part, material, shading, centre);
            if (added.IsEmpty) continue;

            copies.CopyTo(added);
            Vector4 tint = material.LinearTint;
            foreach (ref MeshInstance instance in added)
            {
                instance.Tint *= tint;
                instance.Projected = isProjectedOn ? 1 : 0;
            }
        }
    }

    private Cell MakeCell(MeshInstance[] instances)
    {
        var balls = new Vector4[instances.Length];
        Vector3 min = new Vector3(float.MaxValue);
        Vector3 max = new Vector3(float.MinValue);
        for (int i = 0; i < instances.Length; i++)
        {
            Matrix4x4 toWorld = instances[i].ToWorld.ToMatrix();
            Vector3 centre = Vector3.Transform(_mesh.Centre, toWorld);
            float radius = _mesh.Radius * Math.Max(toWorld.X.Length(), Math.Max(toWorld.Y.Length(), toWorld.Z.Length())) + WindReach;
            balls[i] = new Vector4(centre, radius);
            min = Vector3.Min(min, centre - new Vector3(radius));
            max = Vector3.Max(max, centre + new Vector3(radius));
        }

        return new Cell((min + max) / 2, (max - min) / 2, instances, balls);
    }

    // PERF: a value, so that all cells of a batch lie side by side while most are passed over.
    private readonly record struct Cell(Vector3 Centre, Vector3 Extents, MeshInstance[] Instances, Vector4[] Balls);
}
