using System.Reflection;

namespace tavo.core;

/// <summary>Lays rows out as a table file that the import reads back to the same rows.</summary>
internal static class TableExport
{
    public static void Save(Type rowClass, IReadOnlyList<object> rows, string fileName)
    {
        var writer = new CSVWriter(fileName);
        int col = 1;
        foreach (FieldInfo field in TableSchema.FieldsOf(rowClass))
        {
            writer[1, col] = field.Name;
            writer[2, col] = field.FieldType.Name; // the import never reads the second line, but it must be there
            for (int i = 0; i < rows.Count; i++)
                writer[TemplateDataSet.DATA_START_INDEX + 1 + i, col] = AsText(field.GetValue(rows[i]));
            col++;
        }

        writer.Save();
    }

    private static string AsText(object? value) =>
        value is Array list ? string.Join(CellParser.ListSeparator, list.Cast<object>()) : value?.ToString() ?? "";
}
