/*
 * Fills a sprite's place in one of three ways: nine slices, repeated tiles or a sector of a turn.
 * Slices and Tiles send each cell through AddPart, which cuts it to the part shown, while Sector
 * adds its wedges directly and isn't cut. Flips are applied to the texture coordinates, never to
 * the place.
 */
namespace Kel.Engine;

/// <summary>Cuts a sprite's rectangle into quads.</summary>
internal readonly struct SpriteShapes(QuadList quads, AtlasSprite sprite, Paint paint, Bounds2 place, Flip flip)
{
    private const int MostTilesAcross = 128;
    private const int Eighths = 8;

    private bool FlipsX => (flip & Flip.Horizontal) != 0;

    private bool FlipsY => (flip & Flip.Vertical) != 0;

    private Bounds2 Uv
    {
        get
        {
            // With a horizontal flip the corner is (1, 0), so the coordinates run from the
            // sprite's right edge to its left.
            var corner = new Vector2(FlipsX ? 1 : 0, FlipsY ? 1 : 0);
            return new Bounds2(sprite.Uv.At(corner), sprite.Uv.At(Vector2.One - corner));
        }
    }

    /// <summary>Stretches all but the border, which shrinks only where there is no room for it.</summary>
    public void Slices(Bounds2 shown)
    {
        Vector4 border = sprite.Border;
        // The border holds left, top, right and bottom in X, Y, Z and W; a flip swaps the opposite
        // sides so that they match the flipped Uv.
        var low = new Vector2(FlipsX ? border.Z : border.X, FlipsY ? border.Y : border.W);
        var high = new Vector2(FlipsX ? border.X : border.Z, FlipsY ? border.W : border.Y);
        // Borders of 8 and 8 in a width of 10 give 0.625, so each becomes 5 wide and AddPart drops
        // the empty middle. The tiny minimum avoids dividing by 0 without a border.
        var room = Vector2.Min(Vector2.One, place.Size / Vector2.Max(low + high, new Vector2(0.001f)));
        Bounds2 uv = Uv;
        ReadOnlySpan<Vector2> cuts = [place.Min, place.Min + low * room, place.Max - high * room, place.Max];
        ReadOnlySpan<Vector2> uvs = [uv.Min, uv.At(low / sprite.Size), uv.At(Vector2.One - high / sprite.Size), uv.Max];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++) AddPart(Cell(cuts, column, row), Cell(uvs, column, row), shown);
        }
    }

    public void Tiles(Bounds2 shown)
    {
        // A sprite tiny beside its place gets larger tiles, which bounds the number of quads.
        var tile = Vector2.Max(sprite.Size, place.Size / MostTilesAcross);
        Bounds2 uv = Uv;
        for (float top = place.Max.Y; top > place.Min.Y; top -= tile.Y)
        {
            for (float left = place.Min.X; left < place.Max.X; left += tile.X)
            {
                // The last tiles may reach beyond the place; only shown cuts them off.
                AddPart(new Bounds2(new Vector2(left, top - tile.Y), new Vector2(left + tile.X, top)), uv, shown);
            }
        }
    }

    /// <summary>The share of a full turn from the top, clockwise unless reversed.</summary>
    public void Sector(float amount, bool reversed)
    {
        // An amount of 0.3 makes three wedges, the last from 0.25 to 0.3. Corners of the rectangle
        // lie at odd eighths, so no wedge has to bend round one.
        for (int eighth = 0; eighth < amount * Eighths; eighth++)
        {
            Vector2 end = OnEdge(Math.Min((eighth + 1f) / Eighths, amount), reversed);
            quads.AddFan(place, Uv, paint, OnEdge((float)eighth / Eighths, reversed), end, end);
        }
    }

    private static Vector2 OnEdge(float turns, bool reversed)
    {
        (float sine, float cosine) = MathF.SinCos(turns * MathF.Tau);
        // Dividing by the larger part pushes the direction out to the square's edge: an eighth of
        // a turn gives (1, 1), the top right corner.
        Vector2 towards = new Vector2(reversed ? -sine : sine, cosine) / Math.Max(Math.Abs(sine), Math.Abs(cosine));
        return (towards + Vector2.One) / 2;
    }

    private static Bounds2 Cell(ReadOnlySpan<Vector2> cuts, int column, int row) =>
        new(new Vector2(cuts[column].X, cuts[row].Y), new Vector2(cuts[column + 1].X, cuts[row + 1].Y));

    private void AddPart(Bounds2 cell, Bounds2 uv, Bounds2 shown)
    {
        Bounds2 part = cell.Intersect(shown);
        // Leaving here also keeps the divisions below from meeting a cell without width or height.
        if (part.Size.X <= 0 || part.Size.Y <= 0) return;

        quads.Add(part, new Bounds2(uv.At((part.Min - cell.Min) / cell.Size), uv.At((part.Max - cell.Min) / cell.Size)), paint);
    }
}
