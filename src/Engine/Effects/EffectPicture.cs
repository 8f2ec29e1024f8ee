namespace Kel.Engine;

/// <summary>The pictures on the one sheet that all effects draw from, so that together they take one draw.</summary>
public enum EffectPicture
{
    Glow, Star, Petal, Smoke, Flame, Shard, Leaf, Feather, Beam, Veil, Streak, Frame, Rune, Ring, Rays, Marker,
    Sword, Crescent, Drop, Rock, Spire, Lantern, Fire, Burst, Crest, Blaze, Vine, Lance, Cracks, Ripples, Lotus, Swirl,
}

public static class EffectSheet
{
    public const string AssetName = "fx_sheet";
    public const int Columns = 8;
    public const int Rows = 8;

    /// <summary>
    /// In cells from the top left. Each sixteen fill four rows: eight small ones, four wide ones, four large ones.
    /// </summary>
    public static (int X, int Y, int Width, int Height) CellOf(EffectPicture picture)
    {
        int place = (int)picture % 16;
        int top = (int)picture / 16 * 4;
        return place switch
        {
            < 8 => (place, top, 1, 1),
            < 12 => (2 * (place - 8), top + 1, 2, 1),
            _ => (2 * (place - 12), top + 2, 2, 2),
        };
    }

    /// <summary>
    /// A point of the picture, from 0 to 1 with y up, on the sheet. It keeps clear of the neighbours.
    /// </summary>
    internal static Vector2 Uv(EffectPicture picture, float x, float y)
    {
        const float Margin = 0.02f;
        (int left, int top, int width, int height) = CellOf(picture);
        return new Vector2((left + Margin + x * (width - 2 * Margin)) / Columns, (top + Margin + (1 - y) * (height - 2 * Margin)) / Rows);
    }
}
