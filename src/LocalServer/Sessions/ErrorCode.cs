namespace Kel.LocalServer;

/// <summary>The numbered errors, for each of which the client has a text.</summary>
public enum ErrorCode
{
    ServerFault = 1,
    BadRequest = 2,
    NotLoggedIn = 3,
    TooManyAttempts = 4,
    BadProof = 6,

    NoSuchServer = 20,
    ServerInMaintenance = 21,
    ServerFull = 22,

    NoSuchAccount = 100,
    WrongPassword = 101,
    AccountTaken = 102,

    /// <summary>The client goes back to its login page on this one.</summary>
    LoggedInElsewhere = 103,
    MalformedAccount = 104,

    NoSuchRole = 201,
    TooManyRoles = 202,
    OccupationClosed = 203,
    MapClosed = 204,

    NameLength = 400,
    NameForbidden = 401,
    NameTaken = 402,
}
