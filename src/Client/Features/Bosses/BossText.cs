/*
 * Names the numbered texts of the boss views and the visit limits, each with its explicit value;
 * renaming Notice also changes the togType key built from its name.
 */
namespace Kel;

public enum BossText
{
    Nobody = 700176,
    Peak = 700229,
    Fallen = 700729,
    LevelSuffix = 700731,
    RefreshTime = 700844,
    RefreshPlace = 700845,
    MapLevel = 700958,
    Fatigue = 700960,
    EntriesLeft = 700961,
    Present = 700962,
    Power = 700963,
    GoAsVip = 700964,
    Go = 700965,
    Notice = 701024,
    Noted = 701025,
    HaveALook = 701026,
    FollowQuestion = 701027,
    ListLevel = 722016,
    LevelCaption = 830575,
    TicketTip = 830576,
    TicketQuestion = 830577,
    TooTired = 1260152,
    NoEntriesLeft = 1260153,
    TooAngry = 1260154,
}
