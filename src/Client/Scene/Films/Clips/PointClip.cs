namespace Kel;

/// <summary>Hangs an arrow over a button of the main screen, for the rest of the step.</summary>
public sealed class PointClip : ClipBehaviour
{
    private const string Arrow = "FilmPointer";

    public string Button = "";

    public override void OnClipStart()
    {
        if (WindowMain.Instance?.Object.FindBelow(Button) is not { } button
            || Assets.Load<SceneObject>(Arrow)?.Clone(button) is not { } arrow)
        {
            return;
        }

        arrow.Name = Arrow;
        arrow.SetLayerBelow(button.Layer);
    }
}

/// <summary>Goes with the step in which it was made, and leaves the pointing to a guide while one runs.</summary>
public sealed class FilmPointer : Component
{
    private MovieTemplate? _step;

    public override void OnCreate() => _step = TimeLineManager.Instance.CurItem;

    public override void Update()
    {
        if (TimeLineManager.Instance.CurItem != _step) Object.Destroy();
        else Object.SetActiveScale(!NoviceGuideManager.Instance.IsOnGuiding);
    }
}
