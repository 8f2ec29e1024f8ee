/*
 * Makes round portraits by photographing a model and laying the picture over a coloured ground.
 * AddTo reads framing and colour from each recipe, and Paint clips to Disc, fills the ground and
 * draws the photograph shrunk to sprite size. Size, Disc and PaintGround are also used for the
 * carved creatures, so changes to them alter both sorts of portrait.
 */
using Kel.ContentBuilder.Models;
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>Round pictures of heads, taken of the models themselves.</summary>
internal static class Portrait
{
    public const int Size = 96;

    /// <summary>Pixels of the photograph for each of the atlas, which smooths its edges.</summary>
    private const int Oversampling = 2;

    private static readonly Framing HeadAndShoulders = new(Height: 1.56f, Forward: 0, Span: 0.5f, Yaw: 16);

    public static Shape Disc => Circle(48, 48, 46);

    public static void AddTo(SpriteSet sprites, RecipeBook book, Func<Recipe, Model> modelOf)
    {
        foreach (Recipe recipe in book.Read("portraits"))
        {
            // Each empty column falls back on its own, so a recipe can change the yaw alone and
            // keep the other defaults.
            var framing = new Framing(
                (float)recipe.Number("height", HeadAndShoulders.Height), (float)recipe.Number("forward", HeadAndShoulders.Forward),
                (float)recipe.Number("span", HeadAndShoulders.Span), (float)recipe.Number("yaw", HeadAndShoulders.Yaw));
            SKColor ground = recipe.Color("ground");
            // The model is fetched only when the callback runs, whereas framing and colour are
            // checked beforehand.
            sprites.Add(recipe, recipe.Name, Size, Size, canvas => Paint(canvas, modelOf(recipe), framing, ground));
        }
    }

    private static void Paint(SKCanvas canvas, Model model, Framing framing, SKColor ground)
    {
        using var inside = canvas.Inside(Disc);
        PaintGround(canvas, ground);
        using SKImage photograph = Photograph.Take(model, framing, Size * AtlasPacker.Scale * Oversampling);
        // With no offset, the shadow spreads evenly and becomes a dark rim around the photograph's
        // opaque parts.
        using var outline = SKImageFilter.CreateDropShadow(0, 0, 1.2f, 1.2f, ground.Darker(0.8));
        using var paint = new SKPaint { ImageFilter = outline };
        canvas.DrawImage(photograph, new SKRect(0, 0, Size, Size), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>
    /// Doesn't clip: the circle is 2 units wider than Disc, so callers must clip to Disc first for
    /// a clean edge.
    /// </summary>
    public static void PaintGround(SKCanvas canvas, SKColor ground) =>
        canvas.Fill(Circle(48, 48, 48), Radial(42, 36, 60, ground.Lighter(0.3), ground.Darker(0.4)));
}
