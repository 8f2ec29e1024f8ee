/*
 * Works out the light at points of a picture: sun with shadows, ambient light, lamps, gloss and
 * haze. The constructor films the solids once from the sun, and Open later compares a point's
 * depth with that film. Shade colours a point of a solid through Open and Paint, then adds rim,
 * highlight and sheen; bare ground goes to Paint directly. Results are linear light, so ThroughAir
 * has to come before Grade, which turns them into screen colours.
 */
using Kel.Engine;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>A lamp in the picture.</summary>
internal readonly record struct Flame(Vector3 Position, Vector3 Color, float Reach);

/// <summary>Lights what stands in a picture as the game lights its world, with one sun and its shadows.</summary>
internal sealed class Sunlight
{
    private const int ShadowSize = 1536;

    private readonly Lighting _hour;
    private readonly Vector3 _toSun;
    private readonly Vector3 _eye;
    private readonly IReadOnlyList<Flame> _flames;
    private readonly Film _shadows;
    private readonly Matrix4x4 _toShadows;
    private readonly float _shadowBias;

    public Sunlight(Lighting hour, Vector3 toSun, Vector3 eye, Vector3 centre, float reach, IReadOnlyList<Solid> solids,
        IReadOnlyList<Flame> flames)
    {
        (_hour, _toSun, _eye, _flames) = (hour, Vector3.Normalize(toSun), eye, flames);

        // The sun looks from so far away that its rays are as good as parallel.
        float distance = reach * 20;
        // A point that lies reach metres to the side of the centre lands on the film's border:
        // scale * reach / distance is 768, half of 1536.
        float scale = ShadowSize / 2f / reach * distance;
        // The slanted up vector keeps the view defined with the sun straight overhead, where (0,
        // 1, 0) would be parallel to the line of sight. The second matrix puts depth into W, so X
        // / W and Y / W are columns and rows with the centre in the middle.
        _toShadows = Matrix4x4.CreateLookAt(centre + _toSun * distance, centre, Vector3.Normalize(new(0.01f, 1, 0.02f)))
            * new Matrix4x4(scale, 0, 0, 0, 0, -scale, 0, 0, -ShadowSize / 2f, -ShadowSize / 2f, 0, -1, 0, 0, 0, 0);
        _shadows = new(ShadowSize, ShadowSize, _toShadows, [.. solids]);
        // About three film points, as one covers reach / 768; less would let surfaces shade
        // themselves.
        _shadowBias = reach * 0.004f;
    }

    public Vector3 Shade(in Sight sight)
    {
        Vector3 position = sight.Position;
        Vector3 view = Vector3.Normalize(_eye - position);
        Vector3 normal = sight.Normal;
        // A surface seen from behind is lit as if it faced the eye. The margin spares normals that
        // merely lean past the outline.
        if (Vector3.Dot(normal, view) < -0.15f && !sight.Solid.IsCutOut) normal = -normal;
        Vector3 albedo = sight.Color;
        var finish = sight.Finish;
        float openness = sight.Openness;
        float skin = Smooth(0.7f, 0.9f, finish.Skin);
        float sun = float.Lerp(Open(position, normal), 1, 0.45f * skin);
        Vector3 color = Paint(
            albedo, position, normal, openness, sight.Solid.IsCutOut ? 0.35f : skin * 0.3f, sun, skin);

        // Strongest at grazing angles, but cut to a twentieth on surfaces that look straight up,
        // or floors seen from low down would shine.
        float rim = Smooth(0.55f, 0.95f, 1 - MathF.Max(Vector3.Dot(normal, view), 0))
            * (0.35f + 0.65f * Math.Clamp(normal.Y * 0.6f + 0.5f, 0, 1)) * (1 - 0.95f * Smooth(0.9f, 0.98f, normal.Y));
        color += _hour.RimColor * (new Vector3(0.3f) + albedo) * (rim * openness * (0.45f + 0.55f * sun));

        float facing = MathF.Max(Vector3.Dot(normal, Vector3.Normalize(_toSun + view)), 0);
        float highlight = Smooth(0.25f, 0.75f, MathF.Pow(facing, float.Lerp(14, 90, finish.Gloss)));
        color += (new Vector3(0.25f) + albedo) * _hour.SunColor * (highlight * finish.Gloss * (0.25f + 0.75f * sun) * 0.8f);
        if (finish.Gloss > 0.7f)
        {
            float up = Vector3.Reflect(-view, normal).Y;
            // No surroundings are traced: the height of the reflected ray alone chooses between
            // dark below the horizon and two brighter steps above it.
            float mirrored = Smooth(-0.15f, 0.15f, up) * 0.75f + Smooth(0.45f, 0.6f, up) * 0.6f;
            color = Vector3.Lerp(color, albedo * ((0.25f + 1.25f * mirrored) * (0.6f + 0.4f * openness)), 0.6f);
        }

        // The Skin value marks hair too: fully around 0.5, fading out by 0.3 and by 0.7, where
        // skin begins.
        float hair = 1 - Smooth(0.1f, 0.2f, MathF.Abs(finish.Skin - 0.5f));
        if (hair > 0)
        {
            // Zero where the dot product is 0.95, which draws a ring; 0.022 to either side the
            // sheen is down to 1/e.
            float ring = (Vector3.Dot(normal, Vector3.Normalize(view + new Vector3(0, 1.35f, 0) + _toSun * 0.3f)) - 0.95f) / 0.022f;
            float sheen = hair * MathF.Exp(-ring * ring) * (0.35f + 0.65f * sun) * openness;
            color += (albedo * 3 + new Vector3(0.09f, 0.09f, 0.13f)) * sheen;
        }
        return Vector3.Lerp(color, albedo * 2.6f, sight.Glow);
    }

