/*
 * Fills one cell of the hero list. SetData names the object by model id, leaves the drawing to
 * SetDataWithoutRedPoint and then ties a red dot to the hero's state. ShowFace is static and takes
 * any cell, so HeroLoveHero draws its icon and stars by the same rules.
 */
using com.proto;

namespace Kel;

/// <summary>One hero in the window's list.</summary>
public sealed class UiHeroListItem : HeroPart
{
    internal const string NamePrefix = "heroListItem";
    private const int StarWidth = 18;
    private static readonly Vector3 DotPlace = new(34, 32, 0);

    public Hero data { get; private set; } = new();

    public bool CanGainStar => HeroManager.CanGainStar(data);

    public bool CanBeActivated => HeroManager.Instance.GetHeroState(data) == HeroState.Activatable;

    public int GetItemHeroModelId() => data.modelId;

    public void SetName(int i) => Object.Name = $"{NamePrefix}{i}";

    public void SetData(Hero hero)
    {
        SetName(hero.modelId);
        SetDataWithoutRedPoint(hero);
        // The condition goes through data, so it judges the hero that the cell holds when it runs,
        // not the one passed in here.
        this.ShowDotWhile(() => CanGainStar || CanBeActivated, DotPlace);
    }

    public void SetDataWithoutRedPoint(Hero hero)
    {
        data = hero;
        HeroTemplate? row = HeroTemplateData.GetTemplate(hero.modelId);
        ShowFace(Object, hero);
        Find<Sprite>("Bg").SpriteName = HeroManager.GetHeroBorder(row?.q_border ?? 0);
        Sprite line = Find<Sprite>("Sprite_line");
        line.SpriteName = HeroManager.GetWuXingSprByWuXing(row?.q_wuxing ?? 0);
        line.Color = TintOf(hero);
        Find("Sprite_battle").SetActive(hero.battleGrid != 0);
        SetActive(true);
    }

    /// <summary>Fills a cell's "Sprite_icon", and its strip of stars if it has one.</summary>
    internal static void ShowFace(SceneObject cell, Hero hero)
    {
        Sprite icon = cell.Part<Sprite>("Sprite_icon");
        icon.SpriteName = HeroTemplateData.FindTemplate(hero.modelId)?.icon ?? "";
        icon.Color = TintOf(hero);
        // Three stars make the strip 18 * 3 = 54 wide, and none makes it 0. A cell without "star"
        // is skipped.
        cell.Find("star")?.Get<Sprite>()!.Width = StarWidth * hero.star;
    }

    private static Color TintOf(Hero hero) => hero.level < 1 ? Color.Black : Color.White;
}
