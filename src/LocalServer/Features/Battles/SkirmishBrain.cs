namespace Kel.LocalServer;

/// <summary>
/// Goes for the nearest enemy, and turns to one who comes much nearer, so that it never runs through a
/// crowd after somebody.
/// </summary>
/// <param name="sight">How far it looks.</param>
public sealed class SkirmishBrain(float sight) : FightingBrain
{
    private const int LookEvery = 600;
    private const float MuchNearer = 0.6f;
    private const float InTheThick = 10;

    // Milliseconds between two casts. Without them it would beat every equal, since a client's own fight pauses too.
    private const int QuickestPause = 50;
    private const int SlowestPause = 480;

    private Fighter? _enemy;
    private int? _pause;
    private long _pausesUntil;
    private long _lookAt;

    public override void Think(Fighter self, GameServer server)
    {
        Random dice = server.Get<StrangerFeature>().Dice;
        if (_enemy is not null && !server.Get<PkFeature>().MayAttack(self, _enemy)) _enemy = null;
        if (server.Uptime >= _lookAt)
        {
            // Each at its own moment, or a whole side would move as one.
            _lookAt = server.Uptime + LookEvery / 2 + dice.Next(LookEvery);
            float distance = _enemy is null ? 0 : self.Position.FlatDistanceTo(_enemy.Position);
            if (_enemy is null || distance > InTheThick)
                _enemy = NearestEnemy(self, server, _enemy is null ? sight : distance * MuchNearer, static (_, _) => true) ?? _enemy;
        }

        if (_enemy is null || server.Uptime < _pausesUntil) return;

        Fight(self, _enemy, server);
        if (GotOnAt == server.Uptime)
            _pausesUntil = self.StiffUntil + (_pause ??= dice.Next(QuickestPause, SlowestPause));
    }
}
