using SkiaSharp;
using static Kel.ContentBuilder.Interface.Palette;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>A head-and-shoulders picture in 100 by 100 units: few lines, closed shapes, one light from the left.</summary>
internal sealed class Portrait(Recipe recipe)
{
    public const int Size = 96;

    private static readonly SKColor Lines = Hex(0x3A2420);

    private readonly Face _face = recipe.Choice<Face>("face");
    private readonly Hairdo _hair = new(recipe.Choice<HairStyle>("hair"), recipe.Color("hairColor"), recipe.Color("robe"));
    private readonly SKColor _robe = recipe.Color("robe");
    private readonly SKColor _collar = recipe.Color("collar");
    private readonly SKColor _iris = recipe.Color("iris");
    private readonly SKColor _ground = recipe.Color("ground");

    private enum Face { Woman, OldWoman, Man, Bearded, OldMan, Ashen, Blank }

    public static Shape Disc => Circle(48, 48, 46);

    private bool IsWoman => _face is Face.Woman or Face.OldWoman;

    private bool IsGrey => _face is Face.Ashen or Face.Blank;

    private SKColor Skin => Hex(IsGrey ? 0xD9DAD8u : IsWoman ? 0xFBE6D6u : 0xF3D6BDu);

    private SKColor Shade => Hex(IsGrey ? 0x9A9CA4u : IsWoman ? 0xE9BBA6u : 0xD9A98Cu);

    public static void AddTo(SpriteSet sprites, RecipeBook book)
    {
        foreach (Recipe recipe in book.Read("portraits"))
        {
            sprites.Add(recipe, recipe.Name, Size, Size, new Portrait(recipe).Paint);
        }
    }

    public static void PaintGround(SKCanvas canvas, SKColor color) =>
        canvas.Fill(Box(0, 0, Size, Size), Radial(35, 27, 86, color.Lighter(0.55), color, color.Darker(0.6)));

    private void Paint(SKCanvas canvas)
    {
        using var inside = canvas.Inside(Disc);
        PaintGround(canvas, _ground);
        canvas.Scale(Size / 100f);
        _hair.PaintBehind(canvas);
        PaintShoulders(canvas);
        PaintHead(canvas);
        if (_face != Face.Blank) PaintFeatures(canvas);
        _hair.PaintInFront(canvas);
    }

    private void PaintShoulders(SKCanvas canvas)
    {
        canvas.Fill("M43 64H57L58 84L50 92L42 84Z", Down(66, 86, Shade, Shade.Mix(Skin, 0.3)));
        canvas.Fill("M6 104C8 88 26 82 40 78L50 92L60 78C74 82 92 88 94 104Z", Down(78, 104, _robe.Lighter(0.22), _robe.Darker(0.25)));
        canvas.Fill("M60 77L65 80L47 104H38Z", Down(78, 104, _collar.Darker(0.15), _collar));
        canvas.Plate("M40 77L35 80L53 104H62Z", Down(78, 104, _collar, _collar.Darker(0.12)), Lines.Fade(0.35), 0.7);
    }

    private void PaintHead(SKCanvas canvas)
    {
        Shape head = IsWoman
            ? "M33 43C32 24 68 24 67 43C67 57 60 67 50 71.5C40 67 33 57 33 43Z"
            : "M33 42C32 24 68 24 67 42C67 55 63 64 56 69.5C53 72 47 72 44 69.5C37 64 33 55 33 42Z";
        canvas.Fill(head, Down(40, 74, Skin, Skin.Mix(Shade, 0.45)));
        using var inside = canvas.Inside(head);
        canvas.Fill(Oval(70, 55, 9, 22), Shade.Fade(0.75), blur: 3);
        canvas.Fill(Oval(50, 31, 20, 7), Shade.Fade(0.8), blur: 2.5);
        if (!IsWoman) return;

        canvas.Fill(Oval(39.5, 58, 4, 2.4), Hex(0xF08C84, 0.55), blur: 1.6);
        canvas.Fill(Oval(60.5, 58, 4, 2.4), Hex(0xF08C84, 0.55), blur: 1.6);
    }

    private void PaintFeatures(SKCanvas canvas)
    {
        using (canvas.At(58.4, 51)) PaintEye(canvas);
        using (canvas.At(41.6, 51, mirrored: true)) PaintEye(canvas);
        canvas.Stroke("M50.8 57.5L49.4 60.6L50.8 61", Shade, 0.9);

        SKShader beard = Down(62, 96, _hair.Color.Lighter(0.18), _hair.Color.Darker(0.15));
        if (_face == Face.OldMan) canvas.Fill("M43 64Q50 60.5 57 64Q60 70 57 78Q52 92 50 98Q48 92 43 78Q40 70 43 64Z", beard);
        if (_face == Face.Bearded) canvas.Fill("M33 52Q37 65 43 63Q50 60.5 57 63Q63 65 67 52Q68 72 50 80Q32 72 33 52Z", beard);
        if (IsWoman) canvas.Fill("M46.6 64.8Q48.8 63.8 50 64.7Q51.2 63.8 53.4 64.8Q50 68.2 46.6 64.8Z", Hex(0xCC5053));
        else canvas.Stroke("M46.8 65.4Q50 66.8 53.2 65.2", Hex(0xA8604E), 1.1);
        if (_face == Face.Woman) canvas.Fill("M50 38.5Q52.2 41.5 50 44Q47.8 41.5 50 38.5Z", Hex(0xD8433A));
    }

    /// <summary>The eye on the right of the picture, around the origin.</summary>
    private void PaintEye(SKCanvas canvas)
    {
        double open = _face == Face.Woman ? 3.1 : 2.3;
        Shape eye = new Pen().Move(-4.3, 0.6).Curve(-0.5, -open * 1.55, 4.9, -0.8).Curve(1.5, open * 1.15, -4.3, 0.6).Close();
        canvas.Fill(eye, Hex(0xFFFCF6));
        using (canvas.Inside(eye)) canvas.Fill(Oval(0.3, -0.4, 2.3, 2.8), Down(-3, 2.2, _iris.Darker(0.7), _iris.Lighter(0.2)));
        canvas.Plate(new Pen().Move(-4.4, 0.6).Curve(-0.5, -open * 1.7, 5.5, -1.2).Curve(0, -open * 1.3, -4.4, 0.6), Lines, Lines, 0.6);
        canvas.Fill(Circle(-0.3, -1.2, 0.6), White);
        canvas.Fill(IsWoman ? "M-4-5.8Q1-8.5 6-5.6Q1-7.2-4-5.8Z" : "M-4.5-5.6Q1-7.8 6.6-6.6Q1-5.8-4.2-4.2Z", _hair.Color.Mix(Lines, 0.35));
        if (_face is Face.OldMan or Face.OldWoman) canvas.Stroke("M-2 3.4Q1.5 4.4 4.6 2.4M-3.6 9Q-1.2 11-.8 14", Shade.Darker(0.12), 0.7);
    }
}
