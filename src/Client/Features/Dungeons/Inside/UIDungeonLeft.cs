using com.proto;

namespace Kel;

/// <summary>
/// The tracker inside a dungeon. Its objective is a quest of its own, which automatic questing can pursue.
/// </summary>
public sealed partial class UIDungeonLeft : UIController
{
    private const int StageEnded = 7;
    private const int ProgressGuide = 5;
    private const int VictoryEffect = 2097;
    private const int VictoryAura = 2098;
    private const float AuraSeconds = 5;
    private const float BattleFightDelay = 3;
    private const int RuneTowerDelay = 5;

    /// <summary>A challenge has just begun for so long.</summary>
    private const long Beginning = 30_000;

    public readonly Quest quest = new();

    private int modelid;
    private DungeonType type;

    /// <summary>The stage, counted from 0.</summary>
    private int count;
    private InstanceTemplate? CurrentInstanceTemplate;
    private Label NameLabel => field ??= Find<Label>("content/Name");
    private Label Objective => field ??= Find<Label>("content/number");

    /// <summary>
    /// A dungeon's map has loaded, and its quest is pursued as soon as the server has said what it is.
    /// </summary>
    private bool _awaitsQuest;

    private (long Instance, long Start) _run;

    /// <summary>The player is back in the run that it was in, and what has been counted there goes on.</summary>
    private bool _isResumed;

    public bool IsShown => Object.IsActiveSelf() && modelid != 0;

    /// <summary>
    /// The fight begins by itself, but whoever has taken it over keeps it, also after a fall or a reconnect. A battle hides the
    /// button that would give it back, so there it begins again for whoever stands about.
    /// </summary>
    private bool IsPlayedByHand =>
        _isResumed
        && Player.MainPlayer is { AiTaskContainer.IsSteered: true } player
        && (type is not (DungeonType.BATTLE or DungeonType.TianTiJJC or DungeonType.DFZC) || player.IsUnderWay || player.IsCasting);

    private bool HasJustBegun =>
        challengeEndTime - GameApp.ServerTime >= (CurrentInstanceTemplate?.q_challenge_time_limit ?? 0) - Beginning;

    public override bool Init()
    {
        BindClock();
        BindCounters();
        return base.Init();
    }

    public override void Clear() => OnMapLoaded(isInstance: false);

