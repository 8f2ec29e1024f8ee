namespace Kel;

public sealed partial class UIManager
{
    /// <param name="heroId">0 for the first of the list.</param>
    public bool OpenHeroUI(HeroTotalType tab, int heroId)
    {
        HeroManager.Instance.SetOpenData(tab, heroId);
        return OpenWindow(UI_ID_ENUM.UI_Hero);
    }
}
