/*
 * Builds the pieces of a town's fortification: a wall section, a gatehouse, a bastion and a watch
 * tower. Rampart supplies the masonry box, its battlements and its deck for all but the gatehouse,
 * which needs an opening and assembles its own sides. OnSides runs a callback once per side in
 * that side's own frame, with z = 0 on the face; even sides span the width and odd ones the depth.
 * Upper storeys and roofs are then stacked from the deck height, and BlockWall registers what
 * stands in the way.
 */
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>The wall round a town, its gates and its towers.</summary>
internal static class TownWalls
{
    private const uint Brick = 0xc4c4bc;
    private const float WallHeight = 3.2f;

    public static PropKind[] Kinds { get; } =
    [
        Houses.Building("town_wall", Wall) with { FarDistance = null },
        Houses.Building("gatehouse", Gatehouse),
        Houses.Building("bastion", Bastion),
        Houses.Building("watch_tower", WatchTower),
    ];

    /// <summary>
    /// The masonry starts 0.8 below ground and ends at height, where the deck closes the box. With
    /// goesOn, the odd sides, where the next section joins, get no battlements.
    /// </summary>
    private static void Rampart(PropModel prop, float halfWidth, float halfDepth, float height, bool goesOn = false)
    {
        prop.OnSides(halfWidth, halfDepth, (half, side) =>
        {
            // The ends of a wall that goes on are seen too, where a gatehouse before the eye makes way.
            prop.Masonry(new(0, -0.8f, 0), half, height + 0.8f, Brick);
            if (!goesOn || side % 2 == 0) Battlements(prop, half, height);
        });
        prop.Use(DarkStone, Pattern.Bricks)
            .Skin(3, 3, Vector3.UnitY, (u, v) => new((u * 2 - 1) * halfWidth, height, (v * 2 - 1) * halfDepth));
    }

    /// <summary>
    /// Gives each merlon an equal share of the side. For half = 3.35 the count is 5 and the share
    /// 1.34, so 0.8 of stone leaves gaps of 0.54, and half a gap at each end lets adjoining
    /// sections continue the rhythm. The half must exceed a third, or count becomes 0 and the
    /// division breaks down.
    /// </summary>
    private static void Battlements(PropModel prop, float half, float height)
    {
        int count = (int)Round(half * 1.5f);
        prop.Use(Stone).Slab(new(0, height - 0.1f, -0.1f), new(half * 2, 0.3f, 0.42f));
        foreach (float x in Across(half * (1 - 1f / count), count))
            prop.Use(Stone, Pattern.Plaster).Slab(new(x, height + 0.2f, -0.1f), new(0.8f, 0.48f, 0.32f));
    }

    private static void Wall(PropModel prop)
    {
        Rampart(prop, 3.35f, 0.9f, WallHeight, goesOn: true);
        prop.BlockWall(6.7f, WallHeight + 0.4f, 1.8f);
    }

