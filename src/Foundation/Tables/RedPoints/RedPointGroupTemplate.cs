namespace Kel;

/// <summary>One of the buttons from which another takes its dot.</summary>
[ConfigStructAttr]
public sealed class RedPointGroupTemplate : ITemplate<string>
{
    /// <summary>The button that is followed, below the one that follows it: "btn_MainMenu/Btn_Zuoqi".</summary>
    public string path = "";
    public int flag;
    [Holds("FunctionLimit")] public int functionId;

    public string Group = "";
    public string Button = "";

    public string GetKey() => path;

    public void Init() => (Group, Button) = path.Split('/') is [var group, var button] ? (group, button) : (path, "");
}

public sealed class RedPointGroupTemplateData : TemplateDict<string, RedPointGroupTemplate>
{
    private static readonly Dictionary<string, List<RedPointGroupTemplate>> Groups = [];

    /// <summary>None for a button with a flag of its own.</summary>
    public static List<RedPointGroupTemplate>? Below(string button) =>
        Groups.GetValueOrDefault(button)
            ?? (button == "btn_bMainMenu" ? Groups.GetValueOrDefault("btn_MainMenu") : null);

    public override void OnFinished() => Groups.Regroup(Rows, row => row.Group);

    public override void Clear() => Groups.Clear();
}
