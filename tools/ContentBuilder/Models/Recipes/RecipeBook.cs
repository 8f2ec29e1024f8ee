/*
 * Reads recipe files into named blocks and expands each block that is not a part into a complete
 * recipe. Reading only sorts lines under headings; names in "like" and "use" are looked up on
 * expansion, so a block may refer to one that comes later. Expansion gathers inherited lines,
 * settles the settings, then fills in variables and the parts used. Recipes expands anew on each
 * enumeration, and errors of that stage appear only then.
 */
using System.Text.RegularExpressions;

namespace Kel.ContentBuilder.Models;

/// <summary>The blocks of all recipe files. The language is described in docs/models.md.</summary>
public sealed partial class RecipeBook
{
    private const int DeepestNesting = 16;

    /// <summary>
    /// Keeps the order of reading and ignores case in names, so two names that differ only in case
    /// clash.
    /// </summary>
    private readonly OrderedDictionary<string, Block> _blocks = new(StringComparer.OrdinalIgnoreCase);

    public RecipeBook(IEnumerable<SourceFile> files)
    {
        foreach (var file in files) Read(file);
    }

    /// <summary>The recipes that make an asset.</summary>
    public IEnumerable<Recipe> Recipes => _blocks.Values.Where(block => block.Kind != RecipeKind.Part).Select(Expand);

    [GeneratedRegex(@"\$([a-z][a-z0-9]*)")]
    private static partial Regex Variable { get; }

    private void Read(SourceFile file)
    {
        Block? block = null;
        foreach (var (index, raw) in file.ReadLines().Index())
        {
            // A # ends the line wherever it stands, and tabs become spaces so that either counts
            // as indentation.
            string text = raw.Split('#')[0].Replace('\t', ' ').TrimEnd();
            if (text == "") continue;

            var line = new RecipeLine(file, index + 1, text.TrimStart());
            if (text[0] == ' ')
            {
                (block ?? throw line.Error("an indented line needs a heading above it")).Lines.Add(line);
                continue;
            }

            // The line's command is the kind and Word(0) the name; ancestors follow "like", from
            // Word(2) on.
            string name = line.Word(0);
            if (line.Words.Count > 1 && line.Word(1) != "like")
                throw line.Error("a heading reads: KIND NAME [like NAME ...]");

            block = new(line.ToChoice<RecipeKind>(line.Command), line, []);
            if (!_blocks.TryAdd(name, block))
                throw line.Error($"'{name}' is already claimed by {_blocks[name].Header.Place}");
        }
    }

    private Recipe Expand(Block block)
    {
        // Lines remember what they were asked, so every recipe gets its own copies.
        List<RecipeLine> own = [.. block.Lines.Select(Copy)];
        // Ancestors come first and own lines last, because the last setting of a name wins.
        List<RecipeLine> lines = [.. Inherited(block, 0), .. own];
        var settings = SettingsOf(lines);
        return new(block.Kind, block.Header, Fill(lines, settings, 0), settings, [.. own.Where(IsSetting)]);
    }

    private IEnumerable<RecipeLine> Inherited(Block block, int depth) =>
        block.Header.Words.Skip(2).SelectMany(name => LinesOf(name, block.Header, depth + 1));

    private List<RecipeLine> LinesOf(string name, RecipeLine asker, int depth)
    {
        // Depth grows with each "like" and each "use", so a block that leads back to itself ends
        // here, as does an honest chain of more than 16.
        if (depth > DeepestNesting) throw asker.Error($"'{name}' contains itself");

        var block = _blocks.GetValueOrDefault(name) ?? throw asker.Error($"nothing is called '{name}'");
        return [.. Inherited(block, depth), .. block.Lines.Select(Copy)];
    }

    /// <summary>
    /// Drops the "set" lines, puts values in place of $names and hangs the lines of each used part
    /// under its "use" line, recursively.
    /// </summary>
    private List<RecipeLine> Fill(List<RecipeLine> lines, Dictionary<string, RecipeLine> variables, int depth)
    {
        List<RecipeLine> filled = [];
        foreach (var source in lines.Where(line => !IsSetting(line)))
        {
            string ValueOf(string name) =>
                variables.GetValueOrDefault(name)?.Option(name) ?? throw source.Error($"${name} is not set");

            // Replaced before the command is examined, so a "use" line may take the part's name or
            // an option from a variable of the surrounding scope.
            var line = source.Reworded(Variable.Replace(source.Text, match => ValueOf(match.Groups[1].Value)));
            filled.Add(line);
            if (line.Command != "use") continue;

            // A part's own settings are only defaults.
            var part = LinesOf(line.Word(0), line, depth + 1);
            // Later writes win: a part that sets a width of 1, used where the width is 2, gets 2,
            // or 3 if the "use" line itself says 3.
            var scope = SettingsOf(part);
            foreach (var (name, setter) in variables) scope[name] = setter;
            foreach (string name in line.Options.Keys) scope[name] = line;
            line.Children = Fill(part, scope, depth + 1);
        }
        return filled;
    }

    private static Dictionary<string, RecipeLine> SettingsOf(List<RecipeLine> lines)
    {
        // One line may set several names, and each then points to that same line. Unlike block
        // names, these are case-sensitive.
        Dictionary<string, RecipeLine> settings = [];
        foreach (var line in lines.Where(IsSetting))
        {
            foreach (string name in line.Options.Keys) settings[name] = line;
        }
        return settings;
    }

    private static bool IsSetting(RecipeLine line) => line.Command == "set";

    private static RecipeLine Copy(RecipeLine line) => line.Reworded(line.Text);

    /// <summary>
    /// Holds the lines as read. Expand and LinesOf pass on copies, so these stay untouched for the
    /// next recipe.
    /// </summary>
    private sealed record Block(RecipeKind Kind, RecipeLine Header, List<RecipeLine> Lines);
}
