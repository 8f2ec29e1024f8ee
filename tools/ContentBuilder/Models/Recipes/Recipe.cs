namespace Kel.ContentBuilder.Models;

/// <summary>The first word of a block.</summary>
public enum RecipeKind
{
    /// <summary>Makes nothing itself; others inherit or use it.</summary>
    Part,

    /// <summary>The parametric body, dressed.</summary>
    Person,

    /// <summary>A library of clips for people.</summary>
    Moves,

    /// <summary>A sculpted body that walks, fights and dies.</summary>
    Creature,

    /// <summary>Sculpted, with an idle motion only.</summary>
    Thing,

    /// <summary>Sculpted, with one beat for standing and one for running.</summary>
    Wings,

    /// <summary>Sculpted, without bones.</summary>
    Rigid,
}

/// <summary>All that is said about one asset, with what it inherits and uses written out.</summary>
/// <param name="Settings">For each setting the <c>set</c> line that has the last word.</param>
/// <param name="OwnSettings">The <c>set</c> lines of its own block.</param>
public sealed record Recipe(
    RecipeKind Kind, RecipeLine Header, IReadOnlyList<RecipeLine> Lines,
    IReadOnlyDictionary<string, RecipeLine> Settings, IReadOnlyList<RecipeLine> OwnSettings)
{
    public string Name => Header.Word(0);

    /// <summary>A text that changes whenever the result may.</summary>
    public string Fingerprint =>
        $"{Header}\n{string.Join(' ', Settings.Select(pair => $"{pair.Key}={pair.Value.Options[pair.Key]}"))}\n{string.Join('\n', Lines)}";

    public string? Text(string key) => Settings.GetValueOrDefault(key)?.Option(key);

    public float Number(string key, float otherwise) =>
        Settings.GetValueOrDefault(key)?.Number(key, otherwise) ?? otherwise;

    public uint Color(string key, uint otherwise) => Settings.GetValueOrDefault(key)?.Color(key) ?? otherwise;

    public T Choice<T>(string key) where T : struct, Enum =>
        Text(key) is { } text ? Settings[key].ToChoice<T>(text) : default;

    public bool Flag(string key) => Choice<Answer>(key) == Answer.Yes;

    /// <summary>Call it when the asset is made. Inherited settings may go unread: a palette serves many.</summary>
    public void RejectUnaskedOptions()
    {
        foreach (var line in OwnSettings.Concat(WithChildren(Lines))) line.RejectUnaskedOptions();
    }

    private static IEnumerable<RecipeLine> WithChildren(IEnumerable<RecipeLine> lines) =>
        lines.SelectMany(line => WithChildren(line.Children).Prepend(line));

    private enum Answer { No, Yes }
}
