namespace Kel;

/// <summary>A link that chat lines can carry.</summary>
[ConfigStructAttr]
public sealed class QuickLinkTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_language;
    public int q_show;

    public int GetKey() => q_id;
}

public sealed class QuickLinkTemplateData : TemplateDict<int, QuickLinkTemplate>;
