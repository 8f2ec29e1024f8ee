namespace Kel;

/// <summary>Opens the treasure hunt, and counts it.</summary>
public sealed class OpensTreasureHunt : FeatureButton
{
    public OpensTreasureHunt() => Window = UI_ID_ENUM.UI_DiscoveringTreasures;

    public override void Open()
    {
        UIManager.Instance.OpenWindow(Window);
        Count(SubmitType.SiscoverTreasureBtn);
    }
}
