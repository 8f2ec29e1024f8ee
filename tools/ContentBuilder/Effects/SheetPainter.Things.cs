/*
 * Computes colour and opacity for the pictures from EffectPicture.Sword on, one pixel at a time.
 * Paint calls Thing, which derives polar and 0-to-1 coordinates from x and y and hands each shape
 * those it needs. Several shapes work out a depth that is above 0 inside the outline; Step makes a
 * soft edge of it, and Grey or Shade adds the colour. Nothing is kept between pixels.
 */
using Kel.ContentBuilder.Modelling;
using Kel.Engine;
using static System.MathF;

namespace Kel.ContentBuilder.Effects;

// The pictures that have shading or colours of their own. What is grey takes the particle's colour.
internal static partial class SheetPainter
{
    /// <summary>
    /// Shade takes the first colour of a ramp for share 0 and the last for share 1, so the order
    /// matters.
    /// </summary>
    private static readonly Vector3[] FireRamp = Ramp(0xC02008, 0xF85808, 0xFFA018, 0xFFE070, 0xFFFCE0);
    private static readonly Vector3[] WaterRamp = Ramp(0x0C48C0, 0x1478E8, 0x30B8F8, 0x98E8FF, 0xFFFFFF);
    private static readonly Vector3[] SteelRamp = Ramp(0x2838E0, 0x3880FF, 0x98D8FF, 0xFFFFFF);
    private static readonly Vector3[] PlantRamp = Ramp(0x10481C, 0x2C9030, 0x88D848, 0xE0F890);

    private static Vector4 Thing(EffectPicture picture, float x, float y)
    {
        float radius = float.Hypot(x, y);
        // As x comes first, turn is 0.5 at the top, 0.75 at the right and 0.25 at the left, and
        // jumps from 1 to 0 at the bottom. A pattern in turn must repeat a whole number of times,
        // or a seam shows there.
        float turn = Atan2(x, y) / Tau + 0.5f;
        float along = (x + 1) / 2;
        float up = (y + 1) / 2;
        // A picture without an arm of its own is painted as Swirl, so a new one needs an arm here.
        return picture switch
        {
            EffectPicture.Sword => Sword(x, y),
            EffectPicture.Crescent => Crescent(x, y),
            EffectPicture.Drop => Grey(0.72f + Bell(float.Hypot(x + 0.12f, y - 0.4f), 0.3f) * 0.4f, Blade(x, y, 0.42f, 0.95f, edge: 0.08f)),
            EffectPicture.Rock => Rock(x, y, radius, turn),
            EffectPicture.Spire => Spire(x, up),
            EffectPicture.Lantern => Lantern(x, y),
            EffectPicture.Fire => Fire(x, y, up),
            EffectPicture.Burst => Grey(1, Step(0, 0.12f, 0.2f + Pow(Zigzag(turn * 11), 2.2f) * (0.3f + 0.45f * Spokes(turn, 3)) - radius)),
            EffectPicture.Crest => Crest(along, up),
            EffectPicture.Blaze => Blaze(along, up),
            EffectPicture.Vine => Vine(along, y),
            EffectPicture.Lance => Grey(1, Step(0, 0.3f, Lance(along) * (0.75f + 0.4f * Noise.At(x * 2, y * 14, 5)) - Abs(y))),
            EffectPicture.Cracks => Grey(1, Cracks(x, y, radius, turn) * Step(0.97f, 0.8f, radius)),
            EffectPicture.Ripples => Grey(1, Ripples(radius, turn) * Step(0.98f, 0.95f, radius)),
            EffectPicture.Lotus => Lotus(radius, turn),
            _ => Grey(1, Swirl(radius, turn)),
        };
    }

