/*
 * Draws random role names from word lists and masks banned words in text. The list number is the
 * row key, so a sex from Sexes (1 or 2) directly selects its given names.
 */
namespace Kel;

/// <summary>A list of words: 0 family names, 1 and 2 given names by sex, 3 banned words.</summary>
[ConfigStructAttr]
public sealed class WordsTemplate : ITemplate<int>
{
    public int type;
    public string[] values = [];

    public int GetKey() => type;
}

public sealed class WordsTemplateData : TemplateDict<int, WordsTemplate>
{
    private const int FamilyNames = 0;
    private const int BannedWords = 3;

    /// <summary>
    /// Empty words must go: Contains("") is true for any text, and Replace throws on an empty
    /// search string.
    /// </summary>
    private static IEnumerable<string> Banned => GetTemplate(BannedWords)?.values.Where(word => word != "") ?? [];

    public static string GetFirstName() => RandomWord(FamilyNames);

    public static string GetLastName(int sex) => RandomWord(sex);

    public static string GetRandomName(int sex) => GetFirstName() + GetLastName(sex);

    /// <summary>Masks the banned words; true when there was one.</summary>
    public static bool CheckWords(string str, out string newWords)
    {
        // Words are masked one after another with stars of equal length, so the text keeps its
        // length.
        newWords = Banned.Aggregate(str, (text, word) => text.Replace(word, GetReplace(word.Length)));
        return CheckWords(str);
    }

    public static bool CheckWords(string str) => Banned.Any(str.Contains);

    public static string GetReplace(int len) => new('*', len);

    private static string RandomWord(int list) => GetTemplate(list)?.values switch
    {
        null => "Erorr",
        [] => "",
        var words => words[Chance.Range(0, words.Length)],
    };
}
