using System.Buffers;
using System.Text.RegularExpressions;

namespace Kel;

// References inside texts, and checks of what players type.
public sealed partial class Helper
{
    private static readonly SearchValues<char> SpecialCharacters = SearchValues.Create("@+'-%^&?()<>[]{}/\\;:\" ");

    /// <summary>The items that the last <see cref="DealGoodsID"/> found.</summary>
    public readonly List<GoodsTemplate> gts = [];

    /// <summary>Replaces each language id in angle brackets by its text.</summary>
    public string DealLanguage(string oldsStr, string start = "<", string end = ">") => Regex.Replace(oldsStr, Reference(start, end),
        match => int.TryParse(match.Groups[1].ValueSpan, out int id) && Text(id) is [_, ..] text ? text : match.Value);

    /// <summary>
    /// Replaces each item id in braces by the item's name; the braces stay. The list is valid until the next call.
    /// </summary>
    public List<GoodsTemplate> DealGoodsID(ref string oldsStr, string start = "{", string end = "}")
    {
        gts.Clear();
        oldsStr = Regex.Replace(oldsStr, Reference(start, end), match =>
        {
            if (!int.TryParse(match.Groups[1].ValueSpan, out int id)
                || GoodsTemplateData.GetTemplate(id) is not { } goods)
                return match.Value;

            gts.Add(goods);
            return start + goods.DisplayName + end;
        });
        return gts;
    }

    /// <summary>Drops what stands in square brackets.</summary>
    public string RemoveStrColor(string str)
    {
        for (int removed = 0; removed < str.Length; removed++)
        {
            int open = str.IndexOf('[');
            int close = str.IndexOf(']');
            if (open < 0 || close < open) break;

            str = str.Remove(open, close - open + 1);
        }

        return str;
    }

    /// <summary>True refuses it: it has a character that no name may have.</summary>
    public bool CheckStrSpecial(string? str) => str.AsSpan().ContainsAny(SpecialCharacters);

    private static string Reference(string start, string end) => $"{Regex.Escape(start)}([0-9]+){Regex.Escape(end)}";

    private static string Text(int id) => LanguageTemplateData.GetString(id);

    private static string Text(int id, params ReadOnlySpan<object?> arguments) => string.Format(Text(id), arguments);
}