    /// <summary>Point down.</summary>
    private static Vector4 Sword(float x, float y)
    {
        // Each part is the least of its distances to its edges, so it is above 0 only inside, and
        // Max joins the parts. The blade narrows below y = -0.69 and ends in a point at -0.96.
        float blade = Min(Min(0.4f, (y + 0.96f) * 1.5f) - Abs(x), (0.5f - y) * 4);
        // The x * x term bends the guard towards the point: at x = 0.8 its middle lies 0.05 lower
        // than at x = 0.
        float guard = Min(0.8f - Abs(x), (0.045f - Abs(y - 0.5f + x * x * 0.08f)) * 6);
        // The Bell widens the grip from 0.17 to 0.31 around y = 0.86, which makes the pommel.
        float grip = Min(0.17f + 0.14f * Bell(y - 0.86f, 0.04f) - Abs(x), (0.23f - Abs(y - 0.7f)) * 5);
        float depth = Max(blade, Max(guard, grip));
        // The second Step adds a faint fringe up to 0.18 outside the outline. Inside, the sum
        // reaches 1.45, which Paint limits to 1.
        return Shade(
            SteelRamp, depth * 3 + (x < 0 ? 0.1f : -0.1f), Step(-0.02f, 0.03f, depth) + 0.45f * Step(-0.18f, 0, depth));
    }

    private static Vector4 Crescent(float x, float y)
    {
        // Inside a circle of 0.8 about the middle and outside one of 0.68 about (0.3, 0.18), which
        // leaves the sickle thickest at the lower left.
        float depth = Min(0.8f - float.Hypot(x, y), float.Hypot(x - 0.3f, y - 0.18f) - 0.68f);
        return Grey(0.7f + depth * 3, Step(-0.01f, 0.01f, depth) + 0.4f * Step(-0.15f, 0, depth));
    }

    private static Vector4 Rock(float x, float y, float radius, float turn)
    {
        float side = Floor(turn * 7);
        // Radius times the cosine of the angle from the side's middle is the distance straight out
        // towards that side, so this gives a shape with seven straight sides. The sine makes it
        // uneven and runs twice round, so it meets itself at the seam.
        float depth = 0.72f - radius * Cos((turn * 7 - side - 0.5f) * Tau / 7) * (1 + 0.18f * Sin(turn * Tau * 2));
        // The two limits together cut out a six-sided top face; the rest is lit by the direction
        // of its side.
        bool isTop = Max(Abs(x + 0.1f) * 1.1f + Abs(y - 0.15f) * 0.7f, Abs(y - 0.15f) * 1.3f) < 0.42f;
        float light = isTop ? 1 : 0.66f - 0.24f * Cos((side + 1.2f) / 7 * Tau);
        return Grey(light * (0.5f + 0.5f * Step(0.02f, 0.06f, depth)), Step(0, 0.02f, depth));
    }

    /// <summary>A crystal or a crag: three faces, lit from the left.</summary>
    private static Vector4 Spire(float x, float up)
    {
        // Half the breadth grows from 0.62 at the foot to 0.78 at up = 0.39, then shrinks to
        // nothing at 0.97.
        float half = Min(0.62f + 0.4f * up, (0.97f - up) * 1.35f);
        // Position between the edges, from -1 to 1, shifted with height so that the lines between
        // the faces lean. Max avoids a division by zero at the tip.
        float across = x / Max(half, 0.001f) + 0.25f * up;
        float depth = Min(half - Abs(x), (up - 0.02f - 0.1f * Abs(x)) * 3);
        float light = (across < -0.35f ? 1 : across < 0.35f ? 0.8f : 0.55f) * (0.72f + 0.32f * up) + 0.25f * Bell(across + 0.35f, 0.05f);
        return Grey(light * (0.6f + 0.4f * Step(0.03f, 0.07f, depth)), Step(0, 0.02f, depth));
    }

    private static Vector4 Lantern(float x, float y)
    {
        float round = float.Hypot(x / 0.66f, (y - 0.15f) / 0.56f);
        float body = Step(1, 0.96f, round);
        // Dividing by the half breadth at this height makes the ribs curve with the body. The
        // inner Max keeps Sqrt from a negative number above and below the body, the outer one
        // keeps the divisor from 0.
        float ribs = Pow(Zigzag(x / Max(Sqrt(Max(1 - Pow((y - 0.15f) / 0.6f, 2), 0)), 0.1f) * 4), 6);
        float caps = Step(0.3f, 0.28f, Abs(x)) * Step(0.09f, 0.07f, Abs(Abs(y - 0.15f) - 0.56f));
        // Half the tassel's breadth grows downwards, from 0.02 at y = -0.45 to 0.12 at -0.95.
        float tassel = Step(0.02f, 0, Abs(x) - 0.02f + (y + 0.45f) * 0.2f) * Step(-0.95f, -0.85f, y) * Step(-0.4f, -0.45f, y);
        return caps > 0.5f
            ? new Vector4(0.4f, 0.16f, 0.06f, 1)
            : Shade(FireRamp, 1.05f - round - 0.25f * ribs, body + tassel);
    }

