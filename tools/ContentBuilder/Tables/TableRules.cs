/*
 * Checks rules that span several cells, rows or tables, and the wording of texts that players
 * read. Check chains one query for each rule; they are lazy, so the work happens while the caller
 * enumerates the result. Cells are read as text through the sheets, and a table without files
 * simply gives no rows. Each problem points at the row and column that an author has to change.
 */
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>What the code that reads a table takes for granted, beyond the shapes of single cells.</summary>
internal static class TableRules
{
    /// <summary>Where players read the cells as they stand.</summary>
    private static readonly (string Table, string[] Columns)[] Texts =
    [
        (nameof(LanguageTemplate), [nameof(LanguageTemplate.value)]),
        (nameof(LocalLanguage), [nameof(LocalLanguage.value)]),
        (nameof(TaskTemplate),
        [
            nameof(TaskTemplate.q_name), nameof(TaskTemplate.q_content), nameof(TaskTemplate.q_brief_accept),
            nameof(TaskTemplate.q_brief_finish), nameof(TaskTemplate.q_target_brief),
        ]),
        ("srv_QuestTalk", ["text"]),
        ("srv_BotTalk", ["text"]),
        ("srv_BotReply", ["text"]),
        ("srv_WeddingWish", ["text"]),
        ("srv_Notice", ["tab", "title", "content"]),
    ];

    public static IEnumerable<ContentProblem> Check(ILookup<string, Sheet> tables) =>
        Markers(tables.RowsOf(nameof(LanguageTemplate)))
            .Concat(Texts.SelectMany(texts => Wordings(tables.RowsOf(texts.Table), texts.Columns)))
            .Concat(MedicinePrices(tables.RowsOf(nameof(GlobalConfigTemplate)), tables.RowsOf("srv_Shop")))
            .Concat(Functions(tables.RowsOf(nameof(FunctionLimitTemplate))))
            .Concat(Skills(tables.RowsOf(nameof(SkillTemplate))));

    /// <summary>The column "markers" lists what the code fills into a text, so that rewording the text can't lose one.</summary>
    private static IEnumerable<ContentProblem> Markers((Sheet, int)[] rows)
    {
        foreach ((Sheet sheet, int row) in rows)
        {
            // Only the part before the first @ has to hold the markers; what follows it isn't
            // counted.
            string shown = sheet[row, "value"].Split('@')[0];
            string[] markers = sheet[row, SheetColumn.Markers].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // A marker listed twice is wanted twice: "%s %s {0}" asks for at least two of %s and
            // one of {0}.
            foreach ((string marker, int wanted) in markers.CountBy(marker => marker))
            {
                if (shown.AsSpan().Count(marker) < wanted)
                    yield return sheet.Problem(row, sheet.ColumnOf("value"), $"the text needs {wanted} of the marker {marker}");
            }
        }
    }

    /// <summary>
    /// A file without one of the columns gives empty text, in which no wording rule finds a match.
    /// </summary>
    private static IEnumerable<ContentProblem> Wordings((Sheet, int)[] rows, string[] columns) =>
        from entry in rows
        let sheet = entry.Item1
        from column in columns
        from mistake in Wording.Mistakes(sheet[entry.Item2, column])
        select sheet.Problem(entry.Item2, sheet.ColumnOf(column), $"{column}: {mistake}");

    /// <summary>The client names the price before it has seen the shop.</summary>
    private static IEnumerable<ContentProblem> MedicinePrices((Sheet Sheet, int Row)[] settings, (Sheet Sheet, int Row)[] goods)
    {
        foreach ((Sheet sheet, int row) in settings.Where(entry => entry.Sheet[entry.Row, "name"] == "autobuyDrug"))
        {
            // In each entry the third field is the id of a shop row and the sixth its price, hence
            // at least six fields. An entry a:b:7:c:d:50 needs a row in the shop with id 7 and
            // price 50. Both are compared as text, and a missing shop row is reported in the same
            // words as a different price.
            foreach (string[] order in PackedText.Entries(sheet[row, "value"], ',', ':', minFields: 6))
            {
                if (!goods.Any(entry => entry.Sheet[entry.Row, "id"] == order[2] && entry.Sheet[entry.Row, "price"] == order[5]))
                    yield return sheet.Problem(row, sheet.ColumnOf("value"), $"the shop sells row {order[2]} at another price than {order[5]}");
            }
        }
    }

    private static IEnumerable<ContentProblem> Functions((Sheet Sheet, int Row)[] rows)
    {
        const string order = nameof(FunctionLimitTemplate.Order);
        // Zero is put in so that place 1 has a place before it. With the orders 1, 2 and 4, the
        // row with 4 is reported because 3 is missing; rows with 0 are not checked.
        HashSet<int> orders = [0, .. rows.Select(entry => PackedText.IntOrZero(entry.Sheet[entry.Row, order]))];
        foreach ((Sheet sheet, int row) in rows)
        {
            // The notice window takes the first missing place for the end of all announcements.
            if (PackedText.IntOrZero(sheet[row, order]) is > 0 and var place && !orders.Contains(place - 1))
                yield return sheet.Problem(row, sheet.ColumnOf(order), $"Order: no function has the place {place - 1} before it");
        }
    }

    private static IEnumerable<ContentProblem> Skills((Sheet Sheet, int Row)[] rows)
    {
        const string id = nameof(SkillTemplate.q_skillID);
        const string level = nameof(SkillTemplate.q_skill_level);
        // Holds the ids that have a row of level 1. Each row of another id is reported, so a skill
        // with only levels 2 and 3 gives two problems.
        HashSet<string> learnable = [.. rows
            .Where(entry => entry.Sheet[entry.Row, level] == "1")
            .Select(entry => entry.Sheet[entry.Row, id])];
        foreach ((Sheet sheet, int row) in rows.Where(entry => !learnable.Contains(entry.Sheet[entry.Row, id])))
            yield return sheet.Problem(
                row, sheet.ColumnOf(level), $"skill {sheet[row, id]} needs a row of level 1, which hits and chains read");
    }
}
