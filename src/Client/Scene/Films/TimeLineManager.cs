namespace Kel;

/// <summary>
/// Plays the cutscenes: groups of steps, each a timeline. During a player step the film has the screen
/// and the controls.
/// </summary>
public sealed partial class TimeLineManager : MonoSingleton<TimeLineManager>
{
    private const int NewcomerGroup = 1;
    internal const int NewcomerMap = 3800;
    private const int FirstStep = 1;
    private const string NoNextStep = "0";

    /// <summary>Where every player step leaves the player.</summary>
    public static readonly Vector3 StagePlace = new(89, 0, 207.2f);

    /// <summary>The player's double in the running film.</summary>
    public SceneObject? curAnimator;

    public TimelineDirector? curDirector;

    /// <summary>The local player, once it has been put into a film.</summary>
    public Player? iplayer;

    public bool chapterEffecting;

    /// <summary>The open maps whose boss has made its entrance.</summary>
    public readonly HashSet<int> BossesMet = [];

    private bool playStartMovie;
    private float beginTimeLineTime;
    private MovieTemplate? _stepToLeave;

    /// <summary>The running step.</summary>
    public MovieTemplate? CurItem { get; set; }

    /// <summary>A player step is playing. Clearing it ends that step.</summary>
    public bool PlayStartMovie
    {
        get => playStartMovie;
        set
        {
            if (playStartMovie && !value) DestoryItem();
            else playStartMovie = value;
        }
    }

    /// <summary>The group of films that is running; 0 for none.</summary>
    public int FilmGroupID => CurItem?.q_GroupID ?? 0;

    /// <summary>A group runs on the newcomers' map.</summary>
    public bool newplayer => FilmGroupID != 0 && Player.MainPlayer.MapModelID == NewcomerMap;

    /// <summary>The first group of films runs, during which much of the main screen is out of reach.</summary>
    public bool IsInOpeningFilm => FilmGroupID == NewcomerGroup;

    public override bool Init()
    {
        DelegateManager.NewFunctionEnd = BeginGuideOf;
        return base.Init();
    }

    public override void Clear()
    {
        Abandon();
        StopAllRoutines();
        BossesMet.Clear();
        iplayer = null;
        npcID = 0;
    }

    // After the timelines and before the cameras, so that no frame is drawn between a step's last shot
    // and what follows.
    public override void LateUpdate()
    {
        if (playStartMovie && curDirector is not { IsPlaying: true }) DestoryItem();
        else if (_stepToLeave is not null && _stepToLeave == CurItem) FilmTrigger(0, activebyTrigger: true);
        _stepToLeave = null;
    }

    // Behind a window the guide would find nothing to point at. It begins by itself once the main screen is free.
    private void BeginGuideOf(int function)
    {
        if (CurItem is not null || !UIManager.Instance.IsMainScreenPartlyCovered) TriggerGuideBegin((int)GuideTriggerType.Level, function);
    }

    /// <summary>Starts the group that belongs to a map, if there is one.</summary>
    public void CheckTimeLineFilmScene(int mapModelID)
    {
        Log.Error($"当前地图id：{mapModelID}");

        // All rows, since the first steps of all groups share one key. On the public ferry the server
        // would cast nobody.
        bool isInInstance = SceneManager.Instance.msgScene.instanceID > 0;
        CurItem = Array.Find(MovieTemplateData.Rows,
            row => row.q_Index == FirstStep && row.q_SceneID == mapModelID && (isInInstance || row.q_GroupID != NewcomerGroup));
        if (CurItem is not { } first) return;

        if (IsInOpeningFilm) beginTimeLineTime = (float)Time.RealtimeSinceStart;
        MonsterAI(FilmControl.Release);
        if (first.q_hasmovie == 1) StartMoviePrepare();
        GameObjectManager.Instance.LoadingTimeLineFilm(first.q_MovieName, mapModelID);
        Log.Error($"加载场景后播发电影分镜头：{first.q_MovieName}");
    }

    public void ShowNextFilmCamera()
    {
        int map = Player.MainPlayer.MapModelID;
        if (map == 0 || playStartMovie || CurItem is not { q_GroupID: not 0 } step) return;

        StopTimeline();
        if (step.q_NextMovieName == NoNextStep)
        {
            EndGroup();
        }
        else if (FindNext(step) is { } next)
        {
            CurItem = next;
            Log.Error($"开始播发下一个电影分镜头：{next.q_MovieName}");
            GameObjectManager.Instance.LoadingTimeLineFilm(next.q_MovieName, map);
        }
        else
        {
            GiveUp($"The film table has no step '{step.q_NextMovieName}'");
        }
    }

    /// <summary>Ends the running step. All of it is cleared away before the next one begins.</summary>
    public void DestoryItem()
    {
        MovieTemplate? ended = CurItem;
        playStartMovie = false;
        StopTimeline();
        StrikeSet();
        if (ended is { q_hasmovie: 1 }) HandBack(ended);
        MonsterAI(FilmControl.Release);
        HeadUIShow(true);

        if (ended is { q_hasmovie: 1 }) FilmTrigger(0, activebyTrigger: true);
        else if (ended is { q_NextMovieName: NoNextStep }) EndGroup();
    }

