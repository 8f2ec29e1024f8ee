/*
 * Builds the title picture as a sprite whose delegate does the work when it is painted: it fetches
 * the characters from the brush script, lays them down in three passes, then adds the seal. A
 * character the script lacks therefore throws at painting, not when Drawing is called.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>The game's name in brush writing, with its seal.</summary>
internal static class GameTitle
{
    /// <summary>Each character has its own size and height, as a hand would write them.</summary>
    private static readonly (char Character, double X, double Y, double Size)[] Layout =
        [('昏', 40, 34, 186), ('晓', 218, 24, 206), ('洲', 424, 42, 186)];

    public static SpriteDrawing Drawing(BrushScript script) => new("pic_title", 660, 260, 0, canvas =>
    {
        Shape[] words =
        [
            .. Layout.Select(word => script.Character(word.Character, word.X, word.Y, word.Size)
                ?? throw new InvalidDataException($"brush.csv lacks '{word.Character}' of the title")),
        ];
        SKShader gold = Down(30, 230, Hexes(0xFFFFF4, 0xFFF0C4, 0xF5BC62));
        // Shadow, dark edge and gold each run over all characters before the next begins, so no
        // shadow falls on a neighbour's gold.
        foreach (Shape word in words) canvas.Stroke(word, Hex(0x1A1440, 0.55), 16, blur: 8);
        foreach (Shape word in words) canvas.Stroke(word.Placed(0, 1, 1), Hex(0x2A1838), 6.5);
        foreach (Shape word in words) canvas.Emblem(word, gold, gold, 2.6);

        using var corner = canvas.At(606, 176, 0.66);
        OrnamentSprites.Seal(canvas);
        canvas.Fill(Lettering.Centred("灯", 36, 35, 36), Paper50);
    });
}
