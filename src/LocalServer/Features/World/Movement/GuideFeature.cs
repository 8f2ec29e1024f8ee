using com.proto;

namespace Kel.LocalServer;

/// <summary>Has a client walk somewhere by itself.</summary>
public sealed class GuideFeature : Feature
{
    private const int ToTarget = 2;

    /// <param name="target">What to walk up to and click, if it stands there already. Off that map, the client
    /// first asks for its guild's hall.</param>
    public static void Lead(Player player, MapInfo map, Vector3 place, Monster? target = null) =>
        player.Send(new ResFindPathMessage
        {
            type = ToTarget,
            mapModelID = map.Id,
            position = com.proto.Vector3.From(place),
            monsterID = target?.Id ?? 0,
            monsterModelID = target?.ModelId ?? 0,
        });

    [ConsoleCommand("lead", "has a player walk up to an object of a monster row on its map")]
    private static void LeadTo(Player player, int id)
    {
        Monster target = player.Line!.Entities.OfType<Monster>().FirstOrDefault(monster => monster.ModelId == id)
            ?? throw new ConsoleException($"No {id} stands on this map.");
        Lead(player, player.Line.Map, target.Position, target);
    }
}
