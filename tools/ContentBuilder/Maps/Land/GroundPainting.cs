using Kel.ContentBuilder.Modelling;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// The colours of a map's ground and margin, with soft shade and fallen petals under what stands on it.
/// Row 0 is the south.
/// </summary>
internal sealed class GroundPainting
{
    private const int PixelsPerMetre = 6;
    private const int MostPixels = 2048;

    private static readonly Vector3 Bed = Rgb.Unpack(0x6f9a8a);

    private readonly Vector3 _dry, _stone, _sand, _moss, _earth, _mud;
    private readonly MapSource _map;
    private readonly Landscape _land;
    private readonly Field _broad;
    private readonly Field _fine;
    private readonly Vector3[] _grass;

    /// <summary>How much grass bare soil counts for; see <see cref="ToWebp"/>.</summary>
    private const float Soil = 0.75f;

    // Red, green, blue and how much of it is grass: none where it is paved.
    private readonly Vector4[] _pixels;

    public GroundPainting(MapSource map, Landscape land)
    {
        _map = map;
        _land = land;
        _grass = [.. map.GrassColors.Select(Rgb.Unpack)];
        _stone = Rgb.Unpack(map.PavingColor);
        _earth = Rgb.Unpack(map.EarthColor);
        _dry = Verge(0xb8a870);
        _sand = Verge(0xd6c592);
        _moss = Verge(0x7f9a60);
        _mud = Verge(0x74845c);
        _broad = land.NewField(1).Fill(place => Noise.Fbm(place.X * 0.06f, place.Y * 0.06f, 4, 3));
        _fine = land.NewField(0.5f).Fill(Patches);
        Width = Math.Min(land.Extent * PixelsPerMetre, MostPixels);
        _pixels = new Vector4[Width * Width];
        Parallel.For(0, Width, row =>
        {
            for (int i = row * Width; i < (row + 1) * Width; i++) _pixels[i] = Paint(PlaceOf(i));
        });
    }

    public int Width { get; }

    public Vector3 ColorAt(Vector2 place) => _pixels[Line(place.Y) * Width + Line(place.X)].AsVector3();

    /// <summary>1 for grass, <see cref="Soil"/> for bare soil, 0 for flagstones.</summary>
    public float GrassShareAt(Vector2 place) => _pixels[Line(place.Y) * Width + Line(place.X)].W;

    /// <summary>The colour of the grass alone, whatever lies on it.</summary>
    public Vector3 GrassAt(Vector2 place)
    {
        float fine = _fine[place];
        var color = Vector3.Lerp(_grass[0], _grass[1], Smooth(0.35f, 0.6f, _broad[place]));
        color = Vector3.Lerp(color, _grass[2], Smooth(0.5f, 0.72f, fine) * 0.7f);
        foreach (var (area, tint, cover) in _map.Tints)
        {
            if (Vector2.DistanceSquared(place, area.Centre) > Square(area.Radius)) continue;

            float share = cover + (1 - cover) * Smooth(0.25f, 0.7f, fine) * 0.55f;
            color = Vector3.Lerp(color, Rgb.Unpack(tint), Smooth(0, -8, area.Distance(place)) * share);
        }
        return color;
    }

    public void AddShade(Placement prop)
    {
        foreach (var shade in prop.Model.Shades)
        {
            var centre = prop.ToWorld(shade.Place).OnPlan();
            float radius = shade.Radius * prop.Scale;
            Edit(centre, radius, (i, place) =>
            {
                float share = Vector2.Distance(place, centre) / radius;
                Darken(i, shade.Strength * Smooth(1, 0.1f, share));
                if (shade.Litter is { } litter && Noise.Hash(i) < 0.2f * (1 - share))
                    _pixels[i] = Vector4.Lerp(_pixels[i], new(Rgb.Unpack(litter), _pixels[i].W), 0.5f);
            });
        }
        foreach (var block in prop.Blocks.Where(block => block.IsWall))
            Edit(block.Centre.OnPlan(), block.Reach + 2, (i, place) => Darken(i, 0.42f * Smooth(1.8f, -0.3f, block.Distance(place))));
    }

