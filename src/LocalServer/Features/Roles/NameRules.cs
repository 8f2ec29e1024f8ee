namespace Kel.LocalServer;

/// <summary>
/// What players may call themselves and their guilds, so that nobody passes for another, for somebody of the town or
/// for the game. Whoever has a name already keeps it.
/// </summary>
public static class NameRules
{
    public const int LongestName = 6;

    private const int ShortestName = 2;
    private const int BannedWordsRow = 3;

    // These count as letters, but nobody sees them.
    internal const string InvisibleLetters = "\u115F\u1160\u3164\uFFA0";

    // From here on, letters are only other forms of earlier ones, and most look just like them.
    private const char FirstOtherForm = '\uF900';
    private const int WideToPlain = 'Ａ' - 'A';

    // Letters of other scripts, and the ones that they are taken for.
    private const string Doubles = "авекмнорстухіјѕαβεζηικμνορτυχーニロカエタトハ";
    private const string Originals = "abekmhopctyxijsabezhikmnoptyx一二口力工夕卜八";

    /// <summary>What keeps a character from taking that name, if anything.</summary>
    /// <param name="bearer">Who bears another now, and may write the same one differently.</param>
    public static ErrorCode? ProblemOfRole(GameServer server, string name, Character? bearer = null) =>
        Problem(server, name)
        ?? (server.Roster.All.Any(other => LookAlike(other.Name, name) && (other != bearer || other.Name == name))
            ? ErrorCode.NameTaken
            : null);

    /// <inheritdoc cref="ProblemOfRole"/>
    public static ErrorCode? ProblemOfGuild(GameServer server, string name, Guild? bearer = null) =>
        Problem(server, name)
        ?? (server.Get<GuildFeature>().All.Any(other => LookAlike(other.Name, name) && (other != bearer || other.Name == name))
            ? ErrorCode.NameTaken
            : null);

    private static ErrorCode? Problem(GameServer server, string name)
    {
        if (name.Length is < ShortestName or > LongestName) return ErrorCode.NameLength;
        if (!name.All(char.IsLetterOrDigit)) return ErrorCode.NameForbidden;

        string look = Look(name);
        return look.Any(static letter => letter >= FirstOtherForm || InvisibleLetters.Contains(letter))
            || BannedWords(server).Any(word => HasWord(look, Look(word)))
            || Townspeople(server).Any(person => LookAlike(person, name))
            ? ErrorCode.NameForbidden
            : null;
    }

    private static IEnumerable<string> BannedWords(GameServer server) =>
    [
        .. server.Tables["WordsTemplate"].Find("type", BannedWordsRow)?.Texts("values") ?? [],
        .. server.Tables["srv_ReservedName"].Select(row => row.Text("word")),
        .. Postmark.Names.Select(server.Text),
    ];

    private static IEnumerable<string> Townspeople(GameServer server) => server.Tables["MonsterTemplate"]
        .Where(row => (MonsterType)row.Int("q_type") is MonsterType.NPC or MonsterType.SHOPNPC)
        .Select(row => server.Text(row.Int("q_showname")));

    // PERF: a new name is compared with thousands, so nothing is made for any of them.
    private static bool LookAlike(string one, string other)
    {
        if (one.Length != other.Length) return false;

        for (int i = 0; i < one.Length; i++)
        {
            if (Look(one[i]) != Look(other[i])) return false;
        }

        return true;
    }

    private static string Look(string name) => string.Concat(name.Select(Look));

    /// <summary>
    /// The same for all letters that a reader takes for one another: wide ones, capitals, and some of other scripts.
    /// </summary>
    private static char Look(char letter)
    {
        char plain = char.ToLowerInvariant(letter is >= '０' and <= 'ｚ' ? (char)(letter - WideToPlain) : letter);
        return Doubles.IndexOf(plain) is >= 0 and var place ? Originals[place] : plain;
    }

    /// <summary>Latin words count only as a whole, or nobody could be called Sigma.</summary>
    private static bool HasWord(string look, string word)
    {
        if (word == "") return false;

        for (int at = look.IndexOf(word, StringComparison.Ordinal); at >= 0; at = look.IndexOf(word, at + 1, StringComparison.Ordinal))
        {
            if (!IsInsideWord(look, at) && !IsInsideWord(look, at + word.Length)) return true;
        }

        return false;
    }

    private static bool IsInsideWord(string text, int at) =>
        at > 0 && at < text.Length && char.IsAsciiLetter(text[at - 1]) && char.IsAsciiLetter(text[at]);
}
