using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>What people find their way by: arches, towers, pavilions, carved floors and the water clock.</summary>
internal static class Landmarks
{
    public static PropKind[] Kinds { get; } =
    [
        Houses.Building("archway", Archway),
        Houses.Building("pagoda", Pagoda) with { FarDistance = 120 },
        Houses.Building("pavilion", Pavilion),
        Houses.Building("water_clock", WaterClock) with { OcclusionReach = 0.9f },
        Floor("hours_floor", PropSheet.HoursFloor),
        Floor("lotus_floor", PropSheet.LotusFloor),
        Floor("winds_floor", PropSheet.WindsFloor),
        Floor("stars_floor", PropSheet.StarsFloor),
    ];

    private static PropKind Floor(string name, PropSheet sheet) =>
        new(name, RoundFloor) { Sheet = sheet, CastsShadows = false, OcclusionReach = 0, DrawDistance = 160 };

    private static void Archway(PropModel prop)
    {
        prop.Beam(new(0, 4.1f, 0), 5.3f, 0.5f, 0.34f);
        prop.Beam(new(0, 5.25f, 0), 6.1f, 0.46f, 0.38f);
        prop.Use(White, Pattern.Plaque, gloss: 0.1f).Slab(new(0, 4.5f, 0), new(1.9f, 0.85f, 0.56f));
        prop.Brackets(new(0, 5.8f, 0), 2.75f);
        new Roof(new(0, 6.1f, 0), 3.75f, 1.6f, 1.3f, 2.25f) { Lift = 0.62f, Step = 0.32f }.AddTo(prop);
        foreach (float side in BothSides)
        {
            Post(side * 2.6f, 5.6f);
            Post(side * 5.1f, 4.2f);
            prop.Beam(new(side * 3.95f, 3.15f, 0), 2.7f, 0.4f, 0.3f);
            prop.Beam(new(side * 3.95f, 3.95f, 0), 3, 0.38f, 0.34f);
            prop.Brackets(new(side * 4.05f, 4.42f, 0), 1.2f);
            new Roof(new(side * 4.15f, 4.72f, 0), 2.15f, 1.25f, 0.95f, 1.15f) { Lift = 0.42f, Step = 0.3f }.AddTo(prop);
            prop.SilkLantern(new(side * 1.7f, 4, 0), 0.95f, reach: 7);
            prop.SilkLantern(new(side * 3.9f, 3.05f, 0), 0.8f, reach: 0);
        }

        void Post(float x, float height)
        {
            prop.Use(Stone, Pattern.Carving).Slab(new(x, -0.2f, 0), new(0.95f, 0.95f, 1.3f), taper: 0.9f);
            prop.Column(new(x, 0.75f, 0), height - 0.75f, 0.26f);
            prop.BlockBox(0.95f, 1.3f, x);
            prop.Shades.Add(new(new(x, 0, 0), 1.5f, 0.4f));
        }
    }

    private static void Pagoda(PropModel prop)
    {
        const int Storeys = 5;
        float floor = 1.1f;
        prop.Plinth(4.6f, 4.6f, floor);
        prop.Steps(new(0, floor, 4.68f), 3);
        for (int storey = 0; storey < Storeys; storey++)
        {
            float half = 2.9f - 0.32f * storey;
            float height = storey == 0 ? 2.9f : 2;
            prop.Storey(floor, half, half, height, Red, hasDoor: storey == 0);
            prop.OnSides(
                half, half, (reach, _) => prop.Beam(new(0, floor + height - 0.35f, 0.06f), reach * 2, 0.36f, 0.2f));
            new Roof(new(0, floor + height + 0.1f, 0), half + 1.35f, half + 1.35f, storey == Storeys - 1 ? 2.3f : 1.5f, 0) { Step = 0.46f }
                .AddTo(prop);
            foreach ((float x, float z) in Corners(half + 1.25f, half + 1.25f))
                prop.SilkLantern(new(x, floor + height + 0.4f, z), 0.9f, reach: 3);
            floor += height + 0.45f;
        }
        prop.Use(Flame, glow: 1).Ball(new(0, floor + 3.2f, 0), new(0.3f, 0.42f, 0.3f), 8, 6);
        prop.Lamps.Add(new(new(0, floor + 3.2f, 0), Lamplight, 14));
        prop.BlockWall(9.2f, floor, 9.2f);
    }

