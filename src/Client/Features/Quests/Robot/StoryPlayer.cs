using System.Collections;

namespace Kel;

/// <summary>
/// A newcomer who wants to get on. It takes what it is offered, closes what it is done with, and clicks the tracker
/// when its role stands about. What has to be done inside a window, it leaves to the script.
/// </summary>
internal sealed class StoryPlayer(Robot robot) : Newcomer
{
    private const float SecondsToSettle = 0.5f;
    private const float SecondsUntilBored = 3.5f;
    private const int RememberedClicks = 8;
    private const string HuntButton = "Btn_gogogo";
    private const string FightButton = "Btn_AutoFight";

    /// <summary>What asks for a click, from the front to the back.</summary>
    private static readonly (UI_ID_ENUM Window, string Button)[] Offers =
    [
        (UI_ID_ENUM.UIShowGainGoods, "Btn_Ok"), (UI_ID_ENUM.UI_Buy, "Btn_OK"), (UI_ID_ENUM.UI_GetTitle, "closeBtn"),
        (UI_ID_ENUM.UIDragCard, "Btn_Leave"), (UI_ID_ENUM.UIRuneUnlockShow, "Btn_Close"),
        (UI_ID_ENUM.UIDungeonFinsh, "Lb_DragCardTips"), (UI_ID_ENUM.UIDungeonFinsh, "Button_Leave"),
        (UI_ID_ENUM.UIDeath, "Button1"), (UI_ID_ENUM.UIDeath, "Button4"),
        (UI_ID_ENUM.UI_FirstGame, "Btn_Start"), (UI_ID_ENUM.UINPCTalk, "btn_reciveTask"),
        (UI_ID_ENUM.UINPCTalk, "taskItem"), (UI_ID_ENUM.UI_everyDayTask, "gotoTakeBtn"), (UI_ID_ENUM.UI_EscortConfirm, "btn_canel"),
    ];

    /// <summary>The same, but they lie behind any window.</summary>
    private static readonly (UI_ID_ENUM Window, string Button)[] Asides =
    [
        (UI_ID_ENUM.UI_Roll, "btn_roll"),
        (UI_ID_ENUM.UIQuestDealShow, "Btn_Good"),
        (UI_ID_ENUM.UI_ChangeEquip, "Btn_Equipment"),
    ];

    private readonly Queue<string> _clicks = [];
    private double _askedAt = Time.RealtimeSinceStart;
    private double _busyAt = Time.RealtimeSinceStart;
    private bool _hasGoneHunting;

    /// <summary>The next click is for a quest that should lead on by itself. Only who has just begun needs that.</summary>
    private bool _asks;
    private bool _mayAsk = true;

