using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>Timber-framed buildings, made of storeys of bays under a roof.</summary>
internal static class Houses
{
    private const float Floor = 0.36f;

    public static PropKind[] Kinds { get; } =
        [Building("house", House), Building("shop", Shop), Building("inn", Inn), Building("cottage", Cottage), Building("hall", Hall)];

    public static PropKind Building(string name, Action<PropModel> recipe) =>
        new(name, recipe) { DrawDistance = 400, FarDistance = 46, OcclusionReach = 1.4f };

    /// <summary>Four walls of posts and panels, with windows, and a door in the middle of the front if asked.</summary>
    public static void Storey(this PropModel prop, float floor, float halfWidth, float halfDepth, float height, uint timber,
        bool hasDoor = false)
    {
        prop.OnSides(halfWidth, halfDepth, (half, side) =>
        {
            int bays = half < 1.7f ? 1 : half < 4.6f ? 3 : 5;
            float bay = half * 2 / bays;
            foreach (float x in Across(half - bay / 2, bays))
            {
                bool isMiddle = Abs(x) < 0.1f;
                prop.Use(Whitewash, Pattern.Plaster).Panel(new(x, floor, 0), bay, height);
                prop.Column(new(x - bay / 2, floor, 0), height, 0.14f, timber);
                if (hasDoor && side == 0 && isMiddle)
                    Opening(prop, new(x, floor, 0), Min(1.8f, bay - 0.4f), height * 0.78f, timber, Pattern.Door);
                else if (side % 2 == 0 || isMiddle)
                    Opening(
                        prop, new(x, floor + height * 0.33f, 0), bay * 0.6f, height * 0.42f, timber, Pattern.Lattice);
            }
            prop.Use(timber).Slab(new(0, floor, 0), new(half * 2, 0.16f, 0.14f))
                .Slab(new(0, floor + height - 0.3f, 0), new(half * 2, 0.5f, 0.2f));
        });
    }

    private static void Opening(PropModel prop, Vector3 foot, float width, float height, uint timber, Pattern pattern)
    {
        prop.Use(timber).Slab(foot - Vector3.UnitY * 0.08f, new(width + 0.16f, height + 0.16f, 0.1f));
        prop.Use(White, pattern, glow: pattern == Pattern.Lattice ? 0.2f : 0.04f).Panel(foot + Vector3.UnitZ * 0.06f, width, height);
    }

    private static void Base(PropModel prop, float halfWidth, float halfDepth, float height)
    {
        prop.Plinth(halfWidth, halfDepth, Floor);
        prop.Steps(new(0, Floor, halfDepth + 0.08f), 2.4f);
        prop.BlockWall(halfWidth * 2, height, halfDepth * 2);
    }

    private static void House(PropModel prop)
    {
        Base(prop, 3.9f, 3, 4.4f);
        prop.Storey(Floor, 3.5f, 2.5f, 2.9f, DarkWood, hasDoor: true);
        new Roof(new(0, 3.2f, 0), 4.5f, 3.5f, 2, 2.6f) { Tiles = Slate, Trim = Stone }.AddTo(prop);
        foreach (float side in BothSides)
            prop.SilkLantern(new(side * 1.3f, 3.05f, 3.05f), 0.85f, reach: side > 0 ? 5 : 0);
    }

    private static void Shop(PropModel prop)
    {
        Base(prop, 3.9f, 3.1f, 4.6f);
        prop.At(new(0, 0, -0.5f), 0, () => prop.Storey(Floor, 3.5f, 2.1f, 3.1f, Red, hasDoor: true));
        new Roof(new(0, 3.5f, 0), 4.5f, 3.6f, 2, 2.4f).AddTo(prop);
        prop.Beam(new(0, 3.05f, 2.7f), 7.2f, 0.36f, 0.2f);
        foreach (float x in Across(3.5f, 4)) prop.Column(new(x, Floor, 2.7f), 2.8f, 0.13f);
        foreach (float side in BothSides)
        {
            prop.Railing(new(side * 2.33f, Floor, 2.7f), 1.1f);
            prop.SilkLantern(new(side * 2.33f, 2.98f, 2.8f), reach: side > 0 ? 5 : 0);
        }
        prop.Use(DarkWood).Rod(new(3.5f, 3, 2.7f), new(3.5f, 3, 4.3f), 0.035f);
        prop.At(new(3.5f, 3, 3.85f), 90, () => prop.Hanging(default, 0.7f, 1.3f));
    }

