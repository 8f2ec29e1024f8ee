namespace Kel;

/// <summary>
/// Marks a button beside the mini-map that is there only while the server shows its icon, and the player
/// has its function.
/// </summary>
public sealed class EventButton : Component
{
    /// <summary>Its number in <c>ResShowIcon</c>.</summary>
    public int Icon;

    public int Function;

    public bool IsOn => UITemplateData.IsShowIcon(Icon) && DataManager.Instance.FunctionCanUse(Function);
}
