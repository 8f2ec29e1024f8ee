/*
 * Builds low ground cover: grass, flowers, herbs, glowing plants, pebbles and lotus. Most plants
 * start from Blade, which draws one bent leaf and returns its tip, where the recipe then places
 * petals, a Spike or a glowing ball. Blade sets the finish for its own colours, so a recipe must
 * call Use again before drawing what sits on the tip. No recipe here registers blocked ground.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>What people walk through. All normals point upwards, so that it melts into the ground.</summary>
internal static class Undergrowth
{
    private const uint Root = 0x4a8048, Stem = 0x8cb85c;

    private static readonly uint[] PetalColors = [0xffffff, 0xffd860, 0xb9a4ff];

    public static PropKind[] Kinds { get; } =
    [
        Plant("grass", Grass) with { TakesGroundColor = true, FarDistance = 23, DrawDistance = 54 },
        Plant("flowers", Flowers) with { Variants = PetalColors.Length, DrawDistance = 42 },
        Herb("heather", Heather),
        Herb("plume_grass", prop => Plumes(prop, 0.95f, 0xb8c078, 0xe4d8c0)),
        Herb("reeds", prop => Plumes(prop, 1.35f, 0x9cc068, 0xb88c5c), drawDistance: 64),
        Plant("glow_herb", GlowHerb),
        Plant("glow_caps", GlowCaps),
        Plant("pebbles", Pebbles) with { DrawDistance = 30 },
        Plant("lotus", Lotus) with { Variants = 2, Footing = Footing.Afloat, DrawDistance = 64 },
    ];

    private static PropKind Plant(string name, Action<PropModel> recipe) =>
        new(name, recipe) { IsWild = true, CastsShadows = false, DrawDistance = 46, OcclusionReach = 0 };

    /// <summary>As far as it is drawn it shows its coarser model only where the quality brings that nearer.</summary>
    private static PropKind Herb(string name, Action<PropModel> recipe, float drawDistance = 46) =>
        Plant(name, recipe) with { DrawDistance = drawDistance, FarDistance = drawDistance };

    private static void Grass(PropModel prop)
    {
        const int Blades = 28;
        for (int i = 0; i < Blades; i++)
        {
            // A few long, narrow leaves rise from a turf of short ones.
            bool isLong = i % 5 == 0;
            float height = isLong ? prop.Dice.Between(0.42f, 0.66f) : prop.Dice.Between(0.13f, 0.38f);
            float halfWidth = isLong ? 0.022f : prop.Dice.Between(0.024f, 0.042f);
            var place = prop.Dice.InDisc(isLong ? 0.45f : 0.66f);
            // The far model keeps two blades in five, one long and one short, and makes them 2.2
            // times as wide to hold the cover: 12 blades instead of 28.
            if (!prop.IsFar) Blade(prop, place, height, halfWidth, 0x8c9890, isLong ? 0xfff8c0u : 0xf4ffd8u);
            else if (i % 5 < 2) Blade(prop, place, height, halfWidth * 2.2f, 0x8c9890, 0xffffd8);
        }
    }

    private static void Flowers(PropModel prop)
    {
        for (int i = 0; i < 7; i++)
        {
            var head = Blade(prop, prop.Dice.InDisc(0.5f), prop.Dice.Between(0.25f, 0.46f), 0.014f, Root, Stem);
            // A sway of 0.25 equals that of a blade's tip, so the head stays on its stem as it
            // moves.
            prop.Use(PetalColors[prop.Variant], glow: 0.06f, sway: 0.25f);
            // Five petals. Stopping 0.1 short of the full turn prevents a sixth when rounding
            // leaves the sum just below Tau. Each petal spans 1 radian of its 1.26, which leaves a
            // gap.
            for (float angle = 0; angle < Tau - 0.1f; angle += Tau / 5)
                prop.Mesh.Triangle(head, head + Around(angle - 0.5f, 0.065f, 0.02f), head + Around(angle + 0.5f, 0.065f, 0.02f),
                    Vector3.UnitY);
        }
    }

    private static void Heather(PropModel prop)
    {
        for (int i = 0; i < 16; i++)
        {
            var tip = Blade(prop, prop.Dice.InDisc(0.5f), prop.Dice.Between(0.2f, 0.42f), 0.022f, 0x4a7858, 0x7a8c78);
            prop.Use(Rgb.Mix(0xa070d0, 0xf0b4e8, prop.Dice.Next()), glow: 0.04f, sway: 0.25f);
            // Starts 0.06 below the tip, so that the flower spike overlaps its stem.
            Spike(prop, tip - Vector3.UnitY * 0.06f, new(0, 0.22f, 0), 0.04f);
        }
    }

    private static void Plumes(PropModel prop, float height, uint leaf, uint plume)
    {
        for (int i = 0; i < 14; i++)
        {
            var foot = prop.Dice.InDisc(0.36f);
            // Blades 0, 3, 6, 9 and 12 bear plumes and are taller than the rest.
            bool bears = i % 3 == 0;
            var tip = Blade(prop, foot, height * (bears ? prop.Dice.Between(0.9f, 1.15f) : prop.Dice.Between(0.5f, 0.9f)), 0.026f, Root,
                leaf);
            prop.Use(plume, sway: 0.25f);
            // The strands follow the line from half the blade's height to its tip, so a plume
            // continues the lean of its stalk.
            for (int strand = 0; bears && strand < 4; strand++)
                Spike(prop, tip - Vector3.UnitY * 0.05f, Vector3.Normalize(tip - foot.At(height * 0.5f)) * 0.28f + prop.Dice.Spread3(0.08f),
                    0.016f);
        }
    }

    private static void GlowHerb(PropModel prop)
    {
        for (int i = 0; i < 9; i++)
        {
            var tip = Blade(prop, prop.Dice.InDisc(0.3f), prop.Dice.Between(0.25f, 0.6f), 0.03f, 0x2f7868, 0x7cd8a8);
            if (i % 2 == 0) prop.Use(0xc0ffb0, glow: 0.9f, sway: 0.25f).Ball(tip, new(0.035f, 0.045f, 0.035f), 5, 3);
        }
    }

    /// <summary>Toadstools that light the ground round them.</summary>
    private static void GlowCaps(PropModel prop)
    {
        const uint Glow = 0x58d8e8;
        for (int i = 0; i < 6; i++)
        {
            // The square root spaces the caps evenly along a spiral. The first and largest stands
            // in the middle, and sizes fall from 0.21 to 0.085 at the edge.
            var foot = Around(i * 2.4f, 0.22f * Sqrt(i), -0.05f);
            float size = 0.21f - 0.025f * i;
            // Scaling the foot by 1.25 makes the outer stalks lean away from the middle.
            var cap = foot * 1.25f + Vector3.UnitY * (size * 2.4f);
            prop.Use(0xd0e8e8, glow: 0.1f).Rod(foot, cap, size * 0.2f, 5);
            int first = prop.Use(Glow, glow: 0.3f).Lathe(cap, [new(size, -0.03f), new(size * 0.7f, size * 0.4f), new(0, size * 0.6f)], 8);
            // Runs from the glow colour at the rim to blue at the crown, 0.6 * size up, where the
            // factor reaches 1.08.
            prop.Mesh.Tint(first, vertex => Rgb.Mix(Glow, 0x4878d8, (vertex.Position.Y - cap.Y) / size * 1.8f));
        }
        // One lamp serves the whole group.
        prop.Lamps.Add(new(new(0, 0.55f, 0), 0x48b8d8, 2.8f));
    }

    private static void Pebbles(PropModel prop)
    {
        // Wide enough for neighbours to mingle, and mostly grit, so that nobody sees the same few stones again.
        for (int i = 0; i < 11; i++)
        {
            // The cube favours small sizes: a roll of 0.5 gives a scale of about 0.036 in a range
            // of 0.025 to 0.11.
            var radii = new Vector3(1.3f, 0.6f, 1) * float.Lerp(0.025f, 0.11f, MathF.Pow(prop.Dice.Next(), 3));
            prop.Use(Rgb.Mix(0x9c9890, 0xd0c8b4, prop.Dice.Next()))
                .Ball(prop.Dice.InDisc(1.5f).At(0.01f), radii, 5, 3, Turn.Degrees(0, i * 70));
        }
    }

    private static void Lotus(PropModel prop)
    {
        for (int i = 0; i < 4; i++)
        {
            // Each pad floats 0.012 above the one before, so overlapping pads do not share a
            // plane.
            var centre = Around(i * 1.7f, i == 0 ? 0 : 0.7f, 0.02f + 0.012f * i);
            float radius = prop.Dice.Between(0.22f, 0.4f);
            float notch = prop.Dice.Radians();
            // The sweep of 5.9 radians stops about 22 degrees short of a full circle, which leaves
            // the notch. The colour 0 is replaced by the tint that follows.
            int first = prop.Use(0).Skin(10, 1, Vector3.UnitY, (u, v) => centre + Around(notch + u * 5.9f, radius * v, 0.03f * v));
            prop.Mesh.Tint(
                first, vertex => Rgb.Mix(0xa0cc78, 0x4f9a5c, Vector3.Distance(vertex.Position, centre) / radius));
        }
        if (prop.Variant == 0) prop.LotusFlower(new(0.3f, 0.08f, 0.25f), 0.2f, 0xf078a0, glow: 0.1f);
    }

    /// <summary>Two rings of petals, pale at the heart.</summary>
    public static void LotusFlower(this PropModel prop, Vector3 centre, float radius, uint color, float glow)
    {
        for (int i = 0; i < 14; i++)
        {
            // Whole-number division makes i / 7 zero for the outer ring and one for the inner,
            // which turns the inner ring by 0.45, half a petal's step.
            float angle = i * Tau / 7 + i / 7 * 0.45f;
            float reach = radius * (i < 7 ? 1 : 0.62f);
            float rise = radius * (i < 7 ? 0.45f : 0.95f);
            // The sine brings a petal to a point at both ends. Reach grows early and rise late, so
            // the petal runs outwards first and then curls up.
            int first = prop.Use(color, glow: glow, sway: 0.01f).Skin(2, 2, Vector3.UnitY, (u, v) =>
                centre + Around(angle + (u - 0.5f) * Sin(v * PI) * 1.15f, reach * Pow(v, 0.6f), rise * v * v));
            prop.Mesh.Tint(
                first, vertex => Rgb.Mix(0xfff0d8, color, Vector3.Distance(vertex.Position, centre) / radius));
        }
    }

    /// <returns>The blade's tip.</returns>
    private static Vector3 Blade(PropModel prop, Vector2 place, float height, float halfWidth, uint root, uint tip)
    {
        float angle = prop.Dice.Radians();
        Vector3 foot = place.At(-0.04f);
        Vector3 side = Around(angle, halfWidth);
        // At right angles to the blade's width, so the leaf bends over its flat face.
        Vector3 bend = Around(angle + PI / 2, height * prop.Dice.Between(0.15f, 0.5f));
        Vector3 middle = foot + bend * 0.35f + Vector3.UnitY * (height * 0.6f);
        Vector3 top = foot + bend + Vector3.UnitY * height;
        // The order of these calls fixes the indices below: two foot corners, the tip, then the
        // two middle corners. With the tip third, the far model can return early with a single
        // triangle.
        int first = Add(foot - side, 0);
        Add(foot + side, 0);
        Add(top, 1);
        if (prop.IsFar)
        {
            prop.Mesh.Indices.AddRange([first, first + 1, first + 2]);
            return top;
        }

        Add(middle - side * 0.75f, 0.6f);
        Add(middle + side * 0.75f, 0.6f);
        prop.Mesh.Indices.AddRange([first, first + 1, first + 4, first, first + 4, first + 3, first + 3, first + 4, first + 2]);
        return top;

        // Colour and sway follow share, from 0.01 of sway at the root to 0.25 at the tip, which
        // holds the foot still. The fixed Y of 1.4 outweighs the bend and keeps the normal mostly
        // upright.
        int Add(Vector3 point, float share) =>
            prop.Use(Rgb.Mix(root, tip, share), sway: 0.01f + 0.24f * share).Add(point, Vector3.Normalize(bend with { Y = 1.4f }), default);
    }

    /// <summary>Two crossed diamonds; from afar, their upper halves.</summary>
    private static void Spike(PropModel prop, Vector3 foot, Vector3 length, float halfWidth)
    {
        foreach (var side in (Vector3[])[Vector3.UnitX * halfWidth, Vector3.UnitZ * halfWidth])
        {
            // The far model lowers the waist to 0.15 because it drops the lower triangle, and the
            // upper one then covers most of the length.
            var waist = foot + length * (prop.IsFar ? 0.15f : 0.35f);
            if (!prop.IsFar) prop.Mesh.Triangle(foot, waist + side, waist - side, Vector3.UnitY);
            prop.Mesh.Triangle(foot + length, waist + side, waist - side, Vector3.UnitY);
        }
    }
}
