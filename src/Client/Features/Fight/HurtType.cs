namespace Kel;

/// <summary>The kinds of result that a hit can have. <see cref="FightText"/> knows how each looks.</summary>
internal static class HurtType
{
    public const int Dodged = 40;
    public const int Missed = 51;

    private const int Absorbed = 62;

    public static bool IsDamage(int type) => type is >= 0 and <= 9;

    public static bool CountsForCombo(int type) => type < Dodged;

    public static bool IsShownOnCaster(int type) => type is >= 50 and not Absorbed;
}
