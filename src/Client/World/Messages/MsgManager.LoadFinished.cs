using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private long _lastInstance;

    private static UITopRight? TopRight => WindowMain.Instance?.uiTopRight;

    /// <summary>Tells the server that the map stands, which answers with its objects, and fits the screen to the map.</summary>
    public void SendLoadFinished()
    {
        _awaitsGround = false;
        WindowWaitServer.HideWaitUI();
        QuestManager.Instance.CheckQuestGuild();
        new ReqLoadFinishMessage { mapModelID = Player.MainPlayer.MapModelID }.Send();
        DelegateManager.ChageUIShow?.Invoke(true);
        TopRight?.ShowMiniMap();

        // The scene loader has further steps to take, whatever goes wrong here.
        Faults.Guard("Finishing the map entry", FinishEntry);
    }

    private static void ShowRoleOnFirstEntry()
    {
        Player player = Player.MainPlayer;
        if (player.IsBeHero)
        {
            HeroTemplate? hero = HeroTemplateData.FindTemplate(player.AvatarID);
            if (hero is not null) player.PlayEffect([$"{hero.q_effects}"]);
            player.LocalScale = hero?.q_fCubage ?? 1;
        }

        Registry.SetHeadTitleShow();
        if (GameApp.UseSdkLogin) AllSDKManager.Instance.SubmitData((int)SubmitType.EnterGame);
    }

    private static void LeaveBattleBehind()
    {
        Player.MainPlayer.UpdateHeadUI("", Hud_Type.HEAD_BLOODBAR, 1, bshow: false);
        TopRight?.SetBattleScorePanle(false);
        if (WindowEffectCenter.Instance is not { } overlay) return;

        overlay.SetBattleBeatHintEnabel(false);
        overlay.HideBattleReportInfo();
        overlay.ShowExitDungeonTime(0);
        overlay.ShowFinishCountDown(0);
    }

    /// <summary>
    /// A match or a team's leader takes the player from whatever it did while it waited, and the fight won't wait for a shop or a guide.
    /// Whoever connects again inside has lost nothing.
    /// </summary>
    private void LeaveWindowsBehind(long instance)
    {
        bool isEntered = instance != 0 && instance != _lastInstance;
        _lastInstance = instance;
        if (isEntered)
        {
            UIManager.Instance.CloseFeatureWindows();
            WindowNoviceGuide.Instance?.Postpone();
        }
        else if (instance == 0)
        {
            WindowNoviceGuide.Instance?.Resume();
        }
    }

    private void FinishEntry()
    {
        if (!Registry.mainPlayerFristInscene)
        {
            RequestFirstData();
            ShowRoleOnFirstEntry();
        }

        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UITriggerCase)) UIManager.Instance.CloseWindow(UI_ID_ENUM.UITriggerCase);

        long instance = SceneManager.Instance.msgScene.instanceID;
        UIQuestTrackNew.Instance?.uiDungeon?.OnMapLoaded(isInstance: instance != 0);
        LeaveWindowsBehind(instance);
        CloseDungeonWindows();
        CloseBattleWindows(isInstance: instance != 0);

        if (instance != 0)
        {
            SendLoadedInstance(instance);
        }
        else
        {
            LeaveBattleBehind();
            OfferNextMatch();
            QuestManager.Instance.ResumeMasterQuestIfDue();
        }

        SceneManager.Instance.InitCofigModel(Player.MainPlayer.MapModelID);
    }
}
