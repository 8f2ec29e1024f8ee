/*
 * Gives names to text ids: LoginRules returns them as problems, and LoginSession turns them into
 * page text with Format(). No member is 0, so a default value names no text; LoginRules says "no
 * problem" with null instead.
 */
namespace Kel;

/// <summary>The ids of what the login pages say.</summary>
public enum LoginText
{
    NameTooShort = 700579,
    NameTooLong = 700580,
    NameMissing = 700581,
    OccupationClosed = 700672,
    FirstServerState = 711058,
    NameForbidden = 830503,

    AccountMissing = 1070001,
    PasswordMissing = 1070002,
    AccountMalformed = 1070003,
    PasswordTooShort = 1070004,
    PasswordsDiffer = 1070005,
    NotConnected = 1070006,
    NoAnswer = 1070007,
    Interrupted = 1070008,
    ChannelRefused = 1070009,
    Version = 1070010,
    Welcome = 1070011,
    Guest = 1070012,
    Maintenance = 1070013,
    MaintenanceUntil = 1070014,
    MaintenanceOpenEnded = 1070015,
    ServerFull = 1070016,
    NoServers = 1070017,
    Recommended = 1070018,
    LevelAndJob = 1070019,
    DeleteQuestion = 1070020,
    Delete = 1070021,
    NotDeleted = 1070022,
}
