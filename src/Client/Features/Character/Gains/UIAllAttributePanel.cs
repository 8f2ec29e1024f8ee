/*
 * Lists the bonuses handed to Open, flat ones first and then the shares as percentages. Open does
 * all the work in one pass: Merged brings each list down to one entry per type, the rows are
 * filled from both, and the box is fitted to their number.
 */
namespace Kel;

/// <summary>All bonuses that one feature gives, and the fight value that they are worth.</summary>
public sealed class UIAllAttributePanel : Window
{
    /// <summary>
    /// Limits for the box, not for the list: 2 rows are fitted as 4, and 12 as 8.75.
    /// </summary>
    private const float FewestRows = 4;
    private const float MostRows = 8.75f;

    /// <param name="args">The flat bonuses, a title, a note, and the bonuses in ten-thousandths.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        List<AddonInfo> flat = Merged(args.ElementAtOrDefault(0));
        List<AddonInfo> shares = Merged(args.ElementAtOrDefault(3));
        Find<Label>("Box/Name").Text = args.ElementAtOrDefault(1) as string ?? "";
        Find<Label>("Box/Tips").Text = args.ElementAtOrDefault(2) as string ?? "";
        // Counts the flat bonuses alone; the shares add nothing to this number.
        Find<Label>("Box/Fight").Text = $"{(int)flat.Sum(static addon => AddonInfo.GetAddonAtckValue(addon, Player.MainPlayer.Job))}";
        Find("Box/NoAtt").SetActive(flat.Count + shares.Count == 0);

        (int Type, string Value)[] rows =
            [.. flat.Select(addon => (addon.type, $"+{addon.max}")), .. shares.Select(addon => (addon.type, $"+{addon.max / 100}%"))];
        Find<GridLayout>("Box/Panel/Grid").ShowRows(rows, static (row, bonus) =>
        {
            row.Find("Bg").SetActive(row.Index % 2 == 0);
            row.Find<Label>("Name").Text = LanguageTemplateData.GetString(bonus.Type);
            row.Find<Label>("Value").Text = bonus.Value;
        });
        Find<GrowingBox>("Box").FitRows(Find<GridLayout>("Box/Panel/Grid"), Math.Clamp(rows.Length, FewestRows, MostRows));
    }

    public override void _OnClick(string name, SceneObject? obj) => Close(showLastWindow: false);

    /// <summary>
    /// Two bonuses of one type with max 30 and 20 become one of 50. A missing argument, or one of
    /// another type, gives an empty list.
    /// </summary>
    private static List<AddonInfo> Merged(object? addons) =>
    [
        .. (addons as List<AddonInfo> ?? []).GroupBy(addon => addon.type)
            .Select(same => new AddonInfo(same.Key, same.Sum(addon => addon.min), same.Sum(addon => addon.max))),
    ];
}
