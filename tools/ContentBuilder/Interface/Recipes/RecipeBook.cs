/*
 * Finds and checks the recipe files and hands out their lines as Recipe objects by kind. Open
 * refuses files of unknown kind, Only narrows a book to some kinds, and Read parses the files of
 * one kind anew at each call. Headers ties it together: its keys are the known kinds, its values
 * the exact first line and the names by which a Recipe finds its values.
 */
namespace Kel.ContentBuilder.Interface;

/// <summary>
/// The recipes of <c>content/Interface</c>. A kind's lines stand in "kind.csv" and in any "kind.feature.csv":
/// comma-separated values under a line of column names; '#' starts a comment line.
/// </summary>
internal sealed class RecipeBook(IReadOnlyList<SourceFile> files)
{
    /// <summary>
    /// A changed column must be changed here and in every file of the kind, as the first lines are
    /// compared whole, order included.
    /// </summary>
    private static readonly Dictionary<string, string> Headers = new()
    {
        ["aliases"] = "name,sprite",
        ["banners"] = "name,look,text,color",
        ["brush"] = "name,path",
        ["buffs"] = "name,outline,color",
        ["creatures"] = "name,layers,ground",
        ["emoji"] = "name,features,paper",
        ["emoji-features"] = "name,fill,line,path",
        ["festivals"] = "name,size,sky,seed,features,title,items",
        ["islands"] = "name,grass,rock,accent,seed,features",
        ["heaps"] = "name,items",
        ["items"] = "name,layers,glow,share,turn",
        ["materials"] = "name,ramp,gloss,cloud",
        ["outlines"] = "name,path",
        ["portraits"] = "name,model,ground,height,forward,span,yaw",
        ["scenery"] = "name,size,sky,hills,mist,light,seed,features",
        ["signs"] = "name,layers,size",
        ["skills"] = "name,outline,color",
        ["words"] = "name,look,text,color",
    };

    public IReadOnlyList<SourceFile> Files => files;

    public static RecipeBook Open(ContentSources sources)
    {
        // Only file names are checked here; a mistake in the contents shows when Read reaches that
        // kind.
        IReadOnlyList<SourceFile> files = sources.Files("Interface", "*.csv");
        return files.FirstOrDefault(file => !Headers.ContainsKey(KindOf(file))) is { } stray
            ? throw stray.Error(1, $"the file's name must begin with one of {string.Join(", ", Headers.Keys)}")
            : new RecipeBook(files);
    }

    /// <summary>
    /// The part of the book that a job names as its input, so that it can't read more than it is rebuilt for.
    /// </summary>
    public RecipeBook Only(params string[] kinds) => new([.. files.Where(file => kinds.Contains(KindOf(file)))]);

    public IReadOnlyList<Recipe> Read(string kind)
    {
        // Keeps the recipes in the order of files and lines while refusing a name used twice, even
        // in different files of the kind.
        OrderedDictionary<string, Recipe> recipes = [];
        foreach (Recipe recipe in files.Where(file => KindOf(file) == kind).SelectMany(file => ReadFile(file, Headers[kind])))
        {
            if (!recipes.TryAdd(recipe.Name, recipe))
                throw recipe.Error($"'{recipe.Name}' already stands among the {kind}");
        }
        return recipes.Values;
    }

    /// <summary>
    /// "items.autumn" and "items" both give "items".
    /// </summary>
    private static string KindOf(SourceFile file) => file.Stem.Split('.')[0];

    private static IEnumerable<Recipe> ReadFile(SourceFile file, string header)
    {
        string[] lines = file.ReadLines();
        string[] columns = header.Split(',');
        if (lines.FirstOrDefault() != header) throw file.Error(1, $"the first line must be '{header}'");

        foreach ((int index, string text) in lines.Index().Skip(1))
        {
            // The blank test comes first, so text[0] exists. A '#' counts only as the very first
            // character; after a space the line is read as values.
            if (string.IsNullOrWhiteSpace(text) || text[0] == '#') continue;

            // There is no quoting, so a value can't contain a comma; path data must separate its
            // numbers with spaces.
            string[] values = text.Split(',', StringSplitOptions.TrimEntries);
            var recipe = new Recipe(file, index + 1, columns, values);
            if (values.Length != columns.Length)
                throw recipe.Error($"{values.Length} values for the {columns.Length} columns '{header}'");
            if (recipe.Name == "") throw recipe.Error("the name is missing");
            yield return recipe;
        }
    }
}
