using Material.Icons;
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>Outlines by name in a box of 24: our own first, then those of the icon package.</summary>
internal sealed class Outlines(RecipeBook book)
{
    public const int Size = 24;

    private const int MostAlike = 5;

    private static readonly Dictionary<string, string> Cuts = new()
    {
        ["hilt"] = "M30-2V30H-2Z",
        ["shaft"] = "M-8-6L30 32H-8Z",
        ["foot"] = "M-2 15.3H26V26H-2Z",
    };

    private readonly Dictionary<string, Shape> _own =
        book.Read("outlines").ToDictionary(recipe => recipe.Name, recipe => recipe.Outline("path"));

    /// <summary>
    /// "*A" is outline A with its holes closed, "A/hilt" a cut of it, "A~" it with its mirror image, "A+B" both as one.
    /// </summary>
    public Shape Parse(string expression, Recipe recipe)
    {
        if (expression.Split('+', 2) is [var first, var rest])
            return Parse(first, recipe).Path.Op(Parse(rest, recipe).Path, SKPathOp.Union);
        if (expression.StartsWith('*')) return WithoutHoles(Parse(expression[1..], recipe));
        if (expression.EndsWith('~'))
        {
            Shape half = Parse(expression[..^1], recipe);
            return half.Path.Op(half.Mirrored(Size / 2).Path, SKPathOp.Union);
        }
        if (expression.Split('/') is [var whole, var cutName])
        {
            Shape cut = Cuts.GetValueOrDefault(cutName)
                ?? throw recipe.Error($"'{cutName}' is none of {string.Join(", ", Cuts.Keys)}");
            return Parse(whole, recipe).Path.Op(cut.Path, SKPathOp.Intersect);
        }
        if (_own.TryGetValue(expression, out Shape own)) return own;
        if (Enum.TryParse(expression, out MaterialIconKind kind) && char.IsLetter(expression[0]))
            return MaterialIconDataProvider.GetData(kind);
        throw recipe.Error($"there is no outline '{expression}'; alike are {string.Join(", ", Alike(expression))}");
    }

    // Those that have the most neighbouring letters in common with it.
    private IEnumerable<string> Alike(string name)
    {
        HashSet<(char, char)> wanted = PairsOf(name);
        return Enum.GetNames<MaterialIconKind>()
            .Concat(_own.Keys)
            .OrderByDescending(known => PairsOf(known) is var pairs ? 2f * pairs.Count(wanted.Contains) / (pairs.Count + wanted.Count) : 0)
            .Take(MostAlike);

        static HashSet<(char, char)> PairsOf(string word) => [.. word.ToLowerInvariant().Zip(word.ToLowerInvariant().Skip(1))];
    }

    private static Shape WithoutHoles(Shape shape) => shape.Path.ToSvgPathData()
        .Split('M', StringSplitOptions.RemoveEmptyEntries)
        .Select(contour => SKPath.ParseSvgPathData("M" + contour))
        .Aggregate((all, contour) => all.Op(contour, SKPathOp.Union));
}
