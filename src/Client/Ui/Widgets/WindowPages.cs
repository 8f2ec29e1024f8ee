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
}
