/*
 * Plans one job for each recorded file, whose bytes are passed on as they are, and one for each
 * file of recipes. Build reads those recipes, and Make has Studio play each one and picks its
 * format. The names of the recordings are collected first, since every recipe job needs them to
 * leave out what they replace.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>
/// A package for each sound and piece of music. A recorded file in <c>content/Sounds</c> replaces the
/// recipe of its name.
/// </summary>
internal sealed class SoundStep : IContentStep
{
    // In frames. A blow must be heard at once, and so isn't packed.
    private const int LongestWave = Studio.Rate;

    private static readonly string[] Code = ["tools/ContentBuilder/Sounds"];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        SourceFile[] recorded = [.. sources.Files("Sounds", "*.wav"), .. sources.Files("Sounds", "*.ogg")];
        string[] replaced = [.. recorded.Select(file => file.Stem)];
        foreach (SourceFile file in recorded)
        {
            yield return new ContentJob(file.Path, output => output.Asset(Path.GetFileName(file.Path), file.ReadBytes()))
            {
                Inputs = [file],
                Code = Code,
            };
        }

        foreach (SourceFile file in sources.Files("Sounds", "*.sound"))
        {
            // The names stand in Key because the result depends on them, though the recordings
            // aren't among the Inputs.
            yield return new ContentJob(file.Path, output => Build(file, replaced, output))
            {
                Inputs = [file],
                Code = Code,
                Key = string.Join(' ', replaced),
                Cost = 3,
            };
        }
    }

    private static void Build(SourceFile file, string[] replaced, JobOutput output)
    {
        // ExceptBy also drops a second recipe of the same name within the file.
        IEnumerable<SoundRecipe> recipes = RecipeReader.Read(file)
            .Where(recipe => recipe.Kind != SoundKind.Model)
            .ExceptBy(replaced, recipe => recipe.Name, StringComparer.OrdinalIgnoreCase);
        // Only Make runs in parallel; assets are added on this one thread, in the recipes' order.
        foreach ((string name, byte[] bytes) in recipes.AsParallel().AsOrdered().Select(Make))
            output.Asset(name, bytes);
    }

    private static (string Name, byte[] Bytes) Make(SoundRecipe recipe)
    {
        Vector2[] frames = Studio.Record(recipe);
        return recipe.Kind switch
        {
            SoundKind.Music => ($"{recipe.Name}.ogg", SoundFiles.LoopingOgg(frames)),
            SoundKind.Sound when frames.Length <= LongestWave => ($"{recipe.Name}.wav", SoundFiles.Wave(frames)),
            _ => ($"{recipe.Name}.ogg", SoundFiles.Ogg(frames, quality: 0.1f)),
        };
    }
}
