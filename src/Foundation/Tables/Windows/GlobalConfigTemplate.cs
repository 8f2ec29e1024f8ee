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

    /// <summary>A setting that may be left out.</summary>
    public static float GetNumber(string key, float usual) =>
        float.TryParse(FindTemplate(key)?.value, System.Globalization.CultureInfo.InvariantCulture, out float value)
            ? value
            : usual;
}
