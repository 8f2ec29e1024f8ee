namespace Kel.Engine;

/// <summary>A place in a camera's one order, such as between two widgets.</summary>
/// <param name="Clip">Min x, min y, max x, max y of the viewport from 0 to 1, y up; all zero for none.</param>
public readonly record struct DrawPlace(int Queue, Vector4 Clip = default);

/// <summary>
/// A component that is drawn, while it runs and is not at scale 0, by each camera that sees its object's layer.
/// </summary>
public abstract class ObjectRenderer : Component
{
    internal static readonly RunningSet<ObjectRenderer> Running = new();

    [Cloned]
    private Material[] _materials = [];
    private bool _ownsMaterials;

    /// <summary>The materials as they are: changing one changes all that use it.</summary>
    public Material[] SharedMaterials
    {
        get => _materials;
        set
        {
            _materials = value;
            _ownsMaterials = false;
        }
    }

    /// <summary>The first of <see cref="SharedMaterials"/>.</summary>
    public Material? SharedMaterial
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => SharedMaterials = value is null ? [] : [value, .. _materials.Skip(1)];
    }

    /// <summary>The renderer's own copies of the materials, made when first asked for.</summary>
    public Material[] Materials
    {
        get
        {
            if (!_ownsMaterials) _materials = Array.ConvertAll(_materials, static shared => new Material(shared));
            _ownsMaterials = true;
            return _materials;
        }
    }

    /// <summary>The first of <see cref="Materials"/>.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? Materials[0] : null;
        set => SharedMaterial = value;
    }

    public bool CastsShadows { get; set; } = true;

    /// <summary>Where it is drawn, whatever the queues of its materials; null leaves it to them.</summary>
    public DrawPlace? Place { get; set; }

    internal sealed override OrderRole OrderRole => OrderRole.Renderer;

    /// <summary>A subclass that overrides it must call it.</summary>
    public override void OnEnable() => Running.Add(this);

    /// <inheritdoc cref="OnEnable"/>
    public override void OnDisable() => Running.Remove(this);

    /// <inheritdoc cref="OnEnable"/>
    public override void OnCloned(Component original, CloneMap map)
    {
        // What the original does to its own materials later must not show on the copy.
        if (((ObjectRenderer)original)._ownsMaterials) _ = Materials;
    }

    internal bool IsShownOn(int layers) => Layers.Contains(layers, Object.Layer) && Object.IsShown;

    /// <summary>
    /// Adds what it shows to a list, unless that lies outside the list's frustum. It changes nothing on the stage.
    /// </summary>
    protected internal abstract void Submit(DrawList list);
}
