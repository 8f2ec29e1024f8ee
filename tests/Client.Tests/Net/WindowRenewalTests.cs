namespace Kel.Tests;

public sealed class WindowRenewalTests : ClientTest
{
    /// <summary>The last of a list is chosen, and not the first, with which the windows open.</summary>
    [Fact]
    public void After_an_outage_food_still_goes_to_the_hero_and_the_weapon_that_were_chosen()
    {
        EnterWorld();
        Server.Execute("level 60");
        Server.Execute("give 1904001");
        Server.Execute("give 1905001");
        Seconds(2);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_Exhibition, showLastWindow: false);

        UIHero heroes = Open<UIHero>(UI_ID_ENUM.UI_Hero);
        int hero = ChooseLast<UiHeroListItem>(heroes).GetItemHeroModelId();
        Outage();
        Assert.Equal(hero, heroes.NowClickHeroItem?.GetItemHeroModelId());
        heroes.Close();

        UIWeapon weapons = Open<UIWeapon>(UI_ID_ENUM.UI_Weapon);
        long weapon = ChooseLast<Item_Weapon>(weapons).data!.id;
        Outage();
        Assert.Equal(weapon, weapons.Find<UIWeaponAtt>("Panel_weapon").curItemId);
    }

    private static T ChooseLast<T>(Window window) where T : Component
    {
        Seconds(0.5f);
        T last = window.Object.GetAllBelow<T>().Last(static row => row.Object.IsShown);
        last.Get<HitArea>()!.Click();
        Frames();
        return last;
    }

    private void Outage()
    {
        Server.Execute("drop");
        Seconds(8);
    }
}
