/*
 * Defines mossy stone props as a table of named recipes, each of which draws its geometry into the
 * PropModel it is handed. Walls and dams share Courses and differ in size and in the curve that
 * limits their height, while the pillar and the gate stack their columns with Shaft. Ruin chains
 * Weather behind the recipe, so moss is tinted over the finished mesh. Shapes are stacked by
 * hand-matched heights, so a changed height must be carried into whatever rests on it.
 */
using Kel.ContentBuilder.Modelling;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>Old stone that moss has taken.</summary>
internal static class Ruins
{
    public static PropKind[] Kinds { get; } =
    [
        Ruin("broken_pillar", Pillar) with { Variants = 2, IsWild = true },
        Ruin("ruined_wall", prop => Courses(prop, 2.6f, 0.7f, x => 2.3f - 0.5f * MathF.Abs(x + 0.9f))) with { Spacing = 2.8f },
        Ruin("ruined_gate", Gate),
        Ruin("stele", Stele),
        Ruin("dam", prop => Courses(prop, 4.6f, 2.2f, _ => 2.9f)) with { Footing = Footing.Level },
        Ruin("dam_breach", prop => Courses(prop, 4.6f, 2.2f, x => 0.2f * x * x - 1.2f)) with { Footing = Footing.Level },
    ];

    /// <summary>
    /// Starts at vertex 0 and so recolours the whole mesh built up to this call; geometry added
    /// later would stay bare.
    /// </summary>
    public static void Weather(this PropModel prop) => prop.Mesh.Tint(0, vertex =>
    {
        var point = vertex.Position;
        // Upward faces gain 0.22 and downward ones lose as much, and the last term favours stone
        // near the ground, fading out by a height of 0.8.
        float damp = Noise.At(point.X * 1.3f, point.Y * 1.3f, point.Z * 1.3f) + 0.22f * vertex.Normal.Y
            + 0.25f * Curves.Smooth(0.8f, 0, point.Y);
        return Rgb.Mix(vertex.Finish.Color, Moss, 0.75f * Curves.Smooth(0.52f, 0.9f, damp));
    });

    /// <summary>
    /// Delegates run in the order they are added, so Weather sees the vertices the recipe has made.
    /// </summary>
    private static PropKind Ruin(string name, Action<PropModel> recipe) =>
        new(name, recipe + Weather) { Spacing = 1.2f, DrawDistance = 150 };

    /// <summary>
    /// A wall of single blocks along X, up to the height that <paramref name="top"/> gives for each x.
    /// </summary>
    private static void Courses(PropModel prop, float half, float depth, Func<float, float> top)
    {
        // Deeper walls get bigger blocks: a depth of 0.7 gives a height of 0.44, and half = 2.6
        // then gives 6 blocks of about 0.87.
        float height = 0.3f + depth * 0.2f;
        int blocks = (int)MathF.Round(half / height);
        float length = half * 2 / blocks;
        // Courses -2 and -1 lie below ground, so that uneven terrain does not bare the foot.
        for (int course = -2; course < 6; course++)
        {
            // Odd courses shift by half a block, which staggers the joints.
            foreach (float x in Across(half - length / 2, blocks).Select(x => x + (course & 1) * length / 2))
            {
                // Compares the block's upper edge. In the dam, course 3 ends at 2.96 against a top
                // of 2.9, so it stands only where the roll adds enough, which leaves a ragged
                // crest.
                if ((course + 1) * height > top(x) + prop.Dice.Spread(0.25f)) continue;

                var centre = new Vector3(x, (course + 0.5f) * height, prop.Dice.Spread(0.04f));
                prop.Use(Rgb.Mix(DarkStone, Stone, prop.Dice.Next()), Pattern.Plaster)
                    .Box(centre, new(length, height - 0.02f, depth), Turn.Degrees(0, prop.Dice.Spread(2.5f)), taper: 0.98f);
            }
        }
        prop.BlockBox(half * 2, depth);
        foreach (float x in Across(half * 0.7f, 3)) prop.Shades.Add(new(new(x, 0, 0), depth + 1, 0.25f));
    }

    private static void Shaft(PropModel prop, float x, int drums)
    {
        // The foot ends at -0.3 + 0.85 = 0.55, where the first drum begins.
        prop.Use(DarkStone, Pattern.Carving).Slab(new(x, -0.3f, 0), new(1.15f, 0.85f, 1.15f), taper: 0.92f);
        for (int drum = 0; drum < drums; drum++)
        {
            prop.Use(Rgb.Mix(DarkStone, Stone, prop.Dice.Between(0.4f, 1)), Pattern.Plaster).Lathe(
                new(x + prop.Dice.Spread(0.03f), 0.55f + drum * 0.8f, prop.Dice.Spread(0.03f)),
                [new(0.35f, 0), new(0.4f, 0.06f), new(0.39f, 0.74f), new(0.34f, 0.8f), new(0, 0.8f)], 10);
        }
        prop.BlockDisc(0.62f, x);
    }

    private static void Pillar(PropModel prop)
    {
        Shaft(prop, 0, prop.Variant == 0 ? 3 : 1);
        // The fallen drum sets no finish of its own and takes the one Shaft used last.
        if (prop.Variant == 1)
            prop.Mesh.Lathe(new(0.7f, 0.15f, 0.4f), [new(0, 0), new(0.38f, 0), new(0.38f, 0.8f), new(0, 0.8f)], 10, Turn.Degrees(84, 50));
    }

    private static void Gate(PropModel prop)
    {
        foreach (float side in BothSides) Shaft(prop, side * 2.9f, 5);
        // Five drums end at 0.55 + 5 * 0.8 = 4.55, so the lintel at 4.5 sinks slightly into them.
        foreach (float x in Across(2.4f, 4))
            prop.Use(Stone, Pattern.Carving).Slab(new(x, 4.5f, 0), new(1.6f, 0.7f, 0.75f));
        prop.Use(DarkStone, Pattern.Plaster).Slab(new(-1.6f, 5.2f, 0), new(4.4f, 0.3f, 1.1f), taper: 1.08f)
            .Slab(new(-2.6f, 5.5f, 0), new(1.3f, 0.45f, 0.7f));
    }

    private static void Stele(PropModel prop)
    {
        prop.Use(DarkStone, Pattern.Carving).Slab(new(0, -0.3f, 0), new(1.4f, 0.7f, 0.8f), taper: 0.9f);
        prop.Use(0xb8bcb8, Pattern.Writing).Slab(new(0, 0.4f, 0), new(0.9f, 1.5f, 0.24f));
        prop.Use(Stone, Pattern.Carving).Slab(new(0, 1.9f, 0), new(1.1f, 0.42f, 0.36f), taper: 0.7f);
        prop.BlockDisc(0.65f);
    }
}
