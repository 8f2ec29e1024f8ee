namespace Kel;

/// <summary>What a client asks of a list of rewards.</summary>
public enum WelfareAct
{
    List = 1,
    Claim = 2,

    /// <summary>Follows every claim for online time, level or power, and is answered with the list.</summary>
    AfterClaim = 3,
    Sign = 4,
    MakeUp = 5,
    Exchange = 6,
}

/// <summary>From 0 on a reward is not yet reached.</summary>
public enum RewardState : long
{
    Ahead = 0,
    Taken = -1,
    TakenLate = -2,
    Due = -3,
    Missed = -4,
}
