/*
 * Lays out and paints the single square texture that a person's mesh shares. The static regions
 * are fractions of the sheet, which the mesh code uses to place its texture coordinates and Paint
 * uses to place the brush. Paint clears the sheet, hands each region to its own method with the
 * region's width and height in pixels, and returns a PNG. The methods layer their strokes from
 * back to front, so the order of drawing within them matters.
 */
using Kel.ContentBuilder.Modelling;
using SkiaSharp;

namespace Kel.ContentBuilder.Models;

/// <summary>The one texture of a person: where its regions lie, and the cloth painted on them.</summary>
internal sealed class Sheet
{
    private const int Size = 1024;

    /// <summary>
    /// The regions are given in pixels and lie 8 apart and 4 from the border. Keep these gaps when
    /// moving one, or smoothing at its edge will mix in a neighbour's paint.
    /// </summary>
    public static readonly Vector4 Face = At(4, 4, 504, 504);
    public static readonly Vector4 Trunk = At(516, 4, 504, 296);
    public static readonly Vector4 Sash = At(516, 308, 504, 72);
    public static readonly Vector4 Mantle = At(516, 388, 504, 120);
    public static readonly Vector4 Skirt = At(4, 516, 504, 340);
    public static readonly Vector4 Petticoat = At(4, 864, 340, 156);
    public static readonly Vector4 Petal = At(352, 864, 156, 156);
    public static readonly Vector4 Sleeve = At(516, 516, 300, 300);
    public static readonly Vector4 Hair = At(824, 516, 196, 300);
    public static readonly Vector4 Ribbon = At(516, 824, 64, 196);
    public static readonly Vector4 Patterns = At(588, 824, 432, 196);

    private readonly Painter _painter;
    private readonly Look _look;

    private Sheet(Painter painter, Look look) => (_painter, _look) = (painter, look);

    public static byte[] Paint(Look look)
    {
        using var painter = new Painter(Size, Size);
        painter.Canvas.Clear(SKColors.White);
        var sheet = new Sheet(painter, look);
        painter.In(Face, (width, _) => new FacePainter(painter, look).Paint(width));
        painter.In(Trunk, sheet.PaintTrunk);
        painter.In(Sash, sheet.PaintSash);
        painter.In(Mantle, sheet.PaintMantle);
        painter.In(Skirt, sheet.PaintSkirt);
        painter.In(Petticoat, sheet.PaintPetticoat);
        painter.In(Petal, sheet.PaintPetal);
        painter.In(Sleeve, sheet.PaintSleeve);
        painter.In(Hair, sheet.PaintHair);
        painter.In(Ribbon, sheet.PaintRibbon);
        // The qualified name is needed because the field Patterns hides the class of that name
        // here.
        Models.Patterns.Paint(painter, Patterns);
        return painter.ToPng();
    }

    /// <summary>
    /// Turns pixels into shares of the sheet: 516 becomes 516 / 1024 = .504.
    /// </summary>
    private static Vector4 At(float x, float y, float width, float height) => new Vector4(x, y, width, height) / Size;

    /// <summary>
    /// Goes from the robe's colour at 0 to the hem's at 1.
    /// </summary>
    private uint Faded(float share) => Rgb.Mix(_look.Robe, _look.Hem, share);

    /// <summary>The front is in the middle: crossed lapels, left over right.</summary>
    private void PaintTrunk(float width, float height)
    {
        Wash(height, _look.Robe, _look.Robe, Faded(.25f));
        Scatter(width, height, 8, 24, Faded(.3f));
        // Centred on the two side edges, so each edge shows one half and the halves make a whole
        // where the cloth closes at the back.
        _painter.Canvas.DrawCircle(0, height * .55f, 38, _painter.Stroke(_look.Trim, 3));
        _painter.Canvas.DrawCircle(width, height * .55f, 38, _painter.Stroke(_look.Trim, 3));
        foreach (float x in (float[])[0, width]) _painter.Curl(x, height * .55f, 22, _painter.Stroke(_look.Trim, 3));

        // From here x = 0 is the middle of the chest, which lets the lapels mirror by sign. What
        // belongs to the side edges has to be drawn before this.
        _painter.Canvas.Translate(width / 2, 0);
        _painter.Draw("M -60 -5 H 60 L 0 170 Z", _painter.Fill(_look.Inner));
        _painter.Draw("M -40 -5 H 40 L 0 62 Z", _painter.Fill(_look.Skin));
        _painter.Draw("M -42 -5 L 6 72 M 42 -5 L 0 62", _painter.Stroke(_look.Accent, 4));
        // The second pass lies on top, so the order of -1 and 1 decides which lapel covers the
        // other. Within a pass the blurred shadow comes first, then trim 32 wide under hem colour
        // 25 wide, which leaves 3.5 of trim on either side.
        foreach (int side in (int[])[-1, 1])
        {
            string lapel = $"M {side * 84} -10 Q {side * 40} 120 {side * -44} {height}";
            _painter.Draw(lapel, _painter.Stroke(Rgb.Scale(_look.Hem, .5f), 38, .3f, blur: 3));
            _painter.Draw(lapel, _painter.Stroke(_look.Trim, 32));
            _painter.Draw(lapel, _painter.Stroke(_look.Hem, 25));
        }
    }

