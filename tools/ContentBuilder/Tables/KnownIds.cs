using System.Buffers;
using System.Globalization;
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>Judges the fields of cells: whether a number reads, and whether an id names a row.</summary>
internal sealed class KnownIds
{
    /// <summary>Chat links and text markup give these a meaning.</summary>
    private static readonly SearchValues<char> NotInNames = SearchValues.Create(",^<>{}[]%|");

    private readonly Dictionary<string, HashSet<string>> _idsByKind = [];
    private readonly Dictionary<string, string> _texts = [];

    /// <summary>Makes a table known under its name without "Template".</summary>
    public void Add(string table, IEnumerable<string> ids) =>
        _idsByKind.GetOrCreate(table.Replace("Template", "")).UnionWith(ids);

    public void AddText(string id, string text) => _texts.TryAdd(id, text);

    public bool Knows(string kind) =>
        kind is "int" or "float" or "time" or "Name" || IsFree(kind) || _idsByKind.ContainsKey(kind);

    public string? Judge(string kind, string value) => kind switch
    {
        "int" => int.TryParse(value, out _) ? null : $"'{value}' is no whole number",
        "float" => PackedText.TryFloat(value, out _) ? null : $"'{value}' is no number",
        "time" => TimeOnly.TryParseExact(value, "HH:mm", CultureInfo.InvariantCulture, default, out _)
            ? null
            : $"'{value}' is no time like 09:30",
        "Name" => Judge("Language", value) ?? JudgeName(value),
        _ when IsFree(kind) || value == "0" => null,
        _ => _idsByKind[kind].Contains(value) ? null : $"{kind} has no row '{value}'",
    };

    /// <summary>Names of assets are known only once all content is built.</summary>
    private static bool IsFree(string kind) => kind is "text" or "Asset" or "Sprite" or "Scene";

    private string? JudgeName(string id)
    {
        string shown = _texts.GetValueOrDefault(id, "").Split('@')[0];
        return shown.AsSpan().IndexOfAny(NotInNames) is >= 0 and var at
            ? $"text {id} is a name and may not hold '{shown[at]}'"
            : null;
    }
}
