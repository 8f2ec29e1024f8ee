namespace Kel.Engine;

/// <summary>
/// Makes templates of .glb entries; a broken one gives a stand-in. docs/rendering.md describes the files.
/// </summary>
public sealed class ModelImporter : IAssetImporter
{
    public string Extension => ".glb";

    public Type AssetType => typeof(SceneObject);

    /// <summary>
    /// A template for a model that is broken or missing: a chequered box of a person's size, which takes any state.
    /// </summary>
    public static SceneObject StandIn(string name)
    {
        SceneObject root = SceneObject.CreateTemplate(name);
        root.Add<Animator>();
        var skin = new SceneObject("skin", root) { LocalPosition = new Vector3(0, 0.9f, 0), LocalScale = new Vector3(0.6f, 1.8f, 0.6f) };
        SkinnedMeshRenderer box = skin.Add<SkinnedMeshRenderer>();
        box.Mesh = Shapes.Cube;
        box.SharedMaterial = new Material(ShaderLibrary.Lit) { MainTexture = Texture.Missing };
        _ = new SceneObject("Up", root) { LocalPosition = new Vector3(0, 2, 0) };
        _ = new SceneObject("Medium", root) { LocalPosition = skin.LocalPosition };
        _ = new SceneObject("Down", root);
        return root;
    }

    public object Decode(AssetSource source)
    {
        try
        {
            return new GlbModel(new GlbFile(source));
        }
        catch (Exception error)
        {
            // The reader has no one kind of exception for a bad file.
            Log.Fault($"{source.EntryName} in {source.Package.Name} is not a readable model: {error.Message}");
            return StandIn(source.Name);
        }
    }

    public EngineObject Create(object decoded, AssetSource source) =>
        decoded is GlbModel model ? model.Link() : (SceneObject)decoded;
}
