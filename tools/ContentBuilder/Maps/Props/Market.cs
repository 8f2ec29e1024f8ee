using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>Stalls, each with the goods of its trade, and the furniture of a square.</summary>
internal static class Market
{
    private const float Counter = 0.85f;

    public static PropKind[] Kinds { get; } =
    [
        Stall("stall_fruit", 0xe8884c, (prop, at, i) => Basket(prop, at, [0xf08838, 0xd84038, 0xb8d058, 0xf8c8a0], i)),
        Stall("stall_herbs", 0x5aa070, (prop, at, i) => Basket(prop, at, [0x5a9a50, 0xc8a868, 0x9878c0, 0x8cc070], i)),
        Stall("stall_silk", 0xe8809a, (prop, at, i) => Rolls(prop, at, [0xe8809a, 0x58b0c0, 0xf0d070, 0x9878d0], i, 0.1f)),
        Stall("stall_scrolls", Indigo, (prop, at, i) => Rolls(prop, at, [Whitewash, Straw], i, 0.055f)),
        Stall("stall_smith", DarkRed, Blades),
        Stall("stall_hay", 0xc09848, (prop, at, _) => prop.Use(Straw, Pattern.Thatch).Slab(at, new(0.55f, 0.34f, 0.7f))),
        new("tea_table", TeaTable) { DrawDistance = 60 },
        new("bench", Bench) { OcclusionReach = 0.3f, DrawDistance = 60 },
        new("notice_board", NoticeBoard),
        new("drum_stand", DrumStand),
        new("blossom_bed", prop => Bed(prop, 1.7f, "blossom", 1)),
        new("flower_bed", prop => Bed(prop, 1.15f, "azalea", 0.85f)) { DrawDistance = 60 },
    ];

    private static PropKind Stall(string name, uint awning, Action<PropModel, Vector3, int> goods) => new(name, prop =>
    {
        static Vector3 Cloth(float u, float v) =>
            new((u - 0.5f) * 3.4f, 2.85f - 0.5f * v - 0.12f * Sin(v * PI), v * 1.7f - 1.15f);

        prop.Use(Wood, Pattern.Planks).Slab(new(0, 0, 0.45f), new(2.7f, Counter - 0.08f, 0.8f));
        prop.Use(PaleWood, Pattern.Grain).Slab(new(0, Counter - 0.08f, 0.45f), new(2.95f, 0.08f, 1));
        foreach ((float x, float z) in Corners(1.55f, 0.75f))
            prop.Use(DarkWood).Rod(new(x, 0, z - 0.3f), new(x, 2.6f - z * 0.3f, z - 0.3f), 0.05f);
        for (int stripe = 0; stripe < 9; stripe++)
        {
            prop.Use(stripe % 2 == 0 ? awning : Rgb.Mix(awning, Whitewash, 0.8f))
                .Skin(1, 4, Vector3.UnitY, (u, v) => Cloth((stripe + u) / 9, v));
            prop.Mesh.Skin(4, 1, Vector3.UnitZ, (u, v) => Cloth((stripe + u) / 9, 1) - Vector3.UnitY * (v * (0.12f + 0.12f * Sin(u * PI))));
        }
        foreach ((int i, float x) in Across(1.02f, 4).Index()) goods(prop, new(x, Counter, 0.55f), i);
        prop.Crate(new(-0.9f, 0, -0.6f), 0.6f, 10);
        prop.Jar(new(0.9f, 0, -0.6f), 0.8f, DarkWood);
        prop.SilkLantern(new(1.68f, 2.3f, 0.55f), 0.65f, reach: 4.5f);
        prop.BlockBox(3.1f, 2);
        prop.Shades.Add(new(default, 2.6f, 0.3f));
    });

    private static void Basket(PropModel prop, Vector3 foot, uint[] colors, int index)
    {
        prop.Use(Straw).Lathe(foot, [new(0.2f, 0), new(0.3f, 0.16f), new(0.26f, 0.16f), new(0, 0.1f)], 8);
        for (int i = 0; i < 6; i++)
            prop.Use(colors[index], gloss: 0.2f)
                .Ball(foot + Around(i * Tau / 5, i == 5 ? 0 : 0.15f, i == 5 ? 0.3f : 0.19f), new(0.095f), 6, 4);
    }

    private static void Rolls(PropModel prop, Vector3 foot, uint[] colors, int index, float radius)
    {
        for (int i = 0; i < 3; i++)
        {
            var centre = foot + new Vector3((i - 1) * radius, radius * (i == 1 ? 2.7f : 1), 0);
            prop.Use(colors[(index + i) % colors.Length], gloss: 0.3f)
                .Rod(centre - Vector3.UnitZ * 0.35f, centre + Vector3.UnitZ * 0.35f, radius, 8);
        }
    }

