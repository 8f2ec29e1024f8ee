/*
 * Builds a scene object from a packed template document and hands it, with the packed bytes, to
 * TemplateReload, which compares later saves against those bytes.
 */
namespace Kel.Engine;

internal sealed class TemplateImporter : IAssetImporter
{
    public string Extension => TemplateDocument.Extension;

    public Type AssetType => typeof(SceneObject);

    public object Decode(AssetSource source) => TemplateDocument.Read(source.Bytes);

    public EngineObject Create(object decoded, AssetSource source)
    {
        SceneObject template = TemplateBuilder.BuildAndLog((TemplateDocument)decoded, TemplateContext.Live);
        TemplateReload.Watch(template, source.Bytes);
        return template;
    }
}
