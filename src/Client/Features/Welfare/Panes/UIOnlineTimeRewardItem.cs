using com.proto;
using static System.TimeSpan;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>A reward for online time, level or power: its button, its mark, or what is still to be reached.</summary>
public sealed partial class UIOnlineTimeRewardItem : UIController
{
    private UIWelfare.ActivityType curType;

    private Label timeLabel => field ??= Find<Label>("TimeCount");
    private Sprite getBtn => field ??= Find<Sprite>("btn_OK");
    private SceneObject rewardGoodsGrid => field ??= Find("RewardsList");

    public IndexReward? rewardItemData { get; private set; }

    public override void OnEnable() => UpdateUI();

    public override void OnDisable() => CancelTimer(nameof(SetTime));

    public override void Clear() => rewardItemData = null;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "btn_OK" || rewardItemData is not { } record) return;

        IndexRewards.Ask(curType, WelfareAct.Claim, record.index);
        IndexRewards.Ask(curType, WelfareAct.AfterClaim, record.index);
    }

    public void SetData(IndexReward record, UIWelfare.ActivityType type)
    {
        TryInit();
        rewardItemData = record;
        curType = type;
        UpdateUI();
    }

    private void UpdateUI()
    {
        CancelTimer(nameof(SetTime));
        if (rewardItemData is not { } record) return;

        bool isAhead = record.State() >= RewardState.Ahead;
        Helper.Instance.ShowRewadGoodsUI(rewardGoodsGrid, record.Goods());
        Object.Write("Goal/Number", $"{record.value}");
        Object.Write("Goal/Unit", (curType == OnlineTimeAC ? WelfareText.MinuteUnit
            : curType == LevelUpAC ? WelfareText.LevelUnit
            : WelfareText.PowerUnit).Format());
        timeLabel.Object.SetActiveScale(isAhead);
        getBtn.Object.SetActiveScale(record.CanBeTaken());
        Helper.Instance.SetBtnState(true, Find<Label>("btn_OK/btn_label"), getBtn, WelfareText.Claimable.Format());
        Find("Collected").SetActiveScale(record.IsTaken());
        Find("RewardsGet").SetActiveScale(!isAhead);
        if (!isAhead) return;

        if (curType == FihtReward) timeLabel.Text = WelfareText.PowerNeeded.Format(record.value);
        else if (curType == LevelUpAC) timeLabel.Text = WelfareText.LevelNeeded.Format(record.value, Player.MainPlayer.Level, record.value);
        else StartTimer(nameof(SetTime), SetTime, 0, 1);
    }

    // At zero it stands still until the server says that the reward is due.
    private void SetTime()
    {
        if (rewardItemData is not { } record || UIOnlineTimeReward.Instance is not { } pane) return;

        string wait = Helper.Instance.SetLastTimeShow(record.value * SecondsPerMinute - pane.OnlineSeconds);
        timeLabel.Text = $"[693e18]{WelfareText.ClaimableIn.Format(wait)}[-]";
    }
}
