/*
 * Packs three statuses into one decimal number with Of, and takes them apart again with BaseOf,
 * BehaveOf and FightOf.
 */
namespace Kel;

/// <summary>The server's state of an object in one number: base × 10000 + behaviour × 100 + fight.</summary>
public static class StateWord
{
    private const int BasePlace = 10000;
    private const int BehavePlace = 100;

    /// <summary>
    /// Base 12, behaviour 3 and fight 4 give 120304. Behaviour and fight must stay within 0 to 99,
    /// or they spill into the next place and are read back wrongly.
    /// </summary>
    public static int Of(
        PersonBaseStatus baseStatus,
        PersonBaseStatus behave = PersonBaseStatus.Nothing,
        PersonBaseStatus fight = PersonBaseStatus.Nofight) =>
            (int)baseStatus * BasePlace + (int)behave * BehavePlace + (int)fight;

    public static PersonBaseStatus BaseOf(int word) => (PersonBaseStatus)(word / BasePlace);

    public static PersonBaseStatus BehaveOf(int word) => (PersonBaseStatus)(word % BasePlace / BehavePlace);

    public static PersonBaseStatus FightOf(int word) => (PersonBaseStatus)(word % BehavePlace);

    /// <summary>From the take-off to the landing.</summary>
    public static bool IsJumpStage(this PersonBaseStatus status) =>
        status is >= PersonBaseStatus.DODGE_START and <= PersonBaseStatus.DODGE_FALL;
}
