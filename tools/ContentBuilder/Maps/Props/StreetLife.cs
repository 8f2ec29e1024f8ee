/*
 * Defines small street props: a carpet of pots, a parasol and a group of doves. Each recipe draws
 * into its PropModel, with the variant choosing colours and the dice varying sizes or directions.
 * Wares and Parasol also register the ground they block, while Doves blocks none.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>What fills open paving and leaves room to walk round it.</summary>
internal static class StreetLife
{
    public static PropKind[] Kinds { get; } =
    [
        new("carpet_wares", Wares) { Variants = 2, DrawDistance = 50 },
        new("parasol", Parasol) { Variants = 2, IsWild = true, DrawDistance = 60 },
        new("doves", Doves) { IsWild = true, DrawDistance = 45, OcclusionReach = 0 },
    ];

    private static void Wares(PropModel prop)
    {
        uint[] glazes = [Jade, Marble, Gold, Indigo, Red];
        prop.Use(Straw).Slab(default, new(2.6f, 0.03f, 1.8f));
        // Shares its base with the straw mat but is smaller and 0.015 thicker, so the straw shows
        // only as a border.
        prop.Use(prop.Variant == 0 ? DarkRed : Indigo, Pattern.Carving).Slab(default, new(2.35f, 0.045f, 1.55f));
        for (int i = 0; i < 8; i++)
        {
            float width = prop.Dice.Between(0.12f, 0.2f);
            float height = prop.Dice.Between(0.2f, 0.55f);
            // Two rows of four: i = 5 lands in the second column of the rear row, with glaze 5 % 5
            // = 0. The profile's last point lies below the rim, which hollows the mouth.
            prop.Use(glazes[i % glazes.Length], gloss: 0.5f).Lathe(new(i % 4 * 0.55f - 0.82f, 0.04f, i < 4 ? -0.36f : 0.36f),
                [new(width * 0.5f, 0), new(width, height * 0.35f), new(width * 0.9f, height * 0.6f), new(width * 0.35f, height * 0.85f),
                    new(width * 0.55f, height), new(0, height * 0.9f)], 8);
        }

        prop.BlockBox(2.6f, 1.8f);
    }

    private static void Parasol(PropModel prop)
    {
        const int Ribs = 12;
        prop.Use(DarkWood).Rod(default, new(0, 2.95f, 0), 0.035f);
        for (int rib = 0; rib < Ribs; rib++)
        {
            float start = rib;
            prop.Use(Rgb.Mix(prop.Variant == 0 ? Red : Straw, Gold, rib % 2 * 0.18f));
            // Each panel is skinned twice, 0.02 apart with opposite normals, so the canopy can be
            // seen from above and from below.
            foreach (float side in BothSides)
                prop.Mesh.Skin(
                    1,
                    3,
                    Vector3.UnitY * side,
                    (u, v) => Around((start + u) * Tau / Ribs, 0.02f + 1.45f * v, 2.85f - 0.5f * v * v + 0.01f * side));
        }
        // Tilts everything from vertex 0 on about the origin, so pole and canopy lean together
        // while the foot stays put. It has to follow the last shape.
        prop.Mesh.Move(0, Matrix4x4.CreateRotationZ(0.12f));
        // Only the pole blocks; people can pass under the canopy.
        prop.BlockDisc(0.1f);
    }

    private static void Doves(PropModel prop)
    {
        for (int dove = 0; dove < 5; dove++)
        {
            // Doves 0, 2 and 4 peck, with head low and tail raised; the others stand upright.
            bool pecks = dove % 2 == 0;
            var head = new Vector3(0, pecks ? 0.09f : 0.25f, pecks ? 0.17f : 0.1f);
            prop.At(Around(dove * 2.4f, 0.3f + dove * 0.25f), prop.Dice.Spread(180), () =>
            {
                prop.Use(pecks ? White : Slate).Ball(new(0, 0.12f, 0), new(0.08f, 0.085f, 0.13f), 7, 5);
                prop.Mesh.Tube([new(0, 0.13f, -0.06f), new(0, pecks ? 0.24f : 0.12f, -0.27f)], 0.055f, 0.02f, 4, 1);
                // Head and beak share one sway, so they move together while the body keeps still.
                prop.Use(White, sway: 0.12f).Ball(head, new(0.048f), 6, 4);
                prop.Use(Red, sway: 0.12f).Tube([head, head + new Vector3(0, -0.02f, 0.08f)], 0.022f, 0.002f, 4, 1);
            });
        }
    }
}
