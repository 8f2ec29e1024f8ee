namespace Kel.Engine;

/// <summary>Cuts a box out of the scene's mesh while it runs, and follows its object.</summary>
public sealed class NavObstacle : Component
{
    private (NavMesh? Mesh, CutOut Shape) _cut;

    public Vector3 Center { get; set; }

    /// <summary>In the object's own space.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public override void Update()
    {
        Vector3 center = Object.ToWorld(Center);
        Vector3 size = Vector3.Abs(Size * Object.WorldScale);
        CutFrom(Navigation.Mesh, new CutOut(new Vector2(center.X, center.Z), new Vector2(size.X, size.Z), Rotations.YawOf(Object.Forward)));
    }

    public override void OnDisable() => CutFrom(null, default);

    private void CutFrom(NavMesh? mesh, CutOut shape)
    {
        if (_cut == (mesh, shape)) return;

        _cut.Mesh?.RemoveCutOut(_cut.Shape);
        mesh?.AddCutOut(shape);
        _cut = (mesh, shape);
    }
}
