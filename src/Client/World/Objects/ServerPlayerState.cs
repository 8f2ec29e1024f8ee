/*
 * Gives each state its own bit, so that several can hold at once.
 */
namespace Kel;

/// <summary>Bits of <see cref="HumanObject.ServerBuffState"/>.</summary>
[Flags]
public enum ServerPlayerState : long
{
    None = 0,
    CANNOT_USESKILL = 0x8,
    CANNOT_ADDHP = 0x40,
    ON_HEAL = 0x4000000,
}
