/*
 * Makes boulders, crags, ice and far scenery from formulas. Kinds pairs each recipe with its
 * settings, and PropKind.Make runs it once for each variant. A recipe shapes the mesh first and
 * then recolours it from vertex 0 by position or normal, so shapes added after that step would
 * miss it. Variation comes from the model's Dice and from Noise, fed with the variant or fixed
 * numbers.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.PropModel;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>Boulders, and the needles and floating islands of the far view.</summary>
internal static class Rocks
{
    public static PropKind[] Kinds { get; } =
    [
        Stone("rock", prop => Boulder(prop, 0x86929a, 0xc0beb2, cover: 0x8caa5e)),
        Stone("rock_snowy", prop => Boulder(prop, 0x6c7c94, 0xa0acc0, cover: 0xffffff)),
        Stone("rock_burnt", prop => Boulder(prop, 0x403840, 0x786868, cover: 0x988880)),
        Stone("crag", Crag) with { Spacing = 2.6f, DrawDistance = 260, FarDistance = 70 },
        new("ice", Ice) { Variants = 2, Spacing = 0.9f, IsWild = true, DrawDistance = 150, OcclusionReach = 0 },
        Distant("peak", Peak) with { Variants = 3 },
        Distant("island", Island),
    ];

    private static PropKind Stone(string name, Action<PropModel> recipe) =>
        new(name, recipe) { Sheet = PropSheet.Rock, Variants = 2, Spacing = 0.9f, IsWild = true, DrawDistance = 130, FarDistance = 32 };

    /// <summary>
    /// Far props are built about one unit in size, which is why their companions have scales as
    /// small as 0.012.
    /// </summary>
    private static PropKind Distant(string name, Action<PropModel> recipe) =>
        new(name, recipe) { Sheet = PropSheet.Rock, CastsShadows = false, DrawDistance = 900, OcclusionReach = 0 };

    /// <summary>A ball cut by planes: flat faces, soft edges, moss on top.</summary>
    private static void Boulder(PropModel prop, uint foot, uint top, uint cover)
    {
        const int Cuts = 15;
        // ToArray matters: left lazy, the query would roll the dice again for each vertex, and the
        // planes would not hold still.
        var planes = Enumerable.Range(0, Cuts).Select(i =>
        {
            // Heights run from 0.93 down to -0.93 in equal steps while the angle turns by 2.4,
            // close to the golden angle, which spreads the cuts evenly over the ball.
            float y = 1 - 2 * (i + 0.5f) / Cuts;
            return new Plane(
                Vector3.Normalize(Around(i * 2.4f + prop.Dice.Next(), Sqrt(1 - y * y), y * 0.8f)), prop.Dice.Between(0.62f, 1));
        }).ToArray();
        // Each direction reaches out to the nearest plane, 1.25 at most. D serves as a plain
        // distance along the normal: with D = 0.8 a direction straight at the plane stops at 0.8,
        // while one with a dot product of 0.5 would get 1.6 and is capped. The floor of 0.05 puts
        // planes that face away at 12.4 or more, out of play.
        prop.Mesh.Ball(new(0, 0.16f, 0), new(1, 0.8f, 1), 16, 11, shape: direction =>
            direction * planes.Min(plane => Min(1.25f, plane.D / Max(Vector3.Dot(direction, plane.Normal), 0.05f))));
        prop.Mesh.Edit(0, vertex =>
        {
            var point = vertex.Position;
            float moss = Smooth(
                0.5f, 0.95f, vertex.Normal.Y + 0.5f * (Noise.At(point.X * 3, point.Z * 3, prop.Variant) - 0.6f));
            uint color = Rgb.Mix(Rgb.Mix(foot, top, point.Y * 0.7f + 0.4f), cover, moss * 0.75f);
            // Mixing X and Z keeps the texture from smearing on sides where one of them hardly
            // changes.
            return vertex.WithColor(color) with { Uv = new(point.X * 0.5f + point.Z * 0.37f, point.Y * 0.55f) };
        });
        prop.Blocks.Add(new(default, new(1.5f), IsRound: true));
        prop.Shades.Add(new(default, 1.7f, 0.4f));
    }

    /// <summary>A needle of layered sandstone that bends over.</summary>
    private static void Crag(PropModel prop)
    {
        float height = 8 + 3 * prop.Variant;
        prop.Mesh.Surface(14, 22, (u, v) =>
        {
            float x = Cos(u * Tau);
            float z = Sin(u * Tau);
            // The root closes the tip: it stays near 1 for most of the height, is 0.85 at v = 0.9
            // and 0 at v = 1. Noise is taken at the point on the circle, not at u, so that u = 0
            // and u = 1 meet without a seam.
            float radius = (2.1f - 1.2f * v) * Sqrt(1 - Pow(v, 12))
                * (0.5f + 0.5f * Noise.At(x * 1.6f + 3, v * 2, z * 1.6f + prop.Variant) + 0.45f * Noise.At(prop.Variant, v * 11, x * 0.5f));
            // The foot lies 1 below the ground, so the tops stand at 7 and 10 for the two
            // variants.
            return new(x * radius + 2.2f * v * v, v * height - 1, z * radius);
        });
        // The noise depends on height alone, which makes level bands of colour like strata.
        prop.Mesh.Edit(0, vertex => vertex.WithColor(Rgb.Mix(0xa07868, 0xecd0a8, Noise.At(1, vertex.Position.Y * 1.3f, 2)))
            with
        { Uv = vertex.Uv * new Vector2(3, 4) });
        prop.BlockDisc(1.9f);
    }

    /// <summary>
    /// Shard 0 is the tall, nearly upright one in the middle; the other six stand round it, and the
    /// same angle places and turns each.
    /// </summary>
    private static void Ice(PropModel prop)
    {
        for (int shard = 0; shard < 7; shard++)
        {
            float length = shard == 0 ? 2.4f : prop.Dice.Between(0.7f, 1.7f);
            float width = 0.1f + length * 0.11f;
            var lean = Turn.Degrees(shard == 0 ? 6 : prop.Dice.Between(18, 42), shard * 60);
            prop.Use(0, gloss: 0.6f, glow: 0.16f).Lathe(Around(shard * Tau / 6, shard == 0 ? 0 : 0.3f, -0.2f),
                [new(width * 0.7f, 0), new(width, length * 0.75f), new(0, length)], 5, lean);
        }
        prop.Mesh.Tint(0, vertex => Rgb.Mix(0x3c88d0, 0xd0f4ff, Smooth(-0.2f, 2, vertex.Position.Y)));
        prop.BlockDisc(0.6f);
    }

    /// <summary>One unit high, rising out of mist: its colour fades towards its foot.</summary>
    private static void Peak(PropModel prop)
    {
        float seed = prop.Variant + 3;
        // A function of its own because the pines below use it too, to find their places on the
        // finished surface.
        Vector3 Point(float u, float v)
        {
            float x = Cos(u * Tau);
            float z = Sin(u * Tau);
            // Zero up to a height that varies round the peak, then rising to 1 at v = 1, where the
            // radius shrinks to nothing. Max keeps rounding from putting a negative number under
            // the root.
            float top = Smooth(0.72f + 0.2f * Noise.At(x * 1.4f + 3, z * 1.4f, seed), 1, v);
            float lumps = 1.5f * (Noise.Fbm(x * 1.5f + seed * 3, v * 2.8f, z * 1.5f + 5, 4) - 0.5f);
            float flutes = 0.55f * (Noise.Fbm(x * 5 + seed, v * 1.6f, z * 5, 3) - 0.5f);
            float ledges = 0.16f * Smooth(0.35f, 0.65f, Noise.At(seed, v * 9, x * 0.8f));
            float radius = (0.22f - 0.1f * v + 0.2f * Pow(1 - v, 4)) * Sqrt(Max(0, 1 - top * top)) * (1 + lumps + flutes - ledges);
            return new(x * radius + 0.04f * Sin(v * 3.2f + seed), v, z * radius + 0.03f * Cos(v * 2.7f + seed));
        }

        prop.Mesh.Surface(32, 26, Point);
        prop.Mesh.Edit(0, vertex =>
        {
            var point = vertex.Position;
            float moss = Smooth(
                0.25f, 0.55f, vertex.Normal.Y + 0.4f * (Noise.At(point.X * 30, point.Y * 14, point.Z * 30) - 0.5f));
            uint color = Rgb.Mix(0xb4d0d8, Rgb.Mix(0x86a0b0, 0x6f9a5c, moss), Smooth(0.05f, 0.55f, point.Y));
            return vertex.WithColor(color) with { Uv = vertex.Uv * new Vector2(6, 1.7f) };
        });
        // The pines stand between v = 1 and v = 0.928, sunk by 0.03 so that their feet do not hang
        // over the slope.
        for (int i = 0; i < 7; i++)
            prop.Companions.Add(new("pine", Point(prop.Dice.Next(), 1 - 0.012f * i) - Vector3.UnitY * 0.03f,
                prop.Dice.Between(0.012f, 0.019f)));
    }

    /// <summary>Of radius 1: a meadow above, hanging rock below.</summary>
    private static void Island(PropModel prop)
    {
        // Below this v the surface is the meadow, running from its middle to the rim; above it,
        // the rock. At the border down is 0, so the rock starts on the same outline, 0.03 lower.
        const float Meadow = 0.3f;
        prop.Mesh.Surface(40, 30, (u, v) =>
        {
            float x = Cos(u * Tau);
            float z = Sin(u * Tau);
            float outline = 0.75f + 0.5f * Noise.Fbm(x * 1.5f + 2, z * 1.5f, 2, 3);
            if (v < Meadow)
                return new(x * outline * v / Meadow, 0.1f * (1 - Square(v / Meadow)), z * outline * v / Meadow);

            float down = (v - Meadow) / (1 - Meadow);
            float rough = 1 + 1.5f * down * (Noise.Fbm(x * 2.6f + 2, down * 1.3f, z * 2.6f, 4) - 0.5f);
            float radius = (1 - 0.6f * Pow(down, 0.8f) - 0.4f * Pow(down, 4)) * outline * rough;
            // The unevenness fades out by down = 1, where the radius is 0 as well, so all columns
            // end in one point at -1.28.
            float drop = 1.25f * down * (1 + 1.1f * (Noise.At(x * 2.4f + 3, z * 2.4f, 2) - 0.5f) * (1 - down * down));
            return new(x * radius + 0.08f * down, -0.03f - drop, z * radius);
        });
        prop.Mesh.Edit(0, vertex =>
        {
            uint rock = Rgb.Mix(0x9ab4bc, 0xb0a698, Smooth(-1.1f, -0.1f, vertex.Position.Y));
            uint color = Rgb.Mix(rock, 0x86b45a, Smooth(0.35f, 0.7f, vertex.Normal.Y));
            return vertex.WithColor(color) with { Uv = vertex.Uv * new Vector2(6, 2.5f) };
        });
        prop.Companions.Add(new("pavilion", new(0.1f, 0.09f, 0.3f), 0.08f));
        // The angles run from 1 to 5.34 and leave a gap round the front, where the pavilion
        // stands. Every third tree is a blossom, starting with the first.
        for (int i = 0; i < 8; i++)
            prop.Companions.Add(new(i % 3 == 0 ? "blossom" : "pine", Around(1 + i * 0.62f, prop.Dice.Between(0.35f, 0.75f), 0.04f),
                prop.Dice.Between(0.08f, 0.13f)));
    }
}