    private static void Gatehouse(PropModel prop)
    {
        const float Height = 5.6f, Half = 8.2f, Depth = 2.4f, Gap = 3.2f;
        // Height of the passage ceiling across its width: 2.6 at both edges (u = 0 or 1) and 4.9
        // in the middle. The front, the marble arch and the ceiling all use it, so their edges
        // meet.
        static float Vault(float u) => 2.6f + 2.3f * Sin(u * PI);

        prop.OnSides(Half, Depth, (half, side) =>
        {
            Battlements(prop, half, Height);
            if (side % 2 == 1)
            {
                prop.Masonry(new(0, -0.4f, 0), half, Height + 0.4f, Brick);
                return;
            }

            // Fills the front above the opening, from the deck at v = 0 down to the vault at v =
            // 1.
            prop.Use(Brick, Pattern.Plaster).Skin(
                12, 1, Vector3.UnitZ, (u, v) => new(Cos(u * PI) * Gap, float.Lerp(Height, Vault(u), v), 0));
            // Across supplies u from -0.5 to 0.5, shifted here to 0 to 1; the two outer points
            // carry the arch down to the ground.
            Vector3[] arch = [new(Gap, 0, 0), .. Across(0.5f, 11).Select(u => new Vector3(Cos((u + 0.5f) * PI) * Gap, Vault(u + 0.5f), 0)),
                new(-Gap, 0, 0)];
            prop.Use(Marble).Tube(arch, _ => new(0.14f, 0.26f), 4, 24, Vector3.UnitZ);
            prop.Use(White, Pattern.Plaque).Slab(new(0, 5.1f, 0.16f), new(2, 0.9f, 0.14f));
            foreach (float x in BothSides)
            {
                // Covers the front from Gap to Half on either side: centre 5.7, half width 2.5.
                prop.Masonry(new(x * (Half + Gap) / 2, -0.4f, 0), (Half - Gap) / 2, Height + 0.4f, Brick);
                prop.Hanging(new(x * 6.3f, 5.2f, 0.25f), 1.2f, 3.2f);
                prop.Use(DarkWood).Rod(new(x * 4.2f, 4, 0), new(x * 4.2f, 4, 0.7f), 0.04f);
                prop.SilkLantern(new(x * 4.2f, 4, 0.6f), 1.3f, reach: 7);
            }
        });
        prop.Use(DarkStone).Skin(10, 2, -Vector3.UnitY, (u, v) => new(Cos(u * PI) * Gap, Vault(u), (v * 2 - 1) * Depth));
        prop.Use(DarkStone, Pattern.Bricks).Skin(6, 3, Vector3.UnitY, (u, v) => new((u * 2 - 1) * Half, Height, (v * 2 - 1) * Depth));
        foreach (float x in BothSides)
        {
            // The leaves stand open along the passage walls.
            prop.Use(Red, Pattern.Planks).Slab(new(x * Gap, 0, 0), new(0.2f, 2.9f, Depth * 2 - 0.2f));
            foreach (float y in (float[])[0.35f, 1.35f, 2.35f]) Band(x * Gap, y);
            // Blocks the two flanks separately, which keeps the passage between them walkable.
            prop.BlockWall(Half - Gap, Height, Depth * 2, x * (Half + Gap) / 2);
        }

        // A bronze band with knobs across both leaves of a gate.
        void Band(float x, float y)
        {
            prop.Use(Bronze, gloss: 0.4f).Slab(new(x, y, 0), new(0.25f, 0.2f, Depth * 2 - 0.18f));
            // A count of 0 leaves out the knobs in the far model.
            foreach (float z in Across(Depth - 0.4f, prop.IsFar ? 0 : 8))
                prop.Use(Gold, gloss: 0.6f).Rod(new(x - 0.17f, y + 0.1f, z), new(x + 0.17f, y + 0.1f, z), 0.07f);
        }

        prop.Storey(Height, 4.8f, 1.5f, 2.6f, Red);
        // Height + 2.6 is the top of the storey just added; the two must change together.
        new Roof(new(0, Height + 2.6f, 0), 6.2f, 2.9f, 1.9f, 3.8f) { Lift = 0.75f }.AddTo(prop);
    }

    private static void Bastion(PropModel prop)
    {
        const float Height = 4.4f;
        Rampart(prop, 2.7f, 2.7f, Height);
        prop.Storey(Height, 1.5f, 1.5f, 2.3f, Red);
        new Roof(new(0, Height + 2.3f, 0), 2.6f, 2.6f, 1.8f, 0).AddTo(prop);
        prop.BlockWall(5.4f, 7, 5.4f);
    }

    private static void WatchTower(PropModel prop)
    {
        const float Height = 4.2f;
        Rampart(prop, 3, 3, Height);
        prop.Use(White, Pattern.Door).Panel(new(0, 0, 3.03f), 1.8f, 2.5f);
        prop.OnSides(3, 3, (_, side) =>
        {
            // Side 0 holds the door, so only the other three get a window.
            if (side > 0) prop.Use(White, Pattern.Lattice).Panel(new(0, 1.9f, 0.03f), 0.9f, 1.3f);
        });
        prop.Storey(Height, 2, 2, 2.6f, Red);
        // 6.8 is Height plus the storey's 2.6. From here up the heights are literals: the platform
        // ends at 7.5, and its columns carry the upper roof at 9.9.
        new Roof(new(0, 6.8f, 0), 3.3f, 3.3f, 1.4f, 0).AddTo(prop);
        prop.Use(DarkRed).Slab(new(0, 7.2f, 0), new(3.8f, 0.3f, 3.8f));
        prop.OnSides(1.7f, 1.7f, (half, _) =>
        {
            // One column at the end of each side puts exactly one on every corner.
            prop.Column(new(half, 7.5f, 0), 2.4f, 0.14f);
            prop.Railing(new(0, 7.5f, 0), half);
        });
        prop.Use(Bronze, gloss: 0.6f).Lathe(new(0, 8.4f, 0), [new(0.7f, 0), new(0.55f, 0.3f), new(0.48f, 1), new(0, 1.3f)], 12);
        new Roof(new(0, 9.9f, 0), 2.8f, 2.8f, 2, 0) { Lift = 0.7f }.AddTo(prop);
        prop.BlockWall(6, 10, 6);
    }
}
