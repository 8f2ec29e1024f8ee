using System.Globalization;
using System.Text.RegularExpressions;

namespace ProtocolGenerator;

/// <summary>
/// Reads the plain proto2 that the protocol uses: top-level enumerations and messages, optional and repeated fields,
/// "default" as the only option. Anything else is an error, never skipped.
/// </summary>
internal sealed class ProtoParser
{
    private static readonly Regex Token = new("""//.*|"[^"]*"|[\w.-]+|\S""");

    private readonly List<(string Text, int Line)> _tokens = [];
    private readonly ProtoFile _file;
    private int _next;

    private ProtoParser(string path, string text)
    {
        _file = new ProtoFile(path);
        string[] lines = text.Split('\n');
        for (int index = 0; index < lines.Length; index++)
        {
            foreach (Match match in Token.Matches(lines[index]))
                if (!match.Value.StartsWith("//", StringComparison.Ordinal)) _tokens.Add((match.Value, index + 1));
        }
    }

    private int LastLine => _tokens[Math.Max(_next - 1, 0)].Line;

    public static ProtoFile Parse(string path, string text)
    {
        var parser = new ProtoParser(path, text);
        while (parser._next < parser._tokens.Count) parser.ReadDeclaration();
        return parser._file;
    }

    private void ReadDeclaration()
    {
        switch (Take())
        {
            case "syntax":
                Expect("=", "\"proto2\"", ";");
                break;
            case "package":
                _file.Package = Take();
                Expect(";");
                break;
            case "import": // all files are read together
                Take();
                Expect(";");
                break;
            case "enum":
                _file.Enums.Add(ReadEnum());
                break;
            case "message":
                _file.Messages.Add(ReadMessage());
                break;
            case var other:
                throw Error($"'{other}' is not used in this protocol");
        }
    }

    private EnumType ReadEnum()
    {
        var type = new EnumType(Take());
        Expect("{");
        while (!Skip("}"))
        {
            type.Members.Add((Take(), TakeAssignedNumber()));
            Expect(";");
        }
        return type;
    }

    private MessageType ReadMessage()
    {
        var type = new MessageType(Take());
        Expect("{");
        while (!Skip("}")) type.Fields.Add(ReadField());
        type.Fields.Sort((first, second) => first.Tag.CompareTo(second.Tag));
        return type;
    }

    private Field ReadField()
    {
        string label = Take();
        if (label is not ("optional" or "repeated")) throw Error($"'{label}' is not used in this protocol");

        var field = new Field { Line = LastLine, Repeated = label == "repeated", Type = Take(), Name = Take(), Tag = TakeAssignedNumber() };
        if (Skip("["))
        {
            Expect("default", "=");
            field.Default = Take();
            Expect("]");
        }
        Expect(";");
        return field;
    }

    private string Take() => _next < _tokens.Count ? _tokens[_next++].Text : throw Error("unexpected end of file");

    private int TakeAssignedNumber()
    {
        Expect("=");
        string text = Take();
        return int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number)
            ? number
            : throw Error($"number expected, not '{text}'");
    }

    private void Expect(params string[] tokens)
    {
        foreach (string expected in tokens)
        {
            string found = Take();
            if (found != expected) throw Error($"'{expected}' expected, not '{found}'");
        }
    }

    private bool Skip(string token)
    {
        if (_next >= _tokens.Count || _tokens[_next].Text != token) return false;
        _next++;
        return true;
    }

    private ProtoException Error(string message) => new(message, _file.Path, LastLine);
}
