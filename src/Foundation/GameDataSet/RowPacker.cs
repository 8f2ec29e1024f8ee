using System.Reflection;

namespace kel.core;

/// <summary>Turns row objects into their stored form and back.</summary>
public static class RowPacker
{
    public static PackedTable Pack(Type rowClass, IReadOnlyList<object> rows, RowPlace[] places) =>
        new(rowClass.Name, [.. TableSchema.ColumnsOf(rowClass).Select(field => PackColumn(field, rows))], places);

    /// <summary>
    /// Columns are matched by name, so tables that are newer or older than the program still load: a column that the
    /// class lacks is ignored, and a field without a column keeps its initial value.
    /// </summary>
    public static V[] Unpack<V>(PackedTable stored) where V : class
    {
        var rows = new V[stored.Count];
        for (int i = 0; i < rows.Length; i++)
            rows[i] = Activator.CreateInstance<V>();

        foreach (PackedColumn column in stored.Columns)
        {
            if (rows.Length > 0 && typeof(V).GetField(column.Name) is { } field) Fill(rows, field, column.Values);
        }

        return rows;
    }

    private static PackedColumn PackColumn(FieldInfo field, IReadOnlyList<object> rows)
    {
        Type storedType = Type.GetTypeCode(field.FieldType) switch
        {
            TypeCode.Byte or TypeCode.Int32 => typeof(int),
            TypeCode.UInt32 or TypeCode.UInt64 => typeof(long),
            _ => field.FieldType,
        };

        var values = Array.CreateInstance(storedType, rows.Count);
        for (int i = 0; i < rows.Count; i++)
            values.SetValue(Convert.ChangeType(field.GetValue(rows[i]), storedType), i);
        return new PackedColumn(field.Name, values);
    }

    private static void Fill(object[] rows, FieldInfo field, Array values)
    {
        Type type = field.FieldType;
        bool sameType = type == values.GetType().GetElementType();
        for (int i = 0; i < rows.Length; i++)
        {
            object? value = values.GetValue(i);
            if (value == null) continue; // an empty list cell leaves the field's empty array

            if (!sameType) value = type.IsEnum ? Enum.ToObject(type, value!) : Convert.ChangeType(value, type);
            field.SetValue(rows[i], value);
        }
    }
}
