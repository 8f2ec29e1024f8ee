using System.Reflection;
using kel.core;
using tavo.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>A column of a table file with its type and, where more is known, the shape of what it holds.</summary>
internal sealed record SheetColumn(int Index, string Name, Type Type, Shape? Shape)
{
    /// <summary>Columns for authors and for the checker, which any file may have and no row keeps.</summary>
    public const string Note = "note";
    public const string Markers = "markers";

    private static readonly Dictionary<string, Type> PlainTypes = new()
    {
        ["int"] = typeof(int),
        ["long"] = typeof(long),
        ["float"] = typeof(float),
        ["bool"] = typeof(bool),
        ["text"] = typeof(string),
    };

    /// <summary>Null when the row class has no field of that name.</summary>
    public static SheetColumn? OfField(Type rowClass, int index, string name) =>
        TableSchema.ColumnsOf(rowClass).FirstOrDefault(field => field.Name == name) is { } found
            ? new SheetColumn(
                index, name, found.FieldType, found.GetCustomAttribute<HoldsAttribute>() is { } holds ? new Shape(holds.Shape) : null)
            : null;

    /// <summary>
    /// A server table has no row class: its captions name a plain type, a table (the column is an int) or
    /// a packed text.
    /// </summary>
    public static SheetColumn OfCaption(int index, string name, string caption)
    {
        if (PlainTypes.TryGetValue(caption, out Type? type)) return new SheetColumn(index, name, type, null);

        var shape = new Shape(caption);
        return new SheetColumn(index, name, shape.IsOneId ? typeof(int) : typeof(string), shape);
    }

    /// <summary>Why the import would not read the cell as it is written; null when it does.</summary>
    public string? TypeMistake(string cell)
    {
        if (Type == typeof(string) || Type.IsArray) return null;
        if (Type.IsEnum) return Enum.TryParse(Type, cell, out _) ? null : $"'{cell}' is no {Type.Name}";
        if (Type == typeof(bool))
            return cell is "0" or "1" || bool.TryParse(cell, out _)
                ? null
                : $"'{cell}' would read as true; write 0 or 1";

        return CellParser.Parse(Type, cell) == null ? $"'{cell}' is no {Type.Name}" : null;
    }

    /// <summary>The value of a cell of a server table.</summary>
    public object? ValueOf(string cell)
    {
        if (Type == typeof(string)) return cell;

        return Type == typeof(bool) ? CellParser.ParseFlag(cell) : CellParser.Parse(Type, cell);
    }
}
