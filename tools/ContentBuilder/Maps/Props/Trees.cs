/*
 * Grows trees and bushes from bark tubes and clumps of leaf cards. A recipe lays out a trunk path,
 * passes it to Trunk, sends out limbs with Branch and hangs clumps on their ends with Puff;
 * DeadTree stops at the wood and Bush has only clumps. The mesh's Region is shared state that
 * selects the picture on the leaf sheet, so Bark and Puff set it again before they draw. Near and
 * far models come from the same recipe, and details that differ between them draw from dice of
 * their own to keep the layout equal.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// Wood, and leaf cards on balls. The cards take the normals of the balls, so that a crown is lit like a cloud.
/// </summary>
internal static class Trees
{
    /// <summary>
    /// About 137.5 degrees in radians. Successive steps of this angle never line up, which spreads
    /// branches and cards evenly for any count.
    /// </summary>
    private const float GoldenAngle = 2.39996f;

    public static PropKind[] Kinds { get; } =
    [
        Tree("blossom", 2, prop => Broad(prop, Leaf.Blossom, prop.Variant == 0 ? (0xec8cb0u, 0xffdce6u) : (0xf4a8bcu, 0xfff2f2u))),
        Tree("maple", 2, prop => Broad(prop, Leaf.Maple, prop.Variant == 0 ? (0xb03a34u, 0xf89848u) : (0xc8742cu, 0xffd868u))),
        Tree("pine", 2, Pine),
        Tree("pine_snowy", 2, prop => Snowed(prop, Pine)),
        Tree("ginkgo", 1, prop => Broad(prop, Leaf.Round, (0xd89828u, 0xfff080u))),
        Tree("rime_tree", 1, prop => Weeping(prop, Leaf.Blossom, 0x9cc4ec, 0xffffff)) with { Spacing = 2.6f },
        Tree("willow", 1, prop => Weeping(prop, Leaf.Round, 0x5f9a50, 0xcfe488)) with { Spacing = 2.6f },
        Tree("wisteria", 1, prop => Weeping(prop, Leaf.Blossom, 0x9c78e0, 0xf0dcff)) with { Spacing = 2.6f },
        Tree("bamboo", 1, Bamboo) with { Spacing = 1.3f },
        Tree("dead_tree", 1, DeadTree),
        Tree("bush", 1, prop => Bush(prop, inBloom: false)) with { Spacing = 0.7f, DrawDistance = 70, FarDistance = 30 },
        Tree("azalea", 2, prop => Bush(prop, inBloom: true)) with { Spacing = 0.7f, DrawDistance = 60, FarDistance = null },
    ];

    private static PropKind Tree(string name, int variants, Action<PropModel> recipe) => new(name, recipe)
    {
        Sheet = PropSheet.Leaves,
        Variants = variants,
        Spacing = 1.9f,
        IsWild = true,
        DrawDistance = 300,
        FarDistance = 42,
        OcclusionReach = 0,
    };

    /// <summary>
    /// Snow goes on after the tree is complete. Leaf cards carry the normals of their clump, not of
    /// their own plane, so the white gathers on top of each clump and leaves its underside green.
    /// </summary>
    private static void Snowed(PropModel prop, Action<PropModel> tree)
    {
        tree(prop);
        prop.Mesh.Tint(
            0, vertex => Rgb.Mix(vertex.Finish.Color, 0xf0f8ff, Curves.Smooth(-0.1f, 0.6f, vertex.Normal.Y)));
    }

    /// <summary>
    /// Selects the bark picture before any wood is drawn, since an earlier Puff leaves the region
    /// on leaves.
    /// </summary>
    private static MeshBuilder Bark(PropModel prop, uint color)
    {
        prop.Mesh.Region = LeafSheet.RegionOf(Leaf.Bark);
        return prop.Mesh.Use(color);
    }

    private static void Trunk(PropModel prop, uint color, Vector3[] path, float foot, float top)
    {
        (int columns, int rows) = prop.IsFar ? (5, 5) : (8, 9);
        // The sixth power flares only the roots: 0.16 is added at the very foot but just 0.0025
        // halfway up. The open lower end is hidden because trunk paths start below ground.
        Bark(prop, color).Tube(path, along => new(float.Lerp(foot, top, along) + 0.16f * Pow(1 - along, 6)), columns, rows, caps: false);
        prop.BlockDisc(foot);
    }

    /// <summary>
    /// Bends the limb through a middle point raised by arch; a negative arch makes it sag. The
    /// radius shrinks to 30 per cent at the tip.
    /// </summary>
    private static void Branch(PropModel prop, uint color, Vector3 from, Vector3 to, float arch, float radius = 0.1f)
    {
        Vector3[] path = [from, (from + to) / 2 + Vector3.UnitY * arch, to];
        Bark(prop, color).Tube(path, along => new(radius * (1 - 0.7f * along)), prop.IsFar ? 3 : 5, prop.IsFar ? 2 : 4, caps: false);
    }

    private static void Broad(PropModel prop, Leaf leaf, (uint Low, uint High) colors)
    {
        const int Branches = 6;
        const uint Wood = 0x74544c;
        var dice = prop.Dice;
        float lean = dice.Spread(0.75f);
        Vector3[] trunk =
        [
            new(0, -0.4f, 0),
            new(lean * 0.25f, 0.9f, 0.1f),
            new(lean * 0.2f - 0.2f, 1.9f, -0.1f),
            new(lean * 0.8f, 2.9f, 0),
        ];
        Trunk(prop, Wood, trunk, 0.24f, 0.12f);

        // All clumps share one heart above the trunk, so their normals blend and the crown is
        // shaded as a single mass.
        var crown = new Crown(leaf, colors.Low, colors.High, trunk[^1] + Vector3.UnitY * 0.7f, CardSize: 0.42f);
        for (int i = 0; i < Branches; i++)
        {
            // Branches are 60 degrees apart and stray by at most 0.6 radians, about 34 degrees, so
            // none overtakes the next.
            var end = trunk[^1] + Around(i * Tau / Branches + dice.Next() * 0.6f, dice.Between(1.35f, 2.2f), dice.Between(0.2f, 1.4f));
            Branch(prop, Wood, Curves.Spline(trunk, dice.Between(0.7f, 1)), end, -0.12f);
            Puff(prop, crown, end + Vector3.UnitY * 0.22f, new Vector3(1, 0.66f, 1) * dice.Between(0.85f, 1.2f), 44);
        }
        Puff(prop, crown, trunk[^1] + Vector3.UnitY * 1.55f, new(1.25f, 0.8f, 1.25f), 60);
        prop.Shades.Add(new(default, 3.4f, 0.3f, Rgb.Mix(colors.Low, colors.High, 0.6f)));
    }

    private static void Pine(PropModel prop)
    {
        const int Tiers = 7;
        const uint Wood = 0x84644e;
        var dice = prop.Dice;
        float bend = dice.Radians();
        float height = dice.Between(5.2f, 6.8f);
        // The negative radius puts the second bend on the opposite side, which gives the trunk its
        // S shape.
        Vector3[] trunk =
        [
            new(0, -0.5f, 0), Around(bend, 0.3f, height * 0.25f), Around(bend, -0.15f, height * 0.5f),
            Around(bend, 0.55f, height * 0.75f), Around(bend, 0.35f, height),
        ];
        Trunk(prop, Wood, trunk, 0.27f, 0.07f);
        for (int i = 0; i < Tiers; i++)
        {
            float share = i / (Tiers - 1f);
            float along = float.Lerp(0.46f, 1, share);
            float radius = 1.35f - 0.5f * share;
            // The last tier gets hardly any length, so its clump sits on the tip of the trunk.
            float length = i == Tiers - 1 ? 0.05f : (1.75f - 0.65f * share) * dice.Between(0.75f, 1.15f);
            var end = Curves.Spline(trunk, along) + Around(bend + i * GoldenAngle + dice.Next() * 0.5f, length, 0.25f);
            Branch(prop, Wood, Curves.Spline(trunk, along - 0.04f), end, 0.1f, 0.085f);
            // Each tier has its own heart well below it, which turns its normals mostly upwards
            // and lights it as a separate shelf.
            var crown = new Crown(Leaf.Needles, 0x286a5a, 0x8cbe70, end - Vector3.UnitY * 1.6f, CardSize: 0.48f, IsFlat: true);
            Puff(prop, crown, end + Vector3.UnitY * 0.12f, new(radius, 0.3f, radius), 42);
        }
        prop.Shades.Add(new(default, 2.8f, 0.36f));
    }

    private static void Weeping(PropModel prop, Leaf leaf, uint low, uint high)
    {
        const int Branches = 8;
        const uint Wood = 0x76604c;
        Vector3[] trunk = [new(0, -0.5f, 0), new(0.25f, 1.2f, 0), new(0, 2.3f, 0.2f), new(0.3f, 3.5f, 0)];
        Trunk(prop, Wood, trunk, 0.3f, 0.16f);
        var crown = new Crown(leaf, low, high, trunk[^1], CardSize: 0.36f);
        Puff(prop, crown, new(0.3f, 5, 0), new(1.2f, 0.6f, 1.2f), 44);
        for (int i = 0; i < Branches; i++)
        {
            var end = trunk[^1] + Around(i * Tau / Branches, prop.Dice.Between(1.3f, 2), prop.Dice.Between(0.5f, 1.3f));
            Branch(prop, Wood, trunk[^1] - Vector3.UnitY * 0.3f, end, 0.4f);
            Puff(prop, crown, end, new(0.8f, 0.4f, 0.8f), 22);
            // Strands roll on dice seeded by the branch number. The far model can then draw 4
            // instead of 8 without shifting the rolls of later branches, and its 4 match the first
            // 4 of the near model.
            var dice = new Dice(i);
            for (int strand = 0; strand < (prop.IsFar ? 4 : 8); strand++)
            {
                float angle = i * Tau / Branches + dice.Spread(1.9f);
                float length = dice.Between(2.2f, 3.3f);
                // Puff has just left the region on the crown's own leaf, so it must be set after
                // that call.
                prop.Mesh.Region = LeafSheet.RegionOf(Leaf.Willow);
                // The square root carries a strand outwards early, while the power of 1.3 lets it
                // drop faster further down. The longest strand on the lowest branch ends at 4 +
                // 0.25 - 3.3 = 0.95, clear of the ground.
                int first = prop.Mesh.Skin(1, 4, Around(angle, 1), (u, v) =>
                    end + Around(angle, 0.3f + 0.7f * Sqrt(v), 0.25f - length * Pow(v, 1.3f)) + Around(angle + PI / 2, (u - 0.5f) * 0.95f));
                // Normals point away from the trunk's axis and upwards, so the curtain is lit as
                // one surface. Sway starts at the clump's 0.22, which keeps the strand attached,
                // and grows with the drop; Max is needed because the strand begins above the
                // branch end.
                prop.Mesh.Edit(first, vertex => vertex with
                {
                    Normal = Vector3.Normalize(vertex.Position with { Y = 2.2f }),
                    Finish = new(
                        Rgb.Mix(high, low, (end.Y - vertex.Position.Y) / 4), Sway: 0.22f + 0.2f * Max(0, end.Y - vertex.Position.Y)),
                });
            }
        }
        prop.Shades.Add(new(default, 3.4f, 0.3f, Rgb.Mix(low, high, 0.4f)));
    }

    private static void Bamboo(PropModel prop)
    {
        for (int i = 0; i < 8; i++)
        {
            Vector3 foot = prop.Dice.InDisc(0.8f).At(-0.2f);
            // Includes the foot's own offset, so outer canes tend to lean outwards.
            Vector3 rise = (foot.OnPlan() + prop.Dice.InDisc(0.6f))
                .At(prop.Dice.Between(4.2f, 6.4f));
            // Sideways movement grows with the square of share while height grows evenly, so a
            // cane leaves the ground upright and bends over towards its tip.
            Vector3 At(float share) => foot + rise * new Vector3(share * share, share, share * share);

            int first = Bark(prop, 0)
                .Tube([At(0), At(0.33f), At(0.66f), At(1)], along => new(0.06f - 0.04f * along), 4, prop.IsFar ? 4 : 10, caps: false);
            prop.Mesh.Tint(first, vertex => Rgb.Mix(0x6fa850, 0xb8d878, Abs(Sin(vertex.Position.Y * 3))));
            // Gives six clumps, from 0.45 to 1. The limit of 1.05 keeps the last one despite
            // rounding in the sums.
            for (float share = 0.45f; share < 1.05f; share += 0.11f)
                Puff(prop, new(Leaf.Bamboo, 0x489050, 0xbcdc7c, At(share) - Vector3.UnitY, CardSize: 0.46f), At(share),
                    new(0.5f, 0.4f, 0.5f), 6);
        }
        prop.BlockDisc(0.7f);
        prop.Shades.Add(new(default, 2.4f, 0.32f));
    }

    private static void DeadTree(PropModel prop)
    {
        const uint Wood = 0x8c8488;
        Vector3[] trunk = [new(0, -0.4f, 0), new(0.3f, 1.1f, 0.1f), new(-0.25f, 2.3f, 0), new(0.35f, 3.4f, -0.2f), new(0.1f, 4.6f, 0)];
        Trunk(prop, Wood, trunk, 0.28f, 0.02f);
        for (int i = 0; i < 6; i++)
        {
            var from = Curves.Spline(trunk, 0.4f + 0.08f * i);
            var end = from + Around(i * GoldenAngle, 1.9f - 0.18f * i, prop.Dice.Between(0.6f, 1.3f));
            Branch(prop, Wood, from, end, -0.25f);
            // Two twigs fork off at 70 per cent of the branch, lowered by 0.15 to meet its sag.
            foreach (float side in BothSides)
                Branch(prop, Wood, Vector3.Lerp(from, end, 0.7f) - Vector3.UnitY * 0.15f,
                    end + Around(i * GoldenAngle + side * 1.3f, 0.7f, 0.4f), -0.1f, 0.04f);
        }
    }

    private static void Bush(PropModel prop, bool inBloom)
    {
        for (int i = 0; i < 3; i++)
        {
            var centre = prop.Dice.InDisc(0.55f).At(0.3f + 0.1f * i);
            Puff(prop, new(Leaf.Round, 0x387850, 0xa6cc70, default, CardSize: 0.29f), centre, new(0.6f, 0.46f, 0.6f), inBloom ? 16 : 26);
            if (!inBloom) continue;

            (uint low, uint high) = prop.Variant == 0 ? (0xd85888u, 0xffa8c4u) : (0x9888e0u, 0xe0dcffu);
            // Blossoms sit 0.16 higher and spread slightly wider than the leaves, so they show on
            // top. The default heart is the origin, which shades all three clumps as one dome on
            // the ground.
            Puff(prop, new(Leaf.Blossom, low, high, default, CardSize: 0.2f), centre + Vector3.UnitY * 0.16f, new(0.64f, 0.46f, 0.64f), 18);
        }
        prop.Shades.Add(new(default, 1.4f, 0.3f));
    }

    /// <summary>
    /// Spreads cards over an ellipsoid, with height in equal steps and a golden-angle turn between
    /// cards. No radius may be zero, as the normals and the height share divide by them.
    /// </summary>
    private static void Puff(PropModel prop, Crown crown, Vector3 centre, Vector3 radii, int cards)
    {
        // Seeding from the centre keeps the number of cards from affecting prop.Dice, so the far
        // model's branches stay where the near one's are.
        var (mesh, dice) = (prop.Mesh, new Dice($"{centre}"));
        mesh.Region = LeafSheet.RegionOf(crown.Leaf);
        // 44 cards become 12, and 6 become 1. Larger cards, pulled in a little, make up for the
        // lost cover.
        if (prop.IsFar) cards = cards * 2 / 7;
        for (int i = 0; i < cards; i++)
        {
            float y = 1 - 2 * (i + 0.5f) / cards;
            // A flat clump folds its underside up: y = -1 becomes 0.6, so no cards hang far below
            // the centre.
            var outwards = Around(
                i * GoldenAngle + dice.Next(), Sqrt(1 - y * y), crown.IsFlat && y < -0.25f ? y * -0.6f : y);
            var place = centre + outwards * radii * dice.Between(0.72f, 1.02f) * (prop.IsFar ? 0.85f : 1);
            var face = crown.IsFlat ? outwards with { Y = 0.7f } + dice.Spread3(0.25f) : outwards + dice.Spread3(0.55f)
                + Vector3.UnitY * 0.3f;
            var right = Vector3.Normalize(Vector3.Cross(face, crown.IsFlat ? outwards with { Y = 0.1f } : dice.Spread3(1)));
            var up = crown.IsFlat
                ? Vector3.Normalize(outwards with { Y = 0.45f })
                : Vector3.Normalize(Vector3.Cross(face, right));
            // Mixes the clump's own roundness with the direction from the crown's heart, so that
            // both the clump and the whole crown read in the light.
            var normal = Vector3.Normalize(Vector3.Lerp(Vector3.Normalize(outwards / radii), Vector3.Normalize(place - crown.Heart), 0.45f)
                + Vector3.UnitY * 0.15f);

            float height = Math.Clamp((place.Y - centre.Y) / radii.Y * 0.5f + 0.5f, 0, 1);
            float size = crown.CardSize * dice.Between(0.75f, 1.25f) * (prop.IsFar ? 1.7f : 1);
            // Takes the vertex count before the corners are added, which makes it the index of the
            // card's first corner.
            int first = mesh.Use(Rgb.Mix(crown.Low, crown.High, height + dice.Spread(0.12f)), sway: 0.22f).Vertices.Count;
            foreach ((float x, float z) in Corners(1, 1))
                mesh.Add(place + (right * x + up * z) * size, normal, new(0.5f + x / 2, 0.5f - z / 2));
            mesh.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            mesh.Edit(first, vertex => vertex with { Openness = 0.62f + 0.38f * height });
        }
    }

    /// <summary>
    /// Leaves that run in colour from the shaded underside to the top, and are lit as if they grew round the heart.
    /// </summary>
    private sealed record Crown(Leaf Leaf, uint Low, uint High, Vector3 Heart, float CardSize, bool IsFlat = false);
}
