namespace Kel;

/// <summary>Opens the treasure hunt, and counts it.</summary>
public sealed class OpensTreasureHunt : FeatureButton
{
    public override void Open()
    {
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_DiscoveringTreasures);
        Count(SubmitType.SiscoverTreasureBtn);
    }
}
