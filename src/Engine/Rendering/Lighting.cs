using System.Text.Json.Serialization;

namespace Kel.Engine;

/// <summary>The light of one place and hour. Colours are linear and may be brighter than 1.</summary>
public sealed record Lighting
{
    static Lighting() => FrameLoop.Resetting += () => Current = Day;

    public static Lighting Day { get; } = new();

    public static Lighting Dusk { get; } = new()
    {
        SunDirection = new Vector3(0.50f, 0.34f, -0.72f),
        SunColor = Linear(0xFFB27A, 1.25f),
        SkyAmbient = Linear(0x9A9CE0, 0.62f),
        GroundAmbient = Linear(0xB08A9A, 0.34f),
        FogColor = Linear(0xDCB4B8),
        FogSunColor = Linear(0xFFCF94),
        RimColor = Linear(0xFFD0A0, 0.75f),
        FogStart = 26,
        FogDensity = 0.0075f,
        FogHeightFalloff = 0.030f,
        FogMost = 0.93f,
        LampGlow = 1,
    };

    /// <summary>
    /// For models in windows: daylight from over the viewer's left shoulder (in the camera's own space), no fog.
    /// </summary>
    public static Lighting Studio { get; } = new() { SunDirection = new Vector3(-0.45f, 0.55f, -0.70f), FogMost = 0, ShadowStrength = 0 };

    /// <summary>What world cameras draw by. A scene sets it when it starts.</summary>
    public static Lighting Current { get; set; } = Day;

    /// <summary>Towards the sun; of any length.</summary>
    public Vector3 SunDirection { get; init; } = new(0.55f, 0.75f, 0.5f);

    public Vector3 SunColor { get; init; } = Linear(0xFFE9C8, 1.05f);
    public Vector3 SkyAmbient { get; init; } = Linear(0xA9C4F0, 0.70f);
    public Vector3 GroundAmbient { get; init; } = Linear(0xC8B090, 0.36f);
    public Vector3 RimColor { get; init; } = Linear(0xDFF2FF, 0.55f);
    public Vector3 FogColor { get; init; } = Linear(0xBCD8E6);

    /// <summary>The fog's colour when looking towards the sun.</summary>
    public Vector3 FogSunColor { get; init; } = Linear(0xFFE6C4);

    public float FogStart { get; init; } = 30;
    public float FogDensity { get; init; } = 0.005f;
    public float FogHeightFalloff { get; init; } = 0.035f;

    /// <summary>The most that fog hides, from 0 to 1.</summary>
    public float FogMost { get; init; } = 0.92f;

    /// <summary>
    /// A panorama with the zenith at its top and the horizon at 85 % of its height; null gives a gradient.
    /// </summary>
    [JsonIgnore]
    public Texture? Sky { get; init; }

    /// <summary>How brightly the scenery's lamps burn.</summary>
    public float LampGlow { get; init; }

    public float Bloom { get; init; } = 0.55f;

    /// <summary>How much of the sun a shadow takes away, from 0 to 1.</summary>
    public float ShadowStrength { get; init; } = 1;

    /// <summary>How much of the sun the drifting shadows of clouds take away, from 0 to 1.</summary>
    public float CloudShade { get; init; } = 0.3f;

    /// <summary>The linear form of a colour written as 0xRRGGBB, times a strength.</summary>
    public static Vector3 Linear(uint rgb, float strength = 1) =>
        Linear(new Vector3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255) * strength;

    /// <summary>The linear form of an sRGB colour.</summary>
    public static Vector3 Linear(Vector3 color) =>
        new(MathF.Pow(color.X, 2.2f), MathF.Pow(color.Y, 2.2f), MathF.Pow(color.Z, 2.2f));
}
