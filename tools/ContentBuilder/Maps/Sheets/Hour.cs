/*
 * Pairs the light on the land with the colours of the sky above it, for one time of day. Hour.Of
 * looks the pair up and builds a new record on each call, so callers share no state. Day, Sunset,
 * Dusk and the last arm override parts of a Lighting preset directly, while the other arms go
 * through Weather, which takes the fog colours from the sky it is handed. SkyPainting then paints
 * from the Sky colours and turns GlowYaw into the direction of its glow.
 */
using Kel.Engine;
using static Kel.Engine.Lighting;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// Hour.Of gives a value without an arm of its own the last arm's light, and Twilight gets its look
/// in just that way. A new value therefore compiles and runs before it has colours. Renaming a
/// value also changes the text that SkyName returns. Day comes first, so it is what a TimeOfDay
/// left unset holds.
/// </summary>
internal enum TimeOfDay { Day, Sunset, Dusk, Twilight, Amber, Dawn, Ember, Night, Frost, Morning, Storm }

/// <summary>The colours that a sky is painted with.</summary>
internal sealed record SkyColors(
    uint Zenith, uint Middle, uint Horizon, uint Glow, uint Mist, uint CloudLit, uint CloudShade, uint FarRange, uint NearRange);

/// <summary>The light and sky of one time of day. Cameras mostly look north, along +Z.</summary>
/// <param name="GlowYaw">Where the sky is brightest.</param>
internal sealed record Hour(Lighting Lighting, SkyColors Sky, float GlowYaw)
{
    /// <summary>
    /// Built from the enum name, so Sunset gives "sky_sunset". The invariant lower case keeps the
    /// result the same whatever the culture of the machine that runs the builder.
    /// </summary>
    public static string SkyName(TimeOfDay time) => $"sky_{time.ToString().ToLowerInvariant()}";

    /// <summary>
    /// Bare Day and Dusk are presets of Lighting, brought in by the static using; the enum's values
    /// are written with their type. Whatever a "with" leaves out stays as the preset has it: Sunset
    /// sets no FogStart, so it keeps that of Dusk. The nine sky colours go by position, from Zenith
    /// to NearRange, and being plain uints they can be swapped without an error. In the Weather
    /// arms GlowYaw is 40 degrees with the sign of the sun's X: 0.8 for Amber gives 40, -0.75 for
    /// Storm gives -40, and an X of zero would give 0.
    /// </summary>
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
            Dusk with
            {
                SunDirection = new(-0.8f, 0.42f, -0.2f),
                SunColor = Linear(0xffc8a0, 0.58f),
                SkyAmbient = Linear(0x7c8ee0, 0.6f),
                GroundAmbient = Linear(0x848cb0, 0.36f),
                RimColor = Linear(0xffc8a4, 0.6f),
                FogColor = Linear(0x9080b4),
                FogSunColor = Linear(0xdca498),
                FogDensity = 0.0065f,
                LampGlow = 1.3f,
                ShadowStrength = 0.85f,
            },
            new(0x222e6c, 0x6a60ac, 0xdc988c, 0xffbc78, 0x9c8ab8, 0xe4a49c, 0x72609c, 0x7c6ca8, 0x484884), GlowYaw: -76),
        TimeOfDay.Amber => Weather(new(0.8f, 0.46f, -0.4f), sun: 0xffdca4, shade: 0xa8b4dc, haze: 0.007f, lamps: 0.5f,
            new(0x4c84ac, 0x9cc0c4, 0xf8dca8, 0xffd080, 0xe8d0a8, 0xfff0d0, 0xc0a898, 0xc8b49c, 0x88848c)),
        TimeOfDay.Dawn => Weather(new(0.55f, 0.5f, -0.6f), sun: 0xffe0d0, shade: 0xbcb0ec, haze: 0.006f, lamps: 0.8f,
            new(0x5860b8, 0xc09cd4, 0xffd0b8, 0xffe0a0, 0xf0ccd0, 0xffe8d8, 0xd0a0c4, 0xd8b0c8, 0x9080b4)),
        TimeOfDay.Ember => Weather(new(-0.6f, 0.6f, -0.35f), sun: 0xf0b890, shade: 0x8c80ac, haze: 0.014f, lamps: 1.5f,
            new(0x201828, 0x502c38, 0xb85838, 0xff8840, 0x70403c, 0xd87850, 0x482c38, 0x684044, 0x382834)),
        TimeOfDay.Night => Weather(new(-0.4f, 0.75f, -0.45f), sun: 0xb8c8f4, shade: 0x6c7cd0, haze: 0.009f, lamps: 1.5f,
            new(0x080c30, 0x182460, 0x3c549c, 0x90a8e0, 0x34488c, 0x8094d0, 0x283470, 0x304080, 0x1c2858)),
        TimeOfDay.Frost => Weather(new(-0.6f, 0.5f, -0.5f), sun: 0xe4e4e0, shade: 0x90b4e8, haze: 0.011f, lamps: 0.8f,
            new(0x4870a8, 0x90b8d8, 0xdcecf4, 0xfff4e8, 0xc0d8ec, 0xffffff, 0xa0b8d8, 0xb0c8e0, 0x7898c0)),
        TimeOfDay.Morning => Weather(new(0.7f, 0.6f, -0.4f), sun: 0xfff4d4, shade: 0xa8d0dc, haze: 0.009f, lamps: 0.2f,
            new(0x58a0c0, 0xa0d4d8, 0xecf4dc, 0xfff8d0, 0xd4ecdc, 0xffffff, 0xb0d0d0, 0xa8d0c4, 0x68a498)),
        TimeOfDay.Storm => Weather(new(-0.75f, 0.55f, -0.2f), sun: 0xf4e4c0, shade: 0x94a4bc, haze: 0.008f, lamps: 1,
            new(0x283444, 0x546474, 0xc8b890, 0xffd890, 0x909ca0, 0xd8d0b8, 0x485464, 0x78848c, 0x485460)),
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
                FogDensity = 0.008f,
                LampGlow = 1.25f,
                ShadowStrength = 0.75f,
            },
            new(0x1c2860, 0x4858a4, 0xa498cc, 0xf4b4a4, 0x8c94c8, 0xd8b8d4, 0x646cac, 0x7880bc, 0x485490), GlowYaw: -35),
    };

    /// <summary>A light whose fog is the sky's own mist, so that the land fades into it.</summary>
    private static Hour Weather(Vector3 towardsSun, uint sun, uint shade, float haze, float lamps, SkyColors sky) =>
        new(
            Day with
            {
                SunDirection = towardsSun,
                SunColor = Linear(sun),
                SkyAmbient = Linear(shade, 0.7f),
                GroundAmbient = Linear(sky.Mist, 0.36f),
                FogColor = Linear(sky.Mist),
                FogSunColor = Linear(sky.Horizon),
                FogStart = 24,
                FogDensity = haze,
                LampGlow = lamps,
            },
            sky, GlowYaw: 40 * MathF.Sign(towardsSun.X));
}
