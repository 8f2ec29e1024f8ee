namespace Kel.LocalServer;

public sealed partial class WorldFeature
{
    // Above the ids of all lines.
    private const long FirstInstanceId = 10_000_000;
    private const long UnvisitedLife = 2 * Calendar.Minute;

    private long _instances;

    /// <summary>
    /// A private copy of a map, to <see cref="Enter(Role, MapLine, Vector3?)"/>; null when the map is closed. It closes when its last
    /// player has left, or when none has come for two minutes.
    /// </summary>
    public MapLine? OpenInstance(int mapId, InstanceRules rules)
    {
        if (FindMap(mapId) is not { } map) return null;

        var line = new MapLine(map, FirstInstanceId + ++_instances, rules) { AwaitsPlayersUntil = Server.Uptime + UnvisitedLife };
        rules.Server = Server;
        rules.Line = line;
        Open(line);
        rules.OnOpened();
        return line;
    }

    /// <summary>
    /// Takes a player back to where it stood before its first instance, unless the instance <see cref="InstanceRules.KeepsPlaces"/>,
    /// and a bot home. Outside it does nothing.
    /// </summary>
    public void LeaveInstance(Role role)
    {
        if (role.Line is not { Rules: not null } instance) return;

        if (role is Player player && HomeOf(role) is { } map)
        {
            bool stays = instance.Rules.KeepsPlaces && map == instance.Map;
            Enter(role, map.LineWithRoom(), stays ? player.Footing : PlaceOn(map, role));
            return;
        }

        instance.Remove(role);
        NoteLeaving(role, instance);
    }

    /// <summary>Sends everybody out, and ends the instance.</summary>
    public void CloseInstance(MapLine instance)
    {
        if (instance is not { Rules: { } rules, IsClosed: false }) return;

        instance.IsClosed = true;
        _lines.Remove(instance);
        foreach (Role role in instance.Entities.OfType<Role>().ToList())
        {
            if (role.Line == instance) LeaveInstance(role);
        }

        GameServer.Guard(rules, static rules => rules.OnClosed());
        foreach (Entity entity in instance.Entities.ToList()) instance.Remove(entity);
    }

    [On(Order.Last)]
    private void OnKilled(Killed killed) => killed.Victim.Line?.Rules?.OnKilled(killed);

    [On(Order.Last)]
    private void OnMapLoaded(MapLoaded loaded) => loaded.Player.Line?.Rules?.OnLoaded(loaded.Player);

    private void TickInstance(MapLine line, InstanceRules rules)
    {
        if (line.Players.Count > 0) GameServer.Guard(rules, static rules => rules.Tick());
        else if (Server.Uptime >= line.AwaitsPlayersUntil) CloseInstance(line);
    }

    private void NoteLeaving(Role role, MapLine? line)
    {
        if (line is null || role.Line == line) return;

        if (role is Player player) Server.Raise(new LeftLine(player, line));
        if (line.Rules is not { } rules) return;

        GameServer.Guard(role, rules.OnLeft);
        Server.Raise(new LeftInstance(role, line));
    }
}
