/*
 * Covers weapons, artifacts, the resolving of runes, skill tips and the end of a rune tower run.
 * Tests that need the server call Begin first, which enters the world with all functions at level
 * 30, and then collect items with Gain. The helpers of RelicTest end in Settle, which lets answers
 * arrive and closes the exhibition window, so a test that wants to see that window must not settle
 * first. The tips and roster tests only start the client and work on templates and the manager
 * directly.
 */
using com.proto;

namespace Kel.Tests;

public sealed class RelicWindowTests : RelicTest
{
    [Fact]
    public void Weapons_that_change_slots_are_listed_once_and_not_celebrated_and_a_chosen_one_may_vanish()
    {
        Begin();
        // Both lamps share one model, so only the ids that Gain returns tell them apart later.
        long first = Gain(Lamp);
        long second = Gain(Lamp);
        long gourd = Gain(Gourd);
        Weapons.startSequence = "1,1";
        UIWeapon window = Open<UIWeapon>(UI_ID_ENUM.UI_Weapon);
        UIWeaponFormation page = window.Find<UIWeaponFormation>("Panel_formation/Panel_for_upgrade");
        Seconds(0.3f);
        Click(page, $"Panel_item/ScrollView_item/List/Item_Weapon_{Gourd}");
        Click(page, $"Panel_item/ScrollView_item/List/Item_Weapon_{Lamp}");
        // The gourd was chosen first and the lamp second. When the server takes the gourd away,
        // the lamp has to be in slot 0 and slot 1 empty.
        Server.Get<LocalServer.BagFeature>().Take(Server.Roster.Named("提灯")!, gourd, 1);
        Seconds(0.3f);
        Assert.Equal(Lamp, page.Find<UICostItemShow>("Sprite_formation/Sprite_weapon0/Item").cfg?.q_id);
        Assert.False(page.Find("Sprite_formation/Sprite_weapon1/Item").IsShown);

        // Equip the first lamp, swap it for the second, then click the second again to take it
        // off, which leaves no id in a slot. The roster keeps 2 weapons throughout, while the bag
        // holds 1 when one is equipped and 2 when none is.
        foreach ((long clicked, long inSlot) in new[] { (first, first), (second, second), (second, 0) })
        {
            Weapons.OnReqWeaponEquip(904, clicked);
            Seconds(0.5f);
            Assert.Equal((2, inSlot), (Weapons.GetAllItem().Count, Weapons.GetBattleItem().SingleOrDefault()?.id ?? 0));
            Assert.Equal(inSlot == 0 ? 2 : 1, Player.MainPlayer.GetGoodsNum(Lamp));
            // A weapon that returns to the bag looks like a new item there, but must not open the
            // exhibition.
            Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
        }
    }

    [Fact]
    public void Among_200_runes_a_click_redraws_once_and_precious_ones_are_asked_about()
    {
        Begin();
        // 198 + 1 + 1 make the 200 runes of three kinds that the counts below rely on.
        Gain(2302001, 198);
        Gain(2399001);
        Gain(2301003);
        UIRuneResolve page = Open<UIRuneMain>(UI_ID_ENUM.UIRune, RuneUiType.RESOLVE).Find<UIRuneResolve>("RuneResolve");
        Seconds(0.3f);
        Assert.Equal("+2000", TextOf(page, "GoodInfo2/Num/AddNum"));

        int redraws = 0;
        // Counting starts after the page has settled. The filter click brings the amount from
        // +2000 down to +20 and may still raise the event only once.
        RuneManager.OnResolveSelectedChange += () => redraws++;
        Click(page, "FilterGrid/Btn_Filter");
        Assert.Equal((1, "+20"), (redraws, TextOf(page, "GoodInfo2/Num/AddNum")));
        Click(page, "ResolveSV/Grid/RuneItem");
        Assert.Equal((2, "+10"), (redraws, TextOf(page, "GoodInfo1/Num/AddNum")));

        Click(page, "Btn_OnekeyResolve");
        Seconds(0.5f);
        // The press only asks: all 200 runes are still in the bag until Enter confirms.
        Assert.Equal(200, Player.MainPlayer.GetGoodsListByType(GoodsKind.Rune).Count);
        Assert.True(WindowMessageTips.Instance!.OnKey(Key.Enter));
        Seconds(0.5f);
        // The whole answer costs one more redraw, the third. The 10 has been credited and the
        // other 198 runes are lined up for the next press.
        Assert.Equal((3, 198, "10"), (redraws, RuneManager.Instance.TobeResolveItemList.Count, TextOf(page, "GoodInfo1/Num")));
    }

