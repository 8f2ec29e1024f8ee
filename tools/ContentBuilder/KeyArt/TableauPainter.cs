/*
 * Turns a tableau into the bytes of a JPEG. The constructor builds the scene, films it from the
 * eye and, for water, films it upside down as well, then sets up the sunlight; Paint does the
 * rest. For each pixel Figure averages the film's samples, and Behind follows a ray to sky, soil
 * or water where figures leave a gap. These make three layers, ground, figures and glow, which
 * Paint stacks with the lanterns, sparks and mist between or above them. The rows run in parallel,
 * so what they call may read the fields but must not change them.
 */
using Kel.ContentBuilder.Interface;
using Kel.ContentBuilder.Maps;
using Kel.ContentBuilder.Modelling;
using Kel.ContentBuilder.Models;
using SkiaSharp;
using static Kel.ContentBuilder.Modelling.Curves;
using Recipe = Kel.ContentBuilder.Models.Recipe;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>
/// Paints from back to front: the sky, the ground, far lanterns, what stands there, its glow, near lanterns and mist.
/// </summary>
internal sealed class TableauPainter
{
    /// <summary>Points of the film to a pixel, across and down.</summary>
    private const int Samples = 2;

    private const int JpegQuality = 90;

    /// <summary>How far a triangle's neighbour must lie behind it to give it an ink line.</summary>
    private const float Step = 0.015f;

    private readonly Tableau _tableau;
    private readonly int _width, _height;
    /// <summary>
    /// Takes a place in the world to pixels: divide X and Y by W, which is the depth along the line
    /// of sight in metres.
    /// </summary>
    private readonly Matrix4x4 _toPicture;
    private readonly Vector3 _right, _up, _forward;
    /// <summary>
    /// Distance from the eye to the picture plane, in pixels: a height of 720 and an opening of 30
    /// degrees give 360 / tan 15°, about 1344.
    /// </summary>
    private readonly float _lens;
    private readonly Film _film;
    /// <summary>
    /// Null unless the ground is water. It has one point to a pixel, not Samples squared.
    /// </summary>
    private readonly Film? _mirror;
    private readonly Sunlight _light;
    private readonly SkyPainting _sky;

    public TableauPainter(Tableau tableau, IReadOnlyDictionary<string, Recipe> recipes)
    {
        _tableau = tableau;
        (_width, _height) = (tableau.Size.Width, tableau.Size.Height);
        _sky = new SkyPainting(tableau.Hour);
        var (solids, flames) = tableau.Build(recipes);

        _lens = _height / 2f / MathF.Tan(tableau.Opening / 2);
        var view = Matrix4x4.CreateLookAt(tableau.Eye, tableau.Target, Vector3.UnitY);
        (_right, _up, _forward) = (new(view.M11, view.M21, view.M31), new(view.M12, view.M22, view.M32), -new Vector3(view.M13, view.M23, view.M33));
        // Minus in the second row because rows count downwards while y goes up. RayAt is the
        // inverse of this and has to change with it.
        _toPicture = view * new Matrix4x4(_lens, 0, 0, 0, 0, -_lens, 0, 0, -_width / 2f, -_height / 2f, 0, -1, 0, 0, 0, 0);
        // Scales columns and rows but leaves W alone, so depths stay in metres.
        _film = new(_width * Samples, _height * Samples, _toPicture * Matrix4x4.CreateScale(Samples, Samples, 1), solids);
        if (tableau.Ground == Ground.Water)
            _mirror = new(_width, _height, _toPicture, [.. solids.Select(solid => solid.Mirrored())]);

        // Shadows are filmed this far around the target: an eye 10 m away gives 16 m each way, at
        // about 2 cm a point. Beyond that, Sunlight.Open finds full sun.
        float reach = Vector3.Distance(tableau.Eye, tableau.Target) * 1.6f;
        // A copy, so that the strength of this picture's sun doesn't reach the hour's own
        // lighting.
        var hour = tableau.Hour.Lighting with { SunColor = tableau.Hour.Lighting.SunColor * tableau.SunStrength };
        _light = new(hour, tableau.ToSun, tableau.Eye, tableau.Target, reach, solids, flames);
    }

