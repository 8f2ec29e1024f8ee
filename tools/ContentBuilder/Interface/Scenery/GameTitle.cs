using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>The game's name in brush writing, with its seal.</summary>
internal static class GameTitle
{
    /// <summary>Each character has its own size and height, as a hand would write them.</summary>
    private static readonly (char Character, double X, double Y, double Size)[] Layout =
        [('昏', 40, 34, 186), ('曉', 218, 24, 206), ('洲', 424, 42, 186)];

    public static SpriteDrawing Drawing(BrushScript script) => new("pic_title", 660, 260, 0, canvas =>
    {
        Shape[] words =
        [
            .. Layout.Select(word => script.Character(word.Character, word.X, word.Y, word.Size)
                ?? throw new InvalidDataException($"brush.csv lacks '{word.Character}' of the title")),
        ];
        SKShader ink = Down(30, 230, Hexes(0x0C1428, 0x16233F, 0x5A2E3A));
        foreach (Shape word in words) canvas.Stroke(word, Hex(0xFFE2A8, 0.75), 15, blur: 8);
        foreach (Shape word in words) canvas.Stroke(word, Gold100, 6);
        foreach (Shape word in words) canvas.Emblem(word, ink, ink, 2.2);

        using var corner = canvas.At(606, 176, 0.66);
        OrnamentSprites.Seal(canvas);
        canvas.Fill(Lettering.Centred("灯", 36, 35, 36), Paper50);
    });
}
