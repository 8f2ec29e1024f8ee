namespace Kel.Engine;

/// <summary>The part of the world that a shadow map covers.</summary>
/// <param name="Range">Half its side, as the sun sees it.</param>
/// <param name="Depth">How far it reaches towards the sun, and away from it.</param>
/// <param name="Size">The side of the map in texels.</param>
internal readonly record struct ShadowSquare(Vector3 Centre, float Range, float Depth, int Size, Vector3 SunDirection)
{
    /// <summary>The side of a texel in the world.</summary>
    public float Texel => Range * 2 / Size;

    public Matrix4x4 ViewProjection
    {
        get
        {
            // The map moves in whole texels, or the edges of shadows would crawl with the camera.
            Quaternion fromSun = Rotations.Looking(-SunDirection);
            Vector3 centre = fromSun.Turn(Vector3.Round(Quaternion.Conjugate(fromSun).Turn(Centre) / Texel) * Texel);
            return Projections.View(centre, fromSun) * Projections.Orthographic(new Vector2(Range), -Depth, Depth);
        }
    }
}
