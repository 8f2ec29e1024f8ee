/*
 * Turns attribute texts into typed values. Read picks a parser by the wanted type and calls itself
 * for the items of a list; the static parsers also serve callers that already know their type.
 * Only texts and colours need the instance, for its context and its table of named colours.
 * Numbers are read in the invariant culture, so a file means the same on every system.
 */
using System.Collections;
using System.Globalization;

namespace Kel.Engine;

/// <summary>
/// Reads the texts of attributes. What can't be read throws a <see cref="FormatException"/> that says why.
/// </summary>
internal sealed class TemplateValues(IReadOnlyDictionary<string, string> colors, TemplateContext context)
{
    private const string TextIdPrefix = "lang:";

    /// <summary>
    /// The finite check also refuses "NaN" and "Infinity", which TryParse accepts.
    /// </summary>
    public static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
            ? value
            : throw new FormatException($"'{text}' is no number");

    /// <summary>
    /// The count is checked before any part is parsed, so "1,x,3" with counts 1 and 2 is told as a
    /// wrong count.
    /// </summary>
    public static float[] Numbers(string text, params int[] counts) =>
        text.Split(',') is var parts && counts.Contains(parts.Length)
            ? Array.ConvertAll(parts, Number)
            : throw new FormatException($"'{text}' must be {string.Join(" or ", counts)} numbers");

    public static bool Flag(string text) => text switch
    {
        "true" or "True" or "1" => true,
        "false" or "False" or "0" or "" => false,
        _ => throw new FormatException($"'{text}' is neither true nor false"),
    };

    public static T Named<T>(string text) where T : struct, Enum => (T)Named(typeof(T), text);

    /// <summary>One number stands for all parts; a missing z is <paramref name="z"/>.</summary>
    public static Vector3 Triple(string text, float z) => Numbers(text, 1, 2, 3) switch
    {
        [float all] => new Vector3(all),
        [float x, float y] => new Vector3(x, y, z),
        var three => new Vector3(three),
    };

    /// <summary>
    /// The last part serves as y, so "4" gives (4, 4) and "4,2" gives (4, 2).
    /// </summary>
    public static Vector2 Pair(string text) =>
        Numbers(text, 1, 2) is var parts ? new Vector2(parts[0], parts[^1]) : default;

    /// <summary>
    /// Only a text without the prefix has its written \n turned into line breaks; a text found by
    /// its id is returned as it is.
    /// </summary>
    public string Text(string text) => text.StartsWith(TextIdPrefix, StringComparison.Ordinal)
        ? context.FindText(text[TextIdPrefix.Length..]) ?? throw new FormatException($"unknown text id '{text}'")
        : text.Replace("\\n", "\n");

    public Color Color(string text)
    {
        // An optional part after the colon replaces the alpha: "gold:0.5" looks up "gold" and sets
        // A to 0.5. A name missing from the table is itself parsed as a colour.
        string[] parts = text.Trim().Split(':', 2);
        if (!Engine.Color.TryParse(colors.GetValueOrDefault(parts[0], parts[0]), out Color color))
        {
            throw new FormatException($"unknown colour '{text}'");
        }

        return parts.Length == 1 ? color : color with { A = Number(parts[1]) };
    }

    /// <param name="find">Finds an object by its path.</param>
    public object? Read(Type type, string text, Func<string, SceneObject> find)
    {
        // A boxed value also fits its nullable type, so only the inner type matters.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return Text(text);
        if (type == typeof(float)) return Number(text);
        if (type == typeof(bool)) return Flag(text);
        if (type == typeof(Color)) return Color(text);
        if (type == typeof(Vector2)) return Pair(text);
        if (type == typeof(Vector3)) return Triple(text, 0);
        if (type == typeof(Vector4)) return new Vector4(Numbers(text, 4));
        if (type.IsEnum) return Named(type, text);
        // float and bool are primitives too and must be handled above: Convert would refuse "1" as
        // a bool, which Flag takes.
        if (type.IsPrimitive) return Whole(type, text);
        if (type == typeof(SceneObject)) return text == "" ? null : find(text);
        if (type.IsAssignableTo(typeof(Component)))
        {
            return text == ""
                ? null
                : find(text).Get(type) ?? throw new FormatException($"'{text}' has no {type.Name}");
        }

        return type.IsAssignableTo(typeof(IList))
            ? List(type, text, find)
            : throw new FormatException($"a template can't give a {type.Name}");
    }

    private static object Named(Type type, string text) => Enum.TryParse(type, text, ignoreCase: true, out object? value)
        ? value
        : throw new FormatException($"'{text}' is no {type.Name} ({string.Join(", ", Enum.GetNames(type).Take(12))})");

    private static object Whole(Type type, string text)
    {
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            // Overflow is told like bad syntax, so "300" for a byte also ends as a
            // FormatException.
            throw new FormatException($"'{text}' is no {type.Name}");
        }
    }

    private IList List(Type type, string text, Func<string, SceneObject> find)
    {
        Type itemType = type.GetElementType() ?? type.GetGenericArguments()[0];
        // Items are parted by "|" because commas belong to the values: "1,2|3,4" makes two
        // Vector2. Splitting an empty text would give one empty item, hence the separate case.
        string[] parts = text == "" ? [] : text.Split('|');
        var items = Array.CreateInstance(itemType, parts.Length);
        for (int i = 0; i < parts.Length; i++) items.SetValue(Read(itemType, parts[i], find), i);
        // A type that is no array needs a constructor that takes the array of items, as List<T>
        // has.
        return type.IsArray ? items : (IList)Activator.CreateInstance(type, items)!;
    }
}
