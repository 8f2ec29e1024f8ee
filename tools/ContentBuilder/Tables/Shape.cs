using System.Text.RegularExpressions;
using kel.core;

namespace Kel.ContentBuilder.Tables;

/// <summary>
/// The grammar of a cell, such as "Goods:int:int?,...": kinds of fields with their separators, "?" after an optional
/// field, a separator and "..." for a list, and " or " between alternatives.
/// </summary>
internal sealed partial class Shape(string notation)
{
    private const string ListMark = "...";

    private readonly Form[] _forms = Array.ConvertAll(notation.Split(" or "), Parse);

    public IEnumerable<string> Kinds => _forms.SelectMany(form => form.Fields).Select(part => part.Kind);

    /// <summary>Whether a cell is nothing but the key of a row.</summary>
    public bool IsOneId => _forms is [{ Between: null, Fields: [{ Kind: not ("time" or "Asset" or "Sprite") }] }];

    /// <summary>What is wrong with a cell. Of alternatives, the first whose separators fit is judged.</summary>
    /// <param name="judge">Says what is wrong with a value of a kind, or null.</param>
    public IEnumerable<string> Mistakes(string cell, Func<string, string, string?> judge)
    {
        if (PackedText.IsNone(cell)) return [];

        Form form = Array.Find(_forms, form => form.Fields.Length > 1 || !cell.Contains(':')) ?? _forms[0];
        string[] entries = form.Between is { } between ? cell.Split(between) : [cell];
        return entries.SelectMany(entry => EntryMistakes(entry, form.Fields, judge));
    }

    private IEnumerable<string> EntryMistakes(string entry, Field[] fields, Func<string, string, string?> judge)
    {
        string? rest = entry;
        foreach (Field field in fields)
        {
            if (rest == null)
            {
                if (!field.IsOptional) yield return $"'{entry}' has too few fields for {notation}";
                yield break;
            }

            string[] cut = field.Separator == "" ? [rest] : rest.Split(field.Separator, 2);
            if (judge(field.Kind, cut[0]) is { } mistake) yield return mistake;
            rest = cut.ElementAtOrDefault(1);
        }
    }

    private static Form Parse(string form)
    {
        bool isList = form.EndsWith(ListMark, StringComparison.Ordinal);
        string entry = isList ? form[..^(ListMark.Length + 1)] : form;
        Field[] fields = [.. FieldPattern().Matches(entry)
            .Select(match => new Field(match.Groups[1].Value, match.Groups[2].Success, match.Groups[3].Value))];
        return new Form(fields, isList ? form[entry.Length] : null);
    }

    [GeneratedRegex(@"((?:srv_)?[A-Za-z0-9]+)(\?)?([:,;_|-]?)")]
    private static partial Regex FieldPattern();

    private sealed record Field(string Kind, bool IsOptional, string Separator);

    private sealed record Form(Field[] Fields, char? Between);
}
