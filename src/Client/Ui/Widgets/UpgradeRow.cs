namespace Kel;

/// <summary>What the player has of something now, and what he will have: an attribute, a level, hours.</summary>
[RunsInPreview]
public sealed class UpgradeRow : Component
{
    /// <summary>Next is empty where nothing changes.</summary>
    internal (string Name, string Now, string Next) Shown =>
        (Find<Label>("Name").Text, Find<Label>("Now").Text, Find<Label>("Next").Text);

    /// <param name="next">Empty at the top. The arrow only stands where this differs from now.</param>
    public void Show(string name, string now, string next)
    {
        bool changes = next != "" && next != now;
        Object.Write("Name", name);
        Object.Write("Now", now);
        Object.Write("Next", changes ? next : "");
        Find("Arrow").SetActive(changes);
    }
}

public static class UpgradeRows
{
    /// <summary>Fills a grid of <see cref="UpgradeRow"/>, one for each attribute that there is or will be.</summary>
    /// <param name="now">Empty while it isn't learnt, awake or owned: all then begin at 0.</param>
    /// <param name="next">Empty at the top.</param>
    public static void ShowUpgrade(this GridLayout rows, IReadOnlyList<AddonInfo> now, IReadOnlyList<AddonInfo> next) =>
        rows.ShowRows([.. now.Concat(next).Select(static addon => addon.type).Distinct()], (row, type) => row.Get<UpgradeRow>()!.Show(
            AttributeNameTemplateData.GetAttributeName(type),
            ValueIn(now, type) ?? Helper.Back_Addinfor(new AddonInfo(type, 0)),
            ValueIn(next, type) ?? ""));

    private static string? ValueIn(IReadOnlyList<AddonInfo> addons, int type) =>
        addons.FirstOrDefault(addon => addon.type == type) is { } addon ? Helper.Back_Addinfor(addon) : null;
}
