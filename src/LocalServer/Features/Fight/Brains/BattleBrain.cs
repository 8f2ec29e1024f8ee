namespace Kel.LocalServer;

/// <summary>Fights the nearest enemy to the end, and then the next.</summary>
/// <param name="sight">How far it looks for one.</param>
public sealed class BattleBrain(float sight) : FightingBrain
{
    private const int LookEvery = 500;

    private Fighter? _enemy;
    private long _lookAt;

    public override void Think(Fighter self, GameServer server)
    {
        if (_enemy is not null && !server.Get<PkFeature>().MayAttack(self, _enemy)) _enemy = null;
        if (_enemy is null && server.Uptime >= _lookAt)
        {
            _lookAt = server.Uptime + LookEvery;
            _enemy = NearestEnemy(self, server, sight, static (self, other) => (self.Side == 0) == (other.Side == 0));
        }

        if (_enemy is not null) Fight(self, _enemy, server);
    }
}
