/*
 * Collects SVG path commands as text through chained calls and has Skia parse them in ToPath. The
 * text stays, so a pen can be extended and converted again.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>Builds an outline from computed points.</summary>
internal sealed class Pen
{
    private readonly System.Text.StringBuilder _data = new();

    public Pen Move(double x, double y) => Add('M', x, y);

    /// <summary>A straight line; on a fresh pen, the starting point.</summary>
    public Pen Line(double x, double y) => Add(_data.Length == 0 ? 'M' : 'L', x, y);

    public Pen Curve(double towardsX, double towardsY, double x, double y) => Add('Q', towardsX, towardsY, x, y);

    /// <summary>
    /// The flags choose the shorter arc and its direction; clockwise is as seen with y running
    /// down.
    /// </summary>
    public Pen Arc(double radius, bool clockwise, double x, double y) =>
        Add('A', radius, radius, 0, 0, clockwise ? 1 : 0, x, y);

    public Pen Close() => Add('Z');

    public SKPath ToPath() => SKPath.ParseSvgPathData(_data.ToString());

    private Pen Add(char command, params ReadOnlySpan<double> numbers)
    {
        _data.Append(command);
        // Coordinates keep three decimals, and the trailing space separates them.
        foreach (double number in numbers) _data.Append($"{number:0.###} ");
        return this;
    }
}
