namespace Kel;

/// <summary>
/// The skin of a pooled model as it arrived, so that flashes and fades can be undone before the model goes back.
/// </summary>
internal readonly struct ModelSkin
{
    private readonly SkinnedMeshRenderer? _renderer;
    private readonly Material[] _arrivedWith;
    private readonly Shader? _shader;

    public ModelSkin(SceneObject model)
    {
        _renderer = FindRenderer(model);
        _arrivedWith = _renderer?.SharedMaterials ?? [];
        _shader = Shared?.Shader;
    }

    public Material? Shared => _renderer?.SharedMaterial;

    // PERF: made only on demand, since the copies of a model are drawn at once only while they share their materials.
    public Material? Own => _renderer?.Material;

    public void Restore()
    {
        if (!_renderer.Exists()) return;

        _renderer.SharedMaterials = _arrivedWith;
        if (_shader is not null) _arrivedWith[0].Shader = _shader;
    }

    private static SkinnedMeshRenderer? FindRenderer(SceneObject model)
    {
        if (model.GetOrAdd<BodyPoint>().SkinRender is { } skin) return skin.Get<SkinnedMeshRenderer>();

        foreach (SceneObject child in model.Children)
        {
            if (child.Get<SkinnedMeshRenderer>() is { } renderer) return renderer;
        }

        return null;
    }
}
