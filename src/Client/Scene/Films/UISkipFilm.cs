namespace Kel;

/// <summary>
/// The black bars of a player step, and the button that skips it. Meanwhile it keeps other windows out of the picture.
/// </summary>
public sealed class UISkipFilm : Window
{
    private readonly List<SceneObject> _keptOut = [];

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (TimeLineManager.Instance.PlayStartMovie) TimeLineManager.Instance.SkipButton();
    }

    public override void LateUpdate()
    {
        // The step may have ended while this was loading.
        if (!TimeLineManager.Instance.PlayStartMovie)
        {
            Close(showLastWindow: false);
            return;
        }

        // In every frame, since the rewards of the last fight are still being announced. Questions and
        // warnings lie above these layers.
        for (UILayer layer = UILayer.First; layer <= UILayer.Tip; layer++)
        {
            foreach (SceneObject window in UIManager.Instance.GetLayerRoot(layer).Children)
            {
                if (!window.IsShown || window == Object || window == WindowEffectCenter.Instance?.Object) continue;

                window.LocalScale = Vector3.Zero;
                _keptOut.Add(window);
            }
        }
    }

    public override void OnDisable()
    {
        foreach (SceneObject window in _keptOut.Where(window => window.Exists())) window.LocalScale = Vector3.One;
        _keptOut.Clear();
    }
}
