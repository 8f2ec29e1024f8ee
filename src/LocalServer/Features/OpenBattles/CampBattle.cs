/*
 * Runs an open battle between two camps, with each combatant's side taken from the faction. A
 * camp's score is not stored but summed from its combatants whenever it is needed. While the
 * battle lasts, players receive both scores and their own points; once IsOver is set, SendState
 * and SendPoints both give the final standings instead.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Dawn against Dusk. A camp keeps the points of those who have left.</summary>
internal sealed class CampBattle(OpenBattleKind kind) : OpenBattle(kind)
{
    private const int Dawn = 0;
    private const int Dusk = 1;

    protected override PkMode Mode => PkMode.Camp;

    /// <summary>The clients give a tie to Dusk.</summary>
    private int Leader => PointsOf(Dawn) > PointsOf(Dusk) ? Dawn : Dusk;

    /// <summary>
    /// Factions count from 1 and sides from 0: faction 1 is Dawn, 2 is Dusk.
    /// </summary>
    protected override int SideOf(Role role) => role.Character.Faction - 1;

    /// <summary>
    /// Returns a faction, hence the 1 added. Dawn gets the bot only while it has less than half of
    /// those present: 2 of 5 gives Dawn, 2 of 4 gives Dusk, as does an empty field.
    /// </summary>
    protected override int CampOfNextBot() =>
        (Present.Count(combatant => combatant.Side == Dawn) * 2 < Present.Count() ? Dawn : Dusk) + 1;

    /// <summary>
    /// A bot yields only to a player of its own camp, so the swap leaves the balance of the camps
    /// alone.
    /// </summary>
    protected override bool MakesWayFor(Combatant bot, Combatant player) => bot.Side == player.Side;

    protected override bool HasWon(Combatant combatant) => IsOver && combatant.Side == Leader;

    protected override int BonusesOf(Combatant combatant) => HasWon(combatant) ? 1 : 0;

    protected override void OnFallen(Combatant victim, Combatant? killer)
    {
        base.OnFallen(victim, killer);
        SendPointsToAll();
    }

    protected override void SendState(Player player)
    {
        if (IsOver) SendPoints(player);
        else
        {
            player.Send(new ResFactionBattleInfoMessage
            {
                timeEnd = EndsAt,
                aIntegral = PointsOf(Dawn),
                bIntegral = PointsOf(Dusk),
                meIntegral = CombatantOf(player)!.Points,
            });
        }
    }

    // No score may follow the result: it would open the panel again.
    protected override void SendPoints(Player player)
    {
        if (!IsOver)
        {
            player.Send(new ResFactionBattleIntegralMessage { aIntegral = PointsOf(Dawn), bIntegral = PointsOf(Dusk) });
            player.Send(new ResFactionBattleMeIntegralMessage { integral = CombatantOf(player)!.Points });
            return;
        }

        var result = new ResFactionBattleOverMessage { aIntegral = PointsOf(Dawn), bIntegral = PointsOf(Dusk) };
        // Rank is the place in Standings, counted from 1. The item shown is the first of that
        // rank's reward, or 0 for one without points.
        result.infos.AddRange(Standings.Select((combatant, index) => new FactionBattleOverInfo
        {
            pid = combatant.Role.Id,
            pname = combatant.Character.Name,
            rank = index + 1,
            integral = combatant.Points,
            goodsid = combatant.Points > 0 ? Kind.RewardOf(index + 1)[0].ItemId : 0,
        }));
        player.Send(result);
    }

    private long PointsOf(int side) =>
        Combatants.Where(combatant => combatant.Side == side).Sum(combatant => combatant.Points);
}
