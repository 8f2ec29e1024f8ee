/*
 * Names the numbers of the rune texts, which callers turn into strings with Format or hand to
 * Readiness as reasons.
 */
namespace Kel;

public enum RuneText
{
    OpenFromStart = 700263,
    OpenAfterFloor = 700264,
    HoleLocked = 700266,
    StillLocked = 700269,
    KindInlaid = 700270,
    ResolvePrecious = 700275,
    Floor = 700280,
    NobodyYet = 700283,
    Unranked = 700701,
    Confirm = 740047,
    OnTop = 1190157,
    NextFloorFirst = 1190158,
    LeaveDungeonFirst = 1250006,
}
