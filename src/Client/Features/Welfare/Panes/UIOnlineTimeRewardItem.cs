/*
 * Draws one reward row whose goal is online minutes, level or power, and asks the server for the
 * reward on a click. SetData stores the record with its type and redraws, and OnEnable redraws
 * from the same two fields. Clear drops the record, after which redraws and clicks do nothing
 * until the next SetData.
 */
using com.proto;
using static System.TimeSpan;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>A reward for online time, level or power: its button, its mark, or what is still to be reached.</summary>
public sealed partial class UIOnlineTimeRewardItem : UIController
{
    private UIWelfare.ActivityType curType;

    private Label timeLabel => field ??= Find<Label>("TimeCount");
    private SceneObject rewardGoodsGrid => field ??= Find("RewardsList");

    public IndexReward? rewardItemData { get; private set; }

    public override void OnEnable() => UpdateUI();

    public override void Clear() => rewardItemData = null;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "btn_OK" || rewardItemData is not { } record) return;

        // The claim goes out first, and the follow-up names the same type and index.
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
        // OnEnable can come before the first SetData or after Clear, when there is nothing to
        // draw.
        if (rewardItemData is not { } record) return;

        Helper.Instance.ShowRewadGoodsUI(rewardGoodsGrid, record.Goods());
        Object.Write("Goal/Number", $"{record.value}");
        Object.Write("Goal/Unit", (curType == OnlineTimeAC ? WelfareText.MinuteUnit
            : curType == LevelUpAC ? WelfareText.LevelUnit
            : WelfareText.PowerUnit).Format());
        // The claim button and the awaited text exclude each other, and this one value switches
        // both.
        bool isAhead = record.State() >= RewardState.Ahead;
        Find("RewardsGet").SetActiveScale(!isAhead);
        Find("Claim").SetActive(!isAhead);
        Find<RewardButton>("Claim").Show(record.State().ForClaim());
        timeLabel.Object.SetActive(isAhead);
        if (isAhead) ShowAwaited(record.value);
    }

    private void ShowAwaited(long value)
    {
        // A countdown left from an earlier draw would otherwise go on overwriting the text for
        // level or power.
        timeLabel.StopCountdown();
        if (curType == FihtReward) timeLabel.Text = WelfareText.PowerNeeded.Format(value);
        else if (curType == LevelUpAC) timeLabel.Text = WelfareText.LevelNeeded.Format(value, Player.MainPlayer.Level, value);
        else
        {
            // When the time is over it stands still until the server says that the reward is due.
            long left = value * SecondsPerMinute - UIOnlineTimeReward.Instance!.OnlineSeconds;
            // The countdown wants an end in milliseconds: for 30 minutes with 1500 seconds online,
            // 300 seconds are left, so it ends at the server time plus 300000.
            timeLabel.CountDownTo(GameApp.ServerTime + left * MillisecondsPerSecond, ClaimableIn, () => timeLabel.Text = ClaimableIn(0));
        }
    }

    private static string ClaimableIn(long seconds) =>
        $"[693e18]{Helper.Instance.SetLastTimeShow(seconds)}{WelfareText.Claimable.Format()}[-]";
}
