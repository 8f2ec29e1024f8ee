namespace Kel.LocalServer;

/// <summary>The tabs of the welfare window and its lists of rewards, by their numbers in the messages.</summary>
public enum WelfareKind
{
    SignIn = 10,

    /// <summary>A list without a tab: what a month's signed days bring.</summary>
    SignedDays = 11,
    LoginDays = 20,
    OnlineTime = 30,
    Level = 40,
    Power = 50,
    Exchange = 60,
    GiftCode = 70,
    Recovery = 80,
    Smelting = 90,
}

/// <summary>The flags of the tabs' red dots. Clients light the main screen's button from those below 60.</summary>
public enum WelfareDot
{
    SignIn = 51,
    LoginDays = 53,
    OnlineTime = 54,
    Level = 55,
    Power = 56,
    Smelting = 57,
    Recovery = 58,
    Exchange = 310,
    HuntAward = 311,
}

public enum WelfareReplyText
{
    Locked = 1270100,
    NotEarned = 1270101,
    Taken = 1270102,
    NotToday = 1270103,
    NotMissed = 1270104,
    OfferClosed = 1270105,
    OfferUsedUp = 1270106,
    SoldOut = 1270107,
    CodeUnknown = 1270108,
    CodeUsed = 1270109,
    CodeAccepted = 1270110,
    TooManyCodes = 1270111,
    NothingToRecover = 1270112,
    NoSmeltsLeft = 1270113,
    FurnaceHot = 1270114,
    NoSuchDraw = 1270115,
    LevelHead = 1270120,
    PowerHead = 1270121,
}

/// <summary>A reward of the welfare window has been claimed.</summary>
public sealed record WelfareClaimed(Character Character, WelfareKind Kind) : IDeed
{
    public Deed Deed => new(Character, Goal.Welfare, (int)Kind);
}
