using com.proto;

namespace Kel.LocalServer;

/// <summary>Points lead from stage to stage, and the first to get through the last ends the battle.</summary>
internal sealed class TianYiBattle(OpenBattleKind kind) : FreeForAll(kind, DungeonKind.TianYi)
{
    private int Stages => Battlefield.Int("q_stage");

    /// <summary>The stages that it has got through.</summary>
    protected override int BonusesOf(Combatant combatant) =>
        Math.Min(Stages, combatant.Points / Battlefield.Int("q_integral"));

    protected override void Score(Combatant combatant, int points)
    {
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

    // The battle's panel shows no places.
    protected override void OnEnded()
    {
        base.OnEnded();
        foreach ((int index, Combatant combatant) in Standings.Index())
            combatant.Role.Tell(OpenBattleText.Placed, index + 1);
    }

    protected override void SendPoints(Player player) =>
        player.Send(new ResBattleTyPointMessage { battlePoint = CombatantOf(player)!.Points, CountDown = LeavesAt });
}
