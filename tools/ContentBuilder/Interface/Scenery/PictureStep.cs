/*
 * Plans one job for each scenery, island and festival recipe, plus one job for all lettering and
 * one for all heaps. Plan only reads recipes and yields jobs; the drawing sits in lambdas that run
 * when a job is executed. Landscapes and festivals are encoded through Jpeg, while the rest pass
 * through Write and become PNG files.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>
/// Paints the pictures that are loaded by name: landscapes, festivals, the game's title, large lettering and heaps of items.
/// </summary>
internal sealed class PictureStep : IContentStep
{
    private const string Folder = "tools/ContentBuilder/Interface/";
    private const int JpegQuality = 93;

    private static readonly string[] Code =
        [Folder + "Drawing", Folder + "Icons", Folder + "Recipes", Folder + "Scenery", Folder + "Sprites"];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        var book = RecipeBook.Open(sources);
        // Without recipe files no jobs are planned at all, not even the lettering and heap jobs,
        // which otherwise do not depend on a recipe being found.
        if (book.Files.Count == 0) yield break;

        foreach (Recipe recipe in book.Read("scenery"))
        {
            // Scene.From runs inside the lambda, so a bad size or feature surfaces when the job
            // runs, not while planning. Each pass of the loop has its own recipe variable, which
            // keeps the deferred lambdas apart.
            yield return new ContentJob(
                $"picture {recipe.Name}", output => output.Asset(recipe.Name + ".jpg", Jpeg(Landscape.Render(Scene.From(recipe)))))
            {
                Key = recipe.ToString(),
                Code = Code,
                Cost = 1,
            };
        }

        foreach (Recipe recipe in book.Read("islands"))
        {
            yield return new ContentJob($"picture {recipe.Name}", output => Write(Island.Drawing(recipe), scale: 2, output))
            {
                Key = recipe.ToString(),
                Code = Code,
            };
        }

        RecipeBook icons = book.Only("items", "outlines", "materials");
        foreach (Recipe recipe in book.Read("festivals"))
        {
            // The item icons are rebuilt inside each festival job, so jobs share no sprite set.
            // Inputs names the icon recipes because the picture depends on them as well as on its
            // own recipe.
            yield return new ContentJob(
                $"picture {recipe.Name}", output => output.Asset(recipe.Name + ".jpg", Jpeg(Festival.Render(recipe, ItemIcons(icons)))))
            {
                Key = recipe.ToString(),
                Inputs = icons.Files,
                Code = Code,
            };
        }

        RecipeBook lettering = book.Only("banners", "brush");
        yield return new ContentJob("picture lettering", output => PaintLettering(lettering, output))
        {
            Inputs = lettering.Files,
            Code = Code,
        };

        RecipeBook heaps = book.Only("heaps", "items", "outlines", "materials");
        yield return new ContentJob("picture heaps", output => PaintHeaps(heaps, output))
        {
            Inputs = heaps.Files,
            Code = Code,
        };
    }

    /// <summary>
    /// Takes ownership of the rendered image and disposes it, so callers must not use it
    /// afterwards. ToArray copies the bytes out before the encoded data is released.
    /// </summary>
    private static byte[] Jpeg(SKImage rendered)
    {
        using SKImage image = rendered;
        using SKData file = image.Encode(SKEncodedImageFormat.Jpeg, JpegQuality);
        return file.ToArray();
    }

    private static void PaintLettering(RecipeBook book, JobOutput output)
    {
        var banners = new SpriteSet();
        WordSprites.AddTo(banners, book, "banners");

        // Windows show banners at the size of their pixels; the title is given its size by its template.
        foreach (SpriteDrawing banner in banners.All) Write(banner, scale: 1, output);
        Write(GameTitle.Drawing(new BrushScript(book)), scale: 2, output);
    }

    private static SpriteSet ItemIcons(RecipeBook book)
    {
        var (icons, items) = (new IconSprites(book), new SpriteSet());
        foreach (Recipe recipe in book.Read("items")) icons.AddItem(items, recipe);
        return items;
    }

    /// <summary>
    /// The items must be collected first, since each heap is drawn from that set; this is why the
    /// heaps book also includes items, outlines and materials.
    /// </summary>
    private static void PaintHeaps(RecipeBook book, JobOutput output)
    {
        SpriteSet items = ItemIcons(book);
        foreach (Recipe recipe in book.Read("heaps")) Write(Heap.Drawing(recipe, items), scale: 1, output);
    }

    /// <summary>
    /// The file name comes from the drawing itself, and scale affects only the rendered pixels.
    /// </summary>
    private static void Write(SpriteDrawing drawing, int scale, JobOutput output)
    {
        using SKImage image = drawing.Render(scale);
        output.Asset(drawing.Name + ".png", image.ToPng());
    }
}
