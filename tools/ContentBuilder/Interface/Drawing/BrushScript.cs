using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>Brush-written characters, kept as outlines so that no brush font is needed.</summary>
internal sealed class BrushScript(RecipeBook book)
{
    private const double StoredSize = 400;

    private readonly Dictionary<string, Recipe> _characters = book.Read("brush").ToDictionary(recipe => recipe.Name);

    public Shape? Character(char character, double x, double y, double size) =>
        _characters.GetValueOrDefault(character.ToString())?.Outline("path").Placed(x, y, size / StoredSize);

    /// <summary>A line that starts at the origin, one square of <paramref name="size"/> for each character.</summary>
    public Shape Write(string text, double size, Recipe asker)
    {
        using var line = new SKPathBuilder();
        foreach ((int index, char character) in text.Index())
        {
            line.AddPath((Character(character, index * size, 0, size) ?? throw asker.Error($"brush.csv has no '{character}'")).Path);
        }
        return line.Detach();
    }
}
