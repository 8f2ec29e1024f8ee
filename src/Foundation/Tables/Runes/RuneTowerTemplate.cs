/*
 * Lists the floors of the rune tower by id, with their rewards and unlock details. The reward
 * columns stay packed text here, so a reader has to split them.
 */
namespace Kel;

/// <summary>A floor of the rune tower.</summary>
[ConfigStructAttr]
public sealed class RuneTowerTemplate : ITemplate<int>
{
    public int id;
    [Holds(CellShapes.GoodsList)] public string completereward = "";
    public string dailyreward = "";
    [Holds(CellShapes.GoodsList)] public string Sfirstreward = "";
    [Holds(CellShapes.GoodsList)] public string unlockinfo = "";
    public int unlockstring1;
    public int unlockstring2;
    public bool isopenunlockui;

    public int GetKey() => id;
}

public sealed class RuneTowerTemplateData : TemplateDict<int, RuneTowerTemplate>;
