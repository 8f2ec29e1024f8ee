namespace Kel.LocalServer;

/// <summary>Ids in the language table of what the server tells players.</summary>
public enum ServerText
{
    LoginExpired = 1050001,
    KickedByOperator = 1050002,
    ClosedForMaintenance = 1050003,
    DoorTooFar = 1050010,
    LevelTooLow = 1050011,
    LevelTooHigh = 1050012,
    WrongFaction = 1050013,
    CannotTravelThere = 1050014,
    NoSuchLine = 1050015,
    AlreadyOnLine = 1050016,
    LineFull = 1050017,
    LineChangedTooSoon = 1050018,
    ChatTooFast = 1050020,
    ChatTooLong = 1050021,
    ChannelClosed = 1050022,
    NotOnline = 1050023,
}

public static class ServerTexts
{
    /// <summary>For the few messages that carry words and no id.</summary>
    public static string Text(this GameServer server, int id) => server.Tables["LanguageTemplate"].Find("id", id)?.Text("value") ?? "";
}
