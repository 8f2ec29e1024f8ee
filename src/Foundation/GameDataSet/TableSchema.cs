using System.Collections.Concurrent;
using System.Reflection;

namespace kel.core;

/// <summary>The row classes of the program, their holders and their columns.</summary>
public static class TableSchema
{
    private const BindingFlags InstanceFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Columns = new();

    /// <summary>
    /// Every row class that has a holder, in the order of initialisation. That order is by name: a row's Init may
    /// read the item table (as the treasure pavilion does) only if its own name comes later; else use OnAllDataInit.
    /// </summary>
    public static IEnumerable<Type> RowClasses => typeof(TableSchema).Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(ConfigStructAttr)) && FindHolder(type.Name) != null)
        .OrderBy(type => type.Name, StringComparer.Ordinal);

    public static Type? FindRowClass(string name) => FindType(name, typeof(ITemplate));

    public static Type? FindHolder(string rowClass) => FindType(rowClass + "Data", typeof(TemplateData));

    /// <summary>The class's own fields, then the non-private ones of its bases, nearest base first.</summary>
    public static IEnumerable<FieldInfo> FieldsOf(Type rowClass)
    {
        for (Type? type = rowClass; type != null; type = type.BaseType)
        {
            foreach (FieldInfo field in type.GetFields(InstanceFields).Where(field => type == rowClass || !field.IsPrivate))
                yield return field;
        }
    }

    /// <summary>The fields that table files fill.</summary>
    public static IReadOnlyList<FieldInfo> ColumnsOf(Type rowClass) =>
        Columns.GetOrAdd(rowClass, static type => [.. FieldsOf(type).Where(IsColumn)]);

    private static bool IsColumn(FieldInfo field)
    {
        Type type = field.FieldType;
        bool plain = type.IsPrimitive || type.IsEnum || type.IsArray || type == typeof(string);
        return plain && !field.IsDefined(typeof(DerivedAttribute));
    }

    private static Type? FindType(string name, Type kind)
    {
        Type? type = typeof(TableSchema).Assembly.GetType($"Kel.{name}");
        return kind.IsAssignableFrom(type) ? type : null;
    }
}
