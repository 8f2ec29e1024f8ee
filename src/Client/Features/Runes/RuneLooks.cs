/*
 * Gathers what several rune pages need: reading attribute texts, ordering and comparing runes, and
 * filling rows, cells and icons. The methods are static and keep no state. Read and Bonuses take
 * the job from the main player, so they need one to be there.
 */
namespace Kel;

/// <summary>What the pages of the runes do alike.</summary>
internal static class RuneLooks
{
    private const float SmallIcon = 0.6f;

    public static string NameAt(string name, int level) => $"{name} Lv.{level}";

    public static List<AttributeStr> Read(string attributes) =>
        DataManager.Instance.GetAttrubuteStructList(
            attributes, Player.MainPlayer.Job, showtip: false, showAddFlag: true);

    public static List<AddonInfo> Bonuses(string attributes) => DataManager.Instance.GetAddonInfoList(attributes, Player.MainPlayer.Job);

    /// <summary>
    /// Extends an order that the caller has begun, whose first key stays decisive. Among equals
    /// there, quality 4 at level 1 goes before quality 3 at level 9.
    /// </summary>
    public static IOrderedEnumerable<Goods> ThenBestFirst(this IOrderedEnumerable<Goods> runes) =>
        runes.ThenByDescending(rune => rune.GoodsBaseInfo!.s_quality).ThenByDescending(rune => rune.Level);

    /// <summary>A sort of the bag replaces its records, but the runes keep their ids.</summary>
    public static bool AreSameAs(this IEnumerable<Goods> runes, IEnumerable<Goods> others) =>
        runes.Select(static rune => rune.ID).SequenceEqual(others.Select(static rune => rune.ID));

    /// <summary>Each row's own label is the attribute's name.</summary>
    public static void ShowAttributes(this GridLayout grid, IReadOnlyList<AttributeStr> attributes) =>
        grid.ShowRows(attributes, static (row, attribute) =>
        {
            row.Get<Label>()!.Text = attribute.name;
            row.Find<Label>("Value").Text = attribute.displayValue;
        });

    public static void ShowRune(this UIGoodsItem cell, Goods rune)
    {
        cell.SetData(rune, 1, showBindIcon: false, isShowEffect: false);
        cell.Find<Label>("name").Text = NameAt(rune.DisName, rune.Level);
    }

    public static void ShowSmallIcon(this Sprite icon, int goodsId)
    {
        icon.ShowFitted(Helper.GetGoodsIconOrName(goodsId));
        // Multiplies the size that stands after ShowFitted, so a side of 100 becomes 60. The order
        // of the two lines matters.
        icon.Size *= SmallIcon;
    }
}
