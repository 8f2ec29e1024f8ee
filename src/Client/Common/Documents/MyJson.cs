/*
 * Turns JSON text into plain containers and back. Decoding runs a new Reader and notes the text
 * and the place of failure in static fields, so questions about the last decoding must be asked
 * before the next one. Encoding recurses from TryWrite through TryWriteTable and TryWriteList into
 * one shared StringBuilder. A false from any level stops it at once and leaves half a text behind,
 * which the caller has to discard.
 */
using System.Collections;
using System.Text;

namespace Kel;

/// <summary>
/// Lenient JSON over plain containers: <see cref="Hashtable"/>, <see cref="ArrayList"/>, text, double, bool, null.
/// </summary>
public static partial class MyJson
{
    /// <summary>
    /// Can't be mistaken for a place in the text, as those start at 0.
    /// </summary>
    private const int NoError = -1;

    private static int lastErrorIndex = NoError;
    private static string? lastDecode = "";

    /// <summary>
    /// Reads the first value of the text; null for a broken one (see <see cref="lastDecodeSuccessful"/>).
    /// </summary>
    /// <exception cref="FormatException">A number is malformed.</exception>
    public static object? jsonDecode(string? json)
    {
        lastDecode = json;
        if (json is null) return null;

        var reader = new Reader(json);
        // What follows the first value is not looked at: "1 x" succeeds with 1.
        bool read = reader.TryValue(0, out object? value);
        lastErrorIndex = read ? NoError : reader.Position;
        return read ? value : null;
    }

    private static bool TryWrite(object? value, StringBuilder text)
    {
        switch (value)
        {
            case null:
                text.Append("null");
                return true;
            case string or char:
                WriteString(value.ToString()!, text);
                return true;
            case bool flag:
                text.Append(flag ? "true" : "false");
                return true;
            case IDictionary table:
                return TryWriteTable(table, text);
            case IList list:
                return TryWriteList(list, text);
            // Lets through primitive numbers that are finite. NaN, the infinities, decimals and
            // enums fall to the default and fail the whole encoding.
            case IConvertible number when value.GetType().IsPrimitive && double.IsFinite(number.ToDouble(null)):
                text.Append(number.ToDouble(null));
                return true;
            default:
                return false;
        }
    }

    private static bool TryWriteTable(IDictionary table, StringBuilder text)
    {
        text.Append('{');
        string separator = "";
        foreach (DictionaryEntry entry in table)
        {
            // The separator is appended while the arguments are evaluated, so it lands before the
            // key. Keys are written as their text: the number 1 becomes "1".
            WriteString(entry.Key.ToString() ?? "", text.Append(separator));
            if (!TryWrite(entry.Value, text.Append(':'))) return false;
            separator = ", ";
        }

        text.Append('}');
        return true;
    }

    private static bool TryWriteList(IList list, StringBuilder text)
    {
        text.Append('[');
        for (int i = 0; i < list.Count; i++)
        {
            if (!TryWrite(list[i], text.Append(i == 0 ? "" : ", "))) return false;
        }

        text.Append(']');
        return true;
    }

    private static void WriteString(string value, StringBuilder text)
    {
        text.Append('"');
        foreach (char c in value)
        {
            _ = c switch
            {
                '\b' => text.Append("\\b"),
                '\t' => text.Append("\\t"),
                '\n' => text.Append("\\n"),
                '\f' => text.Append("\\f"),
                '\r' => text.Append("\\r"),
                '"' or '\\' => text.Append('\\').Append(c),
                >= ' ' and <= '~' => text.Append(c),
                _ => text.Append($"\\u{(int)c:x4}"),
            };
        }

        text.Append('"');
    }
}
