namespace Kel.Engine;

/// <summary>A ribbon along the way that its object has come.</summary>
public sealed class TrailRenderer : EffectRenderer
{
    private readonly List<Mark> _marks = [];

    /// <summary>How long a piece of it lasts.</summary>
    public float Seconds { get; set; } = 0.3f;

    /// <summary>Half the width of a ribbon that faces the camera.</summary>
    public float Size { get; set; } = 0.1f;

    /// <summary>
    /// Where it is set, the ribbon is instead what this line from the object's origin sweeps, as behind a blade.
    /// </summary>
    public Vector3 Edge { get; set; }

    public EffectPicture Picture { get; set; } = EffectPicture.Beam;

    public Color Color { get; set; } = Color.White;

    /// <inheritdoc cref="ParticleRecipe.Glow"/>
    public float Glow { get; set; } = 0.4f;

    /// <inheritdoc cref="ParticleRecipe.Cover"/>
    public float Cover { get; set; } = 0.6f;

    public int MarkCount => _marks.Count;

    public override void Clear() => _marks.Clear();

    protected internal override void Submit(DrawList list)
    {
        if (_marks.Count < 2 || Seconds <= 0 || SharedMaterial is not { } material) return;

        Span<SpriteVertex> corners = list.AddQuads(_marks.Count - 1, material, material.RenderQueue, Object.Position);
        var band = new BandWriter(corners, Picture, new Vector4(Cover, Glow, 0, 0));
        for (int i = 0; i < _marks.Count; i++)
        {
            Mark mark = _marks[i];
            float left = 1 - Maths.Clamp01((float)(Time.Now - mark.Made) / Seconds);
            Vector3 way = _marks[Math.Min(i + 1, _marks.Count - 1)].Place - _marks[Math.Max(i - 1, 0)].Place;
            Vector3 side = Vector3.Cross(way, list.Camera.Object.Forward).Normalized() * Size * Object.WorldScale.X * left;
            (Vector3 low, Vector3 high) = Edge == default
                ? (mark.Place - side, mark.Place + side)
                : (mark.Place, mark.Tip);
            band.Add(low, high, i / (_marks.Count - 1f), (Color with { A = Color.A * left }).Packed);
        }
    }

    private protected override void Step(float seconds)
    {
        while (_marks.Count > 0 && Time.Now - _marks[0].Made >= Seconds) _marks.RemoveAt(0);

        var mark = new Mark(Object.Position, Object.ToWorld(Edge), Time.Now);
        if (_marks is not [.., var last] || !last.Tip.IsNear(mark.Tip)) _marks.Add(mark);
    }

    private readonly record struct Mark(Vector3 Place, Vector3 Tip, double Made);
}
