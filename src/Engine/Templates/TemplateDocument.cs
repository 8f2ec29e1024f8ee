/*
 * Stores a template as compact bytes and reads it back. ToBytes writes the colours and then the
 * nodes depth first, and Read takes the same fields in the same order. The bytes carry no field
 * names, so a change to one side needs the same change to the other. Both sides number the texts
 * as they first meet them, which lets a repeated text be written as its number alone.
 */
namespace Kel.Engine;

/// <summary>An expanded template with the named colours it may use: what a window's package holds.</summary>
public sealed record TemplateDocument(TemplateNode Root, IReadOnlyDictionary<string, string> Colors)
{
    public const string Extension = ".window";

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        var known = new Dictionary<string, int>();

        WriteAll(Colors, color => WritePair(color.Key, color.Value));
        WriteNode(Root);
        return stream.ToArray();

        void WriteNode(TemplateNode node)
        {
            WritePlaced(node.Tag, node.Place);
            WriteAll(node.Attributes, attribute =>
            {
                WriteText(attribute.Key);
                WritePlaced(attribute.Value.Text, attribute.Value.Place);
            });
            WriteAll(node.Problems, problem => WritePlaced(problem.Message, problem.Place));
            WriteAll(node.RootOf, WriteText);
            WriteAll(node.Children, WriteNode);
        }

        void WriteAll<T>(IReadOnlyCollection<T> items, Action<T> write)
        {
            // The count comes first, as nothing marks the end of a list.
            writer.Write7BitEncodedInt(items.Count);
            foreach (T item in items) write(item);
        }

        void WritePlaced(string text, SourcePlace place)
        {
            WritePair(text, place.File);
            writer.Write7BitEncodedInt(place.Line);
        }

        void WritePair(string first, string second)
        {
            WriteText(first);
            WriteText(second);
        }

        // A text is written once; after that its number stands for it.
        void WriteText(string text)
        {
            bool isNew = known.TryAdd(text, known.Count);
            // A new text gets the next free number, which tells the reader that the text itself
            // follows: "Node" twice at the start is written as 0, "Node", 0.
            writer.Write7BitEncodedInt(known[text]);
            if (isNew) writer.Write(text);
        }
    }

    public static TemplateDocument Read(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes));
        var known = new List<string>();
        var colors = new Dictionary<string, string>();
        // The index is evaluated before the value, so the key is read first, as it was written.
        for (int left = Number(); left > 0; left--) colors[Text()] = Text();
        return new TemplateDocument(Node(), colors);

        TemplateNode Node()
        {
            var node = new TemplateNode(Text(), Place());
            int attributes = Number();
            node.Attributes.EnsureCapacity(attributes);
            for (int left = attributes; left > 0; left--) node.Attributes[Text()] = new TemplateValue(Text(), Place());
            // Named arguments are evaluated in the order written here, so the message is read
            // before the place, whatever the order of the parameters.
            for (int left = Number(); left > 0; left--)
                node.Problems.Add(new TemplateProblem(Message: Text(), Place: Place()));
            for (int left = Number(); left > 0; left--) node.RootOf.Add(Text());
            for (int left = Number(); left > 0; left--) node.Children.Add(Node());
            return node;
        }

        SourcePlace Place() => new(Text(), Number());

        int Number() => reader.Read7BitEncodedInt();

        string Text()
        {
            int index = Number();
            // A number beyond the next free one fits no text, and the indexer below throws.
            if (index == known.Count) known.Add(reader.ReadString());
            return known[index];
        }
    }
}
