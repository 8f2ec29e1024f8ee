namespace Kel;

/// <summary>The language ids that the settings' code needs; the templates name theirs themselves.</summary>
internal enum SettingsText
{
    FrameRate = 1075004,
    Blocked = 1075018,
    NobodyBlocked = 1075019,
    Unblocked = 1075021,
    AskRoleChoice = 1075025,
    AskLogin = 1075026,
    RoleOnServer = 1075027,
    NoMedicine = 1075043,
    QuestsWhenIdle = 1075055,
}
