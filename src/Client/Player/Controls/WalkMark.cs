namespace Kel;

/// <summary>
/// Shows where the user has sent the player. There is one to a scene, which plays anew at each order.
/// </summary>
internal sealed class WalkMark
{
    private const string EffectName = "fx_walk_mark";

    private SceneObject? _template;
    private SceneObject? _mark;

    public WalkMark() => AssetLoader.LoadAsset<SceneObject>(EffectName, template => _template = template);

    public void Show(Vector3 place)
    {
        if (!_template.Exists()) return;

        if (!_mark.Exists()) _mark = _template.Clone();
        _mark.SetActive(false);
        _mark.Position = place;
        _mark.SetActive(true);
    }
}
