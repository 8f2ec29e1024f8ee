namespace Kel;

/// <summary>Beside a film's director: puts a double of the local player into the film.</summary>
public sealed class MainPlayerTrack : Component
{
    /// <summary>The name of a track for every role. One named "occupation_sex" acts on such roles alone.</summary>
    public const string AnyRole = "Player";

    private const string FilmShader = "KEL/Cutout/Diffuse";

    public bool hasPlayerInMovie;

    private static TimeLineManager Films => TimeLineManager.Instance;

    public static bool IsRoleTrack(TimelineTrack track) =>
        track.Kind == TrackKind.Animation
            && (track.Name == AnyRole || track.Name is [>= '1' and <= '9', '_', '1' or '2']);

    public void MovieStart()
    {
        if (!hasPlayerInMovie) return;

        Player player = Player.MainPlayer;
        if (WindowMain.Instance?.uiBottom?.hac.IsNewPlayer == true)
            player.CMController.SetBossCameraView(player.Object, 2);
        SetRoleAnimator();
        if (Get<TimelineDirector>() is not { Timeline: { } timeline } director || !Films.curAnimator.Exists()) return;

        foreach (TimelineTrack track in timeline.Tracks.Where(IsRoleTrack))
        {
            if (track.Name == AnyRole || track.Name == $"{player.Job}_{player.Gender}")
                director.Bind(track, Films.curAnimator);
        }
    }

    public void SetRoleAnimator()
    {
        if (Films.curAnimator.Exists()) return;

        Films.iplayer = Player.MainPlayer;
        if (Films.iplayer.Object.GetBelow<Animator>() is not { } original) return;

        // Switched off until it is rid of what belongs to the living player.
        SceneObject copy = Films.curAnimator = original.Object.Clone(active: false);
        foreach (BaseHUDHead head in copy.GetAllBelow<BaseHUDHead>(includeInactive: true)) head.Object.DestroyNow();
        foreach (Effect effect in copy.GetAllBelow<Effect>(includeInactive: true)) effect.Object.DestroyNow();
        foreach (Collider body in copy.GetAllBelow<Collider>(includeInactive: true)) body.DestroyNow();
        copy.Position = Vector3.Zero;
        copy.SetLayerRecursively(Layers.Movie);
        copy.SetActive(true);
        DelegateManager.OnStartMovieFindTarget?.Invoke();

        // The player may be flashing from a blow, or fading.
        GameObjectManager.Instance.DealRenderQueue(
            copy.GetAllBelow<SkinnedMeshRenderer>(includeInactive: true), FilmShader);
    }
}
