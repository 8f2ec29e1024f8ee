namespace Kel;

/// <summary>Where the player is and what goes on there. This alone decides what the main screen shows.</summary>
internal readonly record struct ScreenSituation
{
    private const int NewcomersFilm = 1;

    public MapType Map { get; init; }

    public bool IsInInstance { get; init; }

    /// <summary>None until the server has said which one it is.</summary>
    public DungeonType Dungeon { get; init; }

    /// <summary>The group of films that is running; 0 for none.</summary>
    public int Film { get; init; }

    public bool IsTalking { get; init; }

    public bool IsAtFeast { get; init; }

    public bool IsInCampBattle { get; init; }

    public bool IsMenuOpen { get; init; }

    public static ScreenSituation Now => new()
    {
        Map = SceneManager.Instance.msgScene.mapType == (int)MapType.MirrorInstance
            ? MapType.MirrorInstance
            : (MapType)SceneManager.Instance.CurMapType,
        IsInInstance = SceneManager.Instance.IsInInstance,
        Dungeon = DungeonManager.Instance.CurrentModelId == 0 ? DungeonType.NONE : DungeonManager.Instance.CurrentType,
        Film = TimeLineManager.Instance.FilmGroupID,
        IsTalking = UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_QuestTalk),
        IsAtFeast = WindowMain.Instance is { isMarring: true },
        IsInCampBattle = WindowMain.Instance?.uiBottomRight?.CampBattleScorePanel.Object.IsActiveSelf() == true,
        IsMenuOpen = WindowMain.Instance?.IsSubPanelActive(MainSubPanel.UIFountionBtnList) == true,
    };

    public ScreenParts Parts
    {
        get
        {
            ScreenParts hidden = ScreenParts.None;
            if (Film == NewcomersFilm)
            {
                hidden |=
                    ScreenParts.MapCorner | ScreenParts.LeftEdge | ScreenParts.RightEdge | ScreenParts.NextFunction | ScreenParts.Menu;
            }

            if (Film != 0) hidden |= ScreenParts.Belongings | ScreenParts.Announcements;
            if (IsTalking) hidden |= ScreenParts.Belongings | ScreenParts.BottomEdge;
            if (IsMatch) hidden |= ScreenParts.Choices;

            // A quest's mirror is no instance, but the foe there deserves the same calm.
            if (IsInInstance || Map == MapType.MirrorInstance) hidden |= ScreenParts.Announcements;
            if (IsInInstance || IsBossMap) hidden |= ScreenParts.Chapter;
            if (IsMenuOpen) hidden |= ScreenParts.Announcements | ScreenParts.NextFunction;
            if (Dungeon != DungeonType.NONE || Map == MapType.ACTIVITY || IsInCampBattle)
                hidden |= ScreenParts.NextFunction;
            return ScreenParts.All & ~hidden;
        }
    }

    /// <summary>
    /// What stands at the left edge until the player turns to another tab;
    /// <see cref="UIQuestTrackNew.PanelType.Nomarl"/> for nothing.
    /// </summary>
    public UIQuestTrackNew.PanelType Tracker => this switch
    {
        { IsMatch: true } or { Map: MapType.ACTIVITY, Dungeon: DungeonType.NONE } => UIQuestTrackNew.PanelType.Nomarl,
        { IsBossMap: true } => UIQuestTrackNew.PanelType.Boss,
        { Dungeon: DungeonType.TianYiBattle } => UIQuestTrackNew.PanelType.TianYiBattle,
        { Dungeon: DungeonType.LuanDouBattle } => UIQuestTrackNew.PanelType.LuanDouBattle,
        { Dungeon: not (DungeonType.NONE or DungeonType.PARTY) } => UIQuestTrackNew.PanelType.DungeonPanel,
        { IsAtFeast: true } => UIQuestTrackNew.PanelType.Marring,
        _ => UIQuestTrackNew.PanelType.TaskPanel,
    };

    /// <summary>The features' buttons begin unfolded. They fold in dungeons, battles and the quests' mirrors.</summary>
    public bool UnfoldsButtons => Map switch
    {
        MapType.NONE => !IsInInstance,
        MapType.PUBLIC or MapType.UNDERPLACE_PUBLIC or MapType.CAMP => true,
        _ => false,
    };

    /// <summary>People fight each other here for a while, and for nothing else.</summary>
    public bool IsBattle =>
        IsMatch || Map == MapType.ACTIVITY || Dungeon is DungeonType.TianYiBattle or DungeonType.LuanDouBattle;

    private bool IsMatch => Dungeon is DungeonType.BATTLE or DungeonType.TianTiJJC or DungeonType.DFZC;

    private bool IsBossMap => Map is MapType.Boss or MapType.PersonBoss or MapType.AngryBoss;
}
