namespace Kel;

public sealed partial class GameObjectManager
{
    private const float FilmFadeSeconds = 1;
    private const string PlayerTrack = "MainPlayerTrack";

    /// <summary>Starts the part of the current film that lies in the scene, on the object named by id and name.</summary>
    public void LoadingTimeLineFilm(string name, int id)
    {
        TimeLineManager films = TimeLineManager.Instance;
        if (films.CurItem?.q_Fading == 1) DelegateManager.OnFilmbg?.Invoke(FilmFadeSeconds);
        if (name == "") return;

        if (Stage.Find($"{id}{name}")?.Get<TimelineDirector>() is not { } director)
        {
            Log.Warning($"The scene has no film {id}{name}");
            return;
        }

        films.curDirector = director;
        if (films.CurItem?.q_hasmovie == 1) ClearScreenFor(director);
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
            if (renderer.Exists() && renderer.SharedMaterial?.Shader != shader) renderer.Material = new Material(shader) { MainTexture = renderer.SharedMaterial?.MainTexture };
        }
    }

    private static void ClearScreenFor(TimelineDirector director)
    {
        Player.MainPlayer.StopMove();
        TimeLineManager.Instance.PlayStartMovie = true;
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMain);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UISkipFilm);
        TimeLineManager.Instance.HeadUIShow(false);
        if (director.Timeline?.Tracks.FirstOrDefault(track => track.Name == PlayerTrack) is { } own) director.Bind(own, Player.MainPlayer.MainModel);

        Camera.Main?.CullingMask = Layers.Mask(Layers.Movie, Layers.Walk, Layers.UnWalk, Layers.BlockLayer, Layers.Default);
    }
}
