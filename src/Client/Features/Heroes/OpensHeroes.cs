namespace Kel;

/// <summary>The menu opens the heroes at the first of them, whichever was shown last.</summary>
public sealed class OpensHeroes : FeatureButton
{
    public OpensHeroes() => Window = UI_ID_ENUM.UI_Hero;

    public override void Open() => UIManager.Instance.OpenHeroUI(HeroTotalType.AllBt, heroId: 0);
}
