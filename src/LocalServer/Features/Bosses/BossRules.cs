namespace Kel.LocalServer;

/// <summary>
/// A map of the frost hollow. Who has reached the day's limit, or slain a boss of its own, has a moment
/// to gather the spoils.
/// </summary>
/// <param name="boss">Any that lives there: they share their limit.</param>
internal sealed class BossRules(BossFeature bosses, Boss boss) : InstanceRules
{
    public const long Grace = 30 * Calendar.Second;

    private readonly Dictionary<Role, long> _leavesAt = [];
    private bool _isCleared;

    public override bool UsesSpawns => true;

    public override bool AdmitsFollowers => boss.Limit != BossLimit.Entries;

    public override void OnLoaded(Player player) =>
        bosses.SendCounts(player, boss, _leavesAt.GetValueOrDefault(player));

    public override void OnKilled(Killed killed) =>
        _isCleared |= boss.Limit == BossLimit.Entries && killed.Victim is Monster { IsBoss: true };

    public override void OnLeft(Role role)
    {
        _leavesAt.Remove(role);
        if (role is Player player && Line.IsClosed && boss.Limit == BossLimit.Entries && !_isCleared) bosses.GiveBackEntry(player, boss);
    }

    public override void Tick()
    {
        // Backwards, since some may leave.
        for (int i = Line.Players.Count - 1; i >= 0; i--)
        {
            Player player = Line.Players[i];
            if (boss.Limit == BossLimit.Anger && player.HasLoadedMap)
                bosses.Provoke(player, boss, GameServer.TickMilliseconds);
            if (_leavesAt.TryGetValue(player, out long moment))
            {
                if (Server.Now >= moment) World.LeaveInstance(player);
            }
            else if (_isCleared || bosses.IsSpent(player, boss))
            {
                bosses.SendCounts(player, boss, _leavesAt[player] = Server.Now + Grace);
            }
        }
    }
}
