/*
 * Builds the ring round a safe zone as a mesh laid on the ground and returns it as GLB bytes. The
 * circle is cut into equal links, each a diamond followed by two thin strands. Both are drawn in
 * distances along and across the circle, which Place turns into points of the world.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// Where a safe zone ends: a golden chain of links and diamonds let into the ground, in the world's own coordinates.
/// </summary>
internal static class SafeZoneMark
{
    private const float LinkLength = 2.4f, LinkWidth = 0.05f, StrandsApart = 0.13f;
    private const float DiamondLength = 0.6f, DiamondWidth = 0.34f, Gap = 0.12f;
    private const float AboveGround = 0.03f;

    public static byte[] ToGlb(Area zone, NavMesh ground)
    {
        var mesh = new MeshBuilder().Use(Palette.Gold, glow: 0.35f);
        int links = (int)(zone.Radius * MathF.Tau / LinkLength);
        // The links are stretched to close the ring: a radius of 10 m has room for 26.18, so there
        // are 26 of about 2.417 m.
        float length = zone.Radius * MathF.Tau / links;
        for (int link = 0; link < links; link++)
        {
            float middle = link * length;
            // The sum and difference of u and v turn the unit square on its corner: (0, 0) becomes
            // the diamond's rear tip, (1, 0) a point at its side.
            mesh.Skin(1, 1, Vector3.UnitY, (u, v) => Place(middle + (u + v - 1) * DiamondLength / 2, (u - v) * DiamondWidth / 2));

            float start = middle + DiamondLength / 2 + Gap;
            float end = middle + length - DiamondLength / 2 - Gap;
            foreach (float side in (float[])[-StrandsApart / 2, StrandsApart / 2])
            {
                mesh.Skin(
                    3, 1, Vector3.UnitY, (u, v) => Place(float.Lerp(start, end, u), side + (0.5f - v) * LinkWidth));
            }
        }

        var glb = new GlbWriter { Extras = { ["leftHanded"] = true } };
        glb.AddNode("Ring", glb.AddMesh("Ring", (mesh, glb.AddMaterial("Ring"))), extras: new() { ["shadow"] = false });
        return glb.ToBytes();

        Vector3 Place(float along, float outwards)
        {
            // A distance along the circle divided by the radius is an angle in radians, while
            // Heading takes degrees.
            var place = zone.Centre + Plan.Heading(float.RadiansToDegrees(along / zone.Radius)) * (zone.Radius + outwards);
            return place.At(ground.HeightAt(place.At(0)) + AboveGround);
        }
    }
}
