namespace Kel;

/// <summary>A mode of fighting other players.</summary>
[ConfigStructAttr]
public sealed class PKStateTemplate : ITemplate<int>
{
    public int State;
    [Holds("Sprite")] public string Icon = "";
    [TextId] public int Name;
    [TextId] public int SignID;
    [TextId] public int StringID;

    public int GetKey() => State;
}

public sealed class PKStateTemplateData : TemplateDict<int, PKStateTemplate>
{
    /// <summary>The modes that the current map allows, by their place in the server's list.</summary>
    public static readonly Dictionary<int, int> PKStates = [];

    static PKStateTemplateData() => FrameLoop.Resetting += PKStates.Clear;

    /// <summary>The mode's coloured mark.</summary>
    public static string GetPKColor(int state) => LanguageTemplateData.GetString(GetTemplate(state)?.SignID ?? 0);
}
