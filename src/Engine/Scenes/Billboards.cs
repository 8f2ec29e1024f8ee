namespace Kel.Engine;

/// <summary>Soft discs that face the camera.</summary>
internal static class Billboards
{
    /// <param name="cover">From 0, which only adds light, to 1, which hides what is behind.</param>
    /// <param name="glow">Makes it brighter than white.</param>
    public static void Write(Span<SpriteVertex> quad, Vector3 centre, Vector3 right, Vector3 up, Color color, float cover, float glow)
    {
        uint packed = color.Packed;
        var extra = new Vector4(cover, glow, 0, 0);
        quad[0] = new SpriteVertex(centre - right - up, new Vector2(0, 1), packed, extra);
        quad[1] = new SpriteVertex(centre - right + up, new Vector2(0, 0), packed, extra);
        quad[2] = new SpriteVertex(centre + right + up, new Vector2(1, 0), packed, extra);
        quad[3] = new SpriteVertex(centre + right - up, new Vector2(1, 1), packed, extra);
    }
}
