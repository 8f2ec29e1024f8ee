using com.proto;

namespace Kel;

/// <summary>The stage and the points in TianYi. It sends the player to the fight, also after each revival.</summary>
public sealed class UITianYiBattleLeft() : BattlefieldPanel(BattleGroundType.TianYi)
{
    private const float WalkDelay = 0.5f;

    private long currentIntegral;

    /// <summary>Until all are sent out it says what the battle has brought.</summary>
    private SceneObject Over => field ??= Find("Over");

    public void OnResBattleTyPointMessage(ResBattleTyPointMessage message)
    {
        currentIntegral = message.battlePoint;
        SetBattleInfo(currentIntegral);
        if (message.CountDown <= 0) return;

        EndFight();
        ShowEnd(message.CountDown);
        WindowEffectCenter.Instance?.ShowExitDungeonTime(message.CountDown);
    }

    public void ResOnPlayerRelive(bool revived)
    {
        if (revived) AutoFindWay(WalkDelay);
    }

    protected override void Listen(bool listens)
    {
        if (listens)
        {
            NetManager.On<ResBattleTyPointMessage>(OnResBattleTyPointMessage);
            DelegateManager.OnPlayerRelive += ResOnPlayerRelive;
            return;
        }

        NetManager.RemoveOn<ResBattleTyPointMessage>(OnResBattleTyPointMessage);
        DelegateManager.OnPlayerRelive -= ResOnPlayerRelive;
        CancelTimer(nameof(AutoFindWay));
    }

    protected override void OnShown()
    {
        Object.Write("LbExplain", OpenBattleUiText.TianYiHint.Format());
        Over.SetActiveScale(false);
        SetBattleInfo(currentIntegral);
        AutoFindWay(WalkDelay);
    }

    private void ShowEnd(long leavesAt)
    {
        Over.SetActiveScale(true);
        var awards = Find<GridLayout>("Over/Awards/AwardGrid");
        awards.ShowGifts(awards.Object.Children[0], Awards, "Item");
        Label left = Find<Label>("Over/Leaving/LbValue");
        left.CountDownTo(
            leavesAt, static seconds => Helper.Instance.SetLastTimeShow(seconds, ClockForm.HoursIfAny), () => left.Text = "0");
    }

    private void AutoFindWay(float delay) => StartTimer(nameof(AutoFindWay), GoAndFight, delay);

    private void SetBattleInfo(long points)
    {
        if (templateInfo is not { q_integral: > 0 } row) return;

        long stage = Math.Min(points / row.q_integral + 1, row.q_stage);
        Object.Write("LbStageTitle/LbValue", $"{stage}/{row.q_stage}");
        Object.Write("LbIntegralTitle/LbValue", $"{points}/{stage * row.q_integral}");
    }
}
