using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>What the code that reads a table takes for granted, beyond the shapes of single cells.</summary>
internal static class TableRules
{
    public static IEnumerable<ContentProblem> Check(ILookup<string, Sheet> tables)
    {
        (Sheet, int)[] RowsOf(string table) => [.. tables[table].SelectMany(sheet => sheet.Rows.Select(row => (sheet, row)))];

        return Markers(RowsOf(nameof(LanguageTemplate)))
            .Concat(Functions(RowsOf(nameof(FunctionLimitTemplate))))
            .Concat(Skills(RowsOf(nameof(SkillTemplate))));
    }

    /// <summary>The column "markers" lists what the code fills into a text, so that rewording the text can't lose one.</summary>
    private static IEnumerable<ContentProblem> Markers((Sheet, int)[] rows)
    {
        foreach ((Sheet sheet, int row) in rows)
        {
            string shown = sheet[row, "value"].Split('@')[0];
            string[] markers = sheet[row, SheetColumn.Markers].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach ((string marker, int wanted) in markers.CountBy(marker => marker))
            {
                if (shown.AsSpan().Count(marker) < wanted)
                    yield return sheet.Problem(row, sheet.ColumnOf("value"), $"the text needs {wanted} of the marker {marker}");
            }
        }
    }

    private static IEnumerable<ContentProblem> Functions((Sheet Sheet, int Row)[] rows)
    {
        const string order = nameof(FunctionLimitTemplate.Order);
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
        HashSet<string> learnable = [.. rows
            .Where(entry => entry.Sheet[entry.Row, level] == "1")
            .Select(entry => entry.Sheet[entry.Row, id])];
        foreach ((Sheet sheet, int row) in rows.Where(entry => !learnable.Contains(entry.Sheet[entry.Row, id])))
            yield return sheet.Problem(
                row, sheet.ColumnOf(level), $"skill {sheet[row, id]} needs a row of level 1, which hits and chains read");
    }
}
