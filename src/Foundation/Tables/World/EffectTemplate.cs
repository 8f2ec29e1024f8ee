namespace Kel;

/// <summary>The asset name of an effect id.</summary>
[ConfigStructAttr]
public sealed class EffectTemplate : ITemplate<int>
{
    public int ID;
    [Holds("Asset")] public string EffectName = "";

    /// <summary>Heard from its place, when the server has put it on the map.</summary>
    [Holds("Asset")] public string Sound = "";

    public int GetKey() => ID;
}

public sealed class EffectTemplateData : TemplateDict<int, EffectTemplate>
{
    public static string? GetEffect(int id) => GetTemplate(id)?.EffectName;
}