    /// <summary>
    /// Alpha is 1 for grass, three quarters for bare soil and next to 0 for flagstones, since a clear
    /// pixel would lose its colour.
    /// </summary>
    public byte[] ToWebp() =>
        Pictures.Webp(
            Width, Width, (x, y) => _pixels[y * Width + x] with { W = Math.Max(_pixels[y * Width + x].W, 0.01f) });

    // The noise lies in squares of four metres, which show wherever a threshold cuts it. So it is laid aslant and bent.
    private static float Patches(Vector2 place)
    {
        var bend = new Vector2(Noise.At(place.X * 0.3f, place.Y * 0.3f, 21), Noise.At(place.X * 0.3f, place.Y * 0.3f, 43));
        place += bend * 5;
        return Noise.Fbm(place.X * 0.2f - place.Y * 0.15f, place.X * 0.15f + place.Y * 0.2f, 6, 3);
    }

    private Vector3 Verge(uint usual) => Rgb.Unpack(_map.VergeColor ?? usual);

    private Vector4 Paint(Vector2 place)
    {
        float fine = _fine[place];
        float water = _land.Water[place];
        float pool = _land.Pools[place];
        float paved = _land.Paved[place];
        float dirt = _land.Dirt[place];
        float grit = MathF.Min(paved, dirt) < 3 ? Noise.Fbm(place.X * 1.1f, place.Y * 1.1f, 9, 2) : 0.5f;
        float ragged = 0.8f * (grit - 0.5f) + fine - 0.5f;

        var color = Vector3.Lerp(GrassAt(place), _dry, Smooth(1.5f, 0, MathF.Min(paved, dirt) + ragged) * 0.6f);
        float trodden = Smooth(0.2f, -0.25f, dirt + ragged) * Smooth(0.8f, 0.66f, fine + 0.2f * (grit - 0.5f));
        color = Vector3.Lerp(color, _earth * (0.8f + 0.24f * fine + 0.16f * grit), trodden);
        float sandy = Smooth(0.9f + fine, 0.3f, water);
        color = Vector3.Lerp(color, _sand, sandy);
        color = Vector3.Lerp(color, _mud, Smooth(1.2f, 0.2f, pool));
        color = Vector3.Lerp(color, Bed, Smooth(0.2f, -1.6f, MathF.Min(water, pool)));

        // Slabs are laid whole, by the share at their middle, so the colours between them stay those of
        // the soil almost to the end.
        float paving = Smooth(0.42f, -0.42f, paved + ragged * 0.5f) * Smooth(-0.5f, 1.2f, water);
        var stone = Vector3.Lerp(
            _stone * (0.92f + 0.16f * _broad[place]), _moss, Smooth(0.55f, 0.8f, fine + 0.3f * (grit - 0.5f)) * 0.36f);
        return new(Vector3.Lerp(color, stone, Smooth(0.55f, 0.85f, paving)), (1 - (1 - Soil) * MathF.Max(trodden, sandy)) * (1 - paving));
    }

    // Shade is cool: it takes most from the red.
    private void Darken(int pixel, float amount) =>
        _pixels[pixel] *= Vector4.One - new Vector4(1, 0.93f, 0.85f, 0) * amount;

    private void Edit(Vector2 centre, float reach, Action<int, Vector2> change)
    {
        for (int row = Line(centre.Y - reach); row <= Line(centre.Y + reach); row++)
        {
            for (int i = row * Width + Line(centre.X - reach); i <= row * Width + Line(centre.X + reach); i++)
                change(i, PlaceOf(i));
        }
    }

    private Vector2 PlaceOf(int pixel) =>
        new Vector2(pixel % Width + 0.5f, pixel / Width + 0.5f) * _land.Extent / Width - new Vector2(Landscape.Margin);

    private int Line(float coordinate) =>
        Math.Clamp((int)((coordinate + Landscape.Margin) / _land.Extent * Width), 0, Width - 1);
}
