/*
 * Builds the tab of bonds from the hero's template. The panel grows its list of rows by copying
 * the first, then gives each row a bond type, from which the row fills its levels and its heroes.
 * A click comes in as a row's index, flips that row's fold, and the table is laid out again once
 * the tween has finished. Rows are kept between heroes, so each update must reset what the last
 * one left.
 */
using com.proto;

namespace Kel;

/// <summary>The tab of a hero's bonds, each a row that folds out.</summary>
public sealed class UiHeroLovePanel : HeroPart
{
    /// <summary>
    /// Starts with the table's first child, which is both row 0 and the template for the others.
    /// Rows that a hero doesn't need are hidden, not removed.
    /// </summary>
    private List<HeroLoveItem> itemList => field ??= [table.Object.Children[0].Get<HeroLoveItem>()!];
    private TableLayout table => field ??= Find<TableLayout>("HeroLovePanel/Table");

    public override bool Init()
    {
        // Row 0 is there from the start and never passes through the loop in UpdatePanel, so it
        // gets its number here.
        itemList[0].Init(0);
        return base.Init();
    }

    public void UpdatePanel(Hero hero)
    {
        SetActive(true);
        List<int> bonds = HeroTemplateData.GetTemplate(hero.modelId)?._formaton ?? [];
        while (itemList.Count < bonds.Count)
        {
            itemList.Add(itemList[0].Object.CloneAfresh(table.Object).Get<HeroLoveItem>()!);
            // The row is already in the list, so Count - 1 is its own index: the second row's
            // button becomes "HeroLoveBt1".
            itemList[^1].Init(itemList.Count - 1);
        }

        foreach ((int i, HeroLoveItem item) in itemList.Index())
        {
            if (i < bonds.Count) item.UpdatePanel(bonds[i], hero.modelId);
            else item.Hide();
        }

        Find("Tips").SetActive(bonds.Count == 0);
        table.Arrange();
        Find<ScrollArea>("HeroLovePanel").ResetToStart();
        // The update has left the rows folded, so this toggle opens the first. Without bonds row 0
        // still exists, but hidden, and must not be opened.
        if (bonds.Count > 0) ClickBt(0);
    }

    public void ClickBt(int i)
    {
        // The handler is set only where there is none, so repeated clicks on a row don't add it
        // again.
        if (itemList.ElementAtOrDefault(i) is { } item) item.ClickBt().Finished ??= OnTweenOver;
        else Log.Error("数据错误");
    }

    // A row that has folded may leave the view beyond the end of the list.
    private void OnTweenOver()
    {
        table.Arrange();
        ScrollArea scroll = Find<ScrollArea>("HeroLovePanel");
        scroll.Value = Math.Clamp(scroll.Value, 0, 1);
    }
}

/// <summary>One bond: its name, and folded under it its heroes and its levels.</summary>
public sealed class HeroLoveItem : HeroPart
{
    internal const string ButtonPrefix = "HeroLoveBt";

    private bool bOpen;

    private Sprite btSprite => Object.Children[0].Get<Sprite>()!;

    private TweenScale tweenScale => Find<TweenScale>("Body");

    /// <summary>
    /// The index in the button's name is the row's place in the panel's list, the same number that
    /// the panel's ClickBt takes.
    /// </summary>
    public void Init(int index) => btSprite.Object.Name = $"{ButtonPrefix}{index}";

    public void UpdatePanel(int type, int shownHero)
    {
        List<FormationTemplate> levels = FormationTemplateData.GetFormationByType(type);
        Find<GridLayout>("Body/Grid").ShowRows(levels, static (row, level) => row.Get<HeroLovePro>()!.UpdatePanel(level));
        if (levels.Count == 0) Log.Error("数据错误");
        else Find<Label>("LoveName").Text = LanguageTemplateData.GetString(levels[0].q_name__);
        // The heroes come from the bond's first level alone. Without levels an empty list is
        // passed, so that a reused row doesn't keep the heroes of its last bond.
        Find<GridLayout>("Body/HeroGrid").ShowRows(levels.Count == 0 ? [] : HeroManager.Instance.GetFormationHeroByType(levels[0]),
            (cell, hero) => cell.Get<HeroLoveHero>()!.UpdatePanel(hero, shownHero));
        tweenScale.Forward();
        tweenScale.Rewind();
        // A reused row may still be open from the hero before. The panel counts on every updated
        // row being folded when it toggles the first.
        Fold(open: false);
        SetActive(true);
    }

    public TweenScale ClickBt()
    {
        Fold(!bOpen);
        return tweenScale;
    }

    /// <summary>
    /// Sets the flag, the button's picture and the tween's direction together; bOpen changed
    /// elsewhere would make the next click go the wrong way.
    /// </summary>
    private void Fold(bool open)
    {
        bOpen = open;
        btSprite.SpriteName = open ? "Button_minus" : "Button_add";
        if (open) tweenScale.Forward();
        else tweenScale.Reverse();
    }
}

/// <summary>One of a bond's heroes.</summary>
public sealed class HeroLoveHero : UIController
{
    public void UpdatePanel(Hero hero, int shownHero)
    {
        UiHeroListItem.ShowFace(Object, hero);
        // Marks the hero whose bonds the panel is showing.
        Find("Click").SetActive(hero.modelId == shownHero);
    }
}

/// <summary>One level of a bond: what it asks, what it gives, and whether it is in effect.</summary>
public sealed class HeroLovePro : UIController
{
    private static readonly Color c1 = new(0.15f, 0.05f, 0.01f, 1);
    private static readonly Color c2 = new(0.47f, 0.42f, 0.38f, 1);

    public void UpdatePanel(FormationTemplate level)
    {
        // Asked by the level's own id, so the rows of one bond can differ in colour and mark.
        bool isActive = HeroManager.Instance.FormationIsActive(level.q_id);
        Label key = Find<Label>("Label_key");
        Label value = Find<Label>("Label_value");
        key.Text = HeroTexts.BondNeeds.Format(level.q_Star, level.q_Level);
        value.Text = $"{LanguageTemplateData.GetString(level.AttInfo.type)} +{level.AttInfo.max}";
        key.Color = value.Color = isActive ? c1 : c2;
        Find("Sprite").SetActive(isActive);
    }
}
