/*
 * Builds the models of props that burn, from simple shapes added to a PropModel. Kinds ties each
 * name to the method that builds it. The builders lay down the solid parts, mostly put flames on
 * them with Fire, and mostly end by marking the ground they block. Candle adds wax to a flame for
 * the two candle props, and Beacon serves both beacons. Fire also adds the lamps, which
 * ScenePackage later places in the world for each prop.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>Open flames: braziers, candles, beacons and kilns.</summary>
internal static class Fires
{
    private const uint Orange = 0xff7828, Wax = 0xf8e8c8, Brick = 0xb07058;

    /// <summary>
    /// AmbientSounds looks up the brazier, the hanging candle, the kiln and both beacons by these
    /// names, so a new name has to be carried over there.
    /// </summary>
    public static PropKind[] Kinds { get; } =
    [
        new("brazier", Brazier) { Spacing = 0.8f, DrawDistance = 110 },
        new("candles", Candles) { Spacing = 0.6f, IsWild = true },
        new("embers", Embers) { IsWild = true, CastsShadows = false, OcclusionReach = 0, DrawDistance = 50 },
        Monuments.Monument("kiln", Kiln) with { Spacing = 4 },
        Monuments.Monument("hanging_candle", HangingCandle),
        Monuments.Monument("beacon_dawn", prop => Beacon(prop, Red, Orange)),
        Monuments.Monument("beacon_dusk", prop => Beacon(prop, Indigo, 0x6890ff)),
    ];

    /// <summary>
    /// Makes a flame of one tall tongue in the middle and shorter ones round it. A reach of 0 gives
    /// a flame without a lamp, for props where another flame already gives the light.
    /// </summary>
    private static void Fire(PropModel prop, Vector3 foot, float size, float reach, uint color = Orange, int tongues = 5)
    {
        for (int tongue = 0; tongue < tongues; tongue++)
        {
            // Tongue 0 stands in the middle; the other four of the usual five are a quarter turn
            // apart.
            var aside = Around(tongue * Tau / 4, tongue == 0 ? 0 : size * 0.26f);
            float height = size * (tongue == 0 ? 1.5f : prop.Dice.Between(0.7f, 1.1f));
            Vector3[] path =
            [
                foot + aside * 0.5f,
                foot + aside * 1.2f + Vector3.UnitY * height * 0.45f,
                foot + aside + Vector3.UnitY * height,
            ];
            // The root of the sine pushes the thickest part down to about 0.28 of the way up, and
            // the 2 mm keep the ends from closing to nothing. At size 0.62 the tongue is about
            // 0.15 m in radius there.
            int first = prop.Use(color, glow: 0.75f, sway: 0.15f).Tube(
                path, along => new(size * 0.24f * Sin(PI * Pow(along, 0.55f)) + 0.002f), 6, 6);
            // Starts at this tongue's first vertex, so earlier parts keep their colour. It goes
            // from pale at the foot to the full colour at 0.6 of the height.
            prop.Mesh.Tint(
                first, vertex => Rgb.Mix(0xffe8a0, color, Curves.Smooth(0, height * 0.6f, vertex.Position.Y - foot.Y)));
        }
        if (reach > 0) prop.Lamps.Add(new(foot + Vector3.UnitY * size * 0.6f, Rgb.Mix(color, Lamplight, 0.4f), reach));
    }

    private static void Brazier(PropModel prop)
    {
        for (int leg = 0; leg < 3; leg++)
        {
            float angle = leg * Tau / 3;
            prop.Use(Iron).Tube([Around(angle, 0.45f), Around(angle, 0.26f, 0.4f), Around(angle, 0.36f, 0.85f)], 0.05f, 0.07f, 5, 4);
        }
        prop.Use(Bronze, gloss: 0.5f).Lathe(default, [new(0, 0.65f), new(0.4f, 0.75f), new(0.56f, 1.05f), new(0, 1)], 12);
        prop.Use(Gold, gloss: 0.8f).Ring(new(0, 1.05f, 0), 0.56f, 0.04f, columns: 12, rows: 4);
        Fire(prop, new(0, 1, 0), 0.62f, reach: 8);
        prop.BlockDisc(0.5f);
    }

    /// <summary>
    /// The given wax colours the body alone; the drips are pale on a red candle too.
    /// </summary>
    private static void Candle(PropModel prop, Vector3 foot, float radius, float height, uint wax, float reach)
    {
        prop.Use(wax, glow: 0.12f).Rod(foot, foot + Vector3.UnitY * height, radius, 12);
        // Seven drips 0.9 radians apart make 6.3, just about a full turn, so they are spread
        // evenly.
        for (int drip = 0; drip < 7; drip++)
        {
            float length = height * prop.Dice.Between(0.08f, 0.24f);
            prop.Use(Wax, glow: 0.2f).Ball(
                foot + Around(drip * 0.9f, radius * 0.9f, height - length * 0.8f), new(radius * 0.26f, length, radius * 0.26f), 5, 4);
        }
        Fire(prop, foot + Vector3.UnitY * height, radius * 2, reach, tongues: 1);
    }

    private static void Candles(PropModel prop)
    {
        for (int i = 0; i < 4; i++)
        {
            // The first candle stands in the middle, 1.3 m high, and alone carries a lamp. The
            // others are about a third of a turn apart and shrink to 0.46 m.
            Candle(
                prop, Around(i * 2.1f, i == 0 ? 0 : 0.36f), 0.15f - 0.02f * i, 1.3f - 0.28f * i, Wax, i == 0 ? 7 : 0);
        }

        prop.BlockDisc(0.5f);
    }

    private static void Embers(PropModel prop)
    {
        for (int i = 0; i < 8; i++)
        {
            // Numbers 0, 3 and 6 glow, the rest are dark. The steady turn of 2.4 radians and the
            // growing distance lay them out in a spiral.
            prop.Use(i % 3 == 0 ? Orange : 0x383038, glow: i % 3 == 0 ? 0.8f : 0)
                .Ball(Around(i * 2.4f, 0.07f * i), new Vector3(1, 0.7f, 1) * prop.Dice.Between(0.05f, 0.13f), 5, 3);
        }
    }

    private static void Kiln(PropModel prop)
    {
        for (int course = 0; course < 10; course++)
        {
            // Follows a dome: 3.3 m and 23 bricks at the bottom, about 1.55 m and 10 bricks in the
            // top course. Dividing by more than the last course number keeps the root above zero.
            float radius = 3.3f * Sqrt(1 - Curves.Square(course / 10.2f));
            float y = course * 0.42f;
            int bricks = (int)(radius * 7);
            for (int brick = 0; brick < bricks; brick++)
            {
                // Each course starts half a brick further on than its number alone would give, so
                // that the joints don't line up.
                float angle = (brick + course * 0.5f) * Tau / bricks;
                prop.Use(Rgb.Mix(Brick, 0x504048, prop.Dice.Between(0, 0.45f) + course * 0.04f), Pattern.Plaster)
                    .Box(Around(angle, radius - 0.3f, y + 0.1f), new(0.86f, 0.38f, 0.7f), Turn.Degrees(0, float.RadiansToDegrees(angle)));
            }
        }
        // Courses are 0.42 m apart but bricks 0.38 m high, which leaves slits for this glowing
        // core to show through.
        prop.Use(Orange, glow: 0.6f).Ball(default, new(2.9f, 3.9f, 2.9f), 12, 8);
        prop.Use(0x685058, Pattern.Bricks).Lathe(
            new(0, 3.6f, 0), [new(1.3f, 0), new(0.7f, 0.8f), new(0.6f, 2.6f), new(0.8f, 2.8f), new(0, 2.8f)], 10);
        prop.Use(0x584850, Pattern.Plaster).Ring(new(0, 0.6f, 3.2f), 1.35f, 0.4f, Turn.Degrees(90, 0), 14, 4);
        prop.Use(0xc83810, glow: 0.6f).Ball(new(0, 0.6f, 3.25f), new(1.1f, 1.1f, 0.2f), 12, 6);
        Fire(prop, new(0, 0, 3.6f), 0.95f, reach: 12);
        // The flame on the chimney has no lamp; the one in the mouth lights the kiln.
        Fire(prop, new(0, 6.3f, 0), 1, reach: 0);
        // Being a wall, this box also stops the camera; it stands from the ground up to 4 m.
        prop.Blocks.Add(new(new(0, 2, 0), new(5, 4, 5), IsWall: true));

        // Nobody looks out of the fire in its mouth.
        prop.BlockWall(2.8f, 3, 2, z: 3.4f);
        prop.BlockDisc(3.7f);
    }

    /// <summary>A candle that floats in golden rings, chained to four posts.</summary>
    private static void HangingCandle(PropModel prop)
    {
        prop.Plinth(4, 4, 0.5f);
        Candle(prop, new(0, 2, 0), 0.85f, 3, Red, reach: 22);
        prop.Use(Gold, gloss: 0.85f).Lathe(default, [new(0, 1.1f), new(0.5f, 1.7f), new(1.5f, 2), new(1.6f, 2.2f), new(0, 2.05f)], 16);
        foreach (float side in BothSides)
        {
            prop.Use(Gold, gloss: 0.85f, glow: 0.3f).Ring(new(0, 3.8f, 0), 2.4f, 0.06f, Turn.Degrees(12, 0, side * 24), 32, 5);
        }

        // The posts rise from the plinth at 0.5 m to 5.1 m, where their flames sit. Each chain
        // ends about 1.54 m from the middle, just inside the dish's rim of 1.6 m.
        foreach ((float x, float z) in Corners(3.3f, 3.3f))
        {
            prop.Column(new(x, 0.5f, z), 4.6f, 0.24f, DarkRed);
            prop.Use(Gold, gloss: 0.8f).Tube(
                [new(x, 5, z), new(x * 0.7f, 2.8f, z * 0.7f), new(x * 0.33f, 2.1f, z * 0.33f)], 0.05f, 0.05f, 4, 8);
            Fire(prop, new(x, 5.1f, z), 0.5f, reach: 0);
        }
        prop.BlockBox(8, 8);
    }

    /// <summary>
    /// Both beacons share this shape; only the colour of the timber and cloth and that of the fire
    /// differ.
    /// </summary>
    private static void Beacon(PropModel prop, uint timber, uint fire)
    {
        // Follows from the slab below: 5 m wide with a taper of 0.8, it draws in 0.5 m on each
        // side over 3.5 m, about 8 degrees. A new size or taper needs a new angle, or cloth and
        // ring leave the wall.
        const float WallSlope = 8;
        prop.Use(Stone, Pattern.Bricks).Slab(new(0, -0.3f, 0), new(5, 3.5f, 5), taper: 0.8f);
        prop.OnSides(2, 2, (half, _) =>
        {
            prop.Railing(new(0, 3.2f, 0), half, timber);
            // The cloth lies on the wall, which leans back.
            prop.Use(timber).Box(new(0, 1.9f, 0.23f), new(1.5f, 2.6f, 0.06f), Turn.Degrees(-WallSlope));
            prop.Use(Gold, gloss: 0.8f).Ring(new(0, 2.1f, 0.25f), 0.45f, 0.06f, Turn.Degrees(90 - WallSlope));
        });
        prop.Use(Bronze, gloss: 0.5f).Lathe(
            new(0, 3.2f, 0), [new(0.9f, 0), new(0.4f, 0.8f), new(1.5f, 1.6f), new(1.6f, 1.9f), new(0, 1.8f)], 14);
        // The foot is at the middle of the bowl, 1.8 m above the tower's top at 3.2 m.
        Fire(prop, new(0, 5, 0), 2, reach: 18, fire);
        prop.BlockWall(5, 4, 5);
    }
}
