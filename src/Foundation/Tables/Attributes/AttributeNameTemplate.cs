namespace Kel;

/// <summary>How an attribute is named and shown.</summary>
[ConfigStructAttr]
public sealed class AttributeNameTemplate : ITemplate<int>
{
    public int id;
    [TextId] public int q_name;
    public int q_percent;

    public int GetKey() => id;
}

public sealed class AttributeNameTemplateData : TemplateDict<int, AttributeNameTemplate>
{
    public static string GetAttributeName(int id) => LanguageTemplateData.GetString(GetTemplate(id)?.q_name ?? 0);

    /// <summary>1 shows a value as a whole number; any other n shows value ÷ n as a percentage.</summary>
    public static int GetAttributePercent(int id) => GetTemplate(id)?.q_percent ?? 1;
}
