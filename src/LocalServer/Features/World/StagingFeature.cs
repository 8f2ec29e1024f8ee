/*
 * Turns console commands into objects around a player. Apart from teleport, which goes through
 * TravelFeature, the adding commands hand Stage a function that makes one object for a given
 * place. Stage checks the count, finds the ground, puts each object on the player's line and notes
 * it in a list that clear works through. Bad input ends in a ConsoleException.
 */
namespace Kel.LocalServer;

/// <summary>Console commands that set a scene around a player.</summary>
public sealed class StagingFeature : Feature
{
    private const int MaxCount = 1000;
    private const int GraveLifeMilliseconds = 300_000;
    private const float Nearby = 4;

    /// <summary>
    /// What Stage has added since the last clear, on whichever line; objects that have gone by
    /// themselves stay listed until then.
    /// </summary>
    private readonly List<Entity> _staged = [];

    [ConsoleCommand("teleport", "takes a player to a map: to x, z, or else to its spawn")]
    private void Teleport(Player player, int map, float x = 0, float z = 0)
    {
        MapInfo target = World.FindMap(map) ?? throw new ConsoleException($"Map {map} is not open.");
        Vector3 place = target.Spawn.Position;
        // With both coordinates 0 TryStand is not called and place stays the spawn, so the point
        // 0, 0 itself cannot be asked for.
        if ((x, z) != (0, 0) && !target.TryStand(new Vector3(x, 0, z), out place))
            throw new ConsoleException($"Nobody can stand at {x}, {z}.");
        Server.Get<TravelFeature>().Send(player, target, place);
    }

    [ConsoleCommand("spawn", "puts objects of a monster row beside a player")]
    private void Spawn(Player player, int id, int count = 1) => Stage(player, count, place => Make(id, place, null));

    [ConsoleCommand("spawn-as", "the same as another kind: npc, gather, door, block, gravestone, flag, box, ...")]
    private void SpawnAs(Player player, MonsterType kind, int id, int count = 1) =>
        Stage(player, count, place => Make(id, place, kind));

    [ConsoleCommand("loot", "lays items on the ground beside a player, for a minute")]
    private void Loot(Player player, int goodsId, int count = 1)
    {
        if (Server.Tables["GoodsTemplate"].Find("q_id", goodsId) is null)
            throw new ConsoleException($"There is no item {goodsId}.");
        // The count is the number of separate drops of one item each, not the size of a stack.
        Stage(player, count, place => new Drop(new Amount(goodsId, 1), player.Id, Server.Now + Drop.LifeMilliseconds) { Position = place });
    }

    [ConsoleCommand("effect", "plays an effect of the effect table beside a player, for some seconds")]
    private void PlayEffect(Player player, int effectId, int seconds = 10) =>
        Stage(player, 1, place => new PlacedEffect(effectId, Server.Now + seconds * 1000L) { Position = place });

    [ConsoleCommand("bots", "adds server-driven players who stay around a player")]
    private void AddBots(Player player, int count = 1) =>
        Stage(player, count, place => Server.Get<BotFeature>().MakeExtra(place, player.Position, Spread(count)));

    [ConsoleCommand("clear", "removes all that spawn, loot and bots have added")]
    private void Clear()
    {
        // Placed effects go too, as Stage notes them as well. An entity that is on no line is
        // passed over.
        foreach (Entity entity in _staged) entity.Line?.Remove(entity);
        _staged.Clear();
    }

    /// <summary>
    /// The radius grows with the root of the count, so that large crowds do not spread too far: 1
    /// gives 4, 5 gives 7, 101 gives 19. A count below 1 would give NaN, but Stage refuses it
    /// first.
    /// </summary>
    private static float Spread(int count) => Nearby + 1.5f * MathF.Sqrt(count - 1);

    private Monster Make(int id, Vector3 place, MonsterType? kind)
    {
        Monster monster = World.MakeMonster(id, place, kind)
            ?? throw new ConsoleException($"There is no monster {id}.");
        if (monster.MonsterType != MonsterType.GRAVESTONE) return monster;

        monster.GoneAt = Server.Now + GraveLifeMilliseconds;
        // The grave bears the name of the first boss in the table; First throws when there is
        // none.
        monster.BuriedName = Server.Tables["MonsterTemplate"].First(row => row.Int("q_type") == (int)MonsterType.BOSS).Int("q_showname");
        return monster;
    }

    private void Stage(Player player, int count, Func<Vector3, Entity> make)
    {
        if (count is < 1 or > MaxCount) throw new ConsoleException($"The count must be from 1 to {MaxCount}.");

        MapLine line = player.Line!;
        for (int i = 0; i < count; i++)
        {
            // A single one stands where a script can count on finding it.
            Vector3 wanted = count == 1
                ? player.Position + Vector3.UnitZ * Nearby
                : Dice.PointAround(player.Position, Spread(count));
            // An unknown monster id throws here on the first pass, before anything has been added.
            Entity entity = make(line.Map.GroundNear(wanted, player.Position));
            entity.Yaw = entity.Position.YawTo(player.Position);
            // Fighters go through their birth, which BringForth also ends after a delay; the rest
            // are simply there.
            if (entity is Monster { CanFight: true } monster) World.BringForth(monster, line);
            else line.Add(entity);
            _staged.Add(entity);
        }
    }
}
