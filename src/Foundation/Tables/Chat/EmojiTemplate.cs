namespace Kel;

/// <summary>An emoji of the chat: its code and its picture or frames.</summary>
[ConfigStructAttr]
public sealed class EmojiTemplate : ITemplate<int>
{
    public int q_id;
    public string q_analysis = "";
    public string q_icon = "";
    public string q_expression = "";
    public float q_frameTime;

    public int GetKey() => q_id;
}

public sealed class EmojiTemplateData : TemplateDict<int, EmojiTemplate>
{
    /// <summary>The picture of the first emoji whose code contains the text.</summary>
    public static string AnalysisBrow(string str) => GetBrowTemplate(str)?.q_icon ?? "";

    public static EmojiTemplate? GetBrowTemplate(string str) => Array.Find(Rows, row => row.q_analysis.Contains(str));

    public static EmojiTemplate? GetBrowXMLByIcon(string str) => Array.Find(Rows, row => row.q_icon.Contains(str));
}
