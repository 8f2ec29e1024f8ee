namespace Kel.ContentBuilder.Sounds;

/// <summary>A package for each sound and piece of music. A recorded file in <c>content/Sounds</c> replaces the recipe of its name.</summary>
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
            yield return new ContentJob(file.Path, output => output.Asset(Path.GetFileName(file.Path), file.ReadBytes())) { Inputs = [file], Code = Code };
        }

        foreach (SourceFile file in sources.Files("Sounds", "*.sound"))
        {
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
        foreach (SoundRecipe recipe in RecipeReader.Read(file).ExceptBy(replaced, recipe => recipe.Name, StringComparer.OrdinalIgnoreCase))
        {
            Vector2[] frames = Studio.Record(recipe);
            (string extension, byte[] bytes) = recipe.Kind switch
            {
                SoundKind.Music => (".ogg", SoundFiles.LoopingOgg(frames)),
                SoundKind.Bed => (".ogg", SoundFiles.Ogg(frames, quality: 0.1f)),
                _ when frames.Length > LongestWave => (".ogg", SoundFiles.Ogg(frames, quality: 0.1f)),
                _ => (".wav", SoundFiles.Wave(frames)),
            };
            output.Asset(recipe.Name + extension, bytes);
        }
    }
}
