namespace Kel.LocalServer;

/// <summary>The senders that the client names by itself.</summary>
public static class Postmark
{
    public const long PostHouse = 0;
    public const long Guild = 1;
    public const long Auction = 2;

    /// <summary>The texts with which a client signs for them.</summary>
    public static IEnumerable<int> Names => [740512, 740513, 740514];
}

/// <summary>
/// One mail. The system's have text ids, and <see cref="Values"/> fill the "%s" of the body; a player's
/// has the words themselves.
/// </summary>
public sealed record Mail
{
    /// <summary>One of the post house, with nothing attached.</summary>
    public static Mail Of(Enum subject, Enum body, params ReadOnlySpan<object> values) =>
        new() { SubjectId = ServerTexts.IdOf(subject), BodyId = ServerTexts.IdOf(body), Values = ServerTexts.Words(values) };

    /// <summary>Given when it is sent.</summary>
    public long Id { get; init; }

    public long SentAt { get; init; }

    /// <summary>A character's id, or a <see cref="Postmark"/>.</summary>
    public long SenderId { get; init; }

    public string SenderName { get; init; } = "";
    public int SubjectId { get; init; }
    public string Subject { get; init; } = "";
    public int BodyId { get; init; }
    public string Body { get; init; } = "";
    public List<string> Values { get; init; } = [];
    public List<Item> Attachments { get; init; } = [];

    /// <summary>As what the attachments count when they are taken.</summary>
    public Reason Reason { get; init; } = Reason.Mail;

    public bool IsRead { get; set; }
}

public sealed partial class Character
{
    /// <summary>The oldest first.</summary>
    public List<Mail> Mails { get; init; } = [];
}
