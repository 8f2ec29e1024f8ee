namespace Kel.LocalServer;

/// <summary>Makes for its post by the flag, and fights what it meets: people first, then the flag itself.</summary>
internal sealed class FlagBrain(Vector3 post) : FightingBrain
{
    public const float Sight = 14;

    private const int LookEvery = 500;

    private Fighter? _enemy;
    private long _lookAt;

    public override void Think(Fighter self, GameServer server)
    {
        if (server.Uptime >= _lookAt)
        {
            _lookAt = server.Uptime + LookEvery;
            _enemy = NearestEnemy(self, server, Sight, static (_, other) => other is Role)
                ?? NearestEnemy(self, server, Sight, static (_, _) => true);
            if (_enemy is null && self.Path.Count == 0 && self.Position.FlatDistanceTo(post) > 1) TryGo(self, post);
        }

        if (_enemy is { IsDead: false } && _enemy.Line == self.Line) Fight(self, _enemy, server);
    }
}
