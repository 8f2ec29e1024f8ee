/*
 * Turns a record class into the SQL text that DataService runs, and rows back into records, all
 * from one reflected list of properties. A place in that list binds the parts together: parameter
 * $i, selected column i and element i of ValuesOf all stand for Columns[i]. DataService numbers
 * the parameters it binds the same way, from $0.
 */
using System.Reflection;
using Microsoft.Data.Sqlite;

namespace Kel;

/// <summary>Marks the property by which <see cref="DataService"/> tells a record from the others.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PrimaryKeyAttribute : Attribute;

/// <summary>How a class of record is stored. All names in its statements come from the class.</summary>
internal static class RecordTable<T> where T : class, new()
{
    private static readonly PropertyInfo[] Columns =
        [.. typeof(T).GetProperties().Where(property => property is { CanRead: true, CanWrite: true })];

    public static string Name => Quoted(typeof(T));

    public static string Key =>
        Quoted(Array.Find(Columns, IsKey) ?? throw new NotSupportedException($"{Name} has no primary key."));

    /// <summary>
    /// An int property Id marked as the key and a string property Name give: "Id" integer primary
    /// key, "Name" text.
    /// </summary>
    public static string CreateStatement =>
        $"create table if not exists {Name} ({Each(column => $"{Quoted(column)} {StoredAs(column)}{(IsKey(column) ? " primary key" : "")}")})";

    public static string InsertStatement =>
        $"insert into {Name} ({Each(Quoted)}) values ({Each(column => $"${Array.IndexOf(Columns, column)}")})";

    /// <summary>
    /// The rowid comes last, so it stands at index Columns.Length, where Read fetches it.
    /// </summary>
    public static string SelectStatement => $"select {Each(Quoted)}, rowid from {Name}";

    public static object?[] ValuesOf(T record) => [.. Columns.Select(column => column.GetValue(record))];

    public static (long Id, T Record) Read(SqliteDataReader row)
    {
        var record = new T();
        for (int i = 0; i < Columns.Length; i++)
        {
            Type type = TypeOf(Columns[i]);
            // Enums need Enum.ToObject because Convert.ChangeType can't turn a number into one; a
            // null sets a property of a value type to its default.
            Columns[i].SetValue(
                record, row.IsDBNull(i) ? null : type.IsEnum ? Enum.ToObject(type, row[i]) : Convert.ChangeType(row[i], type));
        }

        return (row.GetInt64(Columns.Length), record);
    }

    private static string Each(Func<PropertyInfo, string> text) => string.Join(", ", Columns.Select(text));

    private static string Quoted(MemberInfo member) => $"\"{member.Name}\"";

    private static bool IsKey(PropertyInfo column) => column.IsDefined(typeof(PrimaryKeyAttribute));

    private static Type TypeOf(PropertyInfo column) =>
        Nullable.GetUnderlyingType(column.PropertyType) ?? column.PropertyType;

    /// <summary>
    /// An enum has the type code of its underlying type, so one based on int is stored as a number;
    /// ulong and char match no case and throw.
    /// </summary>
    private static string StoredAs(PropertyInfo column) => Type.GetTypeCode(TypeOf(column)) switch
    {
        TypeCode.Boolean or (>= TypeCode.SByte and <= TypeCode.Int64) => "integer",
        TypeCode.Single or TypeCode.Double => "real",
        TypeCode.String or TypeCode.DateTime or TypeCode.Decimal => "text",
        _ when column.PropertyType == typeof(byte[]) => "blob",
        _ => throw new NotSupportedException($"{Name}.{column.Name} is of a type that can't be stored."),
    };
}
