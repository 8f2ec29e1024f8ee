namespace Kel;

/// <summary>Where a "go" button leads: a window, or a place when <c>q_uiID</c> is 0.</summary>
[ConfigStructAttr]
public sealed class UIGeneralGotoTemplate : ITemplate<uint>
{
    public string Name = "";
    public uint q_id;
    [Holds("UI")] public int q_uiID;
    public string q_ui_subType = "";
    public int q_funcID;
    public string q_position = "";

    public uint GetKey() => q_id;
}

public sealed class UIGeneralGotoTemplateData : TemplateDict<uint, UIGeneralGotoTemplate>;
