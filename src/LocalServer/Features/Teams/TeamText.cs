/*
 * Names the text numbers with which team requests are answered through Tell; a changed number
 * makes the same name show another text, so keep them matched to the texts.
 */
namespace Kel.LocalServer;

public enum TeamText
{
    InATeamAlready = 740197,
    OtherHasTeam = 740187,
    Full = 740174,
    AimTooHigh = 740170,
    OnlyLeader = 1230100,
    NoSuchTeam = 1230101,
    Away = 1230102,
    Invited = 1230103,
    Declined = 1230104,
    TooLate = 1230105,
    LevelUnsuited = 1230106,
    Applied = 1230107,
    HasApplied = 1230108,
    ApplicationRefused = 1230109,
    CannotEnter = 1230110,
    CheckRuns = 1230111,
    BotHandsOver = 1230112,
    BotRecruits = 1230113,
    NoSuchAim = 1230114,
    Elsewhere = 1230119,
    RecruitsTooFast = 740167,
}
