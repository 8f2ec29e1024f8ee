/*
 * The constructor does the whole work: it reads the files into sheets, adds a made file of ways to
 * get items, packs both sets, then checks cells against the ids gathered while packing. So _sheets
 * must be full before packing, and _ids before the checks. Mistakes in the tables gather in
 * _problems, and the sets are built in spite of them, so a caller must look at Problems before it
 * uses Client or Server.
 */
using kel.core;
using tavo.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>Joins table files into the two packed sets, and finds what the lenient import would let pass.</summary>
public sealed class TableChecker
{
    private readonly List<ContentProblem> _problems = [];
    /// <summary>
    /// Keeps the joining order, which decides whose row keeps a repeated key and which file sets
    /// the type of a server column.
    /// </summary>
    private readonly OrderedDictionary<Sheet, SheetColumn[]> _sheets = [];
    private readonly KnownIds _ids = new();

    public TableChecker(IEnumerable<TableFile> files)
    {
        foreach (TableFile file in TableFile.InJoiningOrder(files))
            Read(file);
        // The ways are made from the sheets read above, and the made file then passes through Read
        // like the others. A lookup is a snapshot, so a new one is built below to include that
        // sheet.
        if (WaysToGet.Write(_sheets.Keys.ToLookup(sheet => sheet.Table), _problems) is { } ways) Read(ways);

        ILookup<string, Sheet> byTable = _sheets.Keys.ToLookup(sheet => sheet.Table);
        Client = new PackedTableSet([.. TableSchema.RowClasses.Select(rowClass => PackClientTable(rowClass, [.. byTable[rowClass.Name]]))]);
        Server =
            new PackedTableSet([.. byTable.Where(sheets => sheets.First().IsForServer).Select(sheets => PackServerTable([.. sheets]))]);
        _ids.Add("SkillId", CellsOf(byTable[nameof(SkillTemplate)], nameof(SkillTemplate.q_skillID)));
        _ids.Add(nameof(UITemplate), Enum.GetValues<UI_ID_ENUM>().Select(id => $"{id:D}"));
        _ids.Add("BuffId", CellsOf(byTable[nameof(BuffTemplate)], nameof(BuffTemplate.q_buff_id)));

        foreach ((Sheet sheet, SheetColumn[] columns) in _sheets)
            Array.ForEach(columns, column => CheckCells(sheet, column));
        _problems.AddRange(TableRules.Check(byTable));

        // What was found so far would be reported again, and with a vaguer place.
        if (_problems.Count == 0)
            _problems.AddRange(TrialLoad.Run(Client, table => byTable[table].FirstOrDefault()?.File.Name ?? table));
    }

    public PackedTableSet Client { get; }

    public PackedTableSet Server { get; }

    public IReadOnlyList<ContentProblem> Problems => _problems;

    private static IEnumerable<string> CellsOf(IEnumerable<Sheet> sheets, string title) =>
        sheets.SelectMany(sheet => sheet.Rows.Select(row => sheet[row, title]));

    /// <summary>
    /// A sheet whose reading or binding throws never enters _sheets, since its columns are bound
    /// before Add is called; its table is then packed without it. A row with too many cells is only
    /// reported, and its sheet stays.
    /// </summary>
    private void Read(TableFile file)
    {
        try
        {
            var sheet = new Sheet(file);
            _sheets.Add(sheet, [.. BindColumns(sheet)]);
            foreach (int row in sheet.Rows.Where(row => sheet.CellCount(row) > sheet.Titles.Length))
                _problems.Add(sheet.Problem(row, sheet.Titles.Length, "more cells than titles: a text with a comma needs quotes"));
        }
        catch (ContentException mistake)
        {
            _problems.AddRange(mistake.Problems);
        }
    }

    private IEnumerable<SheetColumn> BindColumns(Sheet sheet)
    {
        Type? rowClass = TableSchema.FindHolder(sheet.Table) == null ? null : TableSchema.FindRowClass(sheet.Table);
        if (rowClass == null && !sheet.IsForServer)
            throw new ContentException(sheet.Problem(0, 0, $"there is no table {sheet.Table}; if its class is new, build first"));

        foreach ((int index, string title) in sheet.Titles
            .Index()
            .Where(title => title.Item is not (SheetColumn.Note or SheetColumn.Markers)))
        {
            SheetColumn? column = rowClass == null
                ? SheetColumn.OfCaption(index, title, sheet.Caption(index))
                : SheetColumn.OfField(rowClass, index, title);
            // ColumnOf finds the first column of a name. With the titles id,name,id the third has
            // index 2 but ColumnOf gives 0, so it is reported and left out.
            if (column == null) _problems.Add(sheet.Problem(0, index, $"{sheet.Table} has no column '{title}'"));
            else if (sheet.ColumnOf(title) != index)
                _problems.Add(sheet.Problem(0, index, $"the column '{title}' stands twice"));
            else yield return column;
        }
    }

