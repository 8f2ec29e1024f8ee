/*
 * Exercises the hero system from three sides: the lists and states the manager keeps, the groove
 * button with its clocks, and the hero window with its requests. The constructor loads the hero
 * data and gives the player two function values before each test. Tests then hand heroes to the
 * manager, move the clock with Seconds or press a control, and compare what the widgets show with
 * the messages that went out. Heroes is a shared instance, so what a test sets there is what the
 * button and window work from.
 */
using com.proto;

namespace Kel.Tests;

public sealed class HeroClientTests : HudTest
{
    private const int Stone = 1002, Lamp = 1008, Moon = 1041;

    public HeroClientTests()
    {
        Heroes.InitHeroDic();
        // The base constructor has already run, so Me.ID is 7 here and the account's selected
        // player is the same role as Me.
        GameApp.Account.SelectPlayer = new PlayerAttribute { id = Me.ID, functionValue = { 110, 201 } };
    }

    private static HeroManager Heroes => HeroManager.Instance;

    /// <summary>
    /// Looked up anew at each use under key 1, the same number that Own writes to battleGrid for a
    /// hero in the groove.
    /// </summary>
    private static UIHeroBtn Groove => UIHeroBtnList.Instance!.heroTransBtnDic[1];

    [Fact]
    public void The_list_goes_by_state_then_quality_and_activation_needs_a_level_above_the_limit()
    {
        Own(Lamp);
        Own(Stone, groove: 1);
        Heroes.UpdateHeroActive([new MayHeroCompoud { heroId = Moon, compoud = true }]);
        // Moon is not owned but reported as ready, and leads; Stone comes next by its groove, then
        // Lamp, then three heroes that are neither. Passing true leaves the owned ones.
        Assert.Equal(
            [Moon, Stone, Lamp, 1043, 1042, 1040], Heroes.GetHeroListRuleOne(false).Select(hero => hero.modelId));
        Assert.Equal([Stone, Lamp], Heroes.GetHeroListRuleOne(true).Select(hero => hero.modelId));

        // Moon stays reported as ready throughout, so the level alone decides: 34 is still locked,
        // 35 is enough.
        Me.SetLevel(34);
        Assert.Equal(HeroState.Locked, Heroes.GetHeroState(HeroTemplateData.GetHero(Moon)));
        Me.SetLevel(35);
        Assert.Equal(HeroState.Activatable, Heroes.GetHeroState(HeroTemplateData.GetHero(Moon)));
    }

    [Theory]
    [InlineData("1201_3", "12011_1,1201_3")]
    [InlineData("120_3", "12011_1,1201")]
    [InlineData("1201", "12011_1,1201")]
    public void A_raised_skill_is_found_by_its_whole_id(string raised, string skills)
    {
        // The part before the underscore has to match as a whole. 1201_3 replaces 1201 and leaves
        // 12011_1 alone, though that begins with the same digits; 120_3 matches neither and
        // changes nothing.
        Heroes.AddNewHero(new Hero { modelId = Stone, skillId = { "12011_1", "1201" } });
        Heroes.ResSkillUpLevel(Stone, raised);
        Assert.Equal(skills, string.Join(',', HeroTemplateData.GetHero(Stone).skillId));
    }

    [Theory]
    [InlineData(2, 5, "条件：角色达到9级（4/9）")]
    [InlineData(22, 0, "条件：境界达到甲")]
    [InlineData(41, 1482002, "条件：集齐9个石敢言的残影（4/9）")]
    [InlineData(30, 3, "")]
    public void A_condition_is_worded_by_its_type_and_key(int type, int key, string words)
    {
        // The four rows share value 9 and curValue 4, so the wording differs by type and key: some
        // types print the progress, 22 prints info instead, and 30 gives no words.
        Heroes.UpdateHeroActive([new MayHeroCompoud
        {
            heroId = Stone,
            conditions = { new AchCondition { type = type, key = key, value = 9, curValue = 4, info = "甲" } },
        }]);
        Assert.Equal(words, Heroes.GetHeroActiveString(Stone));
    }

    [Fact]
    public void The_groove_refuses_without_power_and_its_clock_follows_a_form_that_ends_early()
    {
        Hero hero = Own(Stone, groove: 1);
        UIHeroBtnList.Instance!.CheckHeroStatus();
        Slider ring = Groove.Find<Slider>("slider");
        // One point below the 60 needed, the click sends nothing and the icon is black; at exactly
        // 60 the same click sends the request.
        Heroes.TransformPower = 59;
        Groove._OnClick("", null);
        Assert.Equal((Color.Black, 0), (Groove.Find<Sprite>("maskPanel/Sprite_icon").Color, Sent<ReqChangeFightHeroMessage>().Count));
        Heroes.TransformPower = 60;
        Groove._OnClick("", null);
        Assert.Equal(1, Assert.Single(Sent<ReqChangeFightHeroMessage>()).type);

        // The form lasts 30 seconds and the cooldown ends after 90. After 10 seconds 20 of 30 are
        // left, hence a ring of two thirds.
        hero.changeTime = GameApp.ServerTime + 30_000;
        hero.changeCD = GameApp.ServerTime + 90_000;
        Me.Attribute.battleHeroId = Stone;
        DelegateManager.OnChangeFightHero!(hero);
        Seconds(10);
        Assert.Equal(2 / 3f, ring.Value, 0.01f);
        Assert.Equal((60202, false), (Me.SkillOn(HotKetType.Skill_1)!.q_skillID, UIHeroBtnList.IsGrooveAtRest));

        // The form ends after 10 seconds, with 80 of the cooldown to go. The ring now fills
        // instead of emptying: 20 seconds later it stands at 20/80, or 0.25, and it is full once
        // the 90 seconds have passed.
        Me.Attribute.battleHeroId = 0;
        DelegateManager.OnHeroChangeOver!(1);
        Seconds(20);
        Assert.Equal(0.25f, ring.Value, 0.01f);
        Seconds(60.2f);
        Assert.Equal((1, true), (ring.Value, UIHeroBtnList.IsGrooveAtRest));
    }