    private static void Inn(PropModel prop)
    {
        Base(prop, 4, 3.2f, 7);
        prop.Storey(Floor, 3.6f, 2.7f, 2.9f, Red, hasDoor: true);
        new Roof(new(0, 3.2f, 0), 4.6f, 3.7f, 1.7f, 1) { Lift = 0.45f }.AddTo(prop);
        prop.Use(DarkRed).Slab(new(0, 3.5f, 0), new(6.9f, 0.35f, 5.2f));
        prop.Storey(3.85f, 2.8f, 1.9f, 2.3f, Red);
        prop.OnSides(3.35f, 2.5f, (half, _) => prop.Railing(new(0, 3.85f, 0), half));
        new Roof(new(0, 6.1f, 0), 4, 3.1f, 1.8f, 1.9f) { Lift = 0.7f }.AddTo(prop);
        prop.Use(White, Pattern.Plaque).Slab(new(0, 2.68f, 2.84f), new(1.4f, 0.5f, 0.08f));
        foreach ((float x, float z) in Corners(3.7f, 2.85f)) prop.SilkLantern(new(x, 6.25f, z), 0.9f, reach: 0);
        foreach (float side in BothSides) prop.SilkLantern(new(side * 1.4f, 3.05f, 3.25f), reach: side > 0 ? 6 : 0);
    }

    private static void Cottage(PropModel prop)
    {
        Base(prop, 3.2f, 2.5f, 3.8f);
        prop.Storey(Floor, 2.9f, 2.1f, 2.4f, Wood, hasDoor: true);

        // Three courses of thatch, each lying over the one below.
        for (int course = 0; course < 3; course++)
        {
            Vector3 Point(float u, float v, float thickness)
            {
                float down = (course + v * 1.1f) / 3.3f * 1.06f;
                float x = Sin(u * Tau);
                float z = Cos(u * Tau);
                float corner = Pow(Pow(x, 8) + Pow(z, 8), 0.125f);
                return new(x / corner * (1.5f + 2.2f * down), 4.55f - 2.05f * down + thickness * v, z / corner * 2.9f * down);
            }

            for (float part = 0; part < 1; part += 0.125f)
            {
                var outwards = Around((part + 0.06f) * Tau, 1, 1);
                prop.Use(Rgb.Scale(Straw, 1 - 0.05f * course), Pattern.Thatch).Skin(4, 2, outwards, (u, v) => Point(part + u / 8, v, 0.2f));
                prop.Use(Rgb.Scale(Straw, 0.72f), Pattern.Thatch)
                    .Skin(4, 1, outwards with { Y = 0 }, (u, v) => Point(part + u / 8, 1, 0.2f - 0.22f * v));
            }
        }
        prop.Use(DarkWood).Rod(new(-1.9f, 4.6f, 0), new(1.9f, 4.6f, 0), 0.13f);
        prop.SilkLantern(new(1.15f, 2.55f, 2.6f), 0.8f, Lamplight);
    }

    private static void Hall(PropModel prop)
    {
        const float Terrace = 0.9f;
        prop.Plinth(6.6f, 4.8f, Terrace);
        prop.Steps(new(0, Terrace, 4.88f), 4);
        prop.BlockWall(13.2f, 8, 9.6f);
        prop.BlockBox(4, 1.2f, z: 5.4f);
        prop.Storey(Terrace, 5, 2.9f, 3.8f, Red, hasDoor: true);
        prop.OnSides(5.9f, 4, (half, _) =>
        {
            foreach (float x in Across(half, half > 5 ? 6 : 4).Skip(1)) prop.Column(new(x, Terrace, 0), 3.6f, 0.2f);
            prop.Beam(new(0, 4.15f, 0), half * 2, 0.42f, 0.3f);
        });
        new Roof(new(0, 4.7f, 0), 7.2f, 5.3f, 2.2f, 2) { Step = 0.44f }.AddTo(prop);
        prop.Storey(5.3f, 4.2f, 2.3f, 1.8f, Red);
        new Roof(new(0, 7.1f, 0), 5.8f, 3.9f, 2.3f, 3) { Lift = 0.8f, Step = 0.44f }.AddTo(prop);
        prop.Use(White, Pattern.Plaque).Slab(new(0, 5.9f, 2.5f), new(2, 0.9f, 0.1f));
        foreach (float x in Across(4.7f, 5)) prop.SilkLantern(new(x, 4.05f, 4.1f), 1.1f, reach: 0);
    }
}
