namespace Kel.Engine;

/// <summary>Draws a rigid mesh, one material for each part.</summary>
public sealed class MeshRenderer : ModelRenderer
{
    private protected override (Vector3 Centre, float Radius) BoundsOf(Mesh mesh) => (mesh.Centre, mesh.Radius);
}
