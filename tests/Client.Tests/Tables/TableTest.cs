using kel.core;
using tavo.core;

namespace Kel.Tests.Tables;

/// <summary>Makes small tables from text.</summary>
public abstract class TableTest : EngineTest
{
    /// <summary>The title line and the rows; the line of captions is put in.</summary>
    protected static string Csv(string titles, params string[] rows) =>
        string.Join('\n', [titles, "captions", .. rows]);

    protected static T[] Import<T>(string csv)
    {
        var import = new TemplateDataSet();
        Assert.True(import.LoadDataWithString(typeof(T), csv), import.Error);
        return [.. import.GetData<T>()];
    }

    protected static PackedTable Table<T>(string titles, params string[] rows) where T : class => RowPacker.Pack(
        typeof(T), Import<T>(Csv(titles, rows)), [.. rows.Select((_, index) => new RowPlace($"{typeof(T).Name}.csv", index + 3))]);

    /// <summary>Goes through the stored form, as the game does.</summary>
    protected static void Load(params PackedTable[] tables) =>
        TemplateDataAssets.Create(PackedTableSet.FromBytes(new PackedTableSet(tables).ToBytes()));
}
