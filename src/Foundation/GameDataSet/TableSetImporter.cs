namespace kel.core;

/// <summary>Makes the packed tables a template; a clone of it is the running table set.</summary>
internal sealed class TableSetImporter : IAssetImporter
{
    public string Extension => PackedTableSet.EntryExtension;

    public Type AssetType => typeof(SceneObject);

    public bool IsReusable => true;

    public object Decode(AssetSource source) => PackedTableSet.FromBytes(source.Bytes);

    public EngineObject Create(object decoded, AssetSource source)
    {
        SceneObject template = SceneObject.CreateTemplate(source.Name);
        template.Add<TemplateDataAssets>(set => set.Stored = (PackedTableSet)decoded);
        return template;
    }
}
