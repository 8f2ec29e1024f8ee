/*
 * Builds one mountain silhouette as a table of ridge heights and paints it on a canvas. The
 * constructor does the shaping: it scatters peaks, takes the tallest at each column, roughens the
 * result and stores one y per unit of width. Painting and summit lookup then only read that table.
 * The Random passed in is kept and drawn from again while trees are painted, so the order in which
 * ranges are built and painted decides the picture.
 */
using SkiaSharp;
using static Kel.ContentBuilder.Interface.Shapes;

namespace Kel.ContentBuilder.Interface;

/// <summary>One row of spires, low in the middle of the picture. Nearness runs from 0 at the horizon to 1.</summary>
internal sealed class MountainRange
{
    private readonly Scene _scene;
    private readonly Random _random;
    private readonly double _nearness;
    private readonly int _seed;
    /// <summary>
    /// Canvas y of the ridge for x from 0 to Scene.Width inclusive, 1281 entries. Smaller values
    /// are higher, since y grows downwards.
    /// </summary>
    private readonly double[] _ridge;

    public MountainRange(Scene scene, double nearness, double foot, double height, Random random)
    {
        (_scene, _nearness, _random, Foot) = (scene, nearness, random, foot);
        _seed = random.Next(1000);
        List<Peak> peaks = RaisePeaks(height);
        _ridge = [.. Enumerable.Range(0, Scene.Width + 1).Select(x =>
        {
            // Noise shifts the place where the peaks are sampled, bending their flanks. The shift
            // grows with nearness, while Clearing below still uses the true x.
            double crooked = x + (Grain.Rough(x / 26.0, 0, _seed) - 0.5) * 30 * (0.5 + nearness);
            return foot
                - peaks.Max(peak => peak.HeightAt(crooked)) * Clearing(x) - Grain.Rough(x / 60.0, 3, _seed, octaves: 5) * height * 0.2;
        })];
    }

    public double Foot { get; }

    public SKColor Tone => _scene.Far.Mix(_scene.Near, _nearness);

    /// <summary>
    /// Finds the highest point among columns from up to, but not including, to. The range must hold
    /// at least one column, because MinBy throws on an empty sequence of ints.
    /// </summary>
    public SKPoint Summit(int from, int to)
    {
        int x = Enumerable.Range(from, to - from).MinBy(Ridge);
        return new SKPoint(x, (float)Ridge(x));
    }

    public void Paint(SKCanvas canvas)
    {
        // The outline starts and ends 100 units below the picture, so the body's lower edge stays
        // out of sight.
        Pen outline = new Pen().Move(0, Scene.Height + 100);
        for (int x = 0; x <= Scene.Width; x += 2) outline.Line(x, Ridge(x));
        Shape body = outline.Line(Scene.Width, Scene.Height + 100).Close();

        SKColor low = Tone.Mix(_scene.Mist, 0.62 - _nearness * 0.5);
        canvas.Fill(body, Down(_ridge.Min(), Foot + 50, Tone, Tone.Mix(low, 0.3), low));
        // Rock strokes are clipped to the body, but trees are painted after the clip ends so that
        // they can stand above the ridge.
        using (canvas.Inside(body)) PaintRock(canvas);
        if (_nearness > 0.4) PaintTrees(canvas);
    }

    /// <summary>
    /// Clamping lets PaintRock look six units past either edge: x - 6 is -6 at the first stroke and
    /// reads entry 0.
    /// </summary>
    private double Ridge(int x) => _ridge[Math.Clamp(x, 0, Scene.Width)];

    /// <summary>Near peaks duck where they would hide the boat or swallow the watchman's outline.</summary>
    private double Clearing(double x)
    {
        // The factor is 0.3 at the middle, about 0.34 at 85 units away, 0.74 at 170 and
        // practically 1 at 340. The fourth power gives the dip a broad floor.
        double Dip(Motif motif, double middle) =>
            _scene.Has(motif) ? 1 - 0.7 * Math.Exp(-Math.Pow((x - middle) / 170, 4)) : 1;
        return _nearness > 0.7 ? Dip(Motif.Watchman, 200) * Dip(Motif.Boat, 930) : 1;
    }

