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

public sealed partial class AssetsTemplateData : TemplateDict<string, AssetsTemplate>
{
    /// <summary>For authoring tools: forgets the rows of the array, but not those of the key map.</summary>
    public void ClearFile() => Array.Clear(data ?? []);

    /// <summary>For authoring tools: the first row of a name wins.</summary>
    public void Add(AssetsTemplate row) => dataMap.TryAdd(row.bundleName, row);
}
