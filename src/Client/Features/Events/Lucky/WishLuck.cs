using System.Globalization;

namespace Kel;

/// <summary>
/// The share of players than whom a wisher is told to have been luckier. It is made up here, once for each round.
/// </summary>
internal static class WishLuck
{
    private const int Spread = 249;

    /// <param name="spread">From -249 to 248.</param>
    public static float Percentage(int wishes, int spread) => ((17500 - 500L * wishes + spread) / 100f) switch
    {
        > 100 => 99.99f,
        < 0 => 0.01f,
        var share => share,
    };

    /// <param name="roundEnd">Tells one round from the next.</param>
    public static string Of(long playerId, long wishes, long roundEnd)
    {
        string key = $"HW{playerId}";
        string roundKey = $"HW{playerId}End";
        if (!Settings.Has(key) || Settings.Get(roundKey) != $"{roundEnd}")
        {
            Settings.Set(key, Percentage((int)wishes, Random.Shared.Next(-Spread, Spread)).ToString("G7", CultureInfo.InvariantCulture));
            Settings.Set(roundKey, $"{roundEnd}");
        }

        return Settings.Get(key);
    }
}
