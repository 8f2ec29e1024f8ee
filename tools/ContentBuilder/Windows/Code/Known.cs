namespace Kel.ContentBuilder.Windows.Code;

/// <summary>What can be told of a value by reading the code alone.</summary>
internal abstract record Known
{
    /// <summary>Stands in a text for what only the running game knows.</summary>
    public const char Open = '*';

    /// <summary>A text, or several of which a condition chooses one.</summary>
    public sealed record Text(IReadOnlyList<string> Choices) : Known
    {
        public static readonly Text Unknown = new($"{Open}");

        public Text(string text) : this([text])
        {
        }

        public static Text Join(IEnumerable<Known?> parts) =>
            new([.. parts.Aggregate<Known?, IEnumerable<string>>([""], (texts, part) => texts.SelectMany(_ => (part as Text ?? Unknown).Choices, (text, next) => text + next))]);
    }

    /// <summary>An object, by its path from the object of the class that is read; its own has none.</summary>
    public sealed record Place(string Path) : Known
    {
        public static readonly Place Own = new("");

        public Place Below(string path) => new($"{Path}/{path}".Trim('/'));
    }

    /// <summary>What a value is where two paths through the code meet.</summary>
    public static Known? Either(Known? one, Known? other) => (one, other) switch
    {
        (Text a, Text or null) => new Text([.. a.Choices.Union((other as Text ?? Text.Unknown).Choices)]),
        (null, Text) => Either(other, one),
        _ when one == other => one,
        _ => null,
    };
}