    public static string Progress =>
        $"{TimeSpan.FromSeconds(
            Time.RealtimeSinceStart):h\\:mm\\:ss}  step {Store.MaterTaskID}  level {Me.Level}  fight value {Me.BaseAbility.Fight}  "
        + $"hit points {Me.MaxHP}  attack {Math.Max(Me.BaseAbility.AttackMin, Me.BaseAbility.MagicAttackMin)}  money {Me.GetGoodsNum(GoodsId.Money)}";

    /// <summary>For a moment nothing has asked for a click, and no offer is about to.</summary>
    public bool IsAtLeisure =>
        Time.RealtimeSinceStart - _askedAt >= SecondsToSettle
        && (UIManager.Instance.IsMainScreenCovered || GoodsManager.Instance.quickEquipCache.Count == 0);

    private static Player Me => Player.MainPlayer;

    private static QuestManager Store => QuestManager.Instance;

    private static SceneObject? MedicineOffer =>
        UIAutoBuyDrug.Instance is { Object.IsShown: true } offer ? offer.Find("bg_buttom/buy_Btn") : null;

    // What asks for a decision waits for the player.
    private static bool IsHeld => SceneManager.Instance.IsLoadingScene
        || (Attention.IsTakenFrom(Urgency.Aside) && UIManager.Instance.FrontWindow() is not { uiData.Urgency: Urgency.Decision });

    protected override SceneObject? Choose()
    {
        _asks = false;
        bool isInWindow = UIManager.Instance.IsMainScreenCovered;
        SceneObject? asking = FirstShown(Offers) ?? base.Choose()
            ?? (isInWindow ? null : FirstShown(Asides) ?? MedicineOffer);
        if (asking is not null || IsHeld)
        {
            _busyAt = _askedAt = Time.RealtimeSinceStart;
            return SceneManager.Instance.IsLoadingScene ? null : asking;
        }

        Quest? next = NextQuest();
        bool isBusy = Me.IsAutoFight && !SceneManager.Instance.IsInInstance
            ? next is { CanContinue: true }
            : SceneManager.Instance.IsInInstance || Me.AiTaskContainer.Pause || !Me.IsInBehaviourType(BehaviourType.Idle);
        if (isBusy && !isInWindow) _busyAt = Time.RealtimeSinceStart;
        if (Time.RealtimeSinceStart - _busyAt < SecondsUntilBored) return null;

        if (Shown(UI_ID_ENUM.UIHangUp, HuntButton) is { } go) return go;
        if (!MsgManager.Instance.GetDayTaskWard && Shown(UI_ID_ENUM.UI_everyDayTask, "claimAll") is { } allRings) return allRings;
        if (isInWindow) return WayOut();
        if (next is null || SceneManager.Instance.IsInInstance) return null;

        _asks = next.GroupID == Store.selectTaskGroupID && next.targetID != 0 && QuestManager.IsFreeFor(next);
        if (_hasGoneHunting) return WidgetPaths.FindShown(FightButton);

        return (next.CanContinue ? WidgetPaths.FindShown("tipsBtnGroup/*/ItemBtnname") : null)
            ?? WidgetPaths.FindShown($"Item_QuestTrack_{next.modelID}/Lable_Tip");
    }

    protected override IEnumerator Click(SceneObject target)
    {
        if (_asks && !_mayAsk) throw new RobotException($"nobody leads on to step {Store.MaterTaskID}");

        _mayAsk &= !_asks;
        _busyAt = _askedAt = Time.RealtimeSinceStart;
        _hasGoneHunting = target.Name == HuntButton || (_hasGoneHunting && target.Name != FightButton);
        _clicks.Enqueue($"{Time.RealtimeSinceStart:0} s: {target.Path}");
        if (_clicks.Count > RememberedClicks) _clicks.Dequeue();
        robot.Remark = $"{Progress}\n{string.Join('\n', _clicks)}";
        return base.Click(target);
    }

    protected override void Watch()
    {
        base.Watch();
        if (WindowNoviceGuide.Instance?.MissedStep is { } step)
            throw new RobotException($"step {step.Step} of guide {step.GroupId} can't reach '{step.OperatingTarget}'");
        if (WindowNoviceGuide.Instance?.Face is { SpeaksOverTarget: true, Step: { } covered })
            throw new RobotException($"the words of step {covered.Step} of guide {covered.GroupId} lie on '{covered.OperatingTarget}'");
    }

    private static SceneObject? FirstShown((UI_ID_ENUM Window, string Button)[] buttons)
    {
        foreach ((UI_ID_ENUM window, string button) in buttons)
        {
            if (Shown(window, button) is { } found) return found;
        }

        return null;
    }

    private static SceneObject? WayOut() =>
        UIManager.Instance.GetUIRoot().GetAllBelow<HitArea>().FindLast(area => area.Key.Contains(Key.Escape)
            && WidgetPaths.IsSeen(area.Object))?.Object;

    /// <summary>An escort under way, else the main line; while that waits for a level, any other hunt.</summary>
    private static Quest? NextQuest() => Store.GetQuest(TaskType.ESCORT) ?? Store.GetQuest(TaskType.MASTER)
        ?? Store.AllQuestList.Find(static quest => !quest.CanContinue && (quest.Kind != TaskType.TEACHING || quest.isComplete))
        ?? Store.GetQuestByModelID(Store.MaterTaskID);
}