    /// <summary>Drops what belongs to the last dungeon, so that nothing leads the player after its monsters.</summary>
    public void OnMapLoaded(bool isInstance)
    {
        _awaitsQuest = isInstance;
        modelid = 0;
        CurrentInstanceTemplate = null;
        quest.Clear(all: true);
        quest.destination = default;
        StopClock();
        if (!isInstance) UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_LayerShow)?.Close();
        DelegateManager.RollEndDelegate -= RollEndEvent;
        if (QuestManager.Instance.Exists() && QuestManager.Instance.CurQuest == quest)
            QuestManager.Instance.CurQuest = null;
    }

    public void SetInfor(ResInstanceInfoMessage msg)
    {
        TryInit();
        modelid = msg.modelID;
        type = (DungeonType)msg.type;
        count = msg.count;
        star = Math.Min(msg.star, MostStars);
        starEndTime = msg.starEndTime;
        challengeEndTime = msg.challengeEndTime;
        endtime = msg.challengeEndTime > 0 ? msg.challengeEndTime : msg.endTime;

        // After a reconnect the server tells of the same run again, and the fight may be under way.
        (long Instance, long Start) run = (DungeonManager.CurrentInstanceId, msg.startTime);
        _isResumed = run == _run && run.Start != 0;
        _run = run;
        if (!_isResumed)
        {
            _startedAt = run.Start == 0 ? GameApp.ServerTime : Math.Min(run.Start, GameApp.ServerTime);
            preStar = NoStar;
        }

        CurrentDropItems.Clear();
        ShowDrops(msg.taskRecord?.dropItems ?? []);
        ShowObjective(msg.taskRecord);

        CurrentInstanceTemplate = InstanceTemplateData.FindTemplate(modelid);
        DungeonManager.Instance.CurrentType = type;
        Log.Error($"副本类型：：{type}");
        LayOut(msg);
        if (msg.taskRecord is { } record) SetCounts(record.curCondition);

        DelegateManager.RollEndDelegate -= RollEndEvent;
        QuestManager.Instance.CurQuest = quest;
        if (_awaitsQuest && msg.taskRecord is not null && !IsPlayedByHand) ClickContent();
        _awaitsQuest = false;
    }

    public void UpdateInfor(ResInstanceInfoChangeMessage msg)
    {
        ShowObjective(msg.taskRecord);
        if (msg.taskRecord is not { } record) return;

        count = msg.count;
        star = Math.Min(msg.star, MostStars);
        starEndTime = msg.starEndTime;
        if (record.curCondition is { curValue: 0 }) deathMonsterNum = 0;
        SetCounts(record.curCondition);
        ShowDrops(record.dropItems);
        ShowStars();
        endtime -= msg.lessChallengeTime;
        ShowOvertime();
        if (msg.process == StageEnded) EndStage(msg.victory);

        // Where experience is counted, 0 tells that the incense has burnt down.
        if (Counts == Counter.Exp || msg.value1 != 0 || msg.value2 != 0) ShowBonuses(inspire: msg.value2, incense: msg.value1);
        NoviceGuideManager.Instance.TriggerNoviceGuide(ProgressGuide, record.modelID);
    }

    public void ClickContent()
    {
        // Without an objective there is nothing to pursue but the enemies.
        if (quest.taskRecord is null) Player.MainPlayer.SetAutoFight(AutoState.Fight);
        else QuestManager.Instance.SetCurQestAndAutoAI(quest);
    }

    public void RollEndEvent()
    {
        DelegateManager.RollEndDelegate -= RollEndEvent;
        MsgManager.Instance.ReqNextStageMessage(DungeonManager.CurrentInstanceId, (int)type);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_LeaveDungeon": WindowMessageTips.ConfirmHere((int)DungeonUiText.LeaveQuestion, Leave); break;
            case "content": ClickContent(); break;
            case "inspireBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UIExpInspire); break;
            case "efficientBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Efficient, EfficientType.EXPINSTANCE); break;
        }
    }

    private static void Leave()
    {
        WaysOut.GiveUpInstance();
        TimeLineManager.Instance.CloseFilm();
    }

    /// <summary>For what happens later, when the player may be somewhere else.</summary>
    private static Action InThisInstance(Action action)
    {
        long instance = DungeonManager.CurrentInstanceId;
        return () =>
        {
            if (DungeonManager.CurrentInstanceId == instance) action();
        };
    }

    private void FightAfter(float seconds) =>
        GameApp.Instance.StartRoutine(Helper.DelayToInvokeDo(InThisInstance(() =>
        {
            if (!Player.MainPlayer.AiTaskContainer.IsPlaying && !IsPlayedByHand) WindowMain.Instance?.uiBottomRight?.OnClickHook();
        }), seconds));

    private void CountDownToStart(int seconds)
    {
        if (HasJustBegun) DelegateManager.SetBattleStartTime?.Invoke(_startedAt + seconds * 1000);
    }

    private void ShowObjective(TaskRecord? record)
    {
        int floor = Player.MainPlayer.RuneTowerUnlockFloor + 1;
        bool isRuneTower = DungeonManager.Instance.CurrentType == DungeonType.RunTower;
        if (isRuneTower) UIRuneUnlockShow.RuneTowerUnlockFloor = floor;
        if (record is null)
        {
            NameLabel.Text = isRuneTower ? DungeonUiText.RuneFloor.Format(floor) : DungeonUiText.Unnamed.Format();
            Objective.Text = "";
            return;
        }

        quest.taskType = (int)TaskType.INSTANCE;
        quest.name = record.name;
        quest.UpdateTaskRecord(record);
        NameLabel.Text = record.name != "" ? record.name : DungeonUiText.Unnamed.Format();
        Objective.Text = QuestManager.Instance.ObjectiveText(quest.targetBrief, record.conditions, usebtn: false);
        TriggerTransmitManager.Instance.ShowTTsByMessage(record.triggerSwitch);
    }

    private void LayOut(ResInstanceInfoMessage msg)
    {
        ResetCounters();
        Objective.SetActiveScale(true);
        switch (type)
        {
            case DungeonType.BATTLE or DungeonType.TianTiJJC:
                FightAfter(BattleFightDelay);
                return;
            case DungeonType.DFZC:
                FightAfter(BattleFightDelay);
                WindowEffectCenter.Instance?.ShowFinishCountDown(msg.endTime);
                return;
            case DungeonType.TianYiBattle or DungeonType.LuanDouBattle:
                WindowEffectCenter.Instance?.ShowFinishCountDown(msg.endTime);
                SetActive(false);
                return;
        }

        bool isTimed = type is not (DungeonType.PARTY or DungeonType.NEWROLE);
        StarBar.SetActiveScale(type == DungeonType.EQUIP);
        Find("ProgressTime").SetActiveScale(isTimed);
        if (isTimed) StartClock();
        if (type == DungeonType.EQUIP) ShowStars();
        if (type == DungeonType.MATERIAL) SetUpCounter(msg);
        if (type != DungeonType.RunTower) return;

        CountDownToStart(RuneTowerDelay);
        FightAfter(RuneTowerDelay);
    }

    private void EndStage(bool victory)
    {
        if (type != DungeonType.SURVIVE || !victory || WindowMain.Instance is not { } main)
        {
            GoOn();
            return;
        }

        UIManager.Instance.PlayUIEffect(VictoryEffect, main.Object, main.Get<Widget>());
        UIManager.Instance.PlayUIEffect(
            VictoryAura, Player.MainPlayer.Object, lastTime: AuraSeconds, onEffectFinished: InThisInstance(GoOn));
    }

    private void GoOn()
    {
        DelegateManager.RollEndDelegate -= RollEndEvent;
        if (Global.Instance.isRoll) DelegateManager.RollEndDelegate += RollEndEvent;
        else RollEndEvent();
    }
}
