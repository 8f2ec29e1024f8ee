/*
 * Plans one job for each picture described under Interface/Pictures, with the recipes read once
 * and shared by all jobs.
 */
using Kel.ContentBuilder.Models;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>Paints the pictures that have a subject, of the models and props of the game itself.</summary>
internal sealed class TableauStep : IContentStep
{
    private static readonly string[] Code =
    [
        "tools/ContentBuilder/KeyArt", "tools/ContentBuilder/Maps/Common", "tools/ContentBuilder/Maps/Props", "tools/ContentBuilder/Maps/Sheets",
        "tools/ContentBuilder/Maps/SceneryStep.cs", "tools/ContentBuilder/Interface/Drawing", "tools/ContentBuilder/Interface/Scenery/Figures.cs",
        "src/Engine/Rendering/Lighting.cs", .. ModelStep.Code,
    ];

    /// <summary>
    /// An iterator: files are read, and their errors thrown, as the jobs are enumerated.
    /// </summary>
    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        Dictionary<string, Recipe> recipes = ModelStep.ReadRecipes(sources);
        foreach (Tableau tableau in sources.Files("Interface/Pictures", "*.picture").SelectMany(Tableau.Read))
        {
            // Painting waits until the job runs this function.
            yield return new($"picture {tableau.Name}", output => output.Asset($"{tableau.Name}.jpg", new TableauPainter(tableau, recipes).Paint()))
            {
                // Covers the picture's own text and the recipes it needs, so a change to either
                // changes the key. Props have no recipe here; their folder is listed in Code.
                Key = string.Join('\n', tableau.Needs(recipes).Select(recipe => recipe.Fingerprint).Prepend(tableau.Text)),
                Code = Code,
                Cost = 5,
            };
        }
    }
}
