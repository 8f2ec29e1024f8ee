using System.Globalization;

namespace tavo.core;

/// <summary>Reads the text of a cell as a number or a flag, the same way on every machine.</summary>
internal static class CellParser
{
    public const char ListSeparator = ';';

    public static bool CanParse(Type type) => type.IsPrimitive;

    /// <summary>
    /// The value of a text as a type that <see cref="CanParse"/> accepts; null when it is none. Empty means zero.
    /// </summary>
    public static object? Parse(Type type, string text)
    {
        if (text == "") return Activator.CreateInstance(type);

        // The general conversion would take "1,5" for fifteen.
        if (type == typeof(float))
            return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
                ? number
                : null;

        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>A flag column is true for everything but "0" and "false", an empty cell included.</summary>
    public static bool ParseFlag(string text) =>
        text != "0" && !text.Equals("false", StringComparison.OrdinalIgnoreCase);
}
