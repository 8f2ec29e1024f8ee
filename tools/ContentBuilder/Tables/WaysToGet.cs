/*
 * Builds a table file as text, which the caller reads like one written by hand. Each row of the
 * source table either lists its goods itself or tells which table to search, under which
 * conditions and in which columns. The ways found are grouped by item, cut to a few for each, and
 * written as CSV rows.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>
/// Makes the ways to get each item, <c>CommonGotoTemplate</c>, from the tables that give it. <c>srv_Way</c> says which these are.
/// </summary>
internal static partial class WaysToGet
{
    private const string Sources = "srv_Way";
    private const int MostWays = 4;
    /// <summary>
    /// Item 25 gets the ids 250, 251 and so on. MostWays must not exceed this number, or the ids
    /// would run into those of item 26.
    /// </summary>
    private const int IdsPerItem = 10;
    private const int Currency = 1;
    private const int FirstSlot = 301, LastSlot = 310;

    /// <summary>Null without a table of sources.</summary>
    public static TableFile? Write(ILookup<string, Sheet> tables, List<ContentProblem> problems)
    {
        if (!tables.Contains(Sources)) return null;

        // The joined loot can be searched like a table, but it goes only into this lookup, not
        // into the caller's sheets.
        ILookup<string, Sheet> searched = tables.SelectMany(table => table).Append(Loot.Join(tables)).ToLookup(sheet => sheet.Table);
        HashSet<string> wanted = [.. tables
            .RowsOf(nameof(GoodsTemplate))
            .Where(entry => IsLookedFor(entry.Sheet, entry.Row))
            .Select(entry => entry.Sheet[entry.Row, nameof(GoodsTemplate.q_id)])];
        var ways = new List<Way>();
        foreach ((Sheet sheet, int row) in tables.RowsOf(Sources))
        {
            string table = sheet[row, "table"];
            // Goods listed by hand are taken as they stand, even those that IsLookedFor excludes.
            // A search yields any number it meets, so its results are cut to the wanted items.
            Way[] found = table == ""
                ? [.. sheet[row, "goods"].Split(',').Select(item => new Way(item, sheet, row, sheet[row, "page"]))]
                : [.. Search(searched[table], sheet, row).Where(way => wanted.Contains(way.Goods))];
            if (found.Length == 0) problems.Add(sheet.Problem(row, sheet.ColumnOf("table"), "nothing can be had this way"));
            ways.AddRange(found);
        }

        return new TableFile($"{nameof(CommonGotoTemplate)}.made.csv", TextOf(ways));
    }

    /// <summary>
    /// Money comes from nearly everywhere, and equipment from whatever leaves that quality: only rows that name these give them a way.
    /// </summary>
    private static bool IsLookedFor(Sheet goods, int row) =>
        goods.Int(row, nameof(GoodsTemplate.s_type)) != Currency
            && goods.Int(row, nameof(GoodsTemplate.q_Equiptype)) is not (>= FirstSlot and <= LastSlot);

    /// <summary>One for each number in the columns of goods; which of them are items is not known here.</summary>
    private static IEnumerable<Way> Search(IEnumerable<Sheet> table, Sheet source, int row)
    {
        // All conditions must hold for a row, and without conditions each row counts. A cell
        // 12_3;45 yields 12, 3 and 45. In the page, {name} is replaced by the cell of that column
        // in the row found.
        string[] columns = source[row, "goods"].Split(',');
        string[][] conditions = [.. PackedText.Entries(source[row, "where"], ',', '=')];
        return from sheet in table
               from found in sheet.Rows
               where Array.TrueForAll(conditions, condition => sheet[found, condition[0]] == condition[1])
               from column in columns
               from number in Number().Matches(sheet[found, column])
               let page = ColumnName().Replace(source[row, "page"], name => sheet[found, name.Groups[1].Value])
               select new Way(number.Value, source, row, page);
    }

    private static string TextOf(List<Way> ways)
    {
        var text = new StringBuilder("q_id,q_goods_id,q_way_id,q_way_type,q_way_nameid,q_language_id\n,,,,,\n");
        foreach (IGrouping<string, Way> item in ways.GroupBy(way => way.Goods))
        {
            // One way is kept for each group, while those of group 0 are told apart by their
            // negated row. Groups 0, 2, 2, 1 in rows 3 to 6 leave rows 3, 4 and 6. Sorting by
            // group lets group 0 go first when Take cuts, and the last sort restores the order of
            // the source.
            IEnumerable<Way> best = item
                .DistinctBy(way => way.Group == 0 ? -way.Row : way.Group)
                .OrderBy(way => way.Group)
                .Take(MostWays)
                .OrderBy(way => way.Row);
            int id = PackedText.IntOrZero(item.Key) * IdsPerItem;
            foreach (Way way in best)
                text.Append(CultureInfo.InvariantCulture, $"{id++},{item.Key},{way["window"]},{way.Page},{way["name"]},{way["hint"]}\n");
        }

        return text.ToString();
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex ColumnName();

    private sealed record Way(string Goods, Sheet Source, int Row, string Page)
    {
        public int Group => Source.Int(Row, "group");

        public string this[string title] => Source[Row, title];
    }
}
