using com.proto;

namespace Kel.Tests;

public sealed class PortraitTests : HudTest
{
    private const string Vip = "HeadUI/vipSprite";

    private static UITopLeft Panel => Main.uiTopLeft!;

    [Fact]
    public void Health_level_and_fight_value_follow_the_player_and_a_sliver_of_health_shows_as_none()
    {
        Me.Type = ObType.Player;
        Me.SetMaxHP(1000);
        foreach ((int health, float bar) in new[] { (500, 0.5f), (5, 0), (1000, 1) })
        {
            Me.SetHP(health);
            Assert.Equal(bar, Panel.Find<Slider>("HeadUI/Slider/Slider_Hp").Value);
            Assert.Equal($"{health}/1000", TextOf(Panel, "HeadUI/Slider/Slider_Hp/label_hp"));
        }

        Me.SetLevel(23);
        DelegateManager.UpdateUIPlayerInfoFightValue!(5_000_000_000);
        Assert.Equal(("23", "5000000000"), (TextOf(Panel, "HeadUI/Label_Lv"), TextOf(Panel, "HeadUI/Sprite_Fightvalue_bg/Label_fight_value")));

        Main.SetSubPanelActive(false, MainSubPanel.UITopLeft);
        Assert.Null(DelegateManager.UpdateUIPlayerInfoFightValue);
    }

    [Fact]
    public void A_trial_card_counts_down_and_goes_and_one_that_has_ended_never_shows()
    {
        GiveCard(-1);
        Assert.False(Shows(Panel, $"{Vip}/Experience"));

        GiveCard(3_500);
        Seconds(1);
        Assert.Equal("3", TextOf(Panel, $"{Vip}/Label_name"));
        Assert.True(Shows(Panel, $"{Vip}/Experience"));
        Assert.EndsWith("00:02", TextOf(Panel, $"{Vip}/Experience/lb_coundown"));

        Seconds(3);
        Assert.False(Shows(Panel, $"{Vip}/Experience"));

        App.Gameconfigure.gameShowInfo.HideSensitiveUI = true;
        Panel.FilmUITop(true);
        Assert.False(Shows(Panel, Vip));
    }

    [Fact]
    public void The_pearl_is_shown_while_it_is_worn_and_fills_no_further_than_full()
    {
        Assert.False(Shows(Panel, "ExperiencePearl"));

        const int pearl = 9_000_801;
        GoodsTemplateData.GetDataMap()![pearl] = new GoodsTemplate { q_heroexp = 400 };
        Me.Equipment[EquipPos.EXP_BEAD] = new Goods { goodindex = pearl };
        Panel.ExperiencePearlUI();
        Assert.True(Shows(Panel, "ExperiencePearl"));
        foreach ((long exp, float fill) in new[] { (100L, 0.25f), (5_000_000_000, 1f) })
        {
            Me.SetExpBead_Exp(exp);
            Assert.Equal(fill, Panel.Find<Slider>("ExperiencePearl/experP").Value);
        }
    }

    private static void GiveCard(long milliseconds) => GameObjectManager.Instance.UpdateRole(
        Me.ID, new AttributeChanged { type = (int)AttributeCode.TrialVip, changevalue = 3, value1 = GameApp.ServerTime + milliseconds });
}
