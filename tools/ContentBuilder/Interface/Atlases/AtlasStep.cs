/*
 * Plans a job for the aliases, one for each row of the atlas table and one for the portraits. Each
 * job narrows the recipe book to the kinds it needs, lets Collect turn the recipes into sprites,
 * has AtlasPacker lay them out and writes the result as its own package. The alias job packs
 * nothing: it collects the sprites of the whole book to check names against. Portraits stand apart
 * because they need shaped models, which are looked up while planning and shaped only when the job
 * runs.
 */
using Kel.ContentBuilder.Models;
using Kel.Engine;

namespace Kel.ContentBuilder.Interface;

/// <summary>Paints the sprite atlases. There are several, so that a new icon repaints only its own kind.</summary>
internal sealed class AtlasStep : IContentStep
{
    private const string Folder = "tools/ContentBuilder/Interface/";

    private static readonly string[] Code =
    [
        Folder + "Atlases", Folder + "Drawing", Folder + "Icons", Folder + "Recipes", Folder + "Sprites", Folder + "Scenery/Figures.cs",
        "src/Engine/Widgets/Atlas/AtlasFile.cs",
    ];

    /// <summary>
    /// The kinds are the recipe groups an atlas is made from. An empty list marks the atlas that
    /// takes the sprites drawn by code instead, and Plan tests for just that.
    /// </summary>
    private static readonly (string Name, string[] Kinds)[] Atlases =
    [
        ("kit", []),
        ("signs", ["signs", "buffs", "words", "brush", "emoji", "emoji-features"]),
        ("skills", ["skills"]),
        ("items", ["items"]),
    ];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        var book = RecipeBook.Open(sources);
        // Without recipe files there is nothing to plan, not even the kit.
        if (book.Files.Count == 0) yield break;

        yield return new ContentJob("atlas aliases", output => Write("aliases", ListAliases(book), output))
        {
            Inputs = book.Files,
            Code = Code,
        };
        foreach ((string name, string[] kinds) in Atlases)
        {
            // Collect runs the same readers for each atlas, so this narrowing decides which icons
            // land in it. Outlines and materials go along with each atlas as shared ingredients.
            RecipeBook own = book.Only([.. kinds, "outlines", "materials"]);
            yield return new ContentJob(
                $"atlas {name}", output => Write(name, AtlasPacker.Pack(Collect(own, withKit: kinds is []).All), output))
            {
                Inputs = own.Files,
                Code = Code,
                Cost = 1,
            };
        }
        yield return PlanPortraits(book.Only("portraits", "creatures", "outlines", "materials"), sources);
    }

    /// <summary>Portraits are taken anew whenever one of their models changes.</summary>
    private static ContentJob PlanPortraits(RecipeBook book, ContentSources sources)
    {
        // A portrait that names an unknown model fails here, during planning, before its job
        // exists. Several portraits may share a model, and DistinctBy keeps it from being shaped
        // twice and from clashing as a dictionary key below.
        var models = ModelStep.ReadRecipes(sources);
        var sitters = book.Read("portraits")
            .Select(portrait =>
                models.GetValueOrDefault(portrait["model"]) ?? throw portrait.Error($"there is no model '{portrait["model"]}'"))
            .DistinctBy(model => model.Name).ToList();
        return new("atlas portraits", output =>
        {
            // Shaping runs in parallel and may finish in any order, which does no harm because the
            // results are looked up by name.
            var shaped = sitters.AsParallel().Select(model => (model.Name, Model: ModelStep.Shape(model))).ToList().ToDictionary();
            Write("portraits", AtlasPacker.Pack(Collect(book, withKit: false, shaped).All), output);
        })
        {
            // The book was narrowed without the model recipes, so Key carries the fingerprints of
            // the models in use.
            Inputs = book.Files,
            Code = [.. Code, .. ModelStep.Code],
            Key = string.Join('\n', sitters.Select(model => model.Fingerprint)),
            Cost = 6,
        };
    }

    /// <summary>An atlas without pages. It sees all sprites, so it is also where a name taken twice is found.</summary>
    public static AtlasFile ListAliases(RecipeBook book)
    {
        SpriteSet sprites = Collect(book, withKit: true);
        Dictionary<string, string> aliases = [];
        foreach (Recipe alias in book.Read("aliases"))
        {
            // Aliases are checked against sprites alone, so an alias can neither hide a sprite nor
            // point to another alias.
            if (sprites.Has(alias.Name)) throw alias.Error($"there is already a sprite '{alias.Name}'");
            aliases[alias.Name] = sprites.Has(alias["sprite"])
                ? alias["sprite"]
                : throw alias.Error($"there is no sprite '{alias["sprite"]}'");
        }
        return new AtlasFile(AtlasPacker.Scale, [], aliases, []);
    }

    private static void Write(string name, AtlasFile atlas, JobOutput output) =>
        output.Package(AtlasFile.PackagePrefix + name).Add(name + AtlasFile.Extension, atlas.ToBytes());

    /// <summary>
    /// Models are passed only for the portraits job. In all other calls the lookup given to
    /// Portrait would meet null, so it must not run before a portrait is painted. ListAliases
    /// collects portraits too, but asks only for names.
    /// </summary>
    private static SpriteSet Collect(RecipeBook book, bool withKit, Dictionary<string, Model>? models = null)
    {
        var sprites = new SpriteSet();
        if (withKit)
        {
            FrameSprites.AddTo(sprites);
            ControlSprites.AddTo(sprites);
            SlotSprites.AddTo(sprites);
            MarkSprites.AddTo(sprites);
            OrnamentSprites.AddTo(sprites);
        }

        var icons = new IconSprites(book);
        foreach (Recipe recipe in book.Read("items")) icons.AddItem(sprites, recipe);
        foreach (Recipe recipe in book.Read("signs")) icons.AddSign(sprites, recipe);
        foreach (Recipe recipe in book.Read("skills")) icons.AddSkill(sprites, recipe);
        foreach (Recipe recipe in book.Read("buffs")) icons.AddBuff(sprites, recipe);
        foreach (Recipe recipe in book.Read("creatures")) icons.AddCreature(sprites, recipe);
        Portrait.AddTo(sprites, book, portrait => models![portrait["model"]]);
        EmojiSprites.AddTo(sprites, book);
        WordSprites.AddTo(sprites, book, "words");
        return sprites;
    }
}
