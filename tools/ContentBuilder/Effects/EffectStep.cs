/*
 * Plans two jobs: one paints the shared sheet, the other writes the effects. All effect files go
 * into one job and one EffectBook, because an effect may use a recipe from another file.
 */
using Kel.Engine;

namespace Kel.ContentBuilder.Effects;

/// <summary>A package for each effect of <c>content/Effects</c>, and one for the sheet that they all draw from.</summary>
internal sealed class EffectStep : IContentStep
{
    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        yield return new ContentJob("effect sheet", output => output.Asset($"{EffectSheet.AssetName}.png", SheetPainter.Paint()))
        {
            // Besides the painter these are sources that it draws on, such as the picture list and
            // the noise.
            Code =
            [
                "tools/ContentBuilder/Effects/SheetPainter.cs", "tools/ContentBuilder/Effects/SheetPainter.Things.cs",
                "src/Engine/Effects/EffectPicture.cs", "src/Engine/Maths", "tools/ContentBuilder/Modelling/Noise.cs",
            ],
        };

        IReadOnlyList<SourceFile> files = sources.Files("Effects", "*.xml");
        yield return new ContentJob("effects", output => Build(files, output))
        {
            Inputs = files,
            Code = ["tools/ContentBuilder/Effects/EffectStep.cs", "tools/ContentBuilder/Effects/EffectBook.cs", "src/Engine/Effects", "src/Engine/Objects/SceneObject.cs"],
        };
    }

    private static void Build(IReadOnlyList<SourceFile> files, JobOutput output)
    {
        foreach ((string name, string text) in new EffectBook(files).Effects())
        {
            // The package holds just the effect's text, so it names the sheet's package as a
            // dependency instead of carrying the picture.
            output.Package(name).Add($"{name}.effect", text).DependsOn(EffectSheet.AssetName);
        }
    }
}