    private void PaintSash(float width, float height)
    {
        Wash(height, _look.Sash, Rgb.Scale(_look.Sash, .8f));
        Border(width, height / 2, 12, 12, _look.Trim, alpha: .6f);
        Stripe(width, 0, 14, _look.Trim);
        Stripe(width, height, 14, _look.Trim);
    }

    private void PaintMantle(float width, float height)
    {
        Wash(height, _look.Hem, _look.Hem, Faded(.55f));
        // Nine curls at steps of an eighth: the first and last sit on the side edges and show half
        // each, so the row runs on across the seam.
        for (int i = 0; i <= 8; i++) _painter.Curl(i * width / 8, height * .62f, 17, _painter.Stroke(_look.Trim, 3.2f));
        Stripe(width, 0, 20, _look.Trim);
        Stripe(width, height - 18, 4, _look.Inner);
        Stripe(width, height, 20, _look.Trim);
    }

    /// <summary>The colour gathers towards the hem, where ranges of hills stand under golden clouds.</summary>
    private void PaintSkirt(float width, float height)
    {
        Wash(height, _look.Robe, _look.Robe, Faded(.3f), Faded(.7f));
        // The farthest range is drawn first, and each next one stands lower (.74, .825, .91 of the
        // height), closer to the hem colour and a little darker.
        for (int range = 0; range < 3; range++)
        {
            float foot = height * (.74f + .085f * range);
            // Nine hills of 63 span 567. Even the last range, which starts at -52, ends at 515 and
            // so covers the width of 504.
            var peaks = Enumerable.Range(0, 9).Select(i => $"q 31 {-30 - 70 * Noise.Hash(i, range):F0} 63 0");
            // The outline closes below and to the left of the region, so the stroke along it shows
            // only on the hilltops.
            string hills = $"M {-range * 23 - 6} {foot} {string.Join(' ', peaks)} V {height + 9} H -60 Z";
            _painter.Draw(hills, _painter.Fill(Rgb.Scale(Faded(.6f + .2f * range), 1 - .06f * range)));
            _painter.Draw(hills, _painter.Stroke(range == 0 ? _look.Inner : _look.Trim, 1.5f, .8f));
        }

        Scatter(width, height * .62f, 9, 17, Rgb.Mix(Faded(.35f), _look.Trim, .5f));
        Border(width, height - 24, 14, 10, _look.Trim);
        Stripe(width, height, 16, _look.Trim);
        // Half of each band falls outside: 16 of trim and 12.5 of hem colour remain. The hem
        // colour stops 20 above the bottom, so the trim turns the corner there.
        foreach (float x in (float[])[0, width])
        {
            _painter.Draw($"M {x} -9 V {height}", _painter.Stroke(_look.Trim, 32));
            _painter.Draw($"M {x} -9 V {height - 20}", _painter.Stroke(_look.Hem, 25));
        }
    }

    private void PaintPetticoat(float width, float height)
    {
        Wash(height, _look.Inner, _look.Inner, Rgb.Mix(_look.Inner, _look.Accent, .55f));
        // Blurred lines for folds. The half step puts them 21.25 apart, also across the seam.
        for (int i = 0; i < 16; i++)
            _painter.Draw($"M {(i + .5f) * width / 16} 0 V {height}", _painter.Stroke(_look.Hem, 4, .2f, blur: 2));
        Stripe(width, height - 12, 2, _look.Trim);
        Stripe(width, height, 10, _look.Hem);
    }

