namespace Kel;

/// <summary>The doors that lead from one map to others.</summary>
[ConfigStructAttr]
public sealed class TransmitTemplate : ITemplate<int>
{
    private const int Factions = 10;

    [Holds("Map")] public int mapID;
    [Holds("Map,TransmitDoor,int")] public string[] linkMaps = [];

    public Dictionary<int, MapDoor> linkMapDic = [];

    public int GetKey() => mapID;

    /// <summary>The key of a link in <see cref="linkMapDic"/>; faction 0 is everybody.</summary>
    public static int LinkKey(int targetMap, int faction) => targetMap * Factions + faction;

    public void Init()
    {
        linkMapDic.Clear();
        foreach (string link in linkMaps)
        {
            if (ParseLink(link) is { } door && !linkMapDic.TryAdd(LinkKey(door.mapID, door.faction), door))
                Log.Error($"地图寻路传送配置重复，id{mapID}, 重复{link}");
        }
    }

    private MapDoor? ParseLink(string link)
    {
        try
        {
            if (link.Split(',') is [var map, var door, var faction])
                return new MapDoor { mapID = int.Parse(map), doorID = int.Parse(door), faction = int.Parse(faction) };

            Log.Error($"地图寻路传送配置错误，id{mapID}, 错误{link}");
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Error($"地图寻路传送配置错误，id{mapID}, 错误{link} , 异常{error}");
        }

        return null;
    }
}

public sealed class TransmitTemplateData : TemplateDict<int, TransmitTemplate>
{
    /// <summary>The door for everybody, else the one for this faction.</summary>
    public static MapDoor? GetMapDoor(int currentMap, int faction, int targetMap) =>
        GetTemplate(currentMap)?.linkMapDic is { } links
            ? links.GetValueOrDefault(TransmitTemplate.LinkKey(targetMap, 0))
                ?? links.GetValueOrDefault(TransmitTemplate.LinkKey(targetMap, faction))
            : null;
}

/// <summary>A door of the current map, and the map that it leads to.</summary>
public sealed class MapDoor
{
    public int mapID;
    public int doorID;
    public int faction;
}
