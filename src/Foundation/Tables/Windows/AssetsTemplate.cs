namespace Kel;

/// <summary>An asset package with its download level, and whether it stays loaded.</summary>
[ConfigStructAttr]
public sealed class AssetsTemplate : ITemplate<string>, IAsset
{
    public string bundleName = "";
    public string file = "";
    public int level;
    public bool isResident;

    public string GetKey() => bundleName;

    public override string ToString() => bundleName;

    public string GetName() => bundleName;

    public int GetLevel() => level;
}

public sealed partial class AssetsTemplateData : TemplateDict<string, AssetsTemplate>;
