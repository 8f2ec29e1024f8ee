/*
 * Works out which items can drop where, by matching each row of srv_Drop with the places where
 * monsters stand. Spawned and InDungeons turn spawns and dungeon waves into Stands, each with a
 * place and a range of levels. Join keeps the pairs whose source and levels fit, and writes them
 * as CSV text, so that the result is a Sheet like those read from files.
 */
using System.Globalization;
using System.Text;
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>What the monsters of each map and dungeon may leave, by their rank: a table for <see cref="WaysToGet"/> that no file holds.</summary>
internal static class Loot
{
    public const string Table = "Loot";

    /// <summary>A drop's source is the rank of common monsters, elites and bosses, counted from 1, or one monster's id.</summary>
    private const int FirstRank = 1;

    /// <summary>
    /// Stands for no upper limit, both of a drop and of monsters that take the players' level.
    /// </summary>
    private const int AnyLevel = int.MaxValue;

    public static Sheet Join(ILookup<string, Sheet> tables)
    {
        // The first row of an id counts; without DistinctBy a second one would make ToDictionary
        // throw.
        Dictionary<int, (int Rank, int Level)> monsters = tables.RowsOf("srv_Monster")
            .DistinctBy(entry => entry.Sheet.Int(entry.Row, "id"))
            .ToDictionary(
                entry => entry.Sheet.Int(entry.Row, "id"),
                entry => (entry.Sheet.Int(entry.Row, "rank"), entry.Sheet.Int(entry.Row, "level")));
        // An array, because it is gone through again for each drop.
        Stand[] stands = [.. Spawned(tables, monsters), .. InDungeons(tables, monsters)];
        // Drops repeated finds and sorts by item first, so the order of the source rows doesn't
        // show in the table.
        var found = new SortedSet<(int Item, int Rank, int Map, int Dungeon, int Monster, int List)>();
        foreach ((Sheet sheet, int row) in tables.RowsOf("srv_Drop"))
        {
            int source = sheet.Int(row, "source");
            int from = sheet.Int(row, "from");
            int to = sheet.Int(row, "to") is > 0 and var limit ? limit : AnyLevel;
            foreach (Stand stand in stands)
            {
                // The two ranges need only overlap: a drop from 10 to 20 fits a monster of level
                // 15, but none in a dungeon of level 30 whose monsters take the players' level.
                if ((source == stand.Rank + FirstRank || source == stand.Monster) && from <= stand.Most && to >= stand.Least)
                    found.Add((sheet.Int(row, "item"), stand.Rank, stand.Place.Map, stand.Place.Dungeon, stand.Monster, stand.Place.List));
            }
        }

        // A new column must be added to the names, the line of empty cells and the rows below
        // alike.
        var text = new StringBuilder("item,rank,map,dungeon,monster,list\n,,,,,\n");
        foreach ((int item, int rank, int map, int dungeon, int monster, int list) in found)
            text.Append(CultureInfo.InvariantCulture, $"{item},{rank},{map},{dungeon},{monster},{list}\n");
        return new Sheet(new TableFile($"{Table}.csv", text.ToString()));
    }

    /// <summary>
    /// A spawned monster has one level, so Least and Most are equal; its place keeps 0 for dungeon
    /// and list.
    /// </summary>
    private static IEnumerable<Stand> Spawned(ILookup<string, Sheet> tables, Dictionary<int, (int Rank, int Level)> monsters) =>
        from entry in tables.RowsOf("srv_Spawn")
        let id = entry.Sheet.Int(entry.Row, "id")
        where entry.Sheet.Int(entry.Row, "count") > 0 && monsters.ContainsKey(id)
        let place = new Place(entry.Sheet.Int(entry.Row, "map"))
        select new Stand(id, monsters[id].Rank, place, monsters[id].Level, monsters[id].Level);

    private static IEnumerable<Stand> InDungeons(ILookup<string, Sheet> tables, Dictionary<int, (int Rank, int Level)> monsters)
    {
        Dictionary<int, (Place Place, int Level)> dungeons = tables.RowsOf("srv_Dungeon")
            .Select(entry => (Id: entry.Sheet.Int(entry.Row, "id"), entry.Sheet, entry.Row))
            .DistinctBy(entry => entry.Id)
            .ToDictionary(
                entry => entry.Id,
                entry => (
                    new Place(entry.Sheet.Int(entry.Row, "map"), entry.Id, entry.Sheet.Int(entry.Row, "list")),
                    entry.Sheet.Int(entry.Row, "level")));
        // Only the first field of an entry is used, as the monster's id; ids without a row in
        // srv_Monster are skipped.
        return from entry in tables.RowsOf("srv_DungeonWave")
               let dungeon = dungeons.GetValueOrDefault(entry.Sheet.Int(entry.Row, "dungeon"))
               let level = entry.Sheet.Int(entry.Row, "level")
               from monster in PackedText.Entries(entry.Sheet[entry.Row, "monsters"], ',', ':', minFields: 1)
               let id = PackedText.IntOrZero(monster[0])
               where monsters.ContainsKey(id)
               select level == 0
                   ? new Stand(id, monsters[id].Rank, dungeon.Place, dungeon.Level, AnyLevel) // They have the players' level.
                   : new Stand(id, monsters[id].Rank, dungeon.Place, level, level);
    }

    /// <param name="List">The page that lists the dungeon.</param>
    private readonly record struct Place(int Map, int Dungeon = 0, int List = 0);

    private readonly record struct Stand(int Monster, int Rank, Place Place, int Least, int Most);
}