    private static void Blades(PropModel prop, Vector3 foot, int index)
    {
        prop.Use(0xd0dce8, gloss: 0.85f).Slab(foot + new Vector3(0, 0.02f, -0.15f), new(0.07f + 0.03f * (index % 2), 0.03f, 0.65f));
        prop.Use(Gold, gloss: 0.8f).Slab(foot + new Vector3(0, 0, 0.18f), new(0.22f, 0.06f, 0.05f));
        prop.Use(DarkRed).Slab(foot + new Vector3(0, 0, 0.3f), new(0.05f, 0.05f, 0.2f));
    }

    private static void TeaTable(PropModel prop)
    {
        prop.Use(Wood)
            .Lathe(default, [new(0.3f, 0), new(0.1f, 0.12f), new(0.1f, 0.66f), new(0.6f, 0.68f), new(0.6f, 0.75f), new(0, 0.75f)], 12);
        prop.Jar(new(0.25f, 0.75f, 0.1f), 0.22f, 0xa8d0c0);
        for (int i = 0; i < 3; i++)
            prop.Use(Jade, gloss: 0.4f)
                .Lathe(Around(i * Tau / 3, 0.92f), [new(0.14f, 0), new(0.21f, 0.22f), new(0.16f, 0.44f), new(0, 0.44f)], 8);
        prop.Use(PaleWood).Rod(default, new(0, 2.6f, 0), 0.025f);
        int first = prop.Use(0, glow: 0.06f)
            .Skin(32, 3, Vector3.UnitY, (u, v) => Around(u * Tau, 1.3f * v, 2.55f - 0.42f * v + 0.03f * v * Cos(u * Tau * 16)));
        prop.Mesh.Tint(first, vertex => vertex.Position.Y is > 2.2f and < 2.5f ? 0xf4dcb0u : 0xd86048u);
        prop.BlockDisc(0.95f);
    }

    private static void Bench(PropModel prop)
    {
        foreach (float side in BothSides)
            prop.Use(Stone, Pattern.Carving).Slab(new(side * 0.7f, 0, 0), new(0.3f, 0.38f, 0.42f));
        prop.Use(Red, Pattern.Grain, gloss: 0.2f).Slab(new(0, 0.38f, 0), new(2.1f, 0.09f, 0.52f));
        prop.BlockBox(2.1f, 0.5f);
    }

    private static void NoticeBoard(PropModel prop)
    {
        foreach (float side in BothSides) prop.Column(new(side * 1.3f, 0, 0), 2.5f, 0.09f);
        prop.Use(Wood, Pattern.Planks).Slab(new(0, 0.8f, 0), new(2.6f, 1.4f, 0.08f));
        foreach (float x in Across(0.8f, 3))
            prop.Use(Whitewash, Pattern.Writing).Slab(new(x, 1.1f + prop.Dice.Spread(0.12f), 0), new(0.6f, 0.85f, 0.11f));
        new Roof(new(0, 2.45f, 0), 1.8f, 0.7f, 0.5f, 1.2f) { Lift = 0.2f, Step = 0.24f }.AddTo(prop);
        prop.BlockBox(2.8f, 0.4f);
    }

    private static void DrumStand(PropModel prop)
    {
        var (centre, lying) = (new Vector3(0, 1.55f, 0), Turn.Degrees(90));
        prop.Use(Red, gloss: 0.4f).Lathe(centre, [new(0.62f, -0.4f), new(0.74f, -0.15f), new(0.74f, 0.15f), new(0.62f, 0.4f)], 16, lying);
        prop.Use(0xf0dcb0).Lathe(centre, [new(0, -0.4f), new(0.62f, -0.4f)], 16, lying);
        prop.Mesh.Lathe(centre, [new(0.62f, 0.4f), new(0, 0.4f)], 16, lying);
        foreach (float side in BothSides)
        {
            prop.Use(Gold, gloss: 0.8f).Ring(centre + Vector3.UnitZ * (side * 0.38f), 0.63f, 0.035f, lying, rows: 4);
            prop.Column(new(side * 0.85f, 0, 0), 2.5f, 0.08f, DarkWood);
            prop.Use(DarkWood).Slab(new(side * 0.85f, 0, 0), new(0.2f, 0.16f, 1.1f));
        }
        prop.Beam(new(0, 2.35f, 0), 2.2f, 0.2f, 0.16f);
        prop.Use(DarkWood).Slab(new(0, 0.7f, 0), new(1.7f, 0.12f, 0.3f));
        prop.BlockBox(1.9f, 1);
    }

    private static void Bed(PropModel prop, float radius, string plant, float scale)
    {
        prop.Use(Marble).Lathe(default,
            [new(radius, 0), new(radius, 0.3f), new(radius - 0.06f, 0.36f), new(radius - 0.22f, 0.36f), new(radius - 0.22f, 0.2f)], 20);
        prop.Use(0x6f9f4a).Lathe(default, [new(radius - 0.2f, 0.28f), new(radius / 2, 0.34f), new(0, 0.36f)], 12);
        prop.Companions.Add(new(plant, new(0, 0.3f, 0), scale));
        for (int i = 0; i < 5; i++)
            prop.Companions.Add(new("flowers", Around(i * Tau / 5, radius - 0.65f, 0.3f), 0.9f));
        prop.BlockDisc(radius);
    }
}
