namespace Kel.Engine;

/// <summary>Offers a mesh as <see cref="Navigation.Mesh"/> while it runs.</summary>
public sealed class NavSurface : Component
{
    public NavMesh? Mesh { get; set; }

    public override void OnEnable() => Navigation.Surfaces.Add(this);

    public override void OnDisable() => Navigation.Surfaces.Remove(this);
}
