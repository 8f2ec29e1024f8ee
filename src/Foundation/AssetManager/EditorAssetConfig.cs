namespace kel.core;

/// <summary>What an authoring tool records of the packages.</summary>
public sealed class EditorAssetConfig
{
    public List<EditorAssetData> data = [];
}

public sealed class EditorAssetData
{
    public string bundleName = "";
    public string file = "";
    public int level;
}
