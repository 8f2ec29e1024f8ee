/*
 * Checks that open windows keep what the player chose when the connection is lost and restored.
 * Each test enters the world, prepares the role with server commands, chooses something and
 * compares it after Outage. ChooseLast clicks the last shown row of a list. StaysAfterOutage
 * compares a label that depends on the choice and then closes the window. The last test instead
 * loses the answer to a gift and expects its effect to show after the reconnect.
 */
using com.proto;

namespace Kel.Tests;

public sealed class WindowRenewalTests : ClientTest
{
    /// <summary>The last of a list is chosen, and not the first, with which the windows open.</summary>
    [Fact]
    public void After_an_outage_food_and_lessons_still_go_to_the_hero_and_the_weapon_that_were_chosen()
    {
        EnterWorld();
        Server.Execute("level 60");
        Server.Execute("give 1904001");
        Server.Execute("give 1905001");
        Server.Execute("hero 1008");
        Server.Execute("open 264");
        Seconds(2);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_Exhibition, showLastWindow: false);

        UIHero heroes = Open<UIHero>(UI_ID_ENUM.UI_Hero);
        int hero = ChooseLast<UiHeroListItem>(heroes).GetItemHeroModelId();
        Outage();
        // Compares model ids, not rows, so it holds even if the list has been built anew.
        Assert.Equal(hero, heroes.NowClickHeroItem?.GetItemHeroModelId());

        // The hero is picked by id this time, because the skill panel opened next belongs to the
        // chosen hero.
        heroes.Object.GetAllBelow<UiHeroListItem>().First(static row => row.GetItemHeroModelId() == 1008).Get<HitArea>()!.Click();
        heroes.SetBt(HeroTotalType.HeroSkillBt, true);
        heroes._OnClick("AHeroSkill1", null);
        StaysAfterOutage(heroes, "HeroSkillPanel/SkillName");

        UIWeapon weapons = Open<UIWeapon>(UI_ID_ENUM.UI_Weapon);
        long weapon = ChooseLast<Item_Weapon>(weapons).data!.id;
        Outage();
        // This is the id of the single item, so another weapon of the same model would not pass.
        Assert.Equal(weapon, weapons.Find<UIWeaponAtt>("Panel_weapon").curItemId);
    }

    /// <summary>Each of their buttons spends something at once.</summary>
    [Fact]
    public void After_an_outage_the_next_click_still_buys_the_skill_weapon_gift_or_entry_that_was_chosen()
    {
        EnterWorld();
        Server.Execute("level 60");
        Server.Execute("vip 5");
        Seconds(2);

        UISkill skills = Open<UISkill>(UI_ID_ENUM.UISkill);
        ChooseLast<Item_CheckSkill>(skills);
        StaysAfterOutage(skills, "Panel_active/Panel_msg/Label_name");

        UIWeapon weapons = Open<UIWeapon>(UI_ID_ENUM.UI_Weapon);
        Click(weapons, "Toggle_Weapon_2");
        // The compose tabs belong to the second toggle, which must therefore be clicked first.
        weapons.Find("Panel_compose").Children.Last(static tab => tab.Name == "Item_Toggle").Get<HitArea>()!.Click();
        StaysAfterOutage(weapons, "Panel_compose/ScrollView_item/Compose_Item/Name");

        UIVip gifts = Open<UIVip>(UI_ID_ENUM.UIVip, 1);
        Seconds(0.5f);
        // Leaves the level at which the window opened, so falling back to it would change the
        // label.
        Click(gifts, "VIPDetail/Btn_Previous");
        StaysAfterOutage(gifts, "VIPDetail/Lb_VipLevel_R");

        UIDungeonMain dungeons = Open<UIDungeonMain>(UI_ID_ENUM.UIDungeon, DungeonListType.PERSONAL, 0);
        Seconds(0.5f);
        // Hidden rows may remain in the grid, and the last child could be one of them.
        dungeons.Find("UI_Main/DungeonList/Grid").Children.Last(static row => row.IsShown).Get<HitArea>()!.Click();
        StaysAfterOutage(dungeons, "UI_Main/DungeonInfo/Lb_name");

        UIActivityNew bosses = Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 2, 0, 0);
        Seconds(0.5f);
        Click(bosses, "boss/types/itemSortBtn_2");
        // Lets the change of tab take effect before the last boss of the list is looked up.
        Frames();
        bosses.Find("boss/left/List/Grid").Children.Last(static row => row.IsShown).Get<HitArea>()!.Click();
        StaysAfterOutage(bosses, "boss/middle/bossName");

        UISocialPresentFlowers flowers = Open<UISocialPresentFlowers>(UI_ID_ENUM.UI_SocialPresentFlowers, new RelationObject { id = 7 });
        // Cells without a cfg show no item and offer nothing to choose.
        flowers.Object.GetAllBelow<UICostItemShow>().Last(static cell => cell.cfg is not null).Get<HitArea>()!.Click();
        StaysAfterOutage(flowers, "Box/Tip");
    }

    [Fact]
    public void After_an_outage_flowers_whose_answer_was_lost_have_brought_their_intimacy()
    {
        EnterWorld();
        Server.Execute("level 60");
        Server.Execute("give 1420001 5");
        Server.Execute("apply 追萤");
        Seconds(0.5f);
        new ReqRespondApplyMessage { type = RelationType.Friend, respond = true, appList = { GameObjectManager.Instance.friendApplyList.Keys.Single() } }.Send();
        Seconds(0.5f);
        PlayerActions.GiveFlowers(Assert.Single(GameObjectManager.Instance.FriendCache.Values));
        Seconds(0.5f);
        Window flowers = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_SocialPresentFlowers)!;
        // Muted before the click, so the gift goes out but its answer does not come back.
        Server.Execute("mute");
        Click(flowers, "Box/presentBtn");
        Seconds(0.5f);
        Outage();
        // The reply was lost, so the new intimacy can only have come with the data sent after the
        // reconnect.
        Assert.Equal("1", TextOf(flowers, "Box/Intimacy/Now"));
    }

    private void StaysAfterOutage(Window window, string label)
    {
        Seconds(0.5f);
        // Read after the wait, when the window has settled; a label read too early would be
        // compared with a later state.
        string chosen = TextOf(window, label);
        Outage();
        Assert.Equal(chosen, TextOf(window, label));
        window.Close();
    }

    private static T ChooseLast<T>(Window window) where T : Component
    {
        Seconds(0.5f);
        // The last row differs from the default as long as the list has more than one.
        T last = window.Object.GetAllBelow<T>().Last(static row => row.Object.IsShown);
        last.Get<HitArea>()!.Click();
        Frames();
        return last;
    }

    private void Outage()
    {
        Server.Execute("drop");
        // ReconnectTests expects a plain drop to be over within 3 seconds. The rest is for the
        // windows to renew themselves.
        Seconds(8);
    }
}
