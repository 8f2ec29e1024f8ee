using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>The ring of golden dashes that shows where a safe zone ends, in the world's own coordinates.</summary>
internal static class SafeZoneMark
{
    private const float DashLength = 1.5f, Width = 0.14f, AboveGround = 0.03f;

    public static byte[] ToGlb(Area zone, NavMesh ground)
    {
        var mesh = new MeshBuilder().Use(Palette.Gold, glow: 0.35f);
        int dashes = (int)(zone.Radius * MathF.Tau / DashLength);
        for (int dash = 0; dash < dashes; dash++)
        {
            mesh.Skin(2, 1, Vector3.UnitY, (u, v) =>
            {
                var place = zone.Centre + Plan.Heading((dash + u * 0.7f) * 360 / dashes) * (zone.Radius - Width * v);
                return place.At(ground.HeightAt(place.At(0)) + AboveGround);
            });
        }

        var glb = new GlbWriter { Extras = { ["leftHanded"] = true } };
        glb.AddNode("Ring", glb.AddMesh("Ring", (mesh, glb.AddMaterial("Ring"))), extras: new() { ["shadow"] = false });
        return glb.ToBytes();
    }
}
