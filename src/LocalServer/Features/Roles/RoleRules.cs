namespace Kel.LocalServer;

/// <summary>What the tables say about roles.</summary>
public static class RoleRules
{
    public const int Female = 1;
    public const int Male = 2;

    private const int CandleWarden = 2;
    private const int SpringListener = 3;
    private const int ShortestName = 2;
    private const int LongestName = 6;
    private const int BannedWordsRow = 3;

    /// <summary>The model of an occupation and sex; null when players may not choose them.</summary>
    public static int? OpenModel(PackedTableSet tables, int job, int sex)
    {
        if (tables["CreateTemplate"].Find("q_professionid", job) is not { } row || !row.Bool("q_active")) return null;

        return sex switch
        {
            Male when row.Bool("q_maleOpen") => row.Int("q_modelid_Name"),
            Female when row.Bool("q_femaleOpen") => row.Int("q_modelid_female_Name"),
            _ => null,
        };
    }

    public static bool FightsWithMagic(int job) => job is CandleWarden or SpringListener;

    /// <summary>What keeps a character from taking that name, if anything.</summary>
    public static ErrorCode? NameProblem(GameServer server, string name)
    {
        if (name.Length is < ShortestName or > LongestName) return ErrorCode.NameLength;
        if (!name.All(char.IsLetterOrDigit)) return ErrorCode.NameForbidden;

        IReadOnlyList<string> banned = server.Tables["WordsTemplate"].Find("type", BannedWordsRow)?.Texts("values") ?? [];
        if (banned.Any(word => word.Length > 0 && name.Contains(word, StringComparison.OrdinalIgnoreCase))) return ErrorCode.NameForbidden;

        return server.Roster.Named(name) is null ? null : ErrorCode.NameTaken;
    }
}
