namespace Kel;

/// <summary>Opens the welfare window at a page, or at its first.</summary>
public sealed class OpensWelfare : FeatureButton
{
    public UIWelfare.ActivityType Page = UIWelfare.ActivityType.None;

    public OpensWelfare() => Window = UI_ID_ENUM.UI_Welfare;

    public override void Open() => UIManager.Instance.OpenWindow(Window, Page);
}
