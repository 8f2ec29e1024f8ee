/*
 * Assembles small props from slabs, rods, lathes and balls, with y = 0 as the ground. A builder in
 * Kinds adds its shapes to the PropModel it is handed, then marks the blocked ground as plain
 * boxes or discs, which only roughly follow what is seen. Crate and Jar are extension methods that
 * other builders can call too. Calls on prop.Mesh go on in the paint of the last Use, so their
 * order matters.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>What stands about in yards, gardens and by the wayside.</summary>
internal static class Yard
{
    public static PropKind[] Kinds { get; } =
    [
        new("crates", Crates) { DrawDistance = 60 },
        new("jars", Jars) { DrawDistance = 60 },
        new("cart", Cart),
        new("well", Well),
        new("haystack", Haystack),
        new("fence", Fence),
        new("signpost", Signpost),
        new("net_rack", NetRack),
        new("flower_arch", FlowerArch),
    ];

    /// <summary>
    /// At moves and turns what the callback adds, so the shapes inside are laid out round the
    /// crate's own foot.
    /// </summary>
    public static void Crate(this PropModel prop, Vector3 foot, float size, float yaw) => prop.At(foot, yaw, () =>
    {
        prop.Use(PaleWood, Pattern.Planks).Slab(default, new(size));
        foreach (float y in (float[])[0.06f, 0.8f])
            prop.Use(Wood).Slab(new(0, y * size, 0), new Vector3(1.06f, 0.13f, 1.06f) * size);
    });

    public static void Jar(this PropModel prop, Vector3 foot, float height, uint glaze)
    {
        // The body's middle is at 0.45 of the jar's height and its half height is 0.47, so it
        // sinks 2% into the ground and ends at 0.92, inside the lid.
        prop.Use(glaze, gloss: 0.5f).Ball(foot + Vector3.UnitY * (height * 0.45f), new Vector3(0.42f, 0.47f, 0.42f) * height, 10, 6);
        prop.Use(Red).Lathe(foot, [new(height * 0.24f, height * 0.8f), new(height * 0.16f, height * 0.9f), new(height * 0.2f, height),
            new(0, height * 1.02f)], 8);
    }

    private static void Crates(PropModel prop)
    {
        prop.Crate(new(-0.4f, 0, 0), 0.8f, 5);
        prop.Crate(new(0.45f, 0, 0.15f), 0.65f, -16);
        // The foot at 0.8 is the top of the first crate; change both together.
        prop.Crate(new(-0.3f, 0.8f, 0), 0.55f, 30);
        prop.BlockDisc(0.8f);
    }

    private static void Jars(PropModel prop)
    {
        prop.Jar(new(-0.3f, 0, 0), 0.95f, 0x8a5a44);
        prop.Jar(new(0.42f, 0, -0.1f), 0.7f, 0x5f9490);
        prop.Jar(new(0.15f, 0, 0.48f), 0.52f, 0xa87850);
        prop.BlockDisc(0.65f);
    }

    private static void Cart(PropModel prop)
    {
        prop.Use(PaleWood, Pattern.Planks).Slab(new(0, 0.62f, 0), new(1.3f, 0.1f, 2));
        foreach (float side in BothSides)
        {
            // The hub's height of 0.55 is the wheel's radius of 0.5 plus the rim's 0.05, so the
            // wheels just touch the ground.
            var hub = new Vector3(side * 0.8f, 0.55f, -0.15f);
            prop.Use(Wood, Pattern.Grain).Slab(new(side * 0.62f, 0.72f, 0), new(0.06f, 0.3f, 2));
            prop.Use(DarkWood).Rod(new(side * 0.5f, 0.62f, 0.6f), new(side * 0.42f, 0.05f, 2.1f), 0.04f)
                .Ring(hub, 0.5f, 0.05f, Turn.Degrees(0, 0, 90), 14, 4);
            // A rod crosses the whole wheel, so four of them, 45 degrees apart, make eight spokes.
            // The margin of 0.1 keeps rounding from adding a fifth on top of the first.
            for (float angle = 0; angle < PI - 0.1f; angle += PI / 4)
                prop.Mesh.Rod(
                    hub - new Vector3(0, Sin(angle), Cos(angle)) / 2, hub + new Vector3(0, Sin(angle), Cos(angle)) / 2, 0.025f, 4);
        }
        foreach ((float x, float z) in Corners(0.27f, 0.45f))
            prop.Use(0xe0d0a8).Ball(new(x, 0.95f, z), new(0.3f, 0.27f, 0.45f), 8, 5);
        prop.BlockBox(1.7f, 2.6f, z: 0.3f);
    }

    private static void Well(PropModel prop)
    {
        prop.Use(Stone, Pattern.Bricks).Lathe(default, [new(0.85f, -0.1f), new(0.85f, 0.75f)], 12);
        prop.Use(Marble).Lathe(default, [new(0.9f, 0.7f), new(0.9f, 0.8f), new(0.62f, 0.8f), new(0.62f, 0.4f)], 12);
        // The water at 0.45 lies above the lower end of the rim's inner side at 0.4, so no gap
        // shows between them.
        prop.Use(0x2f6a78, gloss: 0.6f).Lathe(default, [new(0.62f, 0.45f), new(0, 0.45f)], 12);
        foreach (float side in BothSides) prop.Column(new(side * 0.95f, 0, 0), 2.3f, 0.07f, Wood);
        prop.Use(Wood).Rod(new(-0.95f, 1.6f, 0), new(1.2f, 1.6f, 0), 0.08f);
        prop.Use(Straw).Rod(new(0, 0.5f, 0.08f), new(0, 1.6f, 0.08f), 0.015f, 4);
        new Roof(new(0, 2.2f, 0), 1.45f, 1, 0.65f, 0.7f) { Tiles = Slate, Trim = Stone, Lift = 0.25f, Step = 0.26f }.AddTo(prop);
        prop.BlockDisc(1);
    }

    private static void Haystack(PropModel prop)
    {
        prop.Use(Straw, Pattern.Thatch).Lathe(default, [new(1, -0.2f), new(1.1f, 0.9f)], 12);
        // This tier starts wider and a little lower than the top of the one below, 1.28 at 0.8
        // against 1.1 at 0.9, so its eaves cover the open rim. The next tier does the same.
        prop.Mesh.Lathe(default, [new(1.28f, 0.8f), new(0.8f, 1.55f)], 12);
        prop.Mesh.Lathe(default, [new(0.9f, 1.48f), new(0.08f, 2.2f), new(0.18f, 2.42f)], 12);
        prop.BlockDisc(1.1f);
    }

    private static void Fence(PropModel prop)
    {
        foreach (float x in Across(1.1f, 3))
            prop.Use(Wood).Rod(new(x, -0.4f, 0), new(x + prop.Dice.Spread(0.06f), prop.Dice.Between(0.95f, 1.15f), 0), 0.06f);
        // The rails reach half a post spacing past the end posts, 1.1 + 0.55 = 1.65, so fences set
        // 3.3 apart keep the posts evenly spaced.
        foreach (float y in (float[])[0.38f, 0.78f])
            prop.Use(PaleWood).Rod(new(-1.65f, y + 0.03f, 0.07f), new(1.65f, y - 0.03f, 0.07f), 0.042f);
        prop.BlockBox(3.2f, 0.2f);
    }

    private static void Signpost(PropModel prop)
    {
        prop.Column(default, 2.3f, 0.07f, DarkWood);
        foreach (float side in BothSides)
            prop.Use(PaleWood, Pattern.Writing)
                .Box(new(side * 0.3f, 1.8f + side * 0.2f, 0), new(0.95f, 0.28f, 0.17f), Turn.Degrees(0, side * 15, side * 4));
        prop.BlockDisc(0.12f);
    }

    private static void NetRack(PropModel prop)
    {
        // A point of the net, with u across and v downwards. The width shrinks from 2.9 to 2.5,
        // and the lower edge hangs at 0.8 at its ends and 0.4 in the middle. The wave in z grows
        // with v, so the top stays straight along the bar.
        static Vector3 Knot(float u, float v) =>
            new((u - 0.5f) * (2.9f - 0.4f * v), 1.9f - v * (1.1f + 0.4f * Sin(u * PI)), 0.15f * v * Sin(u * 9));

        foreach (float side in BothSides) prop.Column(new(side * 1.55f, -0.1f, 0), 2.2f, 0.055f, Wood);
        prop.Use(PaleWood).Rod(new(-1.8f, 1.92f, 0), new(1.8f, 1.92f, 0), 0.04f);
        // One loop draws both directions: line + 0.5 serves as u for a hanging cord and as v for a
        // level one.
        foreach (float line in Across(0.5f, 12))
        {
            prop.Use(0xd8d0b0).Tube([.. Across(0.5f, 3).Select(v => Knot(line + 0.5f, v + 0.5f))], _ => new(0.01f), 3, 2, caps: false);
            prop.Mesh.Tube(
                [.. Across(0.5f, 9).Select(u => Knot(u + 0.5f, line + 0.5f))], _ => new(0.01f), 3, 8, caps: false);
            prop.Use(0xe8884c).Ball(Knot(line + 0.5f, 1), new(0.05f), 5, 3);
        }
        prop.BlockBox(3.2f, 0.3f);
    }

    private static void FlowerArch(PropModel prop)
    {
        const float Half = 2.1f;
        Vector3[] bow = [new(-Half, -0.2f, 0),
            .. Across(PI / 2, 7).Select(angle => new Vector3(Sin(angle) * Half, 2 + Cos(angle) * 1.6f, 0)), new(Half, -0.2f, 0)];
        prop.Use(Red, gloss: 0.3f).Tube(bow, _ => new(0.08f), 6, 24, Vector3.UnitZ);
        // The places run from 0.1 to 0.9 along the bow, which leaves its feet bare. The azaleas
        // are companions given by name and add nothing to this mesh.
        foreach (float along in Across(0.4f, 17))
            prop.Companions.Add(new("azalea", Curves.Spline(bow, 0.5f + along) - Vector3.UnitY * 0.12f, 0.36f));
        prop.SilkLantern(new(0, 3.5f, 0), 0.8f);
        // Only the feet block, so the way through the arch stays open.
        foreach (float side in BothSides) prop.BlockDisc(0.15f, side * Half);
    }
}