    private static Vector4 Fire(float x, float y, float up)
    {
        // The shift grows with up, so the foot stays in place while the tips waver.
        float bent = x + (Noise.At(x * 2.5f + 9, y * 2.2f, 11) - 0.5f) * 0.9f * up;
        // Half the breadth less the distance from the middle line. Before the noise it is 0 at up
        // = 0.03 and 0.97 and greatest, about 0.7, a third of the way up. The noise varies faster
        // across than upwards, which splits the flame into tongues.
        float heat = Sqrt(Max(up - 0.03f, 0)) * (0.97f - up) * 2 * (0.8f + 0.45f * Noise.At(bent * 6, y * 1.6f, 12)) - Abs(bent);
        return Shade(FireRamp, heat * 1.5f - 0.25f * up + 0.1f, Step(0, 0.1f, heat));
    }

    /// <summary>A row of flames that closes on itself.</summary>
    private static Vector4 Blaze(float along, float up)
    {
        // The sine runs three times along the row and the flames below stand six in a row; only
        // whole numbers let the right edge meet the left.
        float bent = along + 0.018f * Sin(up * 9 + along * Tau * 3) + 0.04f * up;
        float heat =
            0.3f + 0.66f * Pow(Zigzag(bent * 6), 1.4f) * (0.45f + 0.6f * Spokes(bent, 1.3f)) + 0.12f * (Spokes(bent, 6) - 0.5f) - up;
        return Shade(FireRamp, heat * 1.5f, Step(0, 0.07f, heat) * Step(0.02f, 0.12f, up));
    }

    /// <summary>A wave that closes on itself, deep below and foaming above.</summary>
    private static Vector4 Crest(float along, float up)
    {
        (float sin, float cos) = SinCos(along * Tau);
        // Taking the noise along a circle makes both ends of the wave sample the same place; up
        // moves that circle through the noise.
        float froth = Noise.At(sin * 5 + 20 + up * 9, cos * 5 + 20 + up * 7, 13);
        // The depth below the water's surface. Abs turns the sine into five humps with sharp
        // troughs, and these meet at the ends because its size repeats every PI.
        float below = 0.62f + 0.16f * Abs(Sin(along * PI * 5)) + 0.12f * Spokes(along, 1.5f) + 0.14f * (froth - 0.5f) - up;
        float foam = Step(0.2f, 0.14f, below + 0.3f * (froth - 0.5f));
        float streaks = Spokes(along + up * 0.04f, 7);
        return Shade(
            WaterRamp,
            Max(foam, up * 0.85f + 0.4f * (streaks - 0.5f)),
            Step(0, 0.025f, below) * Step(0.02f, 0.25f, up) * (0.8f + 0.2f * foam));
    }

    /// <summary>A winding stem with leaves, thinning towards its tip.</summary>
    private static Vector4 Vine(float along, float y)
    {
        float aside = y - 0.3f * Sin(along * Tau * 1.5f);
        // The stem is 0.2 to each side at the root and 0 at along = 0.98; Max keeps Sqrt from a
        // negative number beyond.
        float half = 0.2f * Sqrt(Max(0.98f - along, 0));
        float stem = Step(0, 0.03f, half - Abs(aside));
        // Six leaves on each side, those above the stem half a step out of line with those below.
        float row = along * 6 + (aside > 0 ? 0.5f : 0);
        float outwards = Abs(aside) / 0.62f;
        // The leaf's middle moves along with outwards, so leaves lean towards the tip of the vine.
        float across = row % 1 - 0.3f - 0.35f * outwards;
        // The half breadth is 0 at the stem and at outwards = 1, and 0.26 halfway. Beyond 1 it is
        // negative, so nothing is drawn.
        float leaf = Step(0, 0.03f, 1.05f * outwards * (1 - outwards) - Abs(across)) * Step(0.92f, 0.88f, along);
        return Shade(PlantRamp, stem > 0.5f ? 0.3f + aside * 1.5f : across > 0 ? 0.75f : 0.5f, Max(stem, leaf) * Step(0.01f, 0.06f, along));
    }

