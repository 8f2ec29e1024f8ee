namespace Kel.LocalServer;

/// <summary>A role's strength before anything that it wears or has learnt.</summary>
public readonly record struct RoleStrength(int Hp, int Attack, int Defence, int Speed)
{
    public long Power => (long)(2 * Attack + 0.1 * Hp + 1.5 * 2 * Defence);
}

/// <summary>What the tables say about roles.</summary>
public static class RoleRules
{
    public const int Female = 1;
    public const int Male = 2;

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

    public static ErrorCode? NameProblem(PackedTableSet tables, string name)
    {
        if (name.Length is < ShortestName or > LongestName) return ErrorCode.NameLength;
        if (!name.All(char.IsLetterOrDigit)) return ErrorCode.NameForbidden;

        IReadOnlyList<string> banned = tables["WordsTemplate"].Find("type", BannedWordsRow)?.Texts("values") ?? [];
        if (banned.Any(word => word.Length > 0 && name.Contains(word, StringComparison.OrdinalIgnoreCase))) return ErrorCode.NameForbidden;

        return tables["srv_Bot"].Any(bot => bot.Text("name") == name) ? ErrorCode.NameTaken : null;
    }

    /// <summary>Null for a level that no role can have.</summary>
    public static RoleStrength? Strength(PackedTableSet tables, int level) => tables["srv_Role"].Find("level", level) is { } row
        ? new RoleStrength(row.Int("hp"), row.Int("attack"), row.Int("defence"), row.Int("speed"))
        : null;
}
