/*
 * Turns points into stages, each costing the battlefield's q_integral. Score compares the stages
 * before and after the points are added, then either ends the battle or reports to the player
 * concerned. SendPoints serves during the battle and after it, when it adds the result built from
 * the standings.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Points lead from stage to stage, and the first to get through the last ends the battle.</summary>
internal sealed class TianYiBattle(OpenBattleKind kind) : FreeForAll(kind, DungeonKind.TianYi)
{
    // The result lists it, for those who are there.
    protected override Showing ShowingOfReward => IsOver ? Showing.Quiet : Showing.Toast;

    private int Stages => Battlefield.Int("q_stage");

    /// <summary>The stages that it has got through.</summary>
    protected override int BonusesOf(Combatant combatant) =>
        Math.Min(Stages, combatant.Points / Battlefield.Int("q_integral"));

    protected override void Score(Combatant combatant, int points)
    {
        // Taken before the points are added, to notice a stage being passed. At 100 points a
        // stage, going from 90 to 110 raises this from 0 to 1, and the player is told of stage 2.
        int before = BonusesOf(combatant);
        base.Score(combatant, points);
        int through = BonusesOf(combatant);
        if (through == Stages)
        {
            Line.TellAll(OpenBattleText.TopReached, combatant.Character.Name);
            End();
        }
        else if (combatant.Role is Player player)
        {
            SendPoints(player);
            if (through > before) player.Tell(OpenBattleText.StageReached, through + 1);
        }
    }

    protected override void SendPoints(Player player)
    {
        player.Send(new ResBattleTyPointMessage { battlePoint = CombatantOf(player)!.Points, CountDown = LeavesAt });
        // LeavesAt is 0 until the end, so no result goes out while the battle runs.
        if (LeavesAt > 0) player.Send(ResultOf(CombatantOf(player)!));
    }

    private ResInstanceFinishMessage ResultOf(Combatant combatant)
    {
        // Counted from 1 in the order that is fixed at the end, so it agrees with the place used
        // for payment.
        int place = Standings.Index().First(entry => entry.Item == combatant).Index + 1;
        var result = new ResInstanceFinishMessage
        {
            successful = combatant.Points > 0,
            instanceType = (int)DungeonKind.TianYi,
            plies = Math.Min(Stages, BonusesOf(combatant) + 1),
            score = combatant.Points,
            tianTiRankNum = place,
            showEndTime = LeavesAt,
        };
        // Lists the rewards under the same condition as the payment, more than 0 points.
        if (combatant.Points > 0) result.rewardRecords.AddRange(DungeonFeature.Records(RewardOf(combatant, place)));
        result.rankInfo.AddRange(Standings.Select(static other => $"{other.Character.Name},{other.Points}"));
        return result;
    }
}
