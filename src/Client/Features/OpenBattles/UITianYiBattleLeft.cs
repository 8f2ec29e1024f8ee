/*
 * Turns the points of each message into a stage and its target, and leads the player to the fight
 * by a short timer. Listen ties the message and the revival to the panel and undoes both. The
 * timer starts when the panel is shown and after each revival, and ends in GoAndFight.
 */
using com.proto;

namespace Kel;

/// <summary>The stage and the points in TianYi. It sends the player to the fight, also after each revival.</summary>
public sealed class UITianYiBattleLeft() : BattlefieldPanel(BattleGroundType.TianYi)
{
    private const float WalkDelay = 0.5f;

    private long currentIntegral;

    public void OnResBattleTyPointMessage(ResBattleTyPointMessage message)
    {
        currentIntegral = message.battlePoint;
        SetBattleInfo(currentIntegral);
        if (message.CountDown <= 0) return;

        EndFight();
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
        // A walk that is still waiting out its delay would otherwise begin after the panel has
        // stopped listening.
        CancelTimer(nameof(AutoFindWay));
    }

    protected override void OnShown()
    {
        Object.Write("LbExplain", OpenBattleUiText.TianYiHint.Format());
        SetBattleInfo(currentIntegral);
        AutoFindWay(WalkDelay);
    }

    private void AutoFindWay(float delay) => StartTimer(nameof(AutoFindWay), GoAndFight, delay);

    private void SetBattleInfo(long points)
    {
        // Also keeps the division below from a divisor of 0.
        if (templateInfo is not { q_integral: > 0 } row) return;

        // With q_integral 100 and q_stage 5, 250 points give stage 3 and "250/300". At 700 points
        // the stage is capped at 5.
        long stage = Math.Min(points / row.q_integral + 1, row.q_stage);
        Object.Write("LbStageTitle/LbValue", $"{stage}/{row.q_stage}");
        Object.Write("LbIntegralTitle/LbValue", $"{points}/{stage * row.q_integral}");
    }
}
