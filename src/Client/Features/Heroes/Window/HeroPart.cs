using System.Diagnostics.CodeAnalysis;
using com.proto;

namespace Kel;

/// <summary>A panel or cell of the hero window, which decides what its buttons do.</summary>
public abstract class HeroPart : UIController
{
    private int _shownHero;

    public override void _OnClick(string name, SceneObject? obj) => UIHero.Instance?._OnClick(name, obj);

    protected static bool IsThere([NotNullWhen(true)] Hero? hero)
    {
        if (hero is null) Log.Error("初始化失败");
        return hero is not null;
    }

    protected static string LevelText(int level) => $"{level}{HeroTexts.LevelSuffix.Format()}";

    protected static string NameOf(Hero hero) =>
        LanguageTemplateData.GetString(HeroTemplateData.GetTemplate(hero.modelId)?.q_name__ ?? 0);

    protected static string Signed(AddonInfo addon) => Helper.Back_Addinfor(addon, showAddFlag: true);

    protected void ShowExperience(Hero hero)
    {
        int needed = HeroLevelTemplateData.GetTemplate(hero.level)?.q_Experience ?? 0;
        Slider bar = Object.Find("Slider")!.Get<Slider>()!;
        bar.Value = (float)hero.exp / needed;
        bar.Find<Label>("Label").Text = $"{hero.exp}/{needed}";
    }

    /// <summary>Scrolls a list to its start when it comes to show another hero.</summary>
    protected void Rewind(string scroll, Hero hero)
    {
        if (_shownHero != hero.modelId) Find<ScrollArea>(scroll).ResetToStart();
        _shownHero = hero.modelId;
    }

    /// <summary>Shows the label "Tips" in place of a part of the panel, or with null the part.</summary>
    protected void ShowTip(string? tip, string inPlaceOf)
    {
        Label label = Object.Find("Tips")!.Get<Label>()!;
        label.Text = tip ?? "";
        label.Object.SetActive(tip is not null);
        Find(inPlaceOf).SetActive(tip is null);
    }
}
