/*
 * Picks a loading tip at random and returns its text from the language table.
 */
namespace Kel;

/// <summary>A tip of the loading screen.</summary>
[ConfigStructAttr]
public sealed class LoadingTipsTemplate : ITemplate<int>
{
    public int tipindex;
    [TextId] public int strid;

    public int GetKey() => tipindex;
}

public sealed class LoadingTipsTemplateData : TemplateDict<int, LoadingTipsTemplate>
{
    /// <summary>
    /// An empty table is handled first, since there would be no row to index.
    /// </summary>
    public static string GetLoadingTips() =>
        Rows.Length == 0 ? "" : LanguageTemplateData.GetString(Rows[Chance.Range(0, Rows.Length)].strid);
}
