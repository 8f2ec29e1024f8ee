/*
 * Gives names to numeric language ids, so the values matter and not their order. A member added
 * without a value would take the one before it plus one: after Rolled that is 700655, which
 * already belongs to WonRoll.
 */
namespace Kel;

/// <summary>The language ids that the chat's code needs; the templates name theirs themselves.</summary>
internal enum ChatText
{
    Rolled = 700654,
    WonRoll = 700655,
    PassedRoll = 700656,
    InGuildAlready = 727174,
    Placeholder = 740421,
    HintNoTeam = 740424,
    HornLocked = 740425,
    HintNoCamp = 740426,
    HintNoGuild = 740427,
    ItemLink = 740449,
    NothingToSend = 740451,
    InputFull = 740452,
    NoGuild = 740453,
    NoTeam = 740454,
    NoPartner = 740464,
    LinkedAlready = 740465,
    UnknownEmoji = 740466,
    NoCarets = 740468,
    Gained = 740469,
    Lost = 740470,
    ActivityLocked = 740471,
    EmojiLead = 740499,
    ReadOnlyChannel = 740500,
    HornChannel = 740520,
    ToPartner = 831369,
    FromPartner = 831370,
}
