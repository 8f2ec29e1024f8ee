namespace Kel;

/// <summary>A link that chat lines can carry.</summary>
[ConfigStructAttr]
public sealed class QuickLinkTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_language;
    public int q_show;

    /// <summary>The window that a click opens, where the link does no more than that.</summary>
    [Holds("UI|text?")] public string q_link = "";

    public int GetKey() => q_id;
}

public sealed class QuickLinkTemplateData : TemplateDict<int, QuickLinkTemplate>;
