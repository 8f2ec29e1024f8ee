using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A beast appears among the fighters. All damage counts, to it or to each other, and its fall ends the battle.
/// </summary>
internal sealed class MeleeBattle(OpenBattleKind kind) : FreeForAll(kind, DungeonKind.Melee)
{
    public const int BeastId = 66350;

    private const long BeastAfter = 8 * Calendar.Second;
    private const long ReportEvery = Calendar.Second;

    private Monster? _beast;
    private Combatant? _slayer;
    private long _reportAt;

    public override void Tick()
    {
        base.Tick();
        if (!AllowsFighting || Server.Now < BeginsAt + BeastAfter) return;

        _beast ??= CallBeast();
        if (_beast.IsDead) End();
        if (IsOver || Server.Uptime < _reportAt) return;

        _reportAt = Server.Uptime + ReportEvery;
        SendPointsToAll();
    }

    public override void OnWounded(Combatant attacker, Wounded wounded)
    {
        Score(attacker, int.CreateSaturating(wounded.Damage));
        if (wounded.Victim != _beast || !_beast.IsDead) return;

        _slayer = attacker;
        Line.TellAll(OpenBattleText.BeastSlain, attacker.Character.Name);
    }

    protected override int BonusesOf(Combatant combatant) => combatant == _slayer ? 1 : 0;

    // Half of the bots have eyes only for the beast, or it would never fall.
    protected override Brain BrainOf(Bot bot) =>
        new MeleeBrain(this, brawler: Combatants.Count % 2 == 0 ? null : base.BrainOf(bot));

    protected override void OnEnded()
    {
        if (_beast is { IsDead: false }) Line.Remove(_beast);
        base.OnEnded();
    }

    protected override void SendPoints(Player player)
    {
        var points = new ResBattleLDPointMessage { battlePoint = CombatantOf(player)!.Points, CountDown = LeavesAt };
        if (_beast is not null)
        {
            points.rankingInfos.AddRange(Standings.Select(one => new LDPointInfo { playerName = one.Character.Name, damage = one.Points }));
        }

        player.Send(points);
    }

    private Monster CallBeast()
    {
        Monster beast = World.MakeMonster(BeastId, Middle)!;
        beast.Outgrow(Server.Tables["srv_Role"], (int)Combatants.Average(combatant => combatant.Role.Level));
        World.BringForth(beast, Line);
        Line.TellAll(OpenBattleText.BeastComes);
        return beast;
    }

    /// <summary>Waits for the beast, and then goes for it, unless it is one of those who brawl.</summary>
    private sealed class MeleeBrain(MeleeBattle battle, Brain? brawler) : FightingBrain
    {
        public override void Think(Fighter self, GameServer server)
        {
            if (battle._beast is not { IsDead: false } beast) return;

            if (brawler is null) Fight(self, beast, server);
            else brawler.Think(self, server);
        }
    }
}