    public void SkipButton() => DestoryItem();

    /// <summary>Ends the group wherever it stands, and gives the player the screen.</summary>
    public void CloseFilm()
    {
        if (CurItem is null && !playStartMovie) return;

        if (IsInOpeningFilm && FilmHero != 0) HeroManager.Instance.OnReqSetFightHeroMessage(FilmHero, 0);
        Abandon();
        ShowAllUI();
        HeadUIShow(true);
    }

    public void LeaveFilm()
    {
        if (SceneManager.Instance.msgScene.instanceID > 0) MsgManager.Instance.SendLeaveInstance();
    }

    public void ShowAllUI()
    {
        UIManager.Instance.OpenMainWindow();

        // The main screen may be open already, with the panels that the film has closed.
        WindowMain.Instance?.UpdateUI(WindowMain.AllPanels);
    }

    /// <summary>Between the films of a group the player sees the main window alone.</summary>
    public void ShowUI() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMain);

    public void HeadUIShow(bool show)
    {
        Player.MainPlayer.HasHeadUI = show;
        GameObjectManager.Instance.InvokeMapObjects<MonsterObject>(monster => monster.HasHeadUI = show);
    }

    /// <summary>Without its step a group could never end, so it ends here.</summary>
    internal void GiveUp(string reason)
    {
        Log.Warning($"{reason}; the film is skipped");
        EndGroup();
    }

    /// <summary>The running step is left in this frame, and only once, however many ask for it.</summary>
    internal void LeaveStep() => _stepToLeave = CurItem;

    /// <summary>Takes screen and controls for a player step.</summary>
    internal void ClearScreen()
    {
        Player.MainPlayer.StopMove();
        playStartMovie = true;
        UIManager.Instance.HideFunctionUI();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UITriggerCase, showLastWindow: false);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMain, showLastWindow: false);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UISkipFilm);
        HeadUIShow(false);

        Effect.EndBlows();
        Camera.Main?.CullingMask = Layers.Mask(Layers.Movie, Layers.Walk, Layers.UnWalk, Layers.BlockLayer, Layers.Default);
    }

    // Names may repeat from map to map.
    private static MovieTemplate? FindNext(MovieTemplate step) =>
        Array.Find(MovieTemplateData.Rows, row => row.q_MovieName == step.q_NextMovieName && row.q_GroupID == step.q_GroupID)
        ?? Array.Find(MovieTemplateData.Rows, row => row.q_MovieName == step.q_NextMovieName);

    private void EndGroup()
    {
        bool wasNewcomers = IsInOpeningFilm;
        CloseFilm();
        LeaveFilm();
        if (!wasNewcomers || !AllSDKManager.Instance.Exists()) return;

        var entries = new Dictionary<string, object> { ["SpendTime"] = $"{(float)Time.RealtimeSinceStart - beginTimeLineTime}" };
        AllSDKManager.Instance.SubmitData(SubmitType.SubmitType_NewFBActive, entries);
    }

    // The step is forgotten first, so that its clips ask nothing more of the server as they stop.
    private void Abandon()
    {
        CurItem = null;
        playStartMovie = false;
        monsterlist.Clear();
        StopTimeline();
        StrikeSet();
        WindowMain.Instance?.uiBottomRight?.isfilm = false;
        WindowMain.Instance?.uiBottom?.hac.IsNewPlayer = false;
    }

    private void StopTimeline()
    {
        TimelineDirector? director = curDirector;
        curDirector = null;
        director?.Stop();
        _stepToLeave = null;
    }

    private void StrikeSet()
    {
        Camera.Main?.CullingMask = Layers.All & ~Layers.Mask(Layers.Movie);
        if (curAnimator.Exists()) curAnimator.Destroy();
        curAnimator = null;
        if (iplayer.Exists()) iplayer.CMController.RemoveBossCameraView();
        if (UIManager.Instance.Exists()
            && UIManager.Instance.GetInstantiateWindow(UI_ID_ENUM.UISkipFilm) is { Object.ActiveSelf: true } bars)
        {
            bars.Close(showLastWindow: false);
        }
    }

    private void HandBack(MovieTemplate ended)
    {
        Player player = Player.MainPlayer;
        if (iplayer.Exists())
        {
            player.Idle();
            MsgManager.Instance.SendMoveMessage(
                StagePlace, player.Object.Euler.Y, default, (int)PersonBaseStatus.MOVE_TANSMIT, player.ID);
            player.Position = StagePlace.OnGround();
            iplayer.Object.SetActive(true);
        }

        player.CMController.freeLookCinema.Heading = ended.q_Rotation;
        player.CMController.freeLookCinema.Cut();
        DelegateManager.OnQuestLongTalkClosed?.Invoke();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMain);

        // The closing talk marks the newcomer too, but who skips never hears that.
        if (IsInOpeningFilm) WindowMain.Instance?.uiBottom?.hac.IsNewPlayer = true;

        // A sound clip ends the map's music with its own.
        SceneManager.Instance.PlaySceneMusic();
    }
}
