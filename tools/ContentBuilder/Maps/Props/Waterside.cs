/*
 * Builds the meshes of bridges, piers, boats and balustrades, and sets where people can walk and
 * what stops them. A PropKind in Kinds holds a builder, which is handed a PropModel and adds
 * shapes, decks and blocked ground to it. Use sets the paint, and calls on prop.Mesh name no
 * colour, so they rely on the Use before them. The bridge takes its heights from BridgeY, and both
 * boats start from Hull.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>Bridges, piers and boats. All lie along Z.</summary>
internal static class Waterside
{
    private const float BridgeHalf = 8.2f, BridgeSide = 2.2f, BridgeArch = 1.4f;

    public static PropKind[] Kinds { get; } =
    [
        Houses.Building("stone_bridge", Bridge) with { Footing = Footing.Level, OcclusionReach = 0.9f },
        new("pier", prop => Pier(prop, 2.3f, 3)) { Footing = Footing.Level, DrawDistance = 200 },
        new("pier_head", prop => Pier(prop, 4.4f, 3)) { Footing = Footing.Level, DrawDistance = 200 },
        new("boat", Boat) { Footing = Footing.Afloat, Spacing = 2, DrawDistance = 200 },
        new("ferry_boat", Ferry) { Footing = Footing.Afloat, Spacing = 4, DrawDistance = 200, FarDistance = 60 },
        new("balustrade", Balustrade) { OcclusionReach = 0.15f },
    ];

    private static float BridgeY(float z) => 0.03f + BridgeArch * Deck.Rise(z / BridgeHalf);

    /// <summary>
    /// The two heights are taken one unit apart, so their difference is the slope itself. A
    /// positive turn about X lowers the +Z end, hence the minus sign.
    /// </summary>
    private static Quaternion BridgeSlope(float z) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitX, -Atan(BridgeY(z + 0.5f) - BridgeY(z - 0.5f)));

    private static void Bridge(PropModel prop)
    {
        const int Slabs = 32;
        const float Span = 4.5f, Bed = -1.4f, Vault = 2.3f;
        // The slab middles stop half a slab short of the ends. A slab takes 16.4 / 32 = 0.5125, so
        // the middles run from -7.94 to 7.94 and the paving ends at 8.2.
        foreach (float z in Across(BridgeHalf * (1 - 1f / Slabs), Slabs))
        {
            foreach (float x in Across(1.42f, 3))
            {
                uint color = Rgb.Scale(x == 0 ? 0xb4bcb0u : 0xd0c8b4u, prop.Dice.Between(0.94f, 1.04f));
                prop.Use(color, Pattern.Plaster)
                    .Box(new(x, BridgeY(z) - 0.09f, z), new(1.4f, 0.18f, BridgeHalf * 2 / Slabs - 0.015f), BridgeSlope(z));
            }
        }

        prop.Use(DarkStone)
            .Skin(16, 2, -Vector3.UnitY, (u, v) => new((v * 2 - 1) * BridgeSide, Bed + Sin(u * PI) * Vault, Cos(u * PI) * Span));
        foreach (float side in BothSides)
        {
            float x = side * BridgeSide;
            // Four wall pieces start at -8.2, -4.1, 0 and 4.1; the margin of 0.1 keeps a rounding
            // error from adding a fifth.
            for (float start = -BridgeHalf; start < BridgeHalf - 0.1f; start += BridgeHalf / 2)
            {
                prop.Use(Stone, Pattern.Bricks).Skin(10, 2, new(side, 0, 0), (u, v) =>
                {
                    float z = start + u * BridgeHalf / 2;
                    // The wall hangs from the paving at v = 0 to the vault at v = 1. Past z = 4.5
                    // the root would be of a negative number, so Max holds it at 0 and the wall
                    // reaches down to Bed.
                    return new(x, float.Lerp(BridgeY(z), Bed + Vault * Sqrt(Max(0, 1 - Curves.Square(z / Span))), v), z);
                });
            }

            Vector3[] Rail(float above) =>
                [.. Across(BridgeHalf, 17).Select(z => new Vector3(x, BridgeY(z) + above, z))];
            prop.Use(Marble).Tube(Rail(0.02f), _ => new(0.17f, 0.13f), 5, 24);
            prop.Mesh.Tube(Rail(0.76f), _ => new(0.09f, 0.07f), 5, 24);
            prop.Mesh.Tube([.. Across(PI / 2, 13).Select(angle => new Vector3(x, Bed + Cos(angle) * Vault, Sin(angle) * Span))], _ =>
                new(0.1f, 0.16f), 4, 20);
            foreach (float z in Across(BridgeHalf, 11)) StonePost(prop, new(x, BridgeY(z) - 0.1f, z));
            // Ten panels fall midway between eleven posts: both rows step by 1.64, and the panels
            // begin 0.82 further in.
            foreach (float z in Across(BridgeHalf * 0.9f, 10))
                prop.Use(Stone, Pattern.Carving).Box(new(x, BridgeY(z) + 0.4f, z), new(0.08f, 0.46f, 1.3f), BridgeSlope(z));
            prop.BlockBox(0.3f, BridgeHalf * 2, x);
        }
        // The 0.03 and BridgeArch repeat the terms of BridgeY, so that the walkable surface
        // follows the visible slabs; change them together.
        prop.Decks.Add(new(new(new(0, 0.03f, 0), new(BridgeSide * 2 - 0.4f, 0, BridgeHalf * 2)), BridgeArch));
    }

    private static void StonePost(PropModel prop, Vector3 foot) => prop.Use(Marble).Slab(foot, new(0.22f, 1, 0.22f))
        .Lathe(foot + Vector3.UnitY, [new(0.07f, 0), new(0.13f, 0.08f), new(0.11f, 0.18f), new(0, 0.29f)], 8);

    /// <summary>Along X, for the edge of a terrace.</summary>
    private static void Balustrade(PropModel prop)
    {
        foreach (float x in Across(1.2f, 3)) StonePost(prop, new(x, -0.15f, 0));
        foreach (float side in BothSides)
            prop.Use(Stone, Pattern.Carving).Slab(new(side * 0.6f, 0.12f, 0), new(1, 0.38f, 0.08f));
        prop.Use(Marble).Slab(new(0, 0.6f, 0), new(2.4f, 0.09f, 0.13f)).Slab(new(0, -1.2f, 0), new(2.5f, 1.32f, 0.34f));
        prop.BlockBox(2.6f, 0.3f);
    }

    private static void Pier(PropModel prop, float halfWidth, float halfLength)
    {
        const int Planks = 14;
        foreach (float z in Across(halfLength * (1 - 1f / Planks), Planks))
        {
            prop.Use(Rgb.Mix(0xa08c74, 0xc8b498, prop.Dice.Next()), Pattern.Grain)
                .Slab(new(prop.Dice.Spread(0.06f), -0.08f, z), new(halfWidth * 2, 0.1f, halfLength * 2 / Planks - 0.03f));
        }
        foreach (float side in BothSides)
        {
            float x = side * (halfWidth + 0.05f);
            prop.Use(DarkWood).Slab(new(x - side * 0.3f, -0.3f, 0), new(0.2f, 0.2f, halfLength * 2));
            foreach (float z in Across(halfLength / 2, 2))
            {
                prop.Use(Wood).Rod(new(x, -2.4f, z), new(x, 0.6f, z), 0.13f, 8);
                prop.Use(Straw).Ring(new(x, 0.42f, z), 0.14f, 0.035f, columns: 8, rows: 4);
            }
        }
        // The planks' tops lie at -0.08 + 0.1 = 0.02, the height of this flat deck. It reaches
        // 0.05 past either end, so piers set end to end overlap.
        prop.Decks.Add(new(new(new(0, 0.02f, 0), new(halfWidth * 2 - 0.7f, 0, halfLength * 2 + 0.1f)), 0) { IsWooden = true });
    }

    private static void Hull(PropModel prop, float halfLength, float halfWidth, uint trim)
    {
        // u runs from end to end, and v from one rim under the keel to the other. For the small
        // boat the rim rises from 0.38 amidships to 0.76 at the ends, where only 0.3 of the width
        // is left.
        Vector3 Point(float u, float v)
        {
            float along = u * 2 - 1;
            float girth = Cos(v * PI);
            float sheer = 0.38f + halfLength * 0.16f * Pow(Abs(along), 3);
            // In floats Sin(PI) comes out just below 0, and its root would be NaN without Max.
            float keel = Sqrt(Max(0, Sin(v * PI))) * (0.6f - 0.2f * along * along);
            return new(girth * halfWidth * (1 - 0.7f * Pow(Abs(along), 2.6f)), sheer - keel, along * halfLength);
        }

        prop.Use(Wood, Pattern.Grain).Skin(12, 8, -Vector3.UnitY, Point);
        prop.Use(PaleWood, Pattern.Planks).Skin(12, 2, Vector3.UnitY, (u, v) => Vector3.Lerp(Point(u, 0.02f), Point(u, 0.98f), v));
        // The value serves twice: as v it picks a rim for the tube, as u an end of the hull for
        // the crossbar.
        foreach (float edge in (float[])[0, 1])
        {
            prop.Use(trim, gloss: 0.2f).Tube([.. Across(0.5f, 9).Select(u => Point(u + 0.5f, edge))], 0.06f, 0.06f, 5, 12);
            prop.Mesh.Rod(Point(edge, 0), Point(edge, 1), 0.07f);
        }
    }

    private static void Boat(PropModel prop)
    {
        Hull(prop, 2.4f, 0.72f, DarkWood);
        prop.Use(0xb89c68, Pattern.Thatch)
            .Skin(4, 8, Vector3.UnitY, (u, v) => new(Cos(v * PI) * 0.7f, 0.36f + Sin(v * PI) * 0.85f, u * 1.6f - 1));
        // The hoops land at z = -1, -0.2 and 0.6, so the outer two hem the ends of the thatch.
        foreach (float z in Across(0.8f, 3))
            prop.Use(DarkWood).Tube([.. Across(PI / 2, 7).Select(angle =>
                new Vector3(Sin(angle) * 0.71f, 0.36f + Cos(angle) * 0.86f, z - 0.2f))], 0.025f, 0.025f, 4, 10);
        prop.Use(PaleWood).Rod(new(0, 0.4f, 1.7f), new(0, 1.9f, 2.3f), 0.025f);
        prop.SilkLantern(new(0, 1.9f, 2.3f), 0.6f, Lamplight, reach: 4);
    }

    private static void Ferry(PropModel prop)
    {
        Hull(prop, 4.6f, 1.5f, Red);
        prop.Storey(0.25f, 1.05f, 1.65f, 1.9f, Red, hasDoor: true);
        // The roof is made with its longer side along X, so a quarter turn lays it along the hull.
        prop.At(default, 90, () => new Roof(new(0, 2.2f, 0), 2.5f, 1.7f, 0.95f, 1.2f) { Lift = 0.4f, Step = 0.3f }.AddTo(prop));
        foreach ((float x, float z) in Corners(1.55f, 2.35f)) prop.SilkLantern(new(x, 2.35f, z), 0.7f, reach: 3.5f);
        prop.Use(Red).Tube([new(0, 0.8f, 4.2f), new(0, 2.2f, 4.4f), new(0, 2.8f, 5.1f)], 0.06f, 0.03f, 5, 6);
        prop.SilkLantern(new(0, 2.8f, 5.1f), 1, Lamplight, reach: 6);
    }
}
