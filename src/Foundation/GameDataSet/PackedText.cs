using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace kel.core;

/// <summary>The small lists that text columns hold, such as "1001:5,1002:1".</summary>
public static class PackedText
{
    /// <summary>Many columns write "0" where they have nothing.</summary>
    public static bool IsNone([NotNullWhen(false)] string? text) => text is null or "" or "0";

    /// <summary>The fields of each entry that has at least <paramref name="minFields"/> of them.</summary>
    public static IEnumerable<string[]> Entries(string text, char between, char within, int minFields = 2) =>
        text.Split(between).Select(entry => entry.Split(within)).Where(fields => fields.Length >= minFields);

    /// <summary>
    /// The second field of the first entry whose first field, parsed strictly, is the key; null without one.
    /// </summary>
    public static string? ValueFor(string text, char between, char within, int key) =>
        Entries(text, between, within).FirstOrDefault(fields => int.Parse(fields[0]) == key)?[1];

    /// <summary>Every comma-separated field, parsed strictly; nothing for "" and "0".</summary>
    public static List<int> StrictInts(string text) => IsNone(text) ? [] : [.. text.Split(',').Select(int.Parse)];

    /// <summary>
    /// The comma-separated fields that are whole numbers; each other one logs the error, if one is given.
    /// </summary>
    public static List<int> LenientInts(string text, string? error = null)
    {
        var numbers = new List<int>();
        foreach (string field in text == "" ? [] : text.Split(','))
        {
            if (int.TryParse(field, out int number)) numbers.Add(number);
            else if (error != null) Log.Error(error);
        }

        return numbers;
    }

    /// <summary>
    /// The first <paramref name="count"/> fields as whole numbers; null when there are fewer or one is no number.
    /// </summary>
    public static int[]? LeadingInts(string entry, char separator, int count)
    {
        string[] fields = entry.Split(separator);
        var numbers = new int[count];
        for (int i = 0; i < count; i++)
        {
            if (i >= fields.Length || !int.TryParse(fields[i], out numbers[i])) return null;
        }

        return numbers;
    }

    /// <summary>
    /// The leading numbers of each entry of "a:b,c:d"; an entry that has too few logs the error and is skipped.
    /// </summary>
    public static IEnumerable<int[]> IntEntries(string text, int count, string error)
    {
        foreach (string entry in text == "" ? [] : text.Split(','))
        {
            if (LeadingInts(entry, ':', count) is { } numbers) yield return numbers;
            else Log.Error(error);
        }
    }

    /// <summary>
    /// Item id → count of "id:count,id:count", parsed strictly. Of a repeated item the first count stays.
    /// </summary>
    public static Dictionary<int, int> ItemCounts(string text, int owner)
    {
        var counts = new Dictionary<int, int>();
        foreach (string[] fields in Entries(text, ',', ':'))
        {
            int id = int.Parse(fields[0]);
            if (!counts.TryAdd(id, int.Parse(fields[1]))) Log.Warning($"物品ID: {owner}消耗物品ID:{id}重复");
        }

        return counts;
    }

    public static int IntOrZero(string? field) => int.TryParse(field, out int number) ? number : 0;

    public static float FloatOrZero(string? field) => TryFloat(field, out float number) ? number : 0;

    public static bool TryFloat(string? field, out float number) =>
        float.TryParse(field, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    public static float StrictFloat(string field) =>
        float.Parse(field, NumberStyles.Float, CultureInfo.InvariantCulture);

    public static Vector3 StrictVector(ReadOnlySpan<string> axes) =>
        new(StrictFloat(axes[0]), StrictFloat(axes[1]), StrictFloat(axes[2]));
}