    [Fact]
    public void A_late_answer_goes_to_its_own_artifact()
    {
        Begin();
        // Two active artifacts, so that an answer has a wrong one it could be credited to.
        ActivateArtifact(Wings);
        ActivateArtifact(Treasure);
        Gain(1451004);
        Gain(1452001);
        UIArtifact window = Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, 3, EArtifactUIType.EAUT_Artifact);
        Settle();
        MsgManager.Instance.ReqArtifactOperMessage(2, Wings, 1451004, 1);
        new ReqArtifactMessage { type = 1 }.Send();
        Settle();
        Assert.Equal("1级", TextOf(window, "content/artifact/artifactInfo/bottom/progress/name"));

        Open<UIArtifact>(UI_ID_ENUM.UI_Artifact, 1, EArtifactUIType.EAUT_Fantastic, 1452002);
        Settle();
        new ReqArtifactMetaMessage { artType = 2 }.Send();
        // The window stands on 2102 while the request is for 2101. Afterwards the first entry has
        // star 1, the second still has no data, and the selection must not have moved.
        window.ReqArtifactMetaOperMessage(1, 2101);
        // Waits for the exhibition itself, because Settle would close the window whose labels are
        // read next.
        RunUntil(() => Windows.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
        Assert.Contains(Windows.GetActiveWindow(UI_ID_ENUM.UI_Exhibition)!.Object.GetAllBelow<Label>(), label => label.Text == "朱雀羽");
        Settle();
        Assert.Equal([1, null], window.Object.GetAllBelow<UIArtifactItem>().Select(entry => entry.artifactNet?.star));
        Assert.Equal((2102, true), (window.artifactTemplate!.q_id, window.Find("content/model/state").IsShown));
    }

    [Fact]
    public void The_tips_describe_active_and_passive_skills_in_finished_words()
    {
        StartClient();
        // Active skills are looked up by id and level joined with an underscore, passive ones by
        // their id alone. Active rows whose LevelDesc__ is 0 are left out.
        IEnumerable<string> actives = SkillTemplateData.Rows
            .Where(skill => skill.LevelDesc__ != 0)
            .Select(skill => $"{skill.q_skillID}_{skill.q_skill_level}");
        foreach (string key in actives.Concat(PassiveSkillTemplateData.Rows.Select(skill => skill.q_skillid)).Append("84"))
        {
            // The window is opened without a parameter and takes its skill from this field, so the
            // field has to be set first.
            Weapons.showSkillTipsId = key;
            UIWeaponSkillTips tips = Open<UIWeaponSkillTips>(UI_ID_ENUM.UI_Weapon_Skill_Tips);
            // Joined by a bar, both texts are checked by one pattern: neither may be empty or
            // still contain a placeholder in braces.
            Assert.Matches("^[^{}]+\\|[^{}]+$", $"{TextOf(tips, "Label_desc")}|{TextOf(tips, "Label_next")}");
        }
    }

    [Fact]
    public void The_roster_lists_the_best_first_and_offers_the_least_first()
    {
        StartClient();
        // The last column is the list: 0 for the four spare weapons, 1 for weapons 4 and 5.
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

        // The main weapon 6 leads, then list 1 with 5 and 4, then the spare ones, where 3 comes
        // before the lamps and lamp 2 of level 5 before lamp 1 of level 1.
        Assert.Equal([6, 5, 4, 3, 2, 1], Weapons.GetAllItem().Select(weapon => weapon.id));
        Assert.Equal([6, 4, 2, 1], Weapons.GetIdenticalTypeByType(904).Select(weapon => weapon.id));
        // What is offered leaves out the main weapon and list 1 and begins with the lowest level,
        // so 1 comes before 2. The last call also leaves out the weapon whose id it is given.
        Assert.Equal([1, 2], Weapons.GetIdenticalQualityByQuality(2).Select(weapon => weapon.id));
        Assert.Equal([2], Weapons.GetIdenticalModelIdByModelId(Lamp, 1).Select(weapon => weapon.id));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_result_follows_the_unlocked_runes_unless_the_player_logs_out(bool logsOut)
    {
        Begin();
        new ReqChallengeRuneTowerMessage().Send();
        // The run must have something standing before "wave" is sent, or the command would come
        // too early.
        RunUntil(() => Server.Roster.Named("提灯")!.Player!.Line?.Rules is LocalServer.DungeonRun { Standing.Count: > 0 });
        Server.Execute("wave");
        RunUntil(() => Windows.isActiveWindow(UI_ID_ENUM.UIRuneUnlockShow));
        Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UIDungeonFinsh));

        if (logsOut) App.ReturnLogin(selectRole: true, sendLoginOutMsg: true, CallSdkLoginOut: false);
        // Long enough for the unlock window to go away and the result to follow. After a logout
        // the same time must bring up neither.
        Seconds(6);
        Assert.Equal(
            (false, !logsOut), (Windows.isActiveWindow(UI_ID_ENUM.UIRuneUnlockShow), Windows.isActiveWindow(UI_ID_ENUM.UIDungeonFinsh)));
    }
}
