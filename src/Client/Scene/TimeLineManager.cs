namespace Kel;

/// <summary>Plays the cutscenes.</summary>
public sealed partial class TimeLineManager : MonoSingleton<TimeLineManager>
{
    /// <summary>The player's double in the running film.</summary>
    public SceneObject? curAnimator;

    /// <summary>The opening film is running, which takes the controls away.</summary>
    public bool PlayStartMovie { get; set; }

    public override void Clear() => CloseFilm();

    public void CloseFilm() => (curAnimator, PlayStartMovie) = (null, false);
}
