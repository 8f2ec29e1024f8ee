namespace Kel;

/// <summary>Opens the welfare window at a page, or at its first.</summary>
public sealed class OpensWelfare : FeatureButton
{
    public UIWelfare.ActivityType Page = UIWelfare.ActivityType.None;

    public override void Open() => UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Welfare, Page);
}