    [Fact]
    public void The_cover_lasts_for_the_shared_cooldown_and_refuses_clicks_meanwhile()
    {
        Own(Stone, groove: 1);
        UIHeroBtnList.Instance!.CheckHeroStatus();
        Heroes.TransformPower = 60;
        Heroes.HeroCommonCoolingEnd = GameApp.ServerTime + 9000;
        Hero worn = new() { changeCD = Heroes.HeroCommonCoolingEnd };
        // A hero whose changeCD equals the shared end counts as ready, while one with no changeCD
        // does not.
        Assert.Equal((true, false), (Heroes.Placing(worn).IsReady, Heroes.Placing(new Hero()).IsReady));
        Slider cover = Groove.Find<Slider>("maskPanel/Slider_cd");
        Groove.UpdateCDTime();
        Seconds(4.5f);
        Groove._OnClick("", null);
        // Half of the 9 seconds is left, yet the cover stands at 0.05, so it is not measured
        // against those 9 seconds.
        Assert.Equal(0.05f, cover.Value, 0.005f);
        Assert.Empty(Sent<ReqChangeFightHeroMessage>());
        Seconds(4.7f);
        Assert.Equal((0, true), (cover.Value, Groove.JudgeTransPower()));

        // Here the cover is the time left over ccTime: 2000 of 4000 gives 0.5. When it runs out,
        // ccOverTime goes back to 0 and the groove can be used again.
        Groove.ccTime = 4000;
        Groove.ccOverTime = GameApp.ServerTime + 2000;
        Groove.UpdateCC();
        Assert.Equal((0.5f, false), (cover.Value, Groove.JudgeTransPower()));
        Seconds(2.2f);
        Assert.Equal((0, true), (Groove.ccOverTime, Groove.JudgeTransPower()));
    }

    [Fact]
    public void The_window_opens_once_where_it_was_told_and_a_held_feeding_waits_for_each_answer_and_ends_with_its_hero()
    {
        Own(Lamp);
        Own(Stone);
        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = 1481001, Amount = 9 });
        Heroes.SetOpenData(HeroTotalType.UpgradeBt, Stone);
        var window = Open<UIHero>(UI_ID_ENUM.UI_Hero);
        HoldButton feed = window.Find<HoldButton>("HeroUpGradePanel/ExperienceDan/Table/item0/HeroUpGradeBtn");
        feed.OnPress(true);
        Seconds(2.5f);
        // No answer arrives during the 2.5 seconds, so the held button must not send a second
        // request; Single fails if it does.
        Assert.Equal(
            (Stone, 1481001), Sent<ReqHeroLevelUpMessage>().Select(request => (request.heroModelId, request.heroLevelGoodsId)).Single());

        Click(window, $"HeroListPanel/ScrollView_hero/Grid/heroListItem{Lamp}");
        Assert.False(feed.IsHeld);

        window.Close();
        // SetOpenData was not called again, so the window no longer opens on the upgrade page: the
        // data serves one opening.
        window = Open<UIHero>(UI_ID_ENUM.UI_Hero);
        Assert.Equal((HeroTotalType.AllBt, Lamp), (window.NowClickBt, window.NowClickHeroItem!.GetItemHeroModelId()));
    }

    [Fact]
    public void Saving_a_worse_wash_asks_first_and_slot_1_is_not_slot_11()
    {
        Hero hero = Own(Stone);
        // The last part is the slot. 64_1_1 would replace 63_2_1, whose middle number is higher,
        // so saving has to ask; measured against 61_1_11 it would not look worse.
        hero.passiveSkillId.AddRange(["61_1_11", "62_3_0", "63_2_1"]);
        hero.unSavePassiveSkill.AddRange(["62_3_0", "64_1_1"]);
        Heroes.SetOpenData(HeroTotalType.PassiveBt, Stone);
        var window = Open<UIHero>(UI_ID_ENUM.UI_Hero);

        Click(window, "HeroPassivePanel/SavePassiveBt");
        Assert.Empty(Sent<ReqPassiveSkillConciseMessage>());
        Click(WindowMessageTips.Instance!, "Box/btn_ok");
        Assert.Equal(2, Assert.Single(Sent<ReqPassiveSkillConciseMessage>()).type);
    }

    /// <summary>
    /// Takes the skills from the hero's template, and returns the hero that was handed to the
    /// manager, because some tests go on changing it afterwards. Groove 0 means that it is in none.
    /// </summary>
    private static Hero Own(int modelId, int groove = 0)
    {
        var hero = new Hero { id = modelId, modelId = modelId, level = 1, battleGrid = groove };
        hero.skillId.AddRange(HeroTemplateData.GetHero(modelId).skillId);
        Heroes.AddNewHero(hero);
        return hero;
    }
}
