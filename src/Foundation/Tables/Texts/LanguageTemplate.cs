namespace Kel;

/// <summary>
/// A text that the game shows. What follows an "@" is not shown, and a line break is written as backslash and n.
/// </summary>
[ConfigStructAttr]
public sealed class LanguageTemplate : ITemplate<int>
{
    public string value = "";
    public int id;

    public int GetKey() => id;

    /// <summary>The text as the player sees it.</summary>
    [field: Derived] public string Shown { get; private set; } = "";

    public void Init()
    {
        int cut = value.IndexOf('@');
        Shown = (cut < 0 ? value : value[..cut]).Replace("\\n", "\n");
    }

    public override string ToString() => value;
}

public sealed class LanguageTemplateData : TemplateDict<int, LanguageTemplate>
{
    public static string GetString(int id)
    {
        if (FindTemplate(id) is { } row) return row.Shown;

        if (id == 0) return "";

        // A player's game goes on with a blank; a test or a script must not.
        if (Time.IsDriven) Log.Fault($"警告：找不到语言包，ID={id}");
        else Log.Error($"警告：找不到语言包，ID={id}");
        return "";
    }

    /// <summary>Fills %s, %d and %p from arguments that are separated by single spaces.</summary>
    public static string GetString(int id, string? str)
    {
        if (id == 0) return str ?? "";

        return string.IsNullOrEmpty(str) ? GetString(id) : TextMarkers.Fill(GetString(id), str.Split(' '), "sdp");
    }

    public static string GetString(int id, IReadOnlyList<string> str)
    {
        if (id != 0) return TextMarkers.Fill(GetString(id), str, "sdgbwlf");

        Log.Warning("空字符串提示");
        return "";
    }

    /// <summary>Fills the markers of a text that is not from the table.</summary>
    public static string GetString(string str1, IReadOnlyList<string> str) => TextMarkers.Fill(str1, str, "sdgbw");

    /// <summary>What stands between the first and the last "@".</summary>
    public static string GetTaskName(int id)
    {
        if (FindTemplate(id) is not { value: var text })
        {
            Log.Warning($"Not find this id string {id}");
            return "";
        }

        return text.Contains('@') ? text[text.IndexOf('@')..text.LastIndexOf('@')].Replace("@", "") : "";
    }

    /// <summary>Empty for a realm without a row.</summary>
    public static string GetRealmName(int reamlID) =>
        RealmUpTemplateData.GetTemplate(reamlID) is { } realm ? GetString(int.Parse(realm.jjname.Split(',')[0])) : "";
}