    public byte[] Paint()
    {
        using SKBitmap back = NewBitmap(), front = NewBitmap(), glow = NewBitmap();
        // Each pixel writes to its own index in these arrays, so the parallel rows need no lock.
        SKColor[] ground = new SKColor[_width * _height], figures = new SKColor[ground.Length], lights = new SKColor[ground.Length];
        Parallel.For(0, _height, y =>
        {
            for (int x = 0; x < _width; x++)
            {
                int i = y * _width + x;
                var (color, cover, bright) = Figure(x, y);
                figures[i] = ToColor(color, cover);
                // Fully covered pixels skip the ground, which would be hidden. Water may add its
                // own reflected shine to bright, so lights is filled afterwards.
                if (cover < 1) ground[i] = ToColor(Behind(x, y, ref bright), 1);
                lights[i] = ToColor(bright, 1);
            }
        });
        (back.Pixels, front.Pixels, glow.Pixels) = (ground, figures, lights);

        using SKSurface surface = Painting.NewSurface(_width, _height);
        SKCanvas canvas = surface.Canvas;
        // The target lies on the line of sight, so its distance equals its W and can be compared
        // with a lantern's.
        float depth = Vector3.Distance(_tableau.Eye, _tableau.Target);
        canvas.DrawBitmap(back, 0, 0, default(SKSamplingOptions));
        PaintLanterns(canvas, lantern => lantern > depth);
        canvas.DrawBitmap(front, 0, 0, default(SKSamplingOptions));
        // A tight and a wide halo: 4.3 and 21.6 pixels for a height of 720. Screen leaves the
        // picture as it is where the glow is black, and can't go past white.
        foreach (float width in (float[])[0.006f, 0.03f])
        {
            using var blur = SKImageFilter.CreateBlur(width * _height, width * _height);
            using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Screen };
            canvas.DrawBitmap(glow, 0, 0, default(SKSamplingOptions), paint);
        }

