namespace Kel;

/// <summary>Opens a window as a link does.</summary>
public sealed class OpensWindow : FeatureButton
{
    /// <summary>As in a link's text, such as "1:3"; empty for the window's own first page.</summary>
    public string Page = "";

    public override void Open() => UIManager.Instance.CommonGotoConfig((int)Window, Page);
}
