namespace Kel.ContentBuilder.Windows.Code;

/// <summary>What can be told of a value by reading the code alone.</summary>
internal abstract record Known
{
    /// <summary>Stands in a text for what only the running game knows.</summary>
    public const char Open = '*';

    /// <summary>Stands in a text for a number that only the running game knows.</summary>
    public const char Digits = '#';

    /// <summary>What a value is where two paths through the code meet.</summary>
    public static Known? Either(Known? one, Known? other) => (one, other) switch
    {
        (Text a, Text or null) => new Text([.. a.Choices.Union((other as Text ?? Text.Unknown).Choices)]),
        (null, Text) => Either(other, one),
        (Group a, Group b) => new Group([.. a.Parts.Zip(b.Parts, Either)]),
        _ when one == other => one,
        _ => null,
    };

    /// <summary>A text, or several of which one is chosen at run time.</summary>
    public sealed record Text(IReadOnlyList<string> Choices) : Known
    {
        public static readonly Text Unknown = new($"{Open}");
        public static readonly Text Number = new($"{Digits}");

        public Text(string text) : this([text])
        {
        }

        public static Text Join(params IEnumerable<Known?> parts) => new([.. parts.Aggregate<Known?, IEnumerable<string>>(
            [""], (texts, part) => texts.SelectMany(_ => (part as Text ?? Unknown).Choices, (text, next) => text + next))]);
    }

    /// <summary>An object, by its path from the object of the class that is read; its own has none.</summary>
    public sealed record Place(string Path) : Known
    {
        public static readonly Place Own = new("");

        public Place Below(string path) => new($"{Path}/{path}".Trim('/'));
    }

    /// <summary>A tuple.</summary>
    public sealed record Group(IReadOnlyList<Known?> Parts) : Known;

    /// <summary>An array or span, filled as the reading goes on.</summary>
    public sealed record Row : Known
    {
        private readonly List<Known?> _items = [];

        /// <summary>Whichever of its values: all that a loop knows.</summary>
        public Known? Any => _items.Count == 0 ? null : _items.Aggregate(Either);

        public void Add(Known? item) => _items.Add(item);
    }

    /// <summary>What the method was given under this name.</summary>
    public sealed record Given(string Name) : Known;

    /// <summary>The address of a local variable.</summary>
    public sealed record Address(int Local) : Known;
}
