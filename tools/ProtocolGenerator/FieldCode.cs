using Microsoft.CodeAnalysis.CSharp;

namespace ProtocolGenerator;

/// <summary>The pieces of C# that hold, read and write a value of one field type.</summary>
/// <param name="type">The C# type of one value.</param>
/// <param name="wireType">The member of the serializer's <c>WireType</c>.</param>
/// <param name="start">The value of an absent field.</param>
/// <param name="read">An expression that reads one value; it is given the value so far, into which a
/// record is merged.</param>
/// <param name="write">Statements that write the given value with its tag.</param>
internal sealed class FieldCode(string type, string wireType, string start, Func<string, string> read, Func<string, string> write)
{
    public string Type { get; } = type;
    public string WireType { get; } = wireType;
    public string Default { get; } = start;
    public Func<string, string> Read { get; } = read;
    public Func<string, string> Write { get; } = write;

    public bool IsNumber => WireType != "String";
    public bool MayBeAbsent => Default == "null";

    public static string Escape(string name) => SyntaxFacts.GetKeywordKind(name) == SyntaxKind.None ? name : "@" + name;

    public static FieldCode ForRecord(Field field) => new(
        field.Type, "String", "null",
        soFar => $"Wire.ReadRecord(ref state, {soFar} ?? new {field.Type}())",
        value => $"Wire.WriteRecord(ref state, {field.Tag}, {value});");

    public static FieldCode ForEnum(Field field, EnumType type, string package)
    {
        string Checked(string value) => type.ListsMessageIds ? value : $"Wire.Member({value})";

        // Qualified, because a property may bear the name of its type.
        string start = $"global::{package}.{type.Name}.{Escape(field.Default ?? type.Members[0].Name)}";
        return new(
            type.Name, "Varint", start,
            _ => Checked($"({type.Name})state.ReadInt32()"),
            value => $"state.WriteFieldHeader({field.Tag}, WireType.Varint); state.WriteInt32((int){Checked(value)});");
    }

    public static FieldCode? ForScalar(Field field) => field.Type switch
    {
        "int32" => Number(field, "int", "Varint", "Int32"),
        "sint32" => Number(field, "int", "SignedVarint", "Int32"),
        "int64" => Number(field, "long", "Varint", "Int64"),
        "uint32" => Number(field, "uint", "Varint", "UInt32"),
        "uint64" => Number(field, "ulong", "Varint", "UInt64"),
        "float" => Number(field, "float", "Fixed32", "Single"),
        "bool" => Number(field, "bool", "Varint", "Boolean"),
        "string" => new("string", "String", field.Default ?? "\"\"", _ => "state.ReadString()",
            value => $"state.WriteString({field.Tag}, {value});"),
        "bytes" => new("byte[]", "String", "null", _ => "state.AppendBytes((byte[]?)null)",
            value => $"state.WriteFieldHeader({field.Tag}, WireType.String); state.WriteBytes({value});"),
        _ => null,
    };

    private static FieldCode Number(Field field, string type, string wireType, string method) => new(
        type, wireType, field.Default is null ? $"default({type})" : $"({type})({field.Default})",
        _ => wireType == "SignedVarint" ? "Wire.ReadZigZag(ref state)" : $"state.Read{method}()",
        value => $"state.WriteFieldHeader({field.Tag}, WireType.{wireType}); state.Write{method}({value});");
}
