/*
 * Runs each text through a list of patterns and turns a match into a reason with the offending
 * piece, so an author sees what to change.
 */
using System.Text.RegularExpressions;

namespace Kel.ContentBuilder.Tables;

/// <summary>How the texts that players read are set, whatever they say.</summary>
internal static partial class Wording
{
    // These are given just so.
    private static readonly string[] Exceptions = ["正在检查游戏资源,请稍候..."];

    private static readonly (Regex Mistake, string Reason)[] Rules =
    [
        (HalfWidthMark(), "a half-width mark beside a Chinese character"),
        (WrongQuotes(), "quotation marks other than 「」"),
        (LoneDots(), "an ellipsis is ……"),
        (RepeatedMark(), "the same mark twice"),
        (SpacedMarker(), "a space between what is filled in and the word after it"),
    ];

    /// <summary>
    /// Gives at most one mistake for each rule, that of the first match, so a text may show another
    /// after the first is corrected.
    /// </summary>
    public static IEnumerable<string> Mistakes(string text) =>
        from rule in Rules
        let found = rule.Mistake.Match(text)
        where found.Success && !Exceptions.Contains(text)
        select $"{rule.Reason}: '{found.Value}'";

    /// <summary>
    /// A full stop counts only after a Chinese character and when no second dot follows, which
    /// leaves three dots to LoneDots.
    /// </summary>
    [GeneratedRegex(@"[\u4E00-\u9FFF」）][,;:!?()]|[,;:!?()][\u4E00-\u9FFF「（]|[\u4E00-\u9FFF]\.(?!\.)")]
    private static partial Regex HalfWidthMark();

    [GeneratedRegex("[“”]|[\u4E00-\u9FFF]\"|\"[\u4E00-\u9FFF]")]
    private static partial Regex WrongQuotes();

    /// <summary>
    /// Matches a run of … of odd length, or three dots.
    /// </summary>
    [GeneratedRegex(@"(?<!…)…(?:……)*(?!…)|\.\.\.")]
    private static partial Regex LoneDots();

    [GeneratedRegex("([，。、；：])\\1")]
    private static partial Regex RepeatedMark();

    [GeneratedRegex(@"(?:%[sd]|\}) [\u4E00-\u9FFF]")]
    private static partial Regex SpacedMarker();
}