    /// <summary>
    /// The painted look: one narrow edge between light and shade, and shadows that keep their colour.
    /// </summary>
    public Vector3 Paint(Vector3 albedo, Vector3 position, Vector3 normal, float openness, float wrap, float sun, float skin = 0)
    {
        // Without wrap the edge runs from -0.12 to 0.34; the 0.35 of a cut-out widens it to -0.47
        // and 0.515.
        float ramp = Smooth(-0.12f - wrap, 0.34f + wrap * 0.5f, Vector3.Dot(normal, _toSun));
        float lit = ramp * sun;
        Vector3 ambient = (Vector3.Lerp(_hour.GroundAmbient, _hour.SkyAmbient, normal.Y * 0.5f + 0.5f) + Lamplight(position, normal))
            * openness;
        // Keeps the strongest channel and lowers the rest: (0.8, 0.4, 0.2) becomes (0.8, 0.2,
        // 0.05). The 0.05 avoids dividing by zero for black.
        Vector3 saturated = albedo * albedo / MathF.Max(MathF.Max(albedo.X, MathF.Max(albedo.Y, albedo.Z)), 0.05f);
        Vector3 color = Vector3.Lerp(albedo, saturated, 0.45f * (1 - lit))
            * (ambient + _hour.SunColor * (lit * float.Lerp(1, openness, 0.35f)));
        // ramp * (1 - ramp) * 4 is 1 halfway and 0 at both ends, so this warm tint stays on the
        // edge of the light.
        color += albedo * new Vector3(1, 0.28f, 0.14f) * (ramp * (1 - ramp) * 4 * sun * (0.05f + 0.03f * skin));
        return color + albedo * new Vector3(0.3f, 0.15f, 0.12f) * (skin * (1 - lit));
    }

    /// <summary>1 in full sun, 0 in shadow.</summary>
    public float Open(Vector3 position, Vector3 normal)
    {
        Vector4 place = Vector4.Transform(new Vector4(position + normal * _shadowBias * 2, 1), _toShadows);
        float x = place.X / place.W;
        float y = place.Y / place.W;
        float open = 0;
        for (int tap = 0; tap < 9; tap++)
        {
            int column = (int)(x + (tap % 3 - 1) * 1.3f);
            int row = (int)(y + (tap / 3 - 1) * 1.3f);
            bool isOutside = column < 0 || row < 0 || column >= ShadowSize || row >= ShadowSize;
            // Nearness is used as 1 / depth: a tap is open if the point, less the bias, lies
            // before what the sun saw there. Places outside the film count as open, and are tested
            // first so that they aren't looked up.
            open += isOutside || _shadows.NearnessAt(column, row) is var nearness && nearness * (place.W - _shadowBias) < 1 ? 1 : 0;
        }
        // With a strength of 0.8, nine blocked taps still leave 0.2.
        return float.Lerp(1, open / 9, _hour.ShadowStrength);
    }

    /// <summary>The air between the eye and a point takes its colour away.</summary>
    public Vector3 ThroughAir(Vector3 color, Vector3 position, float density)
    {
        float distance = Vector3.Distance(_eye, position);
        float sunward = MathF.Max(Vector3.Dot(Vector3.Normalize(position - _eye), _toSun), 0);
        float thickness = 0.35f + 0.65f * MathF.Exp(-MathF.Max(position.Y, 0) * _hour.FogHeightFalloff);
        float amount = (1 - MathF.Exp(-distance * density * thickness)) * _hour.FogMost;
        return Vector3.Lerp(
            color, Vector3.Lerp(_hour.FogColor, _hour.FogSunColor, MathF.Pow(sunward, 4) * 0.7f), amount);
    }

    /// <summary>From light to the screen's colours, as the game does it.</summary>
    public static Vector3 Grade(Vector3 light)
    {
        Vector3 color = new(Shoulder(light.X), Shoulder(light.Y), Shoulder(light.Z));
        float luminance = Vector3.Dot(color, new(0.3f, 0.6f, 0.1f));
        // Raising saturation by a tenth can push a channel below zero, which Pow would turn into
        // NaN.
        color = Vector3.Max(Vector3.Lerp(new(luminance), color, 1.1f), Vector3.Zero);
        color *= Vector3.Lerp(new(0.95f, 1, 1.07f), new(1.03f, 1, 0.96f), Smooth(0.05f, 0.5f, luminance));
        color = Vector3.Min(
            new(MathF.Pow(color.X, 1 / 2.2f), MathF.Pow(color.Y, 1 / 2.2f), MathF.Pow(color.Z, 1 / 2.2f)), Vector3.One);
        return Vector3.Lerp(color, color * color * (new Vector3(3) - 2 * color), 0.2f);

        // Straight up to 0.62, then bends towards 1 without a kink: 1.0 gives about 0.86.
        static float Shoulder(float c) => c < 0.62f ? c : 0.62f + 0.38f * (1 - MathF.Exp((0.62f - c) / 0.38f));
    }

    private Vector3 Lamplight(Vector3 position, Vector3 normal)
    {
        var light = Vector3.Zero;
        foreach (Flame flame in _flames)
        {
            Vector3 toFlame = flame.Position - position;
            float squared = toFlame.LengthSquared();
            // Cubed below, it fades out gently at Reach; at half of it, 0.75 cubed leaves 0.42.
            float falloff = MathF.Max(1 - squared / Square(flame.Reach), 0);
            light += flame.Color * (falloff * falloff * falloff * (0.55f + 0.45f * Vector3.Dot(normal, toFlame) / MathF.Sqrt(squared + 0.01f)));
        }
        // However many lamps add up, the brightest channel stays below 1 / 0.35, about 2.9.
        return light / (1 + 0.35f * MathF.Max(light.X, MathF.Max(light.Y, light.Z)));
    }
}
