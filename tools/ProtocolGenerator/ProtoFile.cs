namespace ProtocolGenerator;

internal sealed class ProtoFile(string path)
{
    public string Path { get; } = path;
    public string Package { get; set; } = "";
    public List<EnumType> Enums { get; } = [];
    public List<MessageType> Messages { get; } = [];
}

internal sealed class EnumType(string name)
{
    public string Name { get; } = name;
    public List<(string Name, int Value)> Members { get; } = [];

    /// <summary>
    /// A file's list of message ids. Unlike other enumerations it takes any value: a sender may set another id.
    /// </summary>
    public bool ListsMessageIds { get; set; }
}

internal sealed class MessageType(string name)
{
    public string Name { get; } = name;

    /// <summary>In the order of their tags, which is the order on the wire.</summary>
    public List<Field> Fields { get; } = [];

    /// <summary>The field that holds the frame's id; records, which never travel alone, have none.</summary>
    public Field? IdField => Fields.Find(candidate => candidate.Name == "msgID");
}

internal sealed class Field
{
    public string Name { get; set; } = "";
    public string Type { get; set; } = "";
    public int Tag { get; set; }
    public bool Repeated { get; set; }
    public string? Default { get; set; }
    public int Line { get; set; }
}

internal sealed class ProtoException(string message, string path, int line) : Exception(message)
{
    public string Path { get; } = path;
    public int Line { get; } = line;
}
