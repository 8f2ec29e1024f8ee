/*
 * Checks the way of a table from CSV text to typed rows and back: CSVReader cuts cells,
 * TemplateDataSet turns them into fields, TemplateLoader fills the holders and SaveCSV writes them
 * out again. Import asserts success and hands over the rows, while Csv adds the caption line that
 * stands between titles and data. The last two tests close the circle by importing what a holder
 * has exported to the test's Folder.
 */
using kel.core;
using tavo.core;

namespace Kel.Tests.Tables;

public sealed class ImportExportTests : TableTest
{
    /// <summary>
    /// Doubled quotes become single ones, but a cell of nothing except two quotes stays as it is.
    /// Lines starting with ## or // are dropped even inside a quoted cell, its line breaks turn
    /// into \r\n, and a leading byte order mark is removed.
    /// </summary>
    [Theory]
    [InlineData("1,\"a,b\",c", "1|a,b|c")]
    [InlineData("\"\"\"hi\"\"\",\"\",\"\"a\"\"", "\"hi\"|\"\"|\"a\"")]
    [InlineData("## note\n\"a\n// dropped\nb\",c", "a\r\nb|c")]
    [InlineData("\uFEFF\",\",", ",|")]
    public void The_reader_cuts_cells(string text, string cells)
    {
        var reader = new CSVReader();
        reader.LoadFromString(text);
        Assert.Equal(cells, string.Join('|', reader[0]));
    }

    [Theory]
    [InlineData("1,\"open", "CSV Format Error")]
    [InlineData("\"a\"b,c", "Error CSV Format")]
    public void The_reader_refuses_malformed_quoting(string text, string message) =>
        Assert.Equal(message, Assert.Throws<FormatException>(() => new CSVReader().LoadFromString(text)).Message);

    [Fact]
    public void Cells_convert_leniently_and_blank_lines_cost_no_rows()
    {
        // The field name ends at the "=", and the unknown column "other" is ignored. Unreadable
        // numbers, "1,5" among them, become 0 without a log line, and an empty CanMove yields
        // true.
        SkillTemplate[] rows = Import<SkillTemplate>(
            Csv("q_cd=cooldown,CanMove,q_rangedis,other", ",FALSE,,a", "", "12,,1.5", "x,0,\"1,5\"", "", ""));

        Assert.Equal([(0, false, 0f), (12, true, 1.5f), (0, false, 0f)], rows.Select(row => (row.q_cd, row.CanMove, row.q_rangedis)));
        Assert.Empty(Logged.Lines);
    }

    [Fact]
    public void An_unknown_enumeration_name_is_logged_and_the_row_imported()
    {
        UITemplate[] rows = Import<UITemplate>(Csv("ID", "UIMain", "2", "uimain"));

        // Names and numbers are both accepted, but case matters: "uimain" falls back to None. The
        // 2 that opens the log line is the zero-based row.
        Assert.Equal([UI_ID_ENUM.UIMain, UI_ID_ENUM.UILogin, UI_ID_ENUM.None], rows.Select(row => row.ID));
        Assert.StartsWith("2 csv UITemplate Try SetValue Field [ID]", Assert.Single(Logged.Lines));
    }

    [Fact]
    public void The_loader_fills_holders_skips_a_malformed_file_and_stops_at_an_empty_one()
    {
        // The unclosed quote costs only the first file. ColorTemplate has titles and captions but
        // no rows, which ends the loading, so EffectTemplate is never reached.
        new SceneObject("loader").Add<TemplateLoader>().TemplateAssets =
        [
            new("MapTemplate.csv", Csv("s_modelid", "\"1")),
            new("ModelTemplate.csv", Csv("ID", "5")),
            new("ColorTemplate.csv", Csv("id")),
            new("EffectTemplate.csv", Csv("ID", "6")),
        ];
        Frames();

        Assert.True(ModelTemplateData.HasTemplate(5));
        Assert.False(EffectTemplateData.IsInited);
        Assert.Equal("Empty Data", Logged.Lines[^1]);
    }

    [Fact]
    public void Every_shipped_table_imports_from_its_export_to_the_same_rows()
    {
        foreach (TemplateData holder in TemplateDataAssets.LoadShipped().Object.GetAllBelow<TemplateData>()
            .Where(table => !table.isEmpty()))
        {
            Type rowClass = TableSchema.FindRowClass(holder.Name)!;
            // The holder's type is known only at run time, hence the call by reflection. The path
            // needs its trailing slash.
            holder.GetType().GetMethod(nameof(ModelTemplateData.SaveCSV))!.Invoke(holder, [Folder.Path + "/"]);
            var import = new TemplateDataSet();
            import.LoadDataWithString(rowClass, File.ReadAllText(Folder[holder.Name + ".csv"]));

            Assert.Equal(Columns(holder.GetData()), Columns(import.GetData(rowClass)));

            IEnumerable<object?> Columns(IEnumerable<object> rows) =>
                rows.SelectMany(row => TableSchema.ColumnsOf(rowClass).Select(field => field.GetValue(row)));
        }
    }

    /// <summary>
    /// Texts that the reader would alter if they were written bare: quotes, a leading ##, a comma,
    /// a line break.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("\"")]
    [InlineData("\"\"")]
    [InlineData("\"a\",\"b\"")]
    [InlineData("## a,\r\nb")]
    public void Awkward_texts_survive_an_export(string text)
    {
        ModelTemplateData holder = new SceneObject("table").Add<ModelTemplateData>();
        holder.data = [new ModelTemplate { ID = 1, Name = text }];
        holder.SaveCSV(Folder.Path + "/");

        Assert.Equal(text, Assert.Single(Import<ModelTemplate>(File.ReadAllText(Folder["ModelTemplate.csv"]))).Name);
    }
}
