namespace Kel;

/// <summary>An entry of the menu of ways to grow stronger.</summary>
[ConfigStructAttr]
public sealed class IntensifyTemplate : ITemplate<int>
{
    public int q_id;
    public string q_redpointName = "";
    [TextId] public int q_name;
    public string q_link = "";

    public int GetKey() => q_id;
}

public sealed class IntensifyTemplateData : TemplateDict<int, IntensifyTemplate>;
