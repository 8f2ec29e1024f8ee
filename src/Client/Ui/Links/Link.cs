namespace Kel;

/// <summary>A window id and a text that says which page, as tables and the server give them.</summary>
/// <param name="goods">The item that the link is about; 0 without one.</param>
public sealed class Link(UI_ID_ENUM window, string page, int goods)
{
    private readonly string[] _fields = page.Split(':', ',');

    public UI_ID_ENUM Window => window;

    public int Goods => goods;

    /// <summary>One of the numbers of the page text, which are separated by ":" or ",".</summary>
    public int? this[int index] => int.TryParse(_fields.ElementAtOrDefault(index), out int number) ? number : null;

    /// <summary>Up to the first field that is no number.</summary>
    public object[] Numbers(int most) =>
        [.. _fields.Take(most).TakeWhile(field => int.TryParse(field, out _)).Select(field => (object)int.Parse(field))];
}

/// <summary>
/// Marks <c>bool (Link)</c> in a feature's part of <see cref="UIManager"/> as what links to that window do, where it
/// needs more than to be opened. False when the link leads nowhere.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class OpensLinkAttribute(UI_ID_ENUM window) : KeyedAttribute(typeof(Link), (int)window, (int)window);
