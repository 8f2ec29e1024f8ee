/*
 * Turns recipes into sprites built on named outlines. Items, signs and creatures go through Carve,
 * which pairs each outline with a material and returns a Carving; skills and buffs place a single
 * outline and fill it with flat gradients. Each Add method reads and checks its recipe first and
 * hands sprites.Add a callback that only draws, so mistakes in a recipe surface before painting.
 * The outlines and materials are loaded once per instance and shared by all of these methods.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// The icons made of outlines: carved items and signs, skills, buffs, and the portraits of creatures.
/// </summary>
internal sealed class IconSprites(RecipeBook book)
{
    private const int SkillSize = 88;

    private readonly Outlines _outlines = new(book);

    private readonly Dictionary<string, Substance> _substances =
        book.Read("materials").ToDictionary(recipe => recipe.Name, Substance.From);

    public void AddItem(SpriteSet sprites, Recipe recipe)
    {
        SKColor glow = recipe.Color("glow");
        double share = recipe.Number("share", 0.84);
        double turn = recipe.Number("turn", 0);
        // The layer with the most choices sets the number of variants: "disc:jade|gold rim:bronze"
        // gives two, both with a bronze rim.
        int variants = recipe.Words("layers").Max(layer => layer.Split('|').Length);
        for (int variant = 0; variant < variants; variant++)
        {
            // Declared inside the loop, so that each callback keeps the carving of its own
            // variant.
            Carving carving = Carve(recipe, variant);
            // "ring#" becomes "ring0" and "ring1"; a recipe with several variants needs the '#'
            // for their names to differ.
            sprites.Add(recipe, recipe.Name.Replace("#", $"{variant}"), 60, 60, canvas =>
            {
                canvas.Glow(30, 30, 30, glow.Fade(0.7));
                carving.Paint(canvas, 60, share, turn);
            });
        }
    }

    public void AddSign(SpriteSet sprites, Recipe recipe)
    {
        int size = (int)recipe.Number("size", 40);
        // Checked after the fraction is cut off, so 256.9 passes as 256; both limits are allowed.
        if (size is < 8 or > 256) throw recipe.Error("size must be between 8 and 256");

        Carving carving = Carve(recipe);
        sprites.Add(recipe, recipe.Name, size, size, canvas => carving.Paint(canvas, size, share: 0.8));
    }

    public void AddCreature(SpriteSet sprites, Recipe recipe)
    {
        Carving carving = Carve(recipe);
        SKColor ground = recipe.Color("ground");
        sprites.Add(recipe, recipe.Name, Portrait.Size, Portrait.Size, canvas =>
        {
            // The clip must come before the ground, whose circle is wider than the disc, and it
            // also trims a carving that reaches over the edge.
            using var inside = canvas.Inside(Portrait.Disc);
            Portrait.PaintGround(canvas, ground);
            carving.Paint(canvas, Portrait.Size, share: 0.74);
        });
    }

    public void AddSkill(SpriteSet sprites, Recipe recipe)
    {
        // A box of 24 becomes 52 units wide, which leaves 18 on each side of the 88.
        Shape sign = _outlines.Parse(recipe["outline"], recipe).Placed(18, 18, 52.0 / Outlines.Size);
        SKColor color = recipe.Color("color");
        sprites.Add(recipe, recipe.Name, SkillSize, SkillSize, canvas =>
        {
            // A sum of the letters is the same in every run, unlike a string's hash code in .NET,
            // so a skill keeps its whirl from build to build.
            Whirl(canvas, color, seed: recipe.Name.Sum(letter => letter) % 8);
            canvas.Fill(sign, color.Lighter(0.15), blur: 4.8);
            canvas.Stroke(sign, color.Darker(0.78).Fade(0.9), 2.6, blur: 1.1);
            canvas.Fill(sign, Slant(Box(24, 22, 40, 44), White, color.Lighter(0.72), color.Lighter(0.25)));
        });
    }

    public void AddBuff(SpriteSet sprites, Recipe recipe)
    {
        // 24 units with 6 on each side fill the 36; the outline keeps its own scale.
        Shape sign = _outlines.Parse(recipe["outline"], recipe).Placed(6, 6, 24.0 / Outlines.Size);
        SKColor color = recipe.Color("color");
        sprites.Add(recipe, recipe.Name, 36, 36, canvas =>
        {
            canvas.Plate(
                Scooped(Box(1, 1, 34, 34), 4), Radial(18, 14, 24, color, color.Darker(0.65)), color.Lighter(0.45), 1.4);
            canvas.Emblem(sign, Down(6, 30, White, color.Lighter(0.6)), color.Darker(0.7), 1.6);
        });
    }

    private static void Whirl(SKCanvas canvas, SKColor color, int seed)
    {
        using var inside = canvas.Inside(Circle(44, 44, 42));
        canvas.Fill(Circle(44, 44, 44), Radial(44, 38, 48, color.Darker(0.2), color.Darker(0.76)));
        for (int bristle = 0; bristle < 26; bristle++)
        {
            // Radii grow from 14 to 42.75, so the outermost bristle runs along the edge of the
            // clip at 42.
            double radius = 14 + bristle * 1.15;
            double sweep = double.DegreesToRadians(95 + Grain.Smooth(bristle, seed, 3) * 84);
            Shape arc = new Pen().Move(44 + radius, 44).Arc(radius, true, 44 + radius * Math.Cos(sweep), 44 + radius * Math.Sin(sweep));
            SKColor ink = color.Lighter(0.25).Fade(0.12 + 0.26 * Grain.Smooth(bristle * 0.9, seed, 9));
            // Each bristle starts 7 degrees further round than the last, which winds the arcs into
            // a spiral; the seed turns the whole by steps of 40 degrees.
            canvas.Stroke(arc.Turned(seed * 40 + bristle * 7, 44, 44), ink, 1.7);
        }
    }

    /// <summary>
    /// Layers read "outline:material"; "a|b" gives one material to each variant, "light" is a paler first layer.
    /// </summary>
    private Carving Carve(Recipe recipe, int variant = 0)
    {
        List<(Shape Outline, Substance Substance)> layers = [];
        foreach (string layer in recipe.Words("layers"))
        {
            // Needs exactly one colon. As Words has split the column at spaces, an outline
            // expression can't contain a space either.
            if (layer.Split(':') is not [var outline, var materials])
                throw recipe.Error($"'{layer}' is not 'outline:material'");

            string[] choices = materials.Split('|');
            // The remainder lets a layer with fewer choices repeat them: with two choices, variant
            // 2 takes the first again.
            string material = choices[variant % choices.Length];
            // Always paler than the first layer, not the one before. In the first layer itself
            // "light" is looked up like any other material.
            Substance substance = material == "light" && layers.Count > 0
                ? layers[0].Substance.Lighter
                : _substances.GetValueOrDefault(material) ?? throw recipe.Error($"there is no material '{material}'");
            layers.Add((_outlines.Parse(outline, recipe), substance));
        }
        return new Carving(layers);
    }
}