    private void PaintPetal(float width, float height)
    {
        Wash(height, Rgb.Scale(_look.Sash, .85f), _look.Sash, Rgb.Mix(_look.Sash, _look.Accent, .3f));
        // The path stays open at the top, so trim runs down the sides and along the bottom only.
        _painter.Draw($"M 0 -9 V {height} H {width} V -9", _painter.Stroke(_look.Trim, 16));
        _painter.Draw($"M 17 -9 V {height - 17} H {width - 17} V -9", _painter.Stroke(_look.Inner, 2, .7f));
        _painter.Curl(width / 2, height * .62f, 32, _painter.Stroke(_look.Trim, 4.5f));
    }

    private void PaintSleeve(float width, float height)
    {
        Wash(height, _look.Robe, _look.Robe, Faded(.1f), Faded(.6f));
        Scatter(width, height * .85f, 6, 17, Rgb.Mix(Faded(.35f), _look.Trim, .4f));
        // With a height of 300 the trim covers 268 to 304 and the hem colour over it 271 to 295,
        // so 3 of trim show above the band and 5 below.
        Stripe(width, height - 14, 36, _look.Trim);
        Stripe(width, height - 17, 24, _look.Hem);
        Border(width, height - 17, 10, 8, _look.Trim);
    }

    private void PaintHair(float width, float height)
    {
        // Only greys, with none of the look's colours. The strands alternate light and dark and
        // overshoot both ends, so no tip is seen.
        Wash(height, 0xb4b0ba, 0xdedae2, 0xccc8d4, 0xe8e4f0);
        for (int i = 0; i < 70; i++)
        {
            float x = Noise.Hash(i, 1) * width;
            var strand = _painter.Stroke(i % 2 == 0 ? Rgb.White : 0x807890, 2.5f, .22f);
            _painter.Draw($"M {x} -4 L {x + Noise.Hash(i, 2) * 8 - 4} {height + 4}", strand);
        }
    }

    private void PaintRibbon(float width, float height)
    {
        Wash(height, _look.Sash, _look.Sash, Rgb.Mix(_look.Sash, _look.Accent, .6f));
        _painter.Draw($"M 0 -9 V {height} H {width} V -9", _painter.Stroke(_look.Trim, 11));
        // Squeezes only what follows, so the border above keeps its shape. The curls come out
        // flattened, at .495, .6875 and .88 of the height.
        _painter.Canvas.Scale(1, .55f);
        for (int i = 1; i <= 3; i++)
            _painter.Curl(width / 2, height * (.55f + .35f * i), 15, _painter.Stroke(_look.Trim, 3.5f));
    }

    /// <summary>
    /// Fills the region from top to bottom. Naming the first colour twice keeps the upper part
    /// plain before the change begins.
    /// </summary>
    private void Wash(float height, params uint[] colors) =>
        _painter.Canvas.DrawPaint(_painter.Gradient(default, new(0, height), colors));

    /// <summary>
    /// y is the middle of the stripe: on an edge only half is seen, so the sash's 14 shows as 7.
    /// The ends reach 9 past the sides to hide them.
    /// </summary>
    private void Stripe(float width, float y, float thickness, uint color) =>
        _painter.Draw($"M -9 {y} H {width + 9}", _painter.Stroke(color, thickness));

    /// <summary>
    /// Each curl sits in the middle of an equal cell, so none is cut by the sides and the spacing
    /// carries on over the seam: 12 on 504 stand 42 apart, from 21.
    /// </summary>
    private void Border(float width, float y, int count, float radius, uint color, float alpha = .9f)
    {
        for (int i = 0; i < count; i++)
            _painter.Curl((i + .5f) * width / count, y, radius, _painter.Stroke(color, 2, alpha));
    }

    /// <summary>
    /// Odd curls hang .4 of the height lower than even ones, and the hash shifts each a little, so
    /// the row looks strewn.
    /// </summary>
    private void Scatter(float width, float height, int count, float radius, uint color)
    {
        var thread = _painter.Stroke(color, 2.2f, .8f);
        for (int i = 0; i < count; i++)
            _painter.Curl(
                (i + .5f) * width / count, height * (.45f + .4f * (i % 2) + .1f * Noise.Hash(i)), radius, thread);
    }
}
