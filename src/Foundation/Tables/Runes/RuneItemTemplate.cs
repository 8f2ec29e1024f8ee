/*
 * Describes each level of each rune: its upgrade cost, its attributes and what it yields when
 * resolved. Init draws the rune experience out of the resolve list, and GetLevel compares that
 * number with a total to find a level.
 */
namespace Kel;

/// <summary>One level of a rune.</summary>
[ConfigStructAttr]
public sealed class RuneItemTemplate : ITemplate<int>
{
    public int id;
    public int runeitemid;
    public int level;
    [Holds(CellShapes.GoodsList)] public string levelupexp = "";
    [Holds(CellShapes.Addons)] public string attribute = "";
    [Holds(CellShapes.GoodsList)] public string q_resolve_item = "";

    [Derived] public int resolveExp;

    public int GetKey() => id;

    public void Init()
    {
        // Takes the first entry whose goods id is GoodsId.RuneExp and reads its second field as
        // the amount. If that id were 7, "3,10;7,250" would give 250.
        string[]? entry = PackedText.Entries(q_resolve_item, ';', ',', minFields: 1)
            .FirstOrDefault(fields => PackedText.IntOrZero(fields[0]) == GoodsId.RuneExp);
        resolveExp = PackedText.IntOrZero(entry?.ElementAtOrDefault(1));
    }
}

public sealed class RuneItemTemplateData : TemplateDict<int, RuneItemTemplate>
{
    public static RuneItemTemplate? GetRuneTemplate(int runeId, int level) =>
        Query(row => row.runeitemid == runeId && row.level == level);

    /// <summary>
    /// An unknown rune or level gives an empty string, not null.
    /// </summary>
    public static string GetRuneAttribute(int runeId, int level) => GetRuneTemplate(runeId, level)?.attribute ?? "";

    /// <summary>The level that so much experience reaches.</summary>
    public static int GetLevel(int runeId, long experience) =>
        QueryAll(row => row.runeitemid == runeId && row.resolveExp <= experience).LastOrDefault()?.level ?? 1;
}
