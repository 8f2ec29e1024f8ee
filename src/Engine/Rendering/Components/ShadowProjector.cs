namespace Kel.Engine;

/// <summary>
/// Darkens the world along its object's +z by the alpha of a picture, usually one that an orthographic camera on the
/// same object has drawn. One projector works at a time.
/// </summary>
public sealed class ShadowProjector : Component
{
    private static readonly RunningSet<ShadowProjector> Running = new();
    private static readonly int PictureId = Shader.PropertyId("_ShadowTex");
    private static readonly int IntensityId = Shader.PropertyId("_Intensity");

    /// <summary>Holds the picture as "_ShadowTex" and its darkness, from 0 to 1, as "_Intensity".</summary>
    public Material? Material { get; set; }

    /// <summary>Half the height of the picture in the world.</summary>
    public float OrthographicSize { get; set; } = 10;

    public float AspectRatio { get; set; } = 1;

    /// <summary>The layers that it does not darken.</summary>
    public int IgnoredLayers { get; set; }

    internal static ShadowProjector? Active => Running.Items is [{ Picture: not null } first, ..] ? first : null;

    internal Texture? Picture => Material?.GetTexture(PictureId);

    internal float Intensity => Material?.GetVector(IntensityId).X ?? 0;

    internal Matrix4x4 ViewProjection =>
        Projections.View(Object.Position, Object.Rotation) * Projections.Orthographic(new Vector2(AspectRatio, 1) * OrthographicSize, 0, 1);

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);
}
