namespace Kel;

/// <summary>How a page words what a player has of an attribute, and what he will have. Next is empty where nothing is to be said.</summary>
/// <param name="now">Null while there is none.</param>
/// <param name="next">Null at the top.</param>
internal delegate (string Name, string Now, string Next) GrowthForm(string name, AddonInfo? now, AddonInfo? next);

/// <summary>What the player has of something now, and what he will have: an attribute, a level, hours.</summary>
[RunsInPreview]
public sealed class UpgradeRow : Component
{
    /// <summary>In plain numbers, however the page words them. Next is empty where nothing changes.</summary>
    internal (string Name, string Now, string Next) Promise { get; private set; }

    /// <param name="next">Empty at the top. The arrow only stands where this differs from now.</param>
    public void Show(string name, string now, string next)
    {
        if (next == now) next = "";
        Promise = (name, now, next);
        Write(Promise);
    }

    /// <summary>The arrow stands before whatever follows now.</summary>
    internal void Write((string Name, string Now, string Next) words)
    {
        Object.Write("Name", words.Name);
        Object.Write("Now", words.Now);
        Object.Write("Next", words.Next);
        Find("Arrow").SetActive(words.Next != "");
    }
}

public static class UpgradeRows
{
    /// <summary>Fills a grid of <see cref="UpgradeRow"/>, one for each attribute that there is or will be.</summary>
    /// <param name="now">Empty while it isn't learnt, awake or owned: all then begin at 0.</param>
    /// <param name="next">Empty at the top.</param>
    public static void ShowUpgrade(this GridLayout rows, IReadOnlyList<AddonInfo> now, IReadOnlyList<AddonInfo> next) =>
        rows.ShowUpgrade(now, next, form: null);

    /// <inheritdoc cref="ShowUpgrade(GridLayout, IReadOnlyList{AddonInfo}, IReadOnlyList{AddonInfo})"/>
    /// <param name="form">The page's own way to word a row.</param>
    internal static void ShowUpgrade(
        this GridLayout rows, IReadOnlyList<AddonInfo> now, IReadOnlyList<AddonInfo> next, GrowthForm? form) =>
        rows.ShowRows([.. now.Concat(next).Select(static addon => addon.type).Distinct()], (item, type) =>
        {
            string name = AttributeNameTemplateData.GetAttributeName(type);
            AddonInfo? held = now.FirstOrDefault(addon => addon.type == type);
            AddonInfo? promised = next.FirstOrDefault(addon => addon.type == type);
            UpgradeRow row = item.Get<UpgradeRow>()!;
            row.Show(name, Helper.Back_Addinfor(held ?? new AddonInfo(type, 0)), promised is null ? "" : Helper.Back_Addinfor(promised));
            if (form is not null) row.Write(form(name, held, promised));
        });
}
