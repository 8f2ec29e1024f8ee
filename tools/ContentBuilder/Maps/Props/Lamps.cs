using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>The lamps that people keep, and what else lines a street.</summary>
internal static class Lamps
{
    public static PropKind[] Kinds { get; } =
    [
        new("stone_lantern", prop => StoneLantern(prop, isLit: true)) { Spacing = 0.6f },
        new("dead_lamp", prop => StoneLantern(prop, isLit: false)) { Spacing = 0.6f },
        new("lantern_post", LanternPost) { Spacing = 0.5f },
        new("lantern_line", LanternLine) { FarDistance = 45 },
        new("floating_lamp", FloatingLamp)
        {
            Footing = Footing.Afloat, IsWild = true, Spacing = 0.3f, CastsShadows = false, OcclusionReach = 0, DrawDistance = 110,
        },
        new("banner", Banner),
    ];

    private static void StoneLantern(PropModel prop, bool isLit)
    {
        uint stone = isLit ? Stone : DarkStone;
        prop.Use(stone).Lathe(default,
            [new(0.36f, -0.2f), new(0.36f, 0.14f), new(0.22f, 0.2f), new(0.13f, 0.3f), new(0.11f, 0.85f), new(0.27f, 1), new(0.27f, 1.07f),
                new(0, 1.07f)], 8);
        prop.Use(isLit ? Flame : Iron, glow: isLit ? 0.7f : 0).Slab(new(0, 1.07f, 0), new(0.27f, 0.32f, 0.27f));
        foreach ((float x, float z) in Corners(0.15f, 0.15f))
            prop.Use(DarkStone).Slab(new(x, 1.07f, z), new(0.06f, 0.36f, 0.06f));
        prop.Use(DarkStone).Skin(16, 4, Vector3.UnitY, (u, v) =>
        {
            float corner = Pow(Abs(Sin(u * Tau * 2)), 3);
            return Around(
                u * Tau, 0.03f + v * (0.33f + 0.11f * corner), 1.68f - 0.29f * Pow(v, 0.6f) + 0.08f * corner * v * v);
        });
        prop.Use(stone).Ball(new(0, 1.72f, 0), new(0.06f, 0.09f, 0.06f), 6, 4);
        prop.BlockDisc(0.3f);
        if (isLit)
        {
            prop.Lamps.Add(new(new(0, 1.23f, 0), Lamplight, 5.5f));
            return;
        }

        prop.Mesh.Move(0, Matrix4x4.CreateRotationZ(0.1f));
        prop.Weather();
    }

    private static void Mast(PropModel prop, float x, float height)
    {
        prop.Column(new(x, -0.05f, 0), height, 0.075f, DarkRed);
        prop.Use(Gold, gloss: 0.7f).Ball(new(x, height, 0), new(0.09f, 0.13f, 0.09f), 6, 4);
        prop.BlockDisc(0.12f, x);
    }

    private static void LanternPost(PropModel prop)
    {
        Mast(prop, 0, 3);
        prop.Use(DarkRed).Tube([new(0, 2.65f, -0.2f), new(0, 2.72f, 0.35f), new(0, 2.86f, 0.8f)], 0.045f, 0.03f, 5, 4);
        prop.Mesh.Rod(new(0, 2.25f, 0), new(0, 2.72f, 0.4f), 0.025f, 4);
        prop.SilkLantern(new(0, 2.8f, 0.66f), 0.9f, 0xff9448, reach: 7);
    }

    /// <summary>A string of lanterns across a street.</summary>
    private static void LanternLine(PropModel prop)
    {
        const float Half = 4.9f;
        static Vector3 Rope(float x) => new(x, 4.1f + 0.6f * Curves.Square(x / Half), 0);

        foreach (float side in BothSides) Mast(prop, side * Half, 4.85f);
        prop.Use(DarkWood).Tube([.. Across(Half, 7).Select(Rope)], 0.014f, 0.014f, 3, 10);
        foreach ((int i, float x) in Across(3.7f, 7).Index())
            prop.SilkLantern(Rope(x), 0.68f, i % 2 == 0 ? 0xf0503au : 0xffa848u, reach: i % 2 * 5.5f);
    }

    private static void FloatingLamp(PropModel prop)
    {
        prop.Use(0x4f9a5c).Lathe(default, [new(0.3f, 0.03f), new(0, 0.03f)], 8);
        prop.LotusFlower(new(0, 0.04f, 0), 0.27f, 0xff8c78, glow: 0.5f);
        prop.Use(Flame, glow: 1).Ball(new(0, 0.2f, 0), new(0.05f, 0.09f, 0.05f), 5, 3);
        prop.Lamps.Add(new(new(0, 0.22f, 0), Lamplight, 2.2f));
    }

    private static void Banner(PropModel prop)
    {
        Mast(prop, 0, 5);
        prop.Use(Stone, Pattern.Carving).Slab(default, new(0.5f, 0.55f, 0.5f), taper: 0.8f);
        prop.Use(Gold, gloss: 0.6f).Rod(new(-0.55f, 4.6f, 0.12f), new(0.55f, 4.6f, 0.12f), 0.03f);
        prop.Hanging(new(0, 4.6f, 0.16f), 0.9f, 2.4f);
    }
}
