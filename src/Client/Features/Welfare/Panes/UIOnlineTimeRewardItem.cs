using com.proto;
using static System.TimeSpan;
using static Kel.UIWelfare.ActivityType;

namespace Kel;

/// <summary>A reward for online time, level or power: its button, its mark, or what is still to be reached.</summary>
public sealed partial class UIOnlineTimeRewardItem : UIController
{
    private UIWelfare.ActivityType curType;

    private SceneObject rewardGoodsGrid => field ??= Find("RewardsList");

    public IndexReward? rewardItemData { get; private set; }

    public override void OnEnable() => UpdateUI();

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
        if (rewardItemData is not { } record) return;

        Helper.Instance.ShowRewadGoodsUI(rewardGoodsGrid, record.Goods());
        Object.Write("Goal/Number", $"{record.value}");
        Object.Write("Goal/Unit", (curType == OnlineTimeAC ? WelfareText.MinuteUnit
            : curType == LevelUpAC ? WelfareText.LevelUnit
            : WelfareText.PowerUnit).Format());
        Find("RewardsGet").SetActiveScale(record.State() < RewardState.Ahead);
        Find<RewardButton>("Claim").Show(record.State().ForClaim(), () => Awaited(record));
    }

    // When the time is over it stands still until the server says that the reward is due.
    private Readiness Awaited(IndexReward record) => curType switch
    {
        FihtReward => Readiness.Not(WelfareText.PowerNeeded, (int)record.value),
        LevelUpAC => Readiness.Not(WelfareText.LevelNeeded, (int)record.value),
        _ => Readiness.Not(
            WelfareText.ClaimableIn,
            (int)(record.value * SecondsPerMinute - UIOnlineTimeReward.Instance!.OnlineSeconds),
            static left => Helper.Instance.SetLastTimeShow(left, ClockForm.HoursIfAny)),
    };
}
