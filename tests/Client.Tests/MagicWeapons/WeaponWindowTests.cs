/*
 * Tests the weapon window, the skill tips and the lists behind them. The first test works on
 * weapons that the server has given out, the second opens the tips for skills of both skill
 * tables, and the third fills Weapons by hand to check how its queries sort and filter. Weapons is
 * shared by windows and tests, so a change made through it or by the server has to show in both.
 */
using com.proto;

namespace Kel.Tests;

public sealed class WeaponWindowTests : RelicTest
{
    [Fact]
    public void Weapons_that_change_slots_are_listed_once_and_not_celebrated_and_a_chosen_one_may_vanish()
    {
        Begin();
        long first = Gain(Lamp);
        long second = Gain(Lamp);
        long gourd = Gain(Gourd);
        Weapons.startSequence = "1,1";
        UIWeapon window = Open<UIWeapon>(UI_ID_ENUM.UI_Weapon);
        UIWeaponFormation page = window.Find<UIWeaponFormation>("Panel_formation/Panel_for_upgrade");
        Seconds(0.3f);
        Click(page, $"Panel_item/ScrollView_item/List/Item_Weapon_{Gourd}");
        Click(page, $"Panel_item/ScrollView_item/List/Item_Weapon_{Lamp}");
        // The server takes away the gourd, which was chosen first, while the page is open. The
        // lamp then moves up from the second place to the first, and the second is empty.
        Server.Get<LocalServer.BagFeature>().Take(Server.Roster.Named("提灯")!, gourd, 1);
        Seconds(0.3f);
        Assert.Equal(Lamp, page.Find<UICostItemShow>("Sprite_formation/Sprite_weapon0/Item").cfg?.q_id);
        Assert.False(page.Find("Sprite_formation/Sprite_weapon1/Item").IsShown);

        // The first lamp is put on, the second takes its place, and a click on the worn one takes
        // it off. The total stays 2, while the bag counts one lamp fewer as long as a slot holds
        // one.
        foreach ((long clicked, long inSlot) in new[] { (first, first), (second, second), (second, 0) })
        {
            Weapons.OnReqWeaponEquip(904, clicked);
            Seconds(0.5f);
            Assert.Equal((2, inSlot), (Weapons.GetAllItem().Count, Weapons.GetBattleItem().SingleOrDefault()?.id ?? 0));
            Assert.Equal(inSlot == 0 ? 2 : 1, Player.MainPlayer.GetGoodsNum(Lamp));
            Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
        }
    }

    [Fact]
    public void The_tips_describe_active_and_passive_skills_in_finished_words()
    {
        StartClient();
        IEnumerable<string> actives = SkillTemplateData.Rows
            .Where(skill => skill.LevelDesc__ != 0)
            .Select(skill => $"{skill.q_skillID}_{skill.q_skill_level}");
        foreach (string key in actives.Concat(PassiveSkillTemplateData.Rows.Select(skill => skill.q_skillid)).Append("84"))
        {
            Weapons.showSkillTipsId = key;
            UIWeaponSkillTips tips = Open<UIWeaponSkillTips>(UI_ID_ENUM.UI_Weapon_Skill_Tips);
            // Both texts must be there and hold no brace, which would be a placeholder left
            // unfilled.
            Assert.Matches("^[^{}]+\\|[^{}]+$", $"{TextOf(tips, "Label_desc")}|{TextOf(tips, "Label_next")}");
        }
    }

    [Fact]
    public void The_roster_lists_the_best_first_and_offers_the_least_first()
    {
        StartClient();
        foreach ((long id, int kind, int level, int list) in new[]
        {
            (1L, Lamp, 1, 0),
            (2, Lamp, 5, 0),
            (3, Mirror, 1, 0),
            (4, Lamp, 2, 1),
            (5, Gourd, 1, 1),
            (6, Lamp, 9, 0),
        })
        {
            Weapons.AddItem(list, new ItemAttribute { id = id, modelId = kind, level = level }, first: false);
        }

        Weapons.MainItemID = 6;

        // The main item comes first, then list 1, then list 0. Within a list the kind outweighs
        // the level: the mirror at level 1 stands before the lamp at level 5.
        Assert.Equal([6, 5, 4, 3, 2, 1], Weapons.GetAllItem().Select(weapon => weapon.id));
        Assert.Equal([6, 4, 2, 1], Weapons.GetIdenticalTypeByType(904).Select(weapon => weapon.id));
        // Here the order is reversed, level 1 before level 5, and the main item and list 1 are
        // left out. The query below also omits the weapon whose id is passed in.
        Assert.Equal([1, 2], Weapons.GetIdenticalQualityByQuality(2).Select(weapon => weapon.id));
        Assert.Equal([2], Weapons.GetIdenticalModelIdByModelId(Lamp, 1).Select(weapon => weapon.id));
    }
}
