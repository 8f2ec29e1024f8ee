/*
 * Plans one build job for each model in the Models folder. Plan first yields the supplied .glb
 * files, then the recipes whose names none of those files took, so the second loop relies on the
 * first having filled the supplied table. A recipe job shapes a Model by its kind and writes it as
 * .glb bytes, while a supplied file is packed by SuppliedModel.
 */
namespace Kel.ContentBuilder.Models;

/// <summary>
/// Makes a package of every recipe in content/Models. A .glb file there takes the place of the recipe of its name.
/// </summary>
public sealed class ModelStep : IContentStep
{
    private const string Folder = "Models";
    internal static readonly string[] Code = ["tools/ContentBuilder/Modelling", "tools/ContentBuilder/Models"];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        var recipes = ReadRecipes(sources);
        Dictionary<string, SourceFile> supplied = new(StringComparer.OrdinalIgnoreCase);
        foreach (var file in sources.Files(Folder, "*.glb"))
        {
            // Stems are compared without case, so Fox.glb and fox.glb in different folders collide
            // and stop the build.
            if (!supplied.TryAdd(file.Stem, file))
                throw file.Error(1, $"'{file.Stem}' is already claimed by {supplied[file.Stem].Path}");

            // A replaced recipe still decides the kind that its file is packed as; a file without
            // a recipe counts as rigid.
            var kind = recipes.GetValueOrDefault(file.Stem)?.Kind ?? RecipeKind.Rigid;
            yield return new($"model {file.Stem}", output => SuppliedModel.Pack(file, kind, output))
            {
                Code = Code,
                Inputs = [file],
                Key = kind.ToString(),
            };
        }

        foreach (var recipe in recipes.Values.Where(recipe => !supplied.ContainsKey(recipe.Name)))
        {
            // A person's package depends on the package of its moves. This is checked while
            // planning, so a wrong moves= fails before any model is made, but not for a person
            // that a .glb replaces.
            string[] libraries = recipe.Kind == RecipeKind.Person ? [LibraryOf(recipe, recipes)] : [];
            yield return new($"model {recipe.Name}", output => output.Asset($"{recipe.Name}.glb", Make(recipe)).DependsOn(libraries))
            {
                Code = Code,
                Key = recipe.Fingerprint,
                Cost = recipe.Kind == RecipeKind.Rigid ? 0 : 1,
            };
        }
    }

    /// <summary>
    /// Names ignore case here too, and two recipes of one name make ToDictionary throw.
    /// </summary>
    internal static Dictionary<string, Recipe> ReadRecipes(ContentSources sources) =>
        new RecipeBook(sources.Files(Folder, "*.model")).Recipes.ToDictionary(
            recipe => recipe.Name, StringComparer.OrdinalIgnoreCase);

    internal static Model Shape(Recipe recipe) => recipe.Kind switch
    {
        RecipeKind.Person => Person.Make(recipe),
        RecipeKind.Moves => new MoveSet(recipe).Make(),
        _ => Sculpture.Make(recipe),
    };

    private static string LibraryOf(Recipe person, Dictionary<string, Recipe> recipes) =>
        person.Text("moves") is { } name && recipes.GetValueOrDefault(name)?.Kind == RecipeKind.Moves
            ? name
            : throw person.Header.Error($"{person.Name} has no animation states: set moves= to the name of a 'moves' block");

    private static byte[] Make(Recipe recipe)
    {
        var model = Shape(recipe);
        // Must follow Shape, because shaping is what reads most of the recipe's options.
        recipe.RejectUnaskedOptions();
        return model.ToGlb(recipe.Name);
    }
}
