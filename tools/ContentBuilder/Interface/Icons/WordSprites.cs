/*
 * Turns short texts into sprites in one of several looks. AddTo picks a canvas size and a painting
 * method by the recipe's look, and passes both to sprites.Add. Size and method depend on each
 * other: the painters place letters by the same pitches and margins from which AddTo works out the
 * width, so the two must be changed together. Banner, Emblem and Brush share the metal finish of
 * Gild.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// Sprites that are writing: titles, channel tags, round tokens, hints in empty slots and large lettering.
/// </summary>
internal static class WordSprites
{
    private const int TitlePitch = 30, TagPitch = 14, BannerPitch = 44, BrushPitch = 116;

    /// <summary>
    /// The names are the values allowed in the look column, in any case. A member without an arm in
    /// AddTo would be painted as a Hint of 60 by 60.
    /// </summary>
    private enum Look { Title, Tag, Token, Hint, Digit, Banner, Emblem, Brush }

    /// <summary>
    /// The kind must have the columns look, text and color.
    /// </summary>
    public static void AddTo(SpriteSet sprites, RecipeBook book, string kind)
    {
        var brush = new BrushScript(book);
        foreach (Recipe recipe in book.Read(kind))
        {
            // Only the first word is drawn, so a text ends at its first space; an empty one is an
            // error.
            string text = recipe.Words("text")[0];
            SKColor color = recipe.Color("color");
            (int width, int height, Action<SKCanvas, string, SKColor> paint) = recipe.Choice<Look>("look") switch
            {
                Look.Title => (text.Length * TitlePitch + 4, 36, Title),
                Look.Tag => (text.Length * TagPitch + 12, 20, Tag),
                Look.Digit => (text.Length * 20 + 8, 36, Digit),
                Look.Banner => (text.Length * BannerPitch + 16, 60, Banner),
                Look.Brush => (text.Length * BrushPitch + 28, 144, Brush(brush.Write(text, BrushPitch, recipe).Placed(14, 14, 1))),
                Look.Emblem => (160, 160, Emblem),
                Look.Token => (28, 28, Token),
                _ => (60, 60, (Action<SKCanvas, string, SKColor>)Hint),
            };
            sprites.Add(recipe, recipe.Name, width, height, canvas => paint(canvas, text, color));
        }
    }

    private static void Title(SKCanvas canvas, string text, SKColor color)
    {
        foreach ((int index, char character) in text.Index())
        {
            // Letters are set one by one to hold the pitch whatever their own widths. Two letters
            // are centred on 17 and 47 in a width of 64, which leaves 2 units at each end.
            Shape letter = Lettering.Centred(character.ToString(), 2 + (index + 0.5) * TitlePitch, 17, 26);
            canvas.Stroke(letter.Placed(0, 1, 1), Ink900.Fade(0.8), 2, blur: 0.8);
            canvas.Fill(letter, Down(6, 30, color.Lighter(0.7), color));
        }
    }

    private static void Digit(SKCanvas canvas, string text, SKColor color) =>
        canvas.Emblem(
            Lettering.Centred(text, text.Length * 10 + 4, 17, 30), Down(6, 30, color.Lighter(0.8), color), Ink800, 2.4);

    private static void Banner(SKCanvas canvas, string text, SKColor color) =>
        Gild(canvas, Lettering.Centred(text, text.Length * BannerPitch / 2.0 + 8, 29, BannerPitch), color);

    private static void Emblem(SKCanvas canvas, string text, SKColor color)
    {
        SKShader metal = Slant(Box(20, 10, 120, 140), color.Lighter(0.75), color, color.Darker(0.45));
        canvas.Glow(80, 80, 80, color);
        canvas.Plate(Star(80, 80, 74, 54, 8), metal, color.Darker(0.6), 2);
        canvas.Plate(
            Circle(80, 80, 48), Radial(80, 64, 64, color.Darker(0.35), color.Darker(0.8)), color.Lighter(0.65), 3);
        Gild(canvas, Lettering.Centred(text, 80, 79, 56), color.Lighter(0.3));
    }

    /// <summary>
    /// The shape is already written and placed when the recipe is read, so the text passed to the
    /// callback goes unused.
    /// </summary>
    private static Action<SKCanvas, string, SKColor> Brush(Shape writing) =>
        (canvas, _, color) => Gild(canvas, writing, color);

    public static void Gild(SKCanvas canvas, Shape writing, SKColor color)
    {
        SKRect bounds = writing.Path.Bounds;
        SKShader metal = Down(bounds.Top, bounds.Bottom, color.Lighter(0.8), color);
        // From widest to narrowest, since each step covers the middle of the one before.
        canvas.Stroke(writing, Ink900.Fade(0.6), bounds.Height * 0.07, blur: bounds.Height * 0.025);
        canvas.Stroke(writing, Ink800, 2 + bounds.Height * 0.03);
        canvas.Emblem(writing, metal, metal, bounds.Height * 0.012);
    }

    private static void Tag(SKCanvas canvas, string text, SKColor color)
    {
        // For two letters the box runs from 0.5 to 39.5 in a sprite 40 wide, which leaves room for
        // its outline.
        SKRect box = Box(0.5, 0.5, text.Length * TagPitch + 11, 19);
        canvas.Plate(Scooped(box, 3), Down(0, 20, color, color.Darker(0.35)), color.Lighter(0.45));
        canvas.Emblem(Lettering.Centred(text, box.MidX, 10, TagPitch), Paper50, Paper50, 0.3);
    }

    private static void Token(SKCanvas canvas, string text, SKColor color)
    {
        canvas.Plate(Circle(14, 14, 12.5), Down(1, 27, color.Lighter(0.2), color.Darker(0.35)), Gold300, 1.3);
        canvas.Emblem(Lettering.Centred(text, 14, 14, 15), Paper50, Paper50, 0.3);
    }

    private static void Hint(SKCanvas canvas, string text, SKColor color) =>
        canvas.Fill(Lettering.Centred(text, 30, 30, 16), color);
}
