namespace Kel;

/// <summary>A hole for a rune, and the tower floor that unlocks it.</summary>
[ConfigStructAttr]
public sealed class RuneHoleTemplate : ITemplate<int>
{
    public int id;
    public string runeType = "";
    public int unlockRune;
    public int runeOrder;

    public int GetKey() => runeOrder;
}

public sealed class RuneHoleTemplateData : TemplateDict<int, RuneHoleTemplate>;