        // Before the near lanterns, so that mist and sparks don't cover them.
        PaintAir(canvas);
        PaintLanterns(canvas, lantern => lantern <= depth);
        // These options are read while painting, so they can't be checked sooner.
        foreach (RecipeLine line in _tableau.All("lanterns").Concat(_tableau.All("sparks")).Concat(_tableau.All("mist")))
            line.RejectUnaskedOptions();
        using SKImage image = surface.Snapshot();
        using SKData file = image.Encode(SKEncodedImageFormat.Jpeg, JpegQuality);
        return file.ToArray();
    }

    /// <summary>
    /// Not premultiplied, as Figure gives the colour of the seen samples apart from their cover.
    /// </summary>
    private SKBitmap NewBitmap() => new(new SKImageInfo(_width, _height, SKColorType.Rgba8888, SKAlphaType.Unpremul));

    private static SKColor ToColor(Vector3 color, float cover)
    {
        // Adding 0.5 rounds to the nearest byte instead of cutting off. Cover isn't clamped, so it
        // must lie between 0 and 1.
        Vector3 bytes = Vector3.Clamp(color, Vector3.Zero, Vector3.One) * 255 + new Vector3(0.5f);
        return new((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)(cover * 255 + 0.5f));
    }

    /// <summary>What shines beyond the screen's white spreads into its surroundings.</summary>
    private static Vector3 Excess(Vector3 light) =>
        Vector3.Min(light, new(3)) * (Smooth(1, 1.7f, MathF.Max(light.X, MathF.Max(light.Y, light.Z))) * 0.28f);

    private (Vector3 Color, float Cover, Vector3 Bright) Figure(int x, int y)
    {
        Vector3 sum = default, bright = default;
        int seen = 0;
        for (int sample = 0; sample < Samples * Samples; sample++)
        {
            int column = x * Samples + sample % Samples;
            int row = y * Samples + sample / Samples;
            if (!_film.Sees(column, row)) continue;

            Sight sight = _film.At(column, row);
            if (IsBuried(sight)) continue;

            // Ink is a dark, slightly blue form of the part's own colour and takes no light, but
            // haze still pales it with distance.
            Vector3 light = IsEdge(sight, column, row)
                ? sight.Color * sight.Color * 0.35f + new Vector3(0.006f, 0.006f, 0.014f)
                : _light.Shade(sight);
            light = _light.ThroughAir(light, sight.Position, _tableau.Haze);
            bright += Excess(light);
            // Graded before averaging, or one very bright sample would outweigh its neighbours and
            // leave outlines jagged.
            sum += Sunlight.Grade(light);
            seen++;
        }
        // Colour is averaged over the samples seen, shine over all of them: one of four gives its
        // full colour, a cover of 0.25 and a quarter of its shine.
        return seen == 0 ? default : (sum / seen, (float)seen / (Samples * Samples), bright / (Samples * Samples));
    }

    /// <summary>The ground lies before it.</summary>
    private bool IsBuried(in Sight sight) => _tableau.Ground != Ground.None && sight.Position.Y < 0;

    /// <summary>Figures have an ink line where they end, and where one part stands before another.</summary>
    private bool IsEdge(in Sight sight, int x, int y)
    {
        // On the film's border a neighbour would be missing, so there is no ink there.
        if (!sight.Solid.IsInked || sight.Glow > 0.5f || x == 0 || y == 0 || x == _film.Width - 1
            || y == _film.Height - 1) return false;

        float here = _film.NearnessAt(x, y);
        // Nearness is 1 / depth, so the smallest value belongs to the farthest neighbour.
        float farthest = MathF.Min(
            MathF.Min(_film.NearnessAt(x - 1, y), _film.NearnessAt(x + 1, y)), MathF.Min(_film.NearnessAt(x, y - 1), _film.NearnessAt(x, y + 1)));
        // Zero means nothing is there. Otherwise the gap must exceed 0.015 m plus 2% of the depth,
        // 0.115 m at 5 m, so that distant slopes don't turn to ink. The line falls on the nearer
        // part.
        return farthest == 0 || 1 / farthest - 1 / here > Step + 0.02f / here;
    }

    private Vector3 RayAt(float x, float y) =>
        Vector3.Normalize(_forward * _lens + _right * (x + 0.5f - _width / 2f) + _up * (_height / 2f - y - 0.5f));

    private Vector3 Sky(Vector3 ray)
    {
        // Yaw is counted from -z, straight away from the viewer, with x to the right as positive.
        float yaw = _tableau.SkyYaw + float.RadiansToDegrees(MathF.Atan2(ray.X, -ray.Z));
        Vector3 painted = _sky.Towards(yaw, float.RadiansToDegrees(MathF.Asin(Math.Clamp(ray.Y, -1, 1))));
        // The painting holds screen colours; they become light here because callers grade the
        // result.
        return Engine.Lighting.Linear(painted);
    }

    private Vector3 Behind(int x, int y, ref Vector3 bright)
    {
        Vector3 ray = RayAt(x, y);
        // Nearly level rays count as sky, as the division below would send them kilometres away.
        if (_tableau.Ground == Ground.None || ray.Y > -0.0005f) return Sunlight.Grade(Sky(ray));

        // Where the ray meets height 0: from 1.6 m up, a ray with Y = -0.1 gets there after 16 m.
        // The eye must be above the ground for this.
        Vector3 place = _tableau.Eye + ray * (_tableau.Eye.Y / -ray.Y);
        Vector3 light = _tableau.Ground == Ground.Water ? Water(x, y, ray, place, ref bright) : Soil(place);
        Vector3 level = Vector3.Normalize(ray with { Y = 0.004f });
        // Rises to 1 towards the horizon and blends the ground into the sky just above it, so that
        // no hard line remains.
        float far = Smooth(0.06f, 0, -ray.Y);
        return Sunlight.Grade(Vector3.Lerp(_light.ThroughAir(light, place, _tableau.Haze), Sky(level), far));
    }

    private Vector3 Water(int x, int y, Vector3 ray, Vector3 place, ref Vector3 bright)
    {
        // Waves flatten with distance: 1 at the eye, about 0.45 at 10 m.
        float calm = 1 / (1 + Vector3.Distance(place, _tableau.Eye) * 0.12f);
        // The higher frequency along z makes waves that are broad from left to right and short
        // towards the viewer.
        float wave = Noise.Fbm(place.X * 0.9f, place.Z * 3.2f, 3, 3) - 0.5f;
        float ripple = Noise.Fbm(place.X * 3.4f, place.Z * 9f, 8, 2) - 0.5f;
        // The downward ray is turned up and disturbed by the waves; Abs and 0.01 keep it above the
        // horizon.
        Vector3 reflected = Sky(Vector3.Normalize(ray with { Y = MathF.Abs(-ray.Y + (wave + ripple * 0.5f) * 0.16f * calm) + 0.01f }));

        // Waves shift the place looked up in the mirrored film, which breaks up the reflection.
        // The clamp keeps it within the film.
        int column = Math.Clamp(x + (int)((wave + ripple) * _height * 0.035f * calm), 0, _width - 1);
        int row = Math.Clamp(y + (int)(wave * _height * 0.06f * calm), 0, _height - 1);
        if (_mirror!.Sees(column, row))
        {
            Sight sight = _mirror.At(column, row);
            Vector3 light = _light.Shade(sight);
            bright += Excess(light) * 0.5f;
            reflected = light * 0.8f;
        }

        // Seen from straight above, 35% is reflection; at a flat angle up to 95%.
        float steepness = MathF.Pow(1 - MathF.Min(-ray.Y, 1), 3);
        Vector3 depth = Engine.Lighting.Linear(_tableau.GroundColor ?? 0x2c5a66) * (_tableau.Hour.Lighting.SkyAmbient + new Vector3(0.2f));
        return Vector3.Lerp(depth, reflected, 0.35f + 0.6f * steepness) + new Vector3(0.5f) * Smooth(0.2f, 0.32f, wave + ripple * 0.4f) * calm * 0.1f;
    }

    private Vector3 Soil(Vector3 place)
    {
        float broad = Noise.Fbm(place.X * 0.35f, place.Z * 0.35f, 2, 3);
        float fine = Noise.Fbm(place.X * 4, place.Z * 4, 5, 3);
        // A colour in the 'ground' line wins over that of the kind.
        Vector3 albedo = Engine.Lighting.Linear(_tableau.GroundColor ?? _tableau.Ground switch
        {
            Ground.Grass => 0x6f9f4a,
            Ground.Snow => 0xe4ecf4,
            Ground.Ash => 0x4c3a3c,
            _ => 0xb4ac9c,
        }) * (0.7f + 0.35f * broad + 0.3f * fine);
        if (_tableau.Ground == Ground.Stone)
        {
            // Flagstones in rows, each a little different.
            float row = place.Z / 0.8f;
            // Each row is shifted by 0.37 of a stone, so that joints don't run on from row to row.
            float column = place.X / 1.3f + 0.37f * MathF.Floor(row);
            // Distance to the nearest joint in metres, as stones measure 0.8 by 1.3.
            float joint = MathF.Min(MathF.Min(row - MathF.Floor(row), 1 - (row - MathF.Floor(row))) * 0.8f,
                MathF.Min(column - MathF.Floor(column), 1 - (column - MathF.Floor(column))) * 1.3f);
            albedo *= (0.85f + 0.25f * Noise.Hash((int)MathF.Floor(column), (int)MathF.Floor(row))) * float.Lerp(0.55f, 1, Smooth(0.005f, 0.03f, joint));
        }
        // Open brings the shadows of the figures onto the ground.
        return _light.Paint(albedo, place, Vector3.UnitY, 1, 0, _light.Open(place, Vector3.UnitY));
    }

    private void PaintLanterns(SKCanvas canvas, Predicate<float> isMine)
    {
        foreach (RecipeLine line in _tableau.All("lanterns"))
        {
            // Seeded by the line, so both calls from Paint throw the same lanterns, and isMine
            // gives each to one of them.
            var dice = new Dice(line.Text);
            Vector3 from = line.Vector("from"), to = line.Vector("to");
            float size = line.Number("size", 0.5f);
            // Lazy, and each pass through it would throw new dice, so it is enumerated just once.
            var places = Enumerable.Range(0, (int)line.ToNumber(line.Word(0)))
                .Select(_ => new Vector3(dice.Between(from.X, to.X), dice.Between(from.Y, to.Y), dice.Between(from.Z, to.Z)));
            // Farthest first, so that nearer ones cover them.
            foreach (Vector3 place in places.OrderByDescending(place => Vector3.Distance(place, _tableau.Eye)).ToList())
            {
                Vector4 point = Vector4.Transform(new Vector4(place, 1), _toPicture);
                // Leaves out lanterns behind the eye or less than 0.3 m before it.
                if (point.W < 0.3f || !isMine(point.W)) continue;

                // The drawing is some 25 units high.
                Figures.SkyLantern(canvas, point.X / point.W, point.Y / point.W, size * _lens / point.W / 25);
                if (_tableau.Ground != Ground.Water) continue;

                // The reflection is projected from the same place below the surface, with Y
                // negated.
                Vector4 image = Vector4.Transform(new Vector4(place * new Vector3(1, -1, 1), 1), _toPicture);
                canvas.Glow(image.X / image.W, image.Y / image.W, size * _lens / image.W * 0.5f, new SKColor(0xffffb650).WithAlpha(110), 2.4);
            }
        }
    }

    private void PaintAir(SKCanvas canvas)
    {
        foreach (RecipeLine line in _tableau.All("sparks"))
        {
            var dice = new Dice(line.Text);
            SKColor color = new(0xff000000 | (line.Color("color") ?? 0xffc060));
            float size = line.Number("size", 1) * _height / 500f;
            for (int i = (int)line.ToNumber(line.Word(0)); i > 0; i--)
            {
                // The cube makes most sparks small: a throw of 0.5 gives 0.125 and a factor of
                // 0.75, the largest nearly 2.5.
                float share = MathF.Pow(dice.Next(), 3);
                Figures.Spark(
                    canvas, dice.Between(0, _width), dice.Between(0, _height), size * (0.5f + 2 * share), color);
            }
        }

        foreach (RecipeLine line in _tableau.All("mist"))
        {
            // It rises from the foot of the picture, or reaches in from the left, where windows write.
            bool isLeft = line.Option("from") == "left";
            // A share of the picture: 0.3 of a height of 720 reaches 216 pixels.
            float reach = line.ToNumber(line.Word(0)) * (isLeft ? _width : _height);
            SKColor color = new(0xff000000 | (line.Color("color") ?? Rgb.Pack(_tableau.Hour.Lighting.FogColor)));
            using var paint = new SKPaint();
            // Runs from clear at the reach to full strength at the edge. Clamp keeps the rest
            // clear, so the whole canvas can be painted over.
            using var shader = SKShader.CreateLinearGradient(
                isLeft ? new(reach, 0) : new(0, _height - reach), isLeft ? new(0, 0) : new(0, _height),
                [color.Fade(0), color.Fade(line.Number("strength", 0.8f))], SKShaderTileMode.Clamp);
            paint.Shader = shader;
            canvas.DrawPaint(paint);
        }
    }
}
