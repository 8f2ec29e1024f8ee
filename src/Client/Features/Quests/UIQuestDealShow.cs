/*
 * Offers one button for the present quest step and presses it when a countdown ends. SetUIData
 * reads the step from Global; Update counts down, and breaks off when the player dies, leaves the
 * map or strays too far. Act leads either to Catch, which closes the window, or to UseItem, which
 * opens a progress bar and keeps the window open. The item is used only in HideMyProgressBar, when
 * that bar has ended. Close clears the quest and target in Global, so read them before calling it.
 */
namespace Kel;

/// <summary>
/// One button that uses a quest's item on the spot, or catches its monster. It presses itself once, after a while.
/// </summary>
public sealed class UIQuestDealShow : Window
{
    /// <summary>
    /// The countdown ends at 1 and not at 0, so the press comes about 4 seconds after opening.
    /// </summary>
    private const float Seconds = 5;
    /// <summary>
    /// Measured without height; a distance of exactly 6 still counts as near.
    /// </summary>
    private const float LeaveDistance = 6;
    private const string CatchIcon = "Goods_0096";

    private SceneObject Button => field ??= Find("Btn_Good");
    private Label TimeLabel => field ??= Find<Label>("Btn_Good/Lb_time");
    private Vector3 targetpoint;
    private StoryType? qtype;
    private GoodsTemplate? questgoods;
    private float TotalTime;
    private Func<bool> _isHere = static () => false;

    /// <summary>
    /// Looked up afresh at each use, so an item lost while the bar runs gives null and isn't sent.
    /// </summary>
    private Goods? HeldItem => qtype == StoryType.Quest_PLAYER_USE_ITEM_COUNT && questgoods is not null
        ? Player.MainPlayer.GetGoodsbyIndex(questgoods.q_id)
        : null;

    // A quest that was given up has lost its record.
    private bool CanGoOn => _isHere()
        && Player.MainPlayer.IsAlive
        && Global.Instance.uiquestdealshow is null or { questRecord: not null }
        && Player.MainPlayer.Position.DistanceXZ(targetpoint) <= LeaveDistance;

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UICenter);
        SetUIData();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Global.Instance.targetid = 0;
        Global.Instance.uiquestdealshow = null;
        base.Close(showLastWindow, hideBySelf);
    }

    public void SetUIData()
    {
        Global shared = Global.Instance;
        com.proto.TaskCondition? objective = shared.uiquestdealshow?.questRecord?.taskCondition;
        // The quest's own objective decides. Without one, a targetid other than 0 means a catch;
        // with neither, qtype is null, Update skips its checks and Act does nothing.
        qtype = (StoryType?)objective?.type ?? (shared.targetid != 0 ? StoryType.Quest_CatchMonster : null);
        questgoods = GoodsTemplateData.FindTemplate(objective?.key ?? 0);
        targetpoint = shared.uiquestdealshow?.destination ?? shared.targetpos;
        // Starts the countdown again, so a second call on an open window offers a fresh button.
        TotalTime = Seconds;
        _isHere = SceneManager.Instance.WhileHere();

        if (objective is null && shared.targetid != 0) Log.Error($"设置位置pos：{targetpoint}");

        bool catches = qtype == StoryType.Quest_CatchMonster;
        Button.SetActive(true);
        Find<Sprite>("Btn_Good/good").SpriteName = questgoods?.c_icon ?? CatchIcon;
        Find<Sprite>("Btn_Good/level").SpriteName = catches
            ? ""
            : GoodsManager.GetPlateIconName(questgoods?.s_quality ?? 0);
        Find<Label>("Btn_Good/labe").Text = !catches
            ? ""
            : (questgoods is null ? QuestText.CatchBare : QuestText.CatchWith).Format();
    }

    public override void Update()
    {
        // Tested before the button's state, so walking off also breaks off a use whose bar is
        // already running.
        if (qtype is not null && !CanGoOn)
        {
            BreakOff();
            return;
        }

        // A hidden button has been pressed already, and at 1 or less the window has pressed it
        // itself; neither may start a second press.
        if (!Button.ActiveSelf || TotalTime <= 1) return;

        int shown = (int)TotalTime;
        TotalTime -= Time.DeltaTime;
        // Written only when the whole number changes: from 5 to 4.98 shows (4), from 2.01 to 1.99
        // shows (1), and at 1 or less the label is empty.
        if ((int)TotalTime != shown) TimeLabel.Text = TotalTime > 1 ? $"({(int)TotalTime})" : "";
        if (TotalTime <= 1) Act();
    }

    public override void _OnClick(string name, SceneObject? obj) => Act();

    /// <summary>The bar has run out.</summary>
    [Hears(nameof(DelegateManager.HideMyProgressBar))]
    public void HideMyProgressBar()
    {
        if (qtype != StoryType.Quest_PLAYER_USE_ITEM_COUNT || questgoods is null) return;

        if (HeldItem is { } item) MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
        Close();
    }

    // Closed first, so that the bar's closing uses nothing.
    private void BreakOff()
    {
        Close();
        Stop(UI_ID_ENUM.UIMyClientProgressBar, QuestText.UseBrokenOff);
        Stop(UI_ID_ENUM.UIProgressBar, QuestText.WorkBrokenOff);

        static void Stop(UI_ID_ENUM bar, QuestText tip)
        {
            // Asked before the bar is closed, so the player is told only about a bar that was
            // really running.
            if (UIManager.Instance.isActiveWindow(bar)) UINormalTips.ShowNormalTip((int)tip);
            UIManager.Instance.CloseWindow(bar, showLastWindow: false);
        }
    }

    private void Act()
    {
        if (qtype == StoryType.Quest_CatchMonster) Catch();
        else if (qtype == StoryType.Quest_PLAYER_USE_ITEM_COUNT && Global.Instance.uiquestdealshow is { } quest)
            UseItem(quest);
    }

    private void UseItem(Quest quest)
    {
        // The window and button stay, so the player can click again once the item is there.
        if (HeldItem is null)
        {
            UINormalTips.ShowNormalTip((int)QuestText.ItemMissing);
            return;
        }

        // Only the button goes; the window must stay open to hear the bar end.
        Button.SetActive(false);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMyClientProgressBar);
        EffectManager.Instance.TriggerQuestEffect(
            QuestEffectTriggerType.USE_PROP, quest.modelID, PoolManager.Instance.RootObject);
    }

    private void Catch()
    {
        Log.Info("开始捕捉：");
        List<long> weakened = Global.Instance.CatchTargetId;
        // Takes the newest entry: from [11, 12] it sends 12 and leaves 11 for the next catch.
        if (weakened is [.., long last])
        {
            UIManager.Instance.SendTouchNPC(last, MonsterType.BLOCK);
            weakened.RemoveAt(weakened.Count - 1);
        }
        else
        {
            UINormalTips.ShowNormalTip((int)QuestText.NothingToCatch);
            Player.MainPlayer.SetAutoFight(AutoState.Fight);
        }

        Close();
    }
}
