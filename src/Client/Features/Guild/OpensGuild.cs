namespace Kel;

/// <summary>The menu opens the guild at the page that suits the player, whichever was shown last.</summary>
public sealed class OpensGuild : FeatureButton
{
    public OpensGuild() => Window = UI_ID_ENUM.UIClansman;

    public override void Open() => UIManager.Instance.OpenClansmanUI(ClansmanUIType.NULL);
}
