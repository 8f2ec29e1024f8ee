using Kel.Engine;

namespace Kel.ContentBuilder.Interface;

/// <summary>Paints the sprite atlases. There are several, so that a new icon repaints only its own kind.</summary>
internal sealed class AtlasStep : IContentStep
{
    private const string Folder = "tools/ContentBuilder/Interface/";

    private static readonly string[] Code =
        [Folder + "Atlases", Folder + "Drawing", Folder + "Icons", Folder + "Recipes", Folder + "Sprites", "src/Engine/Widgets/Atlas/AtlasFile.cs"];

    private static readonly (string Name, string[] Kinds)[] Atlases =
    [
        ("kit", []),
        ("signs", ["signs", "buffs", "words", "brush", "emoji", "emoji-features"]),
        ("skills", ["skills"]),
        ("portraits", ["portraits", "creatures"]),
        ("items", ["items"]),
    ];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        var book = RecipeBook.Open(sources);
        if (book.Files.Count == 0) yield break;

        yield return new ContentJob("sprite names", _ => CheckNames(book)) { Inputs = book.Files, Code = Code };
        foreach ((string name, string[] kinds) in Atlases)
        {
            RecipeBook own = book.Only([.. kinds, "aliases", "outlines", "materials"]);
            yield return new ContentJob($"atlas {name}", output => Build(name, own, withKit: kinds is [], output))
            {
                Inputs = own.Files,
                Code = Code,
                Cost = 3,
            };
        }
    }

    /// <summary>Sprite names are global, which no single atlas can check.</summary>
    public static void CheckNames(RecipeBook book)
    {
        SpriteSet sprites = Collect(book, withKit: true);
        foreach (Recipe alias in book.Read("aliases"))
        {
            if (sprites.Has(alias.Name)) throw alias.Error($"there is already a sprite '{alias.Name}'");
            if (!sprites.Has(alias["sprite"])) throw alias.Error($"there is no sprite '{alias["sprite"]}'");
        }
    }

    private static void Build(string name, RecipeBook book, bool withKit, JobOutput output)
    {
        SpriteSet sprites = Collect(book, withKit);
        Dictionary<string, string> aliases = book.Read("aliases")
            .Where(alias => sprites.Has(alias["sprite"]))
            .ToDictionary(alias => alias.Name, alias => alias["sprite"]);
        output.Package(AtlasFile.PackagePrefix + name).Add(name + AtlasFile.Extension, AtlasPacker.Pack(sprites.All, aliases).ToBytes());
    }

    private static SpriteSet Collect(RecipeBook book, bool withKit)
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
        Portrait.AddTo(sprites, book);
        EmojiSprites.AddTo(sprites, book);
        WordSprites.AddTo(sprites, book, "words");
        return sprites;
    }
}
