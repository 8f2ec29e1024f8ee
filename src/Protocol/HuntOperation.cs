/*
 * Numbers the hunt operations from 1, so a default 0 matches none.
 */
namespace Kel;

public enum HuntOperation
{
    Kinds = 1,
    Awards = 2,
    Draw = 3,
    ClaimAward = 4,
    Records = 5,
}
