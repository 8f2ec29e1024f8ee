/*
 * Draws each emoji as a lantern with facial features painted over it. AddTo first turns the
 * "emoji-features" recipes into painting actions by name, then looks up those that each "emoji"
 * recipe lists. Lantern and features share one space of 32 by 32 units, so a feature's path must
 * be drawn to fit the lantern.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>The chat's emoji: a little paper lantern that pulls faces.</summary>
internal static class EmojiSprites
{
    private const int Size = 32;

    private static readonly SKColor Features = Hex(0x4A2412);

    public static void AddTo(SpriteSet sprites, RecipeBook book)
    {
        Dictionary<string, Action<SKCanvas>> features = book.Read("emoji-features")
            .ToDictionary(recipe => recipe.Name, ReadFeature);
        foreach (Recipe recipe in book.Read("emoji"))
        {
            SKColor paper = recipe.Color("paper");
            // Resolved outside the drawing callback, so an unknown name fails while the recipes
            // are read. The order of the words is the painting order: later features cover earlier
            // ones.
            Action<SKCanvas>[] face =
                [.. recipe.Words("features").Select(
                    name => features.GetValueOrDefault(name) ?? throw recipe.Error($"there is no feature '{name}'"))];
            sprites.Add(recipe, recipe.Name, Size, Size, canvas =>
            {
                Lantern(canvas, paper);
                foreach (Action<SKCanvas> paint in face) paint(canvas);
            });
        }
    }

    private static Action<SKCanvas> ReadFeature(Recipe recipe)
    {
        Shape shape = recipe.Outline("path");
        // An empty fill leaves only the line, and a line of 0 or an empty one leaves only the
        // fill.
        SKColor fill = recipe["fill"] == "" ? SKColors.Transparent : recipe.Color("fill");
        double line = recipe.Number("line", 0);
        return canvas => canvas.Plate(shape, fill, line > 0 ? Features : SKColors.Transparent, line);
    }

    private static void Lantern(SKCanvas canvas, SKColor paper)
    {
        // The red box runs from 1 to 31 and the paper from 3.5 to 28.5, so 2.5 units of it show
        // above and below.
        canvas.Plate(Rounded(Box(10.5, 1, 11, 30), 1.5), Red500, Red700);
        canvas.Plate(Oval(16, 16, 14.5, 12.5), Radial(14, 13, 18, paper.Lighter(0.7), paper, paper.Mix(Red500, 0.3)), paper.Darker(0.5));
        canvas.Stroke(Oval(16, 16, 10, 12.5), Red700.Fade(0.12), 0.7);
        canvas.Stroke(Oval(16, 16, 4, 12.5), Red700.Fade(0.08), 0.7);
    }
}
