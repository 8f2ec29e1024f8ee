namespace Kel;

/// <summary>The black bars of a player step, and the button that skips it.</summary>
public sealed class UISkipFilm : Window
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (TimeLineManager.Instance.PlayStartMovie) TimeLineManager.Instance.SkipButton();
    }

    // The step may have ended while this was loading.
    public override void Update()
    {
        if (!TimeLineManager.Instance.PlayStartMovie) Close(showLastWindow: false);
    }
}
