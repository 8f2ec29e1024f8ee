namespace Kel;

/// <summary>
/// The maps to pass on the way to another one: the first chain of doors in the table's order, which need
/// not be the shortest.
/// </summary>
public static class MapRoute
{
    /// <returns>Without the start, and with the target last; empty if there is no way.</returns>
    public static List<int> Find(int from, int to, int faction) =>
        SerchMap(from, [TransmitTemplate.LinkKey(from, 0)], [], to, faction) ?? [];

    /// <summary>The server carries players to it.</summary>
    public static bool IsPublic(int map) => MapTemplateData.FindTemplate(map) is { s_type: (int)MapType.PUBLIC or (int)MapType.CAMP };

    private static List<int>? SerchMap(int map, HashSet<int> visited, List<int> path, int target, int faction)
    {
        if (TransmitTemplateData.FindTemplate(map) is not { } row) return null;

        foreach ((int key, MapDoor door) in row.linkMapDic)
        {
            if (visited.Contains(key)) continue;
            if (door.mapID == target && (door.faction == 0 || door.faction == faction)) return [.. path, target];
            if (SerchMap(door.mapID, [.. visited, .. row.linkMapDic.Keys], [.. path, door.mapID], target, faction) is { } route)
                return route;
        }

        return null;
    }
}
