namespace Kel;

// The objects that windows hang under. What hangs later is drawn over what hangs earlier.
public sealed partial class UIManager
{
    private const float FarAway = 100000;

    private SceneObject[] _layers = [];

    public SceneObject GetUIRoot() => WidgetScreen.Root;

    public SceneObject GetLayerRoot(UILayer layer) => _layers[(int)layer];

    /// <summary>Hides or shows all layers from the main screen up to, but without, the loading screen.</summary>
    public void HideAllUI(bool hide)
    {
        for (UILayer layer = UILayer.Bottom; layer <= UILayer.Top; layer++) GetLayerRoot(layer).SetActiveScale(!hide);
    }

    /// <summary>Puts a window at its position, in front of the others of its layer and depth.</summary>
    internal void PutOnTop(UIData data)
    {
        SceneObject layer = GetLayerRoot(data.Layer);
        data.Object.SetParent(layer, keepWorld: false);
        data.Object.LocalPosition = data.Position;

        int behind = 0;
        foreach (SceneObject sibling in layer.Children)
        {
            if (sibling != data.Object && (sibling.Get<UIData>()?.Depth ?? 0) <= data.Depth) behind++;
        }

        data.Object.SiblingIndex = behind;
    }

    private void CreateRoots()
    {
        // Panels, so that no depth inside a window lifts it out of its layer.
        _layers = [.. Enum.GetNames<UILayer>().Select(name => new SceneObject(name, GetUIRoot()).Add<ClipPanel>().Object)];

        var pools = new SceneObject("Pools");
        SceneObject objects = pools.Add<PoolManager>().RootObject;
        objects.SetParent(null);
        objects.SurvivesSceneChange = true;
        pools.SetParent(GetUIRoot(), keepWorld: false);
        pools.LocalPosition = new Vector3(FarAway);
        pools.LocalScale = Vector3.Zero;
    }
}
