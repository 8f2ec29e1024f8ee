namespace Kel.Engine;

/// <summary>Fills quads with a picture that is stretched along a band, given one cross-section after another.</summary>
internal ref struct BandWriter(Span<SpriteVertex> corners, EffectPicture picture, Vector4 surface)
{
    private readonly Vector2 _start = EffectSheet.Uv(picture, 0, 0);
    private readonly Vector2 _end = EffectSheet.Uv(picture, 1, 1);
    private Span<SpriteVertex> _free = corners;
    private SpriteVertex _low;
    private SpriteVertex _high;

    /// <param name="along">0 begins a new band; 1 is the picture's right edge.</param>
    public void Add(Vector3 low, Vector3 high, float along, uint color)
    {
        SpriteVertex lastLow = _low;
        SpriteVertex lastHigh = _high;
        float x = float.Lerp(_start.X, _end.X, along);
        _low = new SpriteVertex(low, _start with { X = x }, color, surface);
        _high = new SpriteVertex(high, _end with { X = x }, color, surface);
        if (along == 0) return;

        _free[0] = lastLow;
        _free[1] = lastHigh;
        _free[2] = _high;
        _free[3] = _low;
        _free = _free[4..];
    }

    /// <summary>The whole picture on one quad.</summary>
    public void AddQuad(Vector3 centre, Vector3 right, Vector3 up, uint color)
    {
        _free[3] = new SpriteVertex(centre + right - up, new Vector2(_end.X, _start.Y), color, surface);
        _free[2] = new SpriteVertex(centre + right + up, _end, color, surface);
        _free[1] = new SpriteVertex(centre - right + up, new Vector2(_start.X, _end.Y), color, surface);
        _free[0] = new SpriteVertex(centre - right - up, _start, color, surface);
        _free = _free[4..];
    }
}