    private PackedTable PackClientTable(Type rowClass, Sheet[] sheets)
    {
        var rows = new List<object>();
        var places = new Dictionary<object, RowPlace>();
        foreach (Sheet sheet in sheets)
        {
            var import = new TemplateDataSet();
            import.LoadDataWithString(rowClass, sheet.File.Text);
            // Zip pairs by position, so the places are right only while the import returns its
            // records in the order of sheet.Rows and skips the same rows.
            foreach ((object record, int row) in import.GetData(rowClass).Zip(sheet.Rows))
            {
                object key = ((ITemplate)record).Key;
                if (record is LanguageTemplate text) _ids.AddText($"{text.id}", text.value);
                // The first row with a key is kept. The list and the dictionary grow together, so
                // that places.Values lines up with rows in the call to Pack.
                if (places.TryAdd(key, sheet.PlaceOf(row))) rows.Add(record);
                else _problems.Add(sheet.Problem(row, 0, $"the key {key} is taken by {places[key]}"));
            }
        }

        _ids.Add(rowClass.Name, places.Keys.Select(key => key is Enum ? $"{key:D}" : $"{key}"));
        return RowPacker.Pack(rowClass, rows, [.. places.Values]);
    }

    /// <summary>
    /// A table's files may have different columns; a row has zero or the empty text where its file has none.
    /// </summary>
    private PackedTable PackServerTable(Sheet[] sheets)
    {
        (Sheet Sheet, int Row)[] rows = [.. sheets.SelectMany(sheet => sheet.Rows.Select(row => (sheet, row)))];
        var columns = new List<PackedColumn>();
        foreach (SheetColumn column in sheets.SelectMany(sheet => _sheets[sheet]).DistinctBy(column => column.Name))
        {
            foreach (Sheet other in sheets.Where(sheet => _sheets[sheet].Any(same => same.Name == column.Name && same.Type != column.Type)))
                _problems.Add(
                    other.Problem(1, other.ColumnOf(column.Name), $"an earlier file holds {column.Type.Name} in '{column.Name}'"));

            var values = Array.CreateInstance(column.Type, rows.Length);
            foreach ((int index, (Sheet sheet, int row)) in rows.Index())
            {
                // A flag whose file lacks the column is skipped and stays false, the array's
                // default. Other types go through ValueOf with the empty text. Where that gives
                // null for a number, SetValue stores zero; a cell that can't be read is reported
                // later by CheckCells.
                if (sheet.ColumnOf(column.Name) >= 0 || column.Type != typeof(bool))
                {
                    values.SetValue(column.ValueOf(sheet[row, column.Name]), index);
                }
            }

            columns.Add(new PackedColumn(column.Name, values));
        }

        if (sheets[0].Titles[0] == "id" || sheets[0].Caption(0) == "int") CheckKeys(rows, sheets[0].Titles[0]);
        _ids.Add(sheets[0].Table, CellsOf(sheets, sheets[0].Titles[0]));
        return new PackedTable(sheets[0].Table, columns, Array.ConvertAll(rows, row => row.Sheet.PlaceOf(row.Row)));
    }

    /// <summary>
    /// Keys are compared as text, so 1 and 01 count as two. Unlike in a client table, a repeated
    /// row is still packed, but its problem is recorded.
    /// </summary>
    private void CheckKeys((Sheet Sheet, int Row)[] rows, string title)
    {
        var places = new Dictionary<string, RowPlace>();
        foreach ((Sheet sheet, int row) in rows)
        {
            string key = sheet[row, title];
            if (!places.TryAdd(key, sheet.PlaceOf(row)))
                _problems.Add(sheet.Problem(row, 0, $"the key {key} is taken by {places[key]}"));
        }
    }

    private void CheckCells(Sheet sheet, SheetColumn column)
    {
        // An unknown kind is reported once, at the caption, and the cells of that column are then
        // not checked.
        if (column.Shape is { } shape && shape.Kinds.DefaultIfEmpty("").FirstOrDefault(kind => !_ids.Knows(kind)) is { } unknown)
        {
            _problems.Add(sheet.Problem(1, column.Index, $"{column.Name}: '{unknown}' is neither a type nor a table"));
            return;
        }

        foreach (int row in sheet.Rows)
        {
            foreach (string mistake in Mistakes(column, sheet[row, column.Index]))
                _problems.Add(sheet.Problem(row, column.Index, $"{column.Name}: {mistake}"));
        }
    }

    private IEnumerable<string> Mistakes(SheetColumn column, string cell)
    {
        // The type comes first, and a cell that fails it isn't held against the shape. TypeMistake
        // lets arrays pass, so for them only the shape judges each item.
        if (column.TypeMistake(cell) is { } mistake) return [mistake];

        string[] items = column.Type.IsArray ? cell.Split(CellParser.ListSeparator) : [cell];
        return items.SelectMany(item => column.Shape?.Mistakes(item, _ids.Judge) ?? []);
    }
}