    private List<Peak> RaisePeaks(double height)
    {
        List<Peak> peaks = [];
        int count = 7 - (int)(_nearness * 3);
        for (int index = 0; index < count; index++)
        {
            double across = (index + _random.Between(0.15, 0.85)) / count;
            // Zero at the centre and 1 from 0.4 of the width outwards. At across 0.3 it is about
            // 0.47 for nearness 0 but 0.23 for nearness 1, so near ranges open a wider valley.
            double outside = Math.Pow(Math.Min(1, Math.Abs(across - 0.5) * 2.5), 1.1 + _nearness);
            double tall = height * _random.Between(0.55, 1) * (0.14 + 0.86 * outside);
            double wide = _random.Between(34, 72) * (1 + _nearness * 0.8);
            peaks.Add(new Peak(across * Scene.Width, wide, tall, _random.Between(1.5, 2.7)));
            for (int companion = 0; companion < 2; companion++)
            {
                double x = across * Scene.Width + _random.Between(-2.2, 2.2) * wide;
                peaks.Add(new Peak(x, wide * 0.5, tall * _random.Between(0.4, 0.78), _random.Between(1.5, 2.4)));
            }
        }
        return peaks;
    }

    /// <summary>Strokes that run down from the ridge: light on the side towards the sun, ink on the other.</summary>
    private void PaintRock(SKCanvas canvas)
    {
        for (int x = 0; x < Scene.Width; x += 2)
        {
            // Positive where the ground drops to the right. Left of the light such a slope is lit
            // once it drops by at least 1; right of it the sign flips. Level ground gets ink on
            // both sides.
            double fall = Ridge(x + 6) - Ridge(x - 6);
            double load = Grain.Smooth(x / 5.0, 1, _seed);
            double length = (26 + 130 * load) * (0.4 + _nearness * 0.8);
            double top = Ridge(x);
            SKColor ink = fall * (x < _scene.Light.X ? 1 : -1) < 1
                ? _scene.Near.Darker(0.5).Fade((0.05 + 0.2 * load) * (0.35 + _nearness))
                : _scene.Mist.Lighter(0.2).Fade((0.06 + 0.22 * load) * (1 - _nearness * 0.45));
            Pen stroke =
                new Pen().Move(x, top - 2).Curve(x + fall * 0.35, top + length / 2, x + fall * 0.6 + (load - 0.5) * 12, top + length);
            canvas.Stroke(
                stroke, Down(top, top + length, ink, ink.Fade(0)), 1.1 + 2.2 * Grain.Smooth(x / 3.0, 3, _seed));
        }
    }

    private void PaintTrees(SKCanvas canvas)
    {
        for (double x = 0; x < Scene.Width; x += 2 + _random.Between(0, 9) * (0.5 + _nearness))
        {
            if (Grain.Smooth(x / 30, 5, _seed) < 0.42) continue;

            double size = _random.Between(2, 5.2) * (0.2 + _nearness * 1.1);
            // Multiplying two random numbers favours small results, so trees crowd near the ridge
            // and thin out below it.
            double downhill = _random.NextDouble() * _random.Between(0, 34) * _nearness;
            Figures.Pine(
                canvas, x, Ridge((int)x) + downhill + size * 0.6, size, Tone.Darker(0.4 - downhill * 0.006).Fade(0.9));
        }
    }

    private readonly record struct Peak(double X, double Width, double Height, double Bluntness)
    {
        /// <summary>
        /// Full Height at X and about 0.32 of it one Width away. Abs is needed because Pow gives
        /// NaN for a negative base with a fractional exponent.
        /// </summary>
        public double HeightAt(double x) => Height * Math.Exp(-1.15 * Math.Pow(Math.Abs(x - X) / Width, Bluntness));
    }
}
