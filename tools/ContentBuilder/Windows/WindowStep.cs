using Kel.ContentBuilder.Tables;
using Kel.Engine;

namespace Kel.ContentBuilder.Windows;

/// <summary>Packs each window template, and checks it by building it against the sprites, texts and classes of this build.</summary>
public sealed class WindowStep : IContentStep
{
    private const string TextTable = "LanguageTemplate";
    private const string ContentFolder = "content/";

    public int Round => 1;

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        IReadOnlyList<SourceFile> files = sources.Files(TemplateLibrary.Folder, "*.xml");
        yield return new ContentJob("windows", output => Pack(files, output))
        {
            Inputs = files,
            Code = ["tools/ContentBuilder/Windows/WindowStep.cs", "src/Engine/Templates"],
        };

        // Apart from the packing, because any change to the game's classes has to repeat it.
        yield return new ContentJob("check of the windows", _ => Check(files, sources))
        {
            Inputs = files,
            Code =
            [
                "tools/ContentBuilder/Windows", "tools/ContentBuilder/Tables", "tools/ContentBuilder/Interface/Recipes",
                "src/Data/Tables", "src/Engine", "src/Foundation", "src/Client",
            ],
            Key = string.Concat(sources.Built.Packages.Select(package => package.Hash)),
            Cost = 1,
        };
    }

    /// <summary>All mistakes of the templates, with and without their made-up data, and in the wording of what is not made up.</summary>
    public static IReadOnlyList<ContentProblem> FindProblems(TemplateLibrary library, TemplateContext context) =>
    [
        .. library.Names.AsParallel().AsOrdered()
            .SelectMany(name => new[] { library.Expand(name), library.Expand(name, withSamples: true) })
            .SelectMany(document => TemplateBuilder.Build(document, context).Problems)
            .AsEnumerable()
            .Concat(library.Names.SelectMany(name => WordingProblems(library.Expand(name).Root)))
            .Concat(library.Problems).Distinct()
            .Select(problem => new ContentProblem(ContentFolder + problem.Place.File, problem.Place.Line, problem.Message)),
    ];

    private static IEnumerable<TemplateProblem> WordingProblems(TemplateNode node) =>
        node.Attributes
            .Where(attribute => attribute.Key is "text" or "placeholder")
            .SelectMany(attribute =>
                Wording.Mistakes(attribute.Value.Text).Select(mistake => new TemplateProblem(attribute.Value.Place, mistake)))
            .Concat(node.Children.SelectMany(WordingProblems));

    private static TemplateLibrary Read(IEnumerable<SourceFile> files) =>
        new(files.Select(file => (file.Path[ContentFolder.Length..], file.ReadText())));

    private static void Pack(IReadOnlyList<SourceFile> files, JobOutput output)
    {
        TemplateLibrary library = Read(files);
        foreach (string name in library.Names) output.Asset(name + TemplateDocument.Extension, library.Expand(name).ToBytes());
    }

    private static void Check(IReadOnlyList<SourceFile> files, ContentSources sources)
    {
        AtlasFile[] atlases =
        [
            .. sources.Built.Packages.Where(package => package.Name.StartsWith(AtlasFile.PackagePrefix, StringComparison.Ordinal))
                .SelectMany(package => AtlasFile.ReadAll(sources.OpenBuilt(package.Name))),
        ];
        PackedTableSet tables =
            PackedTableSet.FromBytes(
                sources.OpenBuilt(PackedTableSet.ClientAsset).Read(PackedTableSet.ClientAsset + PackedTableSet.EntryExtension)!);
        HashSet<string> textIds = [.. tables.Find(TextTable)?.Select(row => $"{row.Int("id")}") ?? []];
        var context = new TemplateContext(
            TemplateContext.SpritesOf(atlases),
            id => textIds.Contains(id) ? id : null,
            name => sources.Built.Find(PackageFolder.FileName(name)) is not null);

        TemplateLibrary library = Read(files);
        Dictionary<string, SceneObject> templates = library.Names
            .AsParallel()
            .Select(name => (name, TemplateBuilder.Build(library.Expand(name), context).Template))
            .ToDictionary();
        var paths = new WidgetPathCheck(new TemplateWidgets([.. templates.Values]));
        ContentProblem[] problems =
        [
            .. FindProblems(library, context),
            .. paths.FindProblems(typeof(UIController).Assembly),
            .. ButtonRows.FindProblems(tables, sources, paths.IsKnownAnywhere),
            .. WindowNumbers.FindProblems(tables, sources, templates),
            .. WindowNames.FindProblems(tables, sources, templates),
            .. TextContrast.FindProblems(new SpriteColors(atlases), sources, templates),
            .. GrowthRows.FindProblems(sources, templates),
        ];
        if (problems.Length > 0) throw new ContentException(problems);
    }
}
