namespace Kel;

/// <summary>Windows of several pages. Their tabs are one group: switching one on switches the others off.</summary>
internal static class WindowPages
{
    /// <summary>Shows one of the pages, after hiding the others; none for null.</summary>
    public static void TurnTo(this IEnumerable<UIController> pages, UIController? page)
    {
        foreach (UIController other in pages.Where(other => other != page)) other.Hide();
        page?.Show();
    }

    public static bool IsTab(this HitArea area) =>
        area.Get<Sprite>()?.SpriteName is { } name && name.StartsWith("tab_", StringComparison.Ordinal);

    /// <summary>Some tabs change their sprite, and some show another one on themselves.</summary>
    public static bool IsChosenTab(this HitArea area) => area.IsTab()
        && (area.Get<Toggle>()?.Value
            ?? area.Object.GetAllBelow<Sprite>().Exists(static sprite => sprite is { SpriteName: "tab_on", Object.IsShown: true }));
}