    private static void Pavilion(PropModel prop)
    {
        const float Half = 1.9f, Floor = 0.4f;
        prop.Plinth(2.4f, 2.4f, Floor);
        prop.Steps(new(0, Floor, 2.48f), 2);
        prop.OnSides(Half, Half, (half, side) =>
        {
            prop.Column(new(half, Floor, 0), 3, 0.16f);
            prop.Beam(new(0, 3, 0), half * 2, 0.34f, 0.2f);
            if (side > 0) prop.Railing(new(0, Floor, 0), half);
        });
        new Roof(new(0, 3.45f, 0), 3, 3, 2.1f, 0) { Lift = 0.8f, Step = 0.33f }.AddTo(prop);
        prop.Use(Marble).Lathe(new(0, Floor, 0), [new(0.35f, 0), new(0.2f, 0.6f), new(0.65f, 0.68f), new(0.65f, 0.78f), new(0, 0.78f)], 10);
        prop.SilkLantern(new(0, 3.2f, 0), 1.3f, Lamplight, reach: 7);
        prop.BlockBox(4.8f, 4.8f);
        prop.Shades.Add(new(default, 4.2f, 0.35f));
    }

    /// <summary>Bronze bowls that pour into one another above a basin, under a turning sphere of rings.</summary>
    private static void WaterClock(PropModel prop)
    {
        const uint Water = 0x58b8c0, Foam = 0xc8f0f4;
        prop.Use(Marble).Lathe(default,
            [new(3.7f, 0), new(3.7f, 0.16f), new(3.4f, 0.16f), new(3.4f, 0.6f), new(3.5f, 0.72f), new(3.05f, 0.72f), new(3.05f, 0.4f)], 32);
        prop.Use(Water, gloss: 0.6f, glow: 0.1f).Lathe(default, [new(3.05f, 0.5f), new(1.8f, 0.5f), new(0, 0.5f)], 24);
        for (int hour = 0; hour < 12; hour++)
        {
            prop.At(Around(hour * Tau / 12, 3.3f), hour * 30, () =>
            {
                prop.Use(Marble, Pattern.Carving).Slab(new(0, 0.16f, 0), new(0.46f, 0.72f, 0.46f));
                prop.Use(Gold, gloss: 0.8f).Ball(new(0, 0.97f, 0), new(0.12f), 8, 5);
            });
        }

        prop.Use(Bronze, gloss: 0.4f).Lathe(default, [new(1, 0.4f), new(0.5f, 0.9f), new(0.26f, 2), new(0.16f, 3.9f)], 12);
        (float Radius, float Rim)[] bowls = [(1.85f, 1.6f), (1.25f, 2.6f), (0.75f, 3.45f)];
        foreach ((float radius, float rim) in bowls)
        {
            prop.Use(Bronze, gloss: 0.5f).Lathe(new(0, rim, 0), [new(0.3f, -0.55f), new(radius * 0.8f, -0.36f), new(radius, 0)], 20);
            prop.Use(Gold, gloss: 0.8f).Ring(new(0, rim, 0), radius, 0.06f, columns: 20, rows: 5);
            prop.Use(Water, gloss: 0.6f, glow: 0.1f).Lathe(new(0, rim - 0.04f, 0), [new(radius, 0), new(0, 0)], 16);
            for (float angle = radius; angle < radius + Tau - 0.1f; angle += Tau / 6)
            {
                Vector3[] jet =
                    [Around(angle, radius, rim), Around(angle, radius + 0.24f, rim - 0.25f), Around(angle, radius + 0.34f, rim - 1.1f)];
                prop.Use(Foam, glow: 0.22f, sway: 0.05f).Tube(jet, 0.045f, 0.025f, 4, 4);
            }
        }

        var sphere = new Vector3(0, 4.75f, 0);
        foreach (var tilt in (Vector3[])[new(90, 0, 0), new(90, 90, 0), new(24, 0, 0), new(0, 0, -35)])
            prop.Use(Gold, gloss: 0.85f).Ring(sphere, 0.85f, 0.04f, Modelling.Turn.Degrees(tilt), 24, 5);
        prop.Use(Flame, glow: 1).Ball(sphere, new(0.28f), 10, 7);
        prop.Lamps.Add(new(sphere, Lamplight, 9));
        prop.BlockDisc(3.6f);
    }

    private static void RoundFloor(PropModel prop)
    {
        const float Radius = 5.2f;
        prop.Mesh.Skin(64, 3, Vector3.UnitY, (u, v) => Around(u * Tau, Radius * v, 0.008f));
        prop.Mesh.Edit(0, vertex =>
            vertex with { Uv = vertex.Position.OnPlan() / Radius * 0.497f + new Vector2(0.5f), Normal = Vector3.UnitY });
    }
}
