namespace Kel;

/// <summary>The requests to leave a map. Nothing changes here until the server answers with another.</summary>
internal static class WaysOut
{
    private const int TownMap = 600;
    private const int FightingText = 700810;
    private const int AlreadyInTownText = 690612;
    private const int ReturnQuestionText = 700796;
    private const int StationQuestionText = 727165;
    private const int DungeonQuestionText = 722030;

    public static Readiness ToTown =>
        Player.MainPlayer.FightStatus == PersonBaseStatus.Fight ? Readiness.NotBy(FightingText)
        : SceneManager.Instance.CurMapModelID == TownMap ? Readiness.NotBy(AlreadyInTownText)
        : BattleWidgets.Unescorted;

    /// <summary>
    /// Whoever is carried elsewhere gives up the fight here, and the entry that it has cost. That is for the button that asks.
    /// </summary>
    public static Readiness ToElsewhere => Readiness.When(
        !SceneManager.Instance.IsInInstance || IsLeftFreely || (MapType)SceneManager.Instance.CurMapType == MapType.PARTY,
        QuestText.LeaveFirst);

    /// <summary>The same for one map, to which doors may lead from here.</summary>
    public static Readiness To(int map) => ToElsewhere is { IsReady: false } held
        && Player.MainPlayer is var player
        && map != player.MapModelID
        && MapRoute.Find(player.MapModelID, map, player.FactionID).Count == 0 ? held : Readiness.Ready;

    private static bool IsLeftFreely =>
        (MapType)SceneManager.Instance.CurMapType is MapType.ACTIVITY or MapType.AngryBoss or MapType.Boss;

    public static void ReturnToTown() => WindowMessageTips.ConfirmHere(ReturnQuestionText, TravelToTown);

    public static void LeaveStation()
    {
        if (Player.MainPlayer.BaseStatus == PersonBaseStatus.STATIC_GATHER) return;

        WindowMessageTips.ConfirmHere(StationQuestionText, GiveUpInstance);
    }

    /// <param name="confirmed">Runs if the player was asked, and agreed.</param>
    public static void LeaveDungeon(Action confirmed)
    {
        if (IsLeftFreely)
        {
            MsgManager.Instance.SendTransmitMessage(TransmitType.OutOfMap);
            return;
        }

        WindowMessageTips.ConfirmHere(DungeonQuestionText, () =>
        {
            GiveUpInstance();
            TimeLineManager.Instance.CloseFilm();
            confirmed();
        });
    }

    /// <summary>
    /// Out by the player's own wish, and so an errand that isn't done ends: out there it might fight on for nothing.
    /// </summary>
    public static void GiveUpInstance()
    {
        if (QuestManager.Instance.CurQuest is not { isComplete: true }) Player.MainPlayer.AiTaskContainer.StopAllAI();
        MsgManager.Instance.SendLeaveInstance();
    }

    private static void TravelToTown()
    {
        (int map, Vector3 place) = GlobalConfigTemplateData.GetStr("returnPos").Split(',') is [var id, var x, var y, var z, ..]
            ? (PackedText.IntOrZero(id), new Vector3(PackedText.FloatOrZero(x), PackedText.FloatOrZero(y), PackedText.FloatOrZero(z)))
            : default;
        MsgManager.Instance.SendTransmitMessage(TransmitType.ToPlace, map, place);
    }
}
