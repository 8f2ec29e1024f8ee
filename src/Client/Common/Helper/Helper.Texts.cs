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

    /// <summary>Replaces each item id in braces by the item's name; the braces stay. The list is valid until the next call.</summary>
    public List<GoodsTemplate> DealGoodsID(ref string oldsStr, string start = "{", string end = "}")
    {
        gts.Clear();
        oldsStr = Regex.Replace(oldsStr, Reference(start, end), match =>
        {
            if (!int.TryParse(match.Groups[1].ValueSpan, out int id) || GoodsTemplateData.GetTemplate(id) is not { } goods)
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

    public string StringAppend(params string?[] strs) => string.Concat(strs);

    /// <summary>Cuts a text that came in a buffer padded with NUL.</summary>
    public static string TrimEnd(string s) => s.IndexOf('\0') is > 0 and var end ? s[..end] : s;

    /// <summary>The position of the greatest.</summary>
    public static int CompareString(string? str0, string? str1, string? str2)
    {
        StringComparer order = StringComparer.InvariantCulture;
        (int position, string? greater) = order.Compare(str0, str1) >= 0 ? (0, str0) : (1, str1);
        return order.Compare(greater, str2) < 0 ? 2 : position;
    }

    public bool IsNummber(string str) => !CheckStrOnlyHaveNum(str);

    /// <summary>True refuses it: it has a character that no name may have.</summary>
    public bool CheckStrSpecial(string? str) => str.AsSpan().ContainsAny(SpecialCharacters);

    /// <summary>True refuses it: it has more than digits and Latin letters.</summary>
    public bool CheckStrOnlyHaveNumAndEn(string? str) => str is not null && !str.All(char.IsAsciiLetterOrDigit);

    /// <summary>True refuses it: it has more than digits.</summary>
    public bool CheckStrOnlyHaveNum(string? str) => str.AsSpan().ContainsAnyExceptInRange('0', '9');

    private static string Reference(string start, string end) => $"{Regex.Escape(start)}([0-9]+){Regex.Escape(end)}";

    private static string Text(int id) => LanguageTemplateData.GetString(id);

    private static string Text(int id, params ReadOnlySpan<object?> arguments) => string.Format(Text(id), arguments);
}
