namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class HeroUpStarPanel
{
    /// <summary>
    /// Adds the attributes at that star and level to the rows, as present values or as the next ones.
    /// </summary>
    public void AddItemData(int heroId, int star, int level, bool next)
    {
        foreach (AddonInfo addon in HeroManager.Grown(HeroValueTemplateData.GetTemplate(heroId, star) ?? new HeroValueTemplate(), level))
            dataDic[addon.type] = next
                ? new MyStruct(dataDic.GetValueOrDefault(addon.type).nowValue ?? "0", $"{addon.max}")
                : new MyStruct($"{addon.max}", "");
    }
}
