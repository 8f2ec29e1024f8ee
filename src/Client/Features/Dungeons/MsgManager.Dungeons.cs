/*
 * Carries the dungeon messages between client and server. Requests are built and sent here;
 * replies are stored in a manager first, and then listeners are told or a window is opened,
 * because those read the stored data. The type kept by ResInstanceInfoMessage decides how later
 * change and finish messages are shown. Entering a map closes leftover dungeon windows and, if the
 * map is an instance, reports the arrival to the server.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int DungeonEnteredGuide = 10;

    /// <summary>
    /// Closed on each map entry by CloseDungeonWindows; the result window is handled apart, through
    /// its own closing method.
    /// </summary>
    private static readonly UI_ID_ENUM[] DungeonWindows =
    [
        UI_ID_ENUM.UIDungeonEntry, UI_ID_ENUM.UIExpInspire, UI_ID_ENUM.UI_Efficient, UI_ID_ENUM.UISelectDoubleCard, UI_ID_ENUM.UIDragCard,
    ];

    /// <summary>
    /// The answer arrives in ResInstanceListByTypeMessage and is announced to all list listeners,
    /// so a listener has to pick out its own type.
    /// </summary>
    public void ReqInstanceListByTypeMessage(int type) => new ReqInstanceListByTypeMessage { type = type }.Send();

    /// <param name="fightType">A <see cref="DungeonFightType"/>.</param>
    public void ReqEnterInstanceMessage(int modelID, int fightType) =>
        new ReqEnterInstanceMessage { modelID = modelID, fightType = fightType }.Send();

    public void SendLoadedInstance(long id) => new ReqLoadedInstanceMessage { id = id }.Send();

    public void ReqNextStageMessage(long id, int type) =>
        new ReqNextStageMessage { id = id, instanceType = type }.Send();

    public void ReqCardsListMessage(long id)
    {
        // An id of 0 stands for no draw, so nothing is asked.
        if (id == 0) return;

        // Noted before sending, because UIDragCards takes the id of its draw from here when the
        // cards are dealt.
        UIDragCards.receivedCardId = id;
        new ReqCardsListMessage { id = id }.Send();
    }

    /// <param name="act">0 turns a card, 1 ends the draw.</param>
    public void ReqClickCardMessage(long id, int act)
    {
        // UIDragCards also calls this on closing, when its id may have been reset to 0; nothing is
        // sent then.
        if (id != 0) new ReqClickCardMessage { id = id, act = act }.Send();
    }

    [MessageHandler]
    public void ResInstanceListByTypeMessage(ResInstanceListByTypeMessage msg)
    {
        // Must come before the calls below, since UIDungeonMain and UILockDemonTower read the new
        // entries from DungeonManager and not from the event.
        DungeonManager.Instance.SetInstanceInfoDic(msg.InstanceInfos);
        if (UIBattleArenaInfo.Instance is { battle: not null } ladder) ladder.SetData();
        DelegateManager.UpdateInstanceInfo?.Invoke();
        DelegateManager.OnGetInstanceList?.Invoke();
        DelegateManager.OnFoodOfLoveDungeonInfo?.Invoke();
        DelegateManager.DemonTowerData?.Invoke();
    }

    [MessageHandler]
    public void ResInstanceInfoMessage(ResInstanceInfoMessage msg)
    {
        DungeonManager dungeons = DungeonManager.Instance;
        var type = (DungeonType)msg.type;
        // Stored before listeners are called. The type is read again when the dungeon changes or
        // finishes, so it must be kept after this message.
        dungeons.CurrentModelId = msg.modelID;
        dungeons.CurrentType = type;
        DelegateManager.InstanceInfoMessage?.Invoke(msg);
        WindowMain.Instance?.FollowSituation();

        // Called for other types too, with false, so the score panel does not stay from an earlier
        // battle.
        TopRight?.SetBattleScorePanle(type is DungeonType.BATTLE or DungeonType.TianTiJJC);
        if (dungeons.IsPlayerBattle) FitScreenToBattle(msg);

        // Now, rather than at the last blow. A stage's end waits only for a roll whose window has opened.
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDungeonFinsh, preload: true, []);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Roll, preload: true, []);
        if (msg.modelID != 0) NoviceGuideManager.Instance.TriggerNoviceGuide(DungeonEnteredGuide, msg.modelID);
    }

    [MessageHandler]
    public void ResInstanceInfoChangeMessage(ResInstanceInfoChangeMessage msg)
    {
        DelegateManager.InstanceChangeInfoMessage?.Invoke(msg);
        // Only the lock-demon tower shows the floor from this message; other dungeons rely on the
        // listeners above.
        if (DungeonManager.Instance.CurrentType == DungeonType.LOCKDEMONTOWER) UIManager.Instance.ShowLayer(msg);
    }

    [MessageHandler]
    public void ResInstanceFinishMessage(ResInstanceFinishMessage msg)
    {
        Log.Error("副本结算消息");
        // Kept before a window is opened, so the result is there to be read.
        DungeonManager.Instance.InstanceFinish = msg;

        // A won rune tower with a rune to unlock opens the rune window in place of the result.
        // HasUnlockRune is read only after the type and the win are confirmed.
        bool unlocksRunes = DungeonManager.Instance.CurrentType == DungeonType.RunTower && msg.successful
            && UIRuneUnlockShow.HasUnlockRune;
        UIManager.Instance.OpenWindow(unlocksRunes ? UI_ID_ENUM.UIRuneUnlockShow : UI_ID_ENUM.UIDungeonFinsh);
        TimeLineManager.Instance.PlayStartMovie = false;
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UISelectDoubleCard);
    }

    [MessageHandler]
    public void ResXianYuanCardListMessage(ResXianYuanCardListMessage msg)
    {
        // Stored first for the window opened on the next line.
        DungeonManager.Instance.SelectCardIdList = msg.iconIds;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UISelectDoubleCard);
    }

    [MessageHandler]
    public void ResCardsListMessage(ResCardsListMessage msg)
    {
        // UIDragCards deals from this field in Open, so it has to be set before the window opens.
        DataManager.Instance.ResCardsList = msg;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDragCard);
    }

    /// <summary>
    /// Reaches UIDragCards through the delegate; with no listener the message is dropped.
    /// </summary>
    [MessageHandler]
    public void ResShowCardsMessage(ResShowCardsMessage msg) => DelegateManager.DragCardEvent?.Invoke(msg);

    public void SendReqLDTRankInfoMessage(int rankType)
    {
        new ReqsLDTRankInfoMessage { RankType = rankType }.Send();
        Log.Info($"发送锁妖塔排行请求，类型：{rankType}");
    }

    [On(Order.Early, 1)]
    private static void ForgetLastDungeon(MapEntered entered) =>
        UIQuestTrackNew.Instance?.uiDungeon?.OnMapLoaded(entered.IsInstance);

    [On(Order.Late)]
    private void TellArrival(MapEntered entered)
    {
        // Ordinary maps report nothing; only an instance sends its id.
        if (entered.IsInstance) SendLoadedInstance(entered.Instance);
    }

    /// <summary>What belonged to a dungeon or its door is out of date.</summary>
    [On]
    private static void CloseDungeonWindows(MapEntered _)
    {
        if (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIDungeonFinsh) is UIDungeonFinish result) result.CloseWithOutLeave();
        foreach (UI_ID_ENUM window in DungeonWindows) UIManager.Instance.CloseWindow(window);
    }

    /// <summary>
    /// Runs only when DungeonManager reports a battle between players, after the type has been
    /// stored.
    /// </summary>
    private static void FitScreenToBattle(ResInstanceInfoMessage msg)
    {
        // The quest that has led here would keep the automatic fight from starting. One that goes on after a fall is left alone.
        if (!Player.MainPlayer.IsAutoFight) Player.MainPlayer.AiTaskContainer.StopAllAI();
        // The end of the challenge is used if it is set, and the end of the instance otherwise: 0
        // and 500 give 500, while 300 and 500 give 300.
        DelegateManager.SetBattleRemainTime?.Invoke(msg.challengeEndTime > 0 ? msg.challengeEndTime : msg.endTime);
        DelegateManager.SetBattleStartTime?.Invoke(msg.battleGroundCountDownTime);
        Player.MainPlayer.UpdateHeadUI("", Hud_Type.HEAD_BLOODBAR, 1, bshow: true);

        // The roles arrived before this was known to be a battle, and would look alike until they are wounded.
        foreach (RoleObject role in GameObjectManager.Instance.Objects.OfType<RoleObject>()) role.ShowHeadHpBar();
    }
}
