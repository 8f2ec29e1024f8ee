/*
 * Turns a landscape recipe into a checked, typed description that painters such as MountainRange
 * read for colours, light and motifs.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

internal enum Motif { Stars, Sun, Moon, Crescent, Lake, Tower, Lanterns, Boat, Watchman, Pine, Plum, Cranes, Snow, Fireflies }

/// <summary>What a landscape shows. It is composed in 1280 by 720 units and cut to the picture's size.</summary>
internal sealed record Scene(
    SKSizeI Size, SKColor[] Sky, SKColor Far, SKColor Near, SKColor Mist, SKPoint Light, int Seed, HashSet<Motif> Motifs)
{
    public const int Width = 1280, Height = 720, Shore = 478;

    public static Scene From(Recipe recipe)
    {
        int[] size = recipe.Pair("size");
        // Both limits are allowed: 16 and 4096 pass, 15 and 4097 raise the recipe's error.
        if (size.Any(side => side is < 16 or > 4096)) throw recipe.Error("each side must be between 16 and 4096");

        int[] light = recipe.Pair("light");
        SKColor[] hills = recipe.Colors("hills");
        string[] motifs = recipe["features"] == "" ? [] : recipe.Words("features");
        // The first hill colour is the far one and the last the near one; a single colour serves
        // as both, and any between are ignored. Light stays in composition units, as MountainRange
        // compares it with its own x.
        return new Scene(
            new SKSizeI(size[0], size[1]), recipe.Colors("sky"), hills[0], hills[^1], recipe.Color("mist"), new SKPoint(light[0], light[1]),
            (int)recipe.Number("seed", 0), [.. motifs.Select(recipe.ParseChoice<Motif>)]);
    }

    public bool Has(Motif motif) => Motifs.Contains(motif);
}
