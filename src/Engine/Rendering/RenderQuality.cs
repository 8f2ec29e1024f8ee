namespace Kel.Engine;

/// <summary>What the picture may cost.</summary>
/// <param name="Samples">Samples a pixel, for smooth edges.</param>
/// <param name="ShadowMapSize">The side of the sun's shadow map; 0 for none.</param>
/// <param name="ShadowRange">Half the side of the square before the camera in which things cast shadows.</param>
/// <param name="OutlineDistance">Characters further away have no ink line. With one sample a pixel it is 0, for
/// the line would break into dots.</param>
/// <param name="DetailedModels">How many of the nearest models may show their full mesh.</param>
/// <param name="DistanceScale">Multiplies all draw distances and those at which distant meshes take over.</param>
/// <param name="WorldScale">The side of the world's picture over that of the screen. Names and windows
/// stay sharp.</param>
/// <param name="LevelSight">Multiplies these distances once more as the player's view sinks to eye
/// level, whence one sees much further.</param>
/// <param name="FullMeshDistance">Figures further away show their middle mesh, until they are distant.</param>
/// <param name="PlainShading">Less work for each pixel: the ground is lit at its corners, and textures
/// are read from one mipmap.</param>
public sealed record RenderQuality(
    int Samples, int ShadowMapSize, float ShadowRange, bool Bloom, float OutlineDistance, int DetailedModels, float DistanceScale,
    float WorldScale = 1, float LevelSight = 1, float FullMeshDistance = float.PositiveInfinity, bool PlainShading = false)
{
    static RenderQuality() => FrameLoop.Resetting += () =>
    {
        Current = High;
        ShadowCasters = Layers.All;
    };

    public static RenderQuality Low { get; } =
        new(
            1, 0, 0, Bloom: false, OutlineDistance: 0, DetailedModels: 4,
            DistanceScale: 0.66f, WorldScale: 0.75f, LevelSight: 0.6f, FullMeshDistance: 9, PlainShading: true);
    public static RenderQuality Medium { get; } = new(4, 2048, 24, Bloom: true, OutlineDistance: 24, DetailedModels: 12, DistanceScale: 1);
    public static RenderQuality High { get; } = new(4, 3072, 28, Bloom: true, OutlineDistance: 32, DetailedModels: 12, DistanceScale: 1);

    public static RenderQuality Current { get; set; } = High;

    /// <summary>The layers that cast shadows from the sun; 0 switches these shadows off at every quality.</summary>
    public static int ShadowCasters { get; set; } = Layers.All;
}
