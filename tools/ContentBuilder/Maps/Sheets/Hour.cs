using Kel.Engine;
using static Kel.Engine.Lighting;

namespace Kel.ContentBuilder.Maps;

internal enum TimeOfDay { Day, Sunset, Dusk, Twilight }

/// <summary>The colours that a sky is painted with.</summary>
internal sealed record SkyColors(
    uint Zenith, uint Middle, uint Horizon, uint Glow, uint Mist, uint CloudLit, uint CloudShade, uint FarRange, uint NearRange);

/// <summary>The light and sky of one time of day. Cameras mostly look north, along +Z.</summary>
/// <param name="GlowYaw">Where the sky is brightest.</param>
internal sealed record Hour(Lighting Lighting, SkyColors Sky, float GlowYaw)
{
    public static string SkyName(TimeOfDay time) => $"sky_{time.ToString().ToLowerInvariant()}";

    public static Hour Of(TimeOfDay time) => time switch
    {
        TimeOfDay.Day => new(
            Day with { SunDirection = new(-0.55f, 0.75f, -0.5f), FogStart = 24, FogDensity = 0.0058f },
            new(0x3d7fc0, 0x86bfe4, 0xd9ecec, 0xffe9cc, 0xd3e6ea, 0xfffaf2, 0xa9c3dc, 0xa9cbdc, 0x6a9db4), GlowYaw: -130),
        TimeOfDay.Sunset => new(
            Dusk with
            {
                SunDirection = new(-0.58f, 0.46f, -0.67f),
                SunColor = Linear(0xffd8b0, 1f),
                SkyAmbient = Linear(0xb0b0e8, 0.7f),
                FogColor = Linear(0xd4b8cc),
                FogDensity = 0.005f,
                LampGlow = 0.7f,
            },
            new(0x4a68b4, 0x98a0d4, 0xfccfb0, 0xffd498, 0xe0bcc8, 0xffe4c4, 0xc89cbc, 0xc8a4bc, 0x8078a8), GlowYaw: -6),
        TimeOfDay.Dusk => new(
            Dusk with { SunDirection = new(-0.8f, 0.42f, 0.2f), SunColor = Linear(0xffd09c, 0.95f), SkyAmbient = Linear(0x94ace4, 0.7f) },
            new(0x4a5aa8, 0xa08ac4, 0xf2c0b0, 0xffd896, 0xe6bcc0, 0xffdcb8, 0xb890b8, 0xc49ab4, 0x75689c), GlowYaw: -76),
        _ => new(
            Dusk with
            {
                SunDirection = new(0.7f, 0.58f, -0.2f),
                SunColor = Linear(0xdce4ff, 0.92f),
                SkyAmbient = Linear(0x7c90e0, 0.62f),
                GroundAmbient = Linear(0x8880b0, 0.4f),
                RimColor = Linear(0xc0d8ff, 0.6f),
                FogColor = Linear(0x7888c4),
                FogSunColor = Linear(0xa8b8e8),
                FogStart = 24,
                FogDensity = 0.011f,
                LampGlow = 1.25f,
                ShadowStrength = 0.75f,
            },
            new(0x1c2860, 0x4858a4, 0xa498cc, 0xf4b4a4, 0x8c94c8, 0xd8b8d4, 0x646cac, 0x7880bc, 0x485490), GlowYaw: -35),
    };
}
