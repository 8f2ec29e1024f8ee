/*
 * Resolves an effect id to its asset name through GetEffect, which returns null when no row is
 * found.
 */
namespace Kel;

/// <summary>The asset name of an effect id.</summary>
[ConfigStructAttr]
public sealed class EffectTemplate : ITemplate<int>
{
    public int ID;
    [Holds("Asset")] public string EffectName = "";

    public int GetKey() => ID;
}

public sealed class EffectTemplateData : TemplateDict<int, EffectTemplate>
{
    public static string? GetEffect(int id) => GetTemplate(id)?.EffectName;
}
