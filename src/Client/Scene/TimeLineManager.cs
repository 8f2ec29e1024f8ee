namespace Kel;

/// <summary>Plays the cutscenes.</summary>
public sealed partial class TimeLineManager : MonoSingleton<TimeLineManager>
{
    /// <summary>The player's double in the running film.</summary>
    public SceneObject? curAnimator;

    /// <summary>The opening film is running, which takes the controls away.</summary>
    public bool PlayStartMovie { get; set; }

    /// <summary>The group of films that is running; 0 for none.</summary>
    public int FilmGroupID { get; set; }

    /// <summary>The film that runs is one of those for new players.</summary>
    public bool newplayer { get; set; }

    /// <summary>The first group of films runs, during which much of the main screen is out of reach.</summary>
    public bool IsInOpeningFilm => FilmGroupID == 1;

    public override void Clear() => CloseFilm();

    /// <summary>Between the films of a group the player sees the main window alone.</summary>
    public void ShowUI() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMain);

    public void CloseFilm() => (curAnimator, PlayStartMovie, FilmGroupID) = (null, false, 0);
}
