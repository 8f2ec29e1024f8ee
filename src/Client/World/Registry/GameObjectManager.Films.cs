namespace Kel;

public sealed partial class GameObjectManager
{
    private const float FilmFadeSeconds = 1;

    /// <summary>
    /// Starts the part of the current film that lies in the scene, on the object named by id and name.
    /// </summary>
    public void LoadingTimeLineFilm(string name, int id)
    {
        TimeLineManager films = TimeLineManager.Instance;
        if (films.CurItem?.q_Fading == 1) DelegateManager.OnFilmbg?.Invoke(FilmFadeSeconds);
        if (name == "") return;

        if (DirectorOf($"{id}{name}") is not { } director)
        {
            films.GiveUp($"The scene has no film {id}{name}");
            return;
        }

        films.curDirector = director;
        if (films.CurItem?.q_hasmovie == 1)
        {
            films.ClearScreen();
            director.Get<MainPlayerTrack>()?.MovieStart();
        }
        else if (!WindowMain.isShow)
        {
            films.ShowUI();
        }

        director.Play();
    }

    /// <summary>Gives the renderer of the object a material of its own, with that shader.</summary>
    public void DealRenderQueue(SceneObject? model, string shaderName)
    {
        if (model.Exists()) DealRenderQueue([model.Get<ObjectRenderer>()], shaderName);
    }

    public void DealRenderQueue(IReadOnlyList<ObjectRenderer?>? renderers, string shaderName)
    {
        if (renderers is null || ShaderLibrary.Find(shaderName) is not { } shader) return;

        foreach (ObjectRenderer? renderer in renderers)
        {
            if (renderer.Exists() && renderer.SharedMaterial?.Shader != shader)
            {
                renderer.Material = new Material(shader) { MainTexture = renderer.SharedMaterial?.MainTexture };
            }
        }
    }

    // A timeline of that name joins the scene when it is first needed, and goes with it.
    private static TimelineDirector? DirectorOf(string film)
    {
        if (Stage.Find(film)?.Get<TimelineDirector>() is { } placed) return placed;
        if (Assets.PackageWith(film) is null || Assets.Load<Timeline>(film) is not { } timeline) return null;

        var holder = new SceneObject(film);
        holder.Add<MainPlayerTrack>().hasPlayerInMovie = timeline.Tracks.Any(MainPlayerTrack.IsRoleTrack);
        return holder.Add<TimelineDirector>(director => director.Timeline = timeline);
    }
}
