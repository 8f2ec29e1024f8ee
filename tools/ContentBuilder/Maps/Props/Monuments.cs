/*
 * Builds the large one-off props as recipes that fill a PropModel with shapes, lamps and blocks.
 * Kinds wraps each recipe with Monument, and PropKind.Make later runs it on a fresh model whose
 * front is +Z. Within a recipe, Use sets the pen and the shapes after it take that finish until
 * the next Use, so the order of statements decides the colours. Spoke places parts on circles in
 * the XY plane.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>The great things that stand on one map only, and that it is remembered by.</summary>
internal static class Monuments
{
    /// <summary>
    /// Tips a shape made round the Y axis so that its axis lies along Z, which is how rings and the
    /// drum come to face the viewer.
    /// </summary>
    private static readonly Quaternion Upright = Turn.Degrees(90, 0);

    public static PropKind[] Kinds { get; } =
    [
        Monument("moon_mirror", Mirror),
        Monument("dragon_eye", DragonEye),
        Monument("great_drum", Drum),
        Monument("frozen_fall", FrozenFall) with { OcclusionReach = 0, Footing = Footing.Level },
    ];

    public static PropKind Monument(string name, Action<PropModel> recipe) =>
        new(name, recipe) { Spacing = 5, DrawDistance = 300 };

    /// <summary>A bronze mirror as high as a house, in a cradle of stone clouds.</summary>
    private static void Mirror(PropModel prop)
    {
        var centre = new Vector3(0, 4.5f, 0);
        prop.Plinth(4, 1.6f, 0.7f);
        prop.Use(Bronze, gloss: 0.5f).Ring(centre, 3.3f, 0.32f, Upright, 36, 8);
        prop.Use(Gold, gloss: 0.85f).Ring(centre, 2.9f, 0.16f, Upright, 36, 6);
        int glass = prop.Use(White, gloss: 0.6f, glow: 0.3f).Ball(centre, new(2.9f, 2.9f, 0.12f), 24, 24);
        // The tint starts at the glass's first vertex, so it leaves the rings alone and has to
        // come before the studs are added. Squaring the sine turns both of its swings positive,
        // which gives pale diagonal bands about 3.9 apart in X + Y.
        prop.Mesh.Tint(glass, vertex => Rgb.Mix(0x5890b8, 0xe8fcff, Curves.Square(Sin((vertex.Position.X + vertex.Position.Y) * 0.8f))));
        for (int stud = 0; stud < 12; stud++)
            prop.Use(Gold, gloss: 0.85f).Ball(centre + Spoke(stud * Tau / 12, 3.3f), new(0.2f, 0.2f, 0.42f), 8, 5);
        foreach (float side in BothSides)
        {
            // Angle PI is the bottom, so the curls climb from about 14 to 61 degrees away from it
            // on each side.
            for (int curl = 0; curl < 4; curl++)
                prop.Use(Stone).Ring(centre + Spoke(PI + side * (0.25f + curl * 0.27f), 3.75f), 0.5f - curl * 0.06f, 0.3f, Upright, 12, 6);
        }
        prop.Lamps.Add(new(centre + Vector3.UnitZ, 0xb0e0ff, 10));
        prop.BlockWall(8, 7.5f, 3.2f);
    }

    /// <summary>
    /// The torch dragon coiled round its own half-shut eye; a gold half for dawn and an indigo half for dusk.
    /// </summary>
    private static void DragonEye(PropModel prop)
    {
        var centre = new Vector3(0, 4.4f, 0);
        prop.Plinth(4.4f, 2, 0.9f);
        prop.Steps(new(0, 0.9f, 2.08f), 3);
        foreach (float side in BothSides)
        {
            uint hide = side > 0 ? Gold : Indigo;
            // Both halves start at the bottom, where i = 0 gives PI, and end 0.27 radians short of
            // the top, so they meet below and leave a gap above.
            Vector3[] coil = [.. Enumerable.Range(0, 8).Select(i => centre + Spoke(side * (PI - i * 0.41f), 3.1f + 0.2f * Sin(i * 2)))];
            prop.Use(hide, Pattern.Tiles, gloss: 0.5f).Tube(coil, 0.62f, 0.2f, 10, 24);
            for (int spine = 0; spine < 10; spine++)
            {
                float angle = side * (0.35f + spine * 0.22f);
                prop.Use(side > 0 ? Red : Marble).Tube(
                    [centre + Spoke(angle, 3.2f), centre + Spoke(angle, 3.9f), centre + Spoke(angle - side * 0.14f, 4.5f)],
                    0.22f,
                    0.01f,
                    5,
                    4);
            }
            // Here side means up or down: both lids share their end points at X = -2.9 and 2.9, so
            // they close at the corners.
            prop.Use(Gold, gloss: 0.85f).Tube(
                [centre - Vector3.UnitX * 2.9f, centre + new Vector3(0, side * 1.15f, 0.35f), centre + Vector3.UnitX * 2.9f],
                0.16f,
                0.16f,
                6,
                14);
        }
        prop.Use(0xff9838, glow: 0.7f).Ball(centre, new(2.2f, 1.1f, 0.6f), 20, 12);
        // The pupil is 0.7 deep against the eye's 0.6; with less depth it would vanish inside the
        // ball.
        prop.Use(0x301828).Ball(centre, new(0.24f, 1, 0.7f), 10, 8);
        prop.Lamps.Add(new(centre + Vector3.UnitZ * 2, Lamplight, 13));
        prop.BlockWall(8.8f, 7.5f, 4);
    }

    private static void Drum(PropModel prop)
    {
        var centre = new Vector3(0, 3.5f, 0);
        prop.Plinth(3.8f, 2.2f, 0.6f);
        // The profile is open at both ends, with radius 2 at 1.2 from the centre. The skins below
        // have that radius and distance, and close it.
        prop.Use(Red, gloss: 0.4f).Lathe(centre, [new(2, -1.2f), new(2.35f, -0.5f), new(2.35f, 0.5f), new(2, 1.2f)], 24, Upright);
        foreach (float side in BothSides)
        {
            var skin = centre + Vector3.UnitZ * side * 1.2f;
            prop.Use(0xf0dcb0).Ball(skin, new(2, 2, 0.06f), 20, 12);
            prop.Use(DarkRed).Ring(skin, 1.1f, 0.1f, Upright, 24, 5);
            // Without a Use of its own the boss keeps the dark red of the ring.
            prop.Mesh.Ball(skin, new(0.45f, 0.45f, 0.12f));
            for (int nail = 0; nail < 20; nail++)
                prop.Use(Gold, gloss: 0.85f).Ball(skin + Spoke(nail * Tau / 20, 2.02f), new(0.11f), 6, 4);
            prop.Column(new(side * 2.8f, 0.6f, 0), 5.8f, 0.28f);
            prop.SilkLantern(new(side * 3.6f, 6.2f, 0.9f), 1.2f);
        }
        prop.Use(DarkWood).Slab(new(0, 0.6f, 0), new(3, 0.9f, 1.8f), taper: 0.7f);
        prop.Beam(new(0, 5.95f, 0), 6.8f, 0.45f, 0.4f);
        new Roof(new(0, 6.5f, 0), 4.2f, 2, 1.4f, 2.4f) { Tiles = Slate }.AddTo(prop);
        // These are whole measures, while Roof takes halves: its eaves are 8.4 wide and overhang
        // this box by 0.4 on each side.
        prop.BlockWall(7.6f, 6.5f, 4.4f);
    }

    /// <summary>Three tiers of icicles, each further back and higher than the last.</summary>
    private static void FrozenFall(PropModel prop)
    {
        for (int tier = 0; tier < 3; tier++)
        {
            // Thick streams melt into one sheet; thin ones in front of it end in the air as icicles.
            foreach (float x in Across(9 - 2.4f * tier, 19 - 4 * tier))
            {
                Stream(x, tier, ahead: 0, drop: 5.6f, 1, 1.05f + prop.Dice.Spread(0.3f));
            }

            foreach (float x in Across(8.6f - 2.4f * tier, 30 - 7 * tier))
                Stream(
                    x + prop.Dice.Spread(0.25f),
                    tier,
                    ahead: 1.05f,
                    drop: 2.9f + prop.Dice.Spread(1),
                    0.5f + prop.Dice.Spread(0.15f),
                    0.02f);
        }
        prop.Lamps.Add(new(new(0, 2, 3), 0x80d0ff, 14));
        prop.BlockWall(19, 10, 6, z: -2.5f);

        void Stream(float x, int tier, float ahead, float drop, float thick, float tip)
        {
            // Sheets start near 3.6, 7.2 and 10.8 and drop 5.6, so the foot of each upper tier
            // hides behind the tier in front, and the lowest runs into the ground.
            float top = 3.6f * (tier + 1) + 0.5f * Sin(x * 0.7f + tier * 2) + prop.Dice.Spread(0.25f) + 0.4f * ahead;
            // The square term bends each tier into a bay: at x = 9 the ice stands about 2.8
            // further forward than in the middle.
            float z = -2 * tier + 0.035f * x * x + ahead + prop.Dice.Spread(0.2f);
            int first = prop.Use(0, gloss: 0.6f, glow: 0.08f).Tube(
                [new(x, top, z - 2.4f), new(x, top, z - 0.6f), new(x, top - 1.2f, z), new(x, top - drop, z + 0.2f)], thick, tip, 6, 9);
            // Blue at the foot, pale at the top. For icicles the range starts 3.15 lower, so their
            // tips stay paler than the sheet behind them and stand out.
            prop.Mesh.Tint(first, vertex => Rgb.Mix(0x2878c8, 0xd8f0ff, Curves.Smooth(top - 3.5f - 3 * ahead, top + 1, vertex.Position.Y)));
        }
    }

    /// <summary>A point on an upright circle, clockwise from its top.</summary>
    private static Vector3 Spoke(float radians, float radius) => new(Sin(radians) * radius, Cos(radians) * radius, 0);
}
