namespace Kel;

/// <summary>A gem hole of an equipment position, and when it unlocks.</summary>
[ConfigStructAttr]
public sealed class InlayTemplate : ITemplate<int>
{
    public int q_id;
    public int q_equip;
    public int q_hole;
    public int q_unlocklevel;
    public int q_holetype;
    public int q_holelanguage;

    public int GetKey() => q_id;
}

public sealed class InlayTemplateData : TemplateDict<int, InlayTemplate>;