    /// <summary>Half the breadth of a spear of light, which points right.</summary>
    private static float Lance(float along) => Min(along * 1.15f, (0.99f - along) * 3.6f);

    private static float Cracks(float x, float y, float radius, float turn)
    {
        // Dividing by the radius keeps the sideways swing of a ray about the same length all the
        // way out; Max limits it near the middle.
        float jagged = turn + 0.022f * (Zigzag(radius * 4.5f + Spokes(turn, 1.5f) * 3) - 0.5f) / Max(radius, 0.3f);
        // 0.28 is about Tau / 22, half the angle between two of the eleven rays, so the product is
        // the distance from the nearest ray. The rays thin to nothing at radius 1.
        float rays = Step(0.006f, 0, (1 - Zigzag(jagged * 11)) * radius * 0.28f - 0.022f * (1 - radius));
        float round = radius + 0.16f * (Noise.At(x * 3 + 7, y * 3, 14) - 0.5f) + 0.03f * Zigzag(turn * 17);
        float rings = Step(0.014f, 0.006f, Min(Abs(round - 0.32f), Abs(round - 0.6f))) * Step(0.35f, 0.45f, Noise.At(x * 5, y * 5 + 3, 15));
        return rays + rings + 0.35f * Bell(radius, 0.16f);
    }

    private static float Ripples(float radius, float turn)
    {
        float rings = 0;
        // Rings at 0.92, 0.75, 0.58 and 0.41, the inner ones thinner.
        for (int i = 0; i < 4; i++)
        {
            rings += Line(radius - 0.92f + i * 0.17f, 0.003f + 0.022f * Spokes(turn + i * 0.3f, 1.2f) / (1 + i * 0.4f));
        }

        return rings + 0.2f * Step(0.3f, 0.92f, radius) * Step(0.93f, 0.91f, radius);
    }

    /// <summary>Three rounds of petals seen from above, the inner over the outer.</summary>
    private static Vector4 Lotus(float radius, float turn)
    {
        // Goes from the inside out and stops at the first round that covers the pixel, which puts
        // the inner petals on top. The last round returns in any case, with opacity 0 outside.
        for (int round = 0; round < 3; round++)
        {
            float reach = 0.42f + 0.27f * round;
            float depth = reach * (0.6f + 0.4f * Pow(Zigzag(turn * 8 + round * 0.5f), 0.7f)) - radius;
            if (depth > 0 || round == 2)
                return Grey(0.72f + 0.28f * Step(0.2f, 0, depth), Step(0, 0.012f, depth) * (0.4f + 0.6f * Step(0.12f, 0.02f, depth)));
        }

        return default;
    }

    private static float Swirl(float radius, float turn)
    {
        // Four arms, wound by the radius. The value climbs from 0 to 1 across an arm and drops
        // back, so each has one soft and one sharp side.
        float arm = (turn * 4 + radius * 2.4f) % 1;
        float torn = 0.6f + 0.6f * Noise.At(arm * 12, radius * 3, 16);
        return Pow(arm, 2.5f) * Step(1, 0.96f, arm) * torn * 1.3f * Step(0.1f, 0.4f, radius) * Step(0.96f, 0.75f, radius);
    }

    /// <summary>0 at whole numbers, 1 halfway between.</summary>
    private static float Zigzag(float value) => 1 - Abs(2 * (value - Floor(value)) - 1);

    private static Vector4 Grey(float light, float opacity) => new(new Vector3(light), opacity);

    private static Vector3[] Ramp(params uint[] colors) =>
        [.. colors.Select(color => Color.FromRgb(color).ToVector().AsVector3())];

    private static Vector4 Shade(Vector3[] ramp, float share, float opacity)
    {
        // With five colours, share 0.6 gives place 2.4: 40% of the way from the third to the
        // fourth.
        float place = Maths.Clamp01(share) * (ramp.Length - 1);
        // Share 1 gives place 4, which has no colour after it, so low stays at 3 and the blend is
        // full.
        int low = Math.Min((int)place, ramp.Length - 2);
        return new Vector4(Vector3.Lerp(ramp[low], ramp[low + 1], place - low), opacity);
    }
}
