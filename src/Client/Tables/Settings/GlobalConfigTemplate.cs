/*
 * Keeps settings as text by name; GetStr returns an empty string for a missing row, just as for a
 * blank value.
 */
namespace Kel;

/// <summary>A named setting, which its reader parses.</summary>
[ConfigStructAttr]
public sealed class GlobalConfigTemplate : ITemplate<string>
{
    public string name = "";
    public string value = "";

    public string GetKey() => name;
}

public sealed class GlobalConfigTemplateData : TemplateDict<string, GlobalConfigTemplate>
{
    public static string GetStr(string key) => GetTemplate(key)?.value ?? "";
}
