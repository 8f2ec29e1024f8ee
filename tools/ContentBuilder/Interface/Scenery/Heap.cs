/*
 * Turns recipe words of the form name:x:y:size into a sprite of overlapping icons. The words are
 * read at once, so a bad one throws from Drawing, before anything is painted; later pieces cover
 * earlier ones.
 */
namespace Kel.ContentBuilder.Interface;

/// <summary>A picture of item icons that lie over one another.</summary>
internal static class Heap
{
    private const int Width = 180, Height = 130;

    public static SpriteDrawing Drawing(Recipe recipe, SpriteSet items)
    {
        (SpriteDrawing Icon, int X, int Y, int Size)[] pieces = [.. recipe.Words("items").Select(Read)];
        return new SpriteDrawing(recipe.Name, Width, Height, 0, canvas =>
        {
            foreach ((SpriteDrawing icon, int x, int y, int size) in pieces)
            {
                canvas.Save();
                // x and y name the icon's middle: a piece of size 40 at 90, 65 has its corner at
                // 70, 45.
                canvas.Translate(x - size / 2f, y - size / 2f);
                canvas.Scale((float)size / icon.Width);
                icon.Paint(canvas);
                canvas.Restore();
            }
        });

        (SpriteDrawing, int, int, int) Read(string piece) =>
            piece.Split(':') is [var name, var across, var down, var side]
                && items.All.FirstOrDefault(icon => icon.Name == name) is { } found
                && int.TryParse(across, out int x) && int.TryParse(down, out int y) && int.TryParse(side, out int size)
                    ? (found, x, y, size)
                    : throw recipe.Error($"'{piece}' is no item icon with x, y and size");
    }
}
