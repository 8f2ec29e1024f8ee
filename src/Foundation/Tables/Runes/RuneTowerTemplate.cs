namespace Kel;

/// <summary>A floor of the rune tower.</summary>
[ConfigStructAttr]
public sealed class RuneTowerTemplate : ITemplate<int>
{
    public int id;
    public string completereward = "";
    public string dailyreward = "";
    public string Sfirstreward = "";
    public string unlockinfo = "";
    public int unlockstring1;
    public int unlockstring2;
    public bool isopenunlockui;

    public int GetKey() => id;
}

public sealed class RuneTowerTemplateData : TemplateDict<int, RuneTowerTemplate>;
