using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Kel.Engine;

/// <summary>A parsed .glb file, and the way from its space into ours.</summary>
internal sealed class GlbFile
{
    private readonly AssetSource _source;
    private readonly Vector3 _mirror;

    public GlbFile(AssetSource source)
    {
        _source = source;
        Root = Once(() => ModelRoot.ParseGLB(source.Bytes, new ReadSettings { Validation = ValidationMode.Skip }));
        Scene = Root.DefaultScene ?? Root.LogicalScenes[0];
        IsMirrored = (bool?)Extras["leftHanded"] != true;
        _mirror = new Vector3(IsMirrored ? -1 : 1, 1, 1);
    }

    public ModelRoot Root { get; }
    public Scene Scene { get; }
    public string Name => _source.Name;
    public JsonObject Extras => ExtrasOf(Scene);

    /// <summary>The file is right-handed, as the standard has it, so x changes its sign.</summary>
    public bool IsMirrored { get; }

    /// <summary>For messages.</summary>
    public string Place => $"{_source.EntryName} in {_source.Package.Name}";

    public static JsonObject ExtrasOf(ExtraProperties owner) => owner.Extras as JsonObject ?? [];

    /// <inheritdoc cref="DecodedAssets.Get{T}"/>
    public T Once<T>(Func<T> decode) where T : class => DecodedAssets.Get(_source, decode);

    public Vector3 Convert(Vector3 vector) => vector * _mirror;

    public Quaternion Convert(Quaternion turn) =>
        Quaternion.Normalize(IsMirrored ? new(turn.X, -turn.Y, -turn.Z, turn.W) : turn);

    public Matrix4x4 Convert(Matrix4x4 matrix) =>
        Matrix4x4.CreateScale(_mirror) * matrix * Matrix4x4.CreateScale(_mirror);

    public BonePose RestOf(Node node)
    {
        var local = node.LocalTransform.GetDecomposed();
        return new BonePose(Convert(local.Translation), Convert(local.Rotation), local.Scale);
    }

    /// <summary>Another asset that the file names, from its own package if that has one. Main thread only.</summary>
    public T? Load<T>(string name) where T : EngineObject
    {
        AssetPackage? package = _source.Package.Contains(name, typeof(T))
            ? _source.Package
            : Assets.PackageWith(name, typeof(T));
        if (package is null) Log.Fault($"{Place} needs the {typeof(T).Name} '{name}', which no package holds");
        return package?.Load<T>(name);
    }
}
