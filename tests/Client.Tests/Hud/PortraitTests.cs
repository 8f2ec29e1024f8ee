/*
 * Tests the player's portrait at the top left: health, level, fight value, trial card, experience
 * pearl, PK button and buffs. Values reach the panel in two ways, by calls that notify it and by
 * plain fields that it picks up in a later frame, and the tests use both. They change Me or a
 * manager, let frames or seconds pass where that is needed, and read the widgets. GiveCard sends
 * the trial card through the same role update that attribute changes use.
 */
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
        // 5 of 1000 would fill 0.005 of the bar, which is shown as 0, while the label still gives
        // the exact figure.
        foreach ((int health, float bar) in new[] { (500, 0.5f), (5, 0), (1000, 1) })
        {
            Me.SetHP(health);
            Assert.Equal(bar, Panel.Find<Slider>("HeadUI/Slider/Slider_Hp").Value);
            Assert.Equal($"{health}/1000", TextOf(Panel, "HeadUI/Slider/Slider_Hp/label_hp"));
        }

        // After a reconnect they come with the role's record.
        Me.BaseAbility.Fight = 862;
        Me.VipLevel = 2;
        Me.PkStateType = PkStateType.ALL;
        Frames();
        Assert.Equal(("862", "2"), (TextOf(Panel, "HeadUI/Sprite_Fightvalue_bg/Label_fight_value"), TextOf(Panel, $"{Vip}/Label_name")));
        Assert.Equal(PKStateTemplateData.GetPKColor((int)PkStateType.ALL), TextOf(Panel, "Btn_ShowChoseModel/Label"));

        Me.SetLevel(23);
        // Larger than an int can hold, so the value must stay a long all the way to the label.
        DelegateManager.UpdateUIPlayerInfoFightValue!(5_000_000_000);
        Assert.Equal(
            ("23", "5000000000"), (TextOf(Panel, "HeadUI/Label_Lv"), TextOf(Panel, "HeadUI/Sprite_Fightvalue_bg/Label_fight_value")));

        Main.SetSubPanelActive(false, MainSubPanel.UITopLeft);
        // The closed panel must have taken its handler off; otherwise later updates would still
        // reach it.
        Assert.Null(DelegateManager.UpdateUIPlayerInfoFightValue);
    }

    [Fact]
    public void A_trial_card_counts_down_and_goes_and_one_that_has_ended_never_shows()
    {
        // Ends one millisecond before the present server time, so the card has run out on arrival.
        GiveCard(-1);
        Assert.False(Shows(Panel, $"{Vip}/Experience"));

        // After one second 2.5 are left, and the countdown shows 00:02 because it rounds down.
        // Three more seconds take it past its end.
        GiveCard(3_500);
        Seconds(1);
        Assert.Equal("3", TextOf(Panel, $"{Vip}/Label_name"));
        Assert.True(Shows(Panel, $"{Vip}/Experience"));
        Assert.EndsWith("00:02", TextOf(Panel, $"{Vip}/Experience/lb_coundown"));

        Seconds(3);
        Assert.False(Shows(Panel, $"{Vip}/Experience"));

        // With this setting the whole badge stays hidden, even when FilmUITop asks for the top to
        // be shown.
        App.Gameconfigure.gameShowInfo.HideSensitiveUI = true;
        Panel.FilmUITop(true);
        Assert.False(Shows(Panel, Vip));
    }

    [Fact]
    public void The_pearl_is_shown_while_it_is_worn_and_fills_no_further_than_full()
    {
        Assert.False(Shows(Panel, "ExperiencePearl"));

        const int pearl = 9_000_801;
        // A template made for the test that needs 400 experience: 100 gives 0.25, and a figure far
        // beyond 400 stops at 1.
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

    [Fact]
    public void The_PK_button_comes_with_its_unlock_and_no_window_brings_it_back_during_a_battle()
    {
        const string button = "Btn_ShowChoseModel";
        Assert.False(Shows(Panel, button));

        // The function value is in the account before the unlock is announced, so the button finds
        // 20 among the unlocked functions.
        GameApp.Account.SelectPlayer = new PlayerAttribute { functionValue = { 20 } };
        Ui.SetCurFunctionBtnEnable(20);
        Assert.True(Shows(Panel, button));

        DungeonManager.Instance.CurrentModelId = 1;
        DungeonManager.Instance.CurrentType = DungeonType.BATTLE;
        Frames();
        // Both calls refresh the buttons and could show this one again; the battle has to win over
        // its unlock.
        Ui.SetFunctionBtnEnable();
        Main.Show();
        Assert.False(Shows(Panel, button));

        // CurrentType is still BATTLE, so clearing the model id is enough to end the battle for
        // the button.
        DungeonManager.Instance.CurrentModelId = 0;
        Frames();
        Assert.True(Shows(Panel, button));
    }

    [Fact]
    public void The_list_of_buffs_follows_them_and_goes_with_the_last_as_its_button_does()
    {
        Me.AddBuff(Buff(1, 10301));
        Frames();
        Click(Panel, "HeadUI/BuffList");
        Seconds(0.5f);
        Window list = Ui.GetActiveWindow(UI_ID_ENUM.UIBuffList)!;
        Me.AddBuff(Buff(2, 30101));
        Assert.Equal(["守更", "迟缓"], Names());
        // The first row must start at the upper edge of the list after a second one has been
        // added.
        Assert.Equal(
            list.Find<ClipPanel>("Box/List").WorldBounds.Max.Y, list.Find<Widget>("Box/List/Grid/Row").WorldBounds.Max.Y, tolerance: 0.5);

        Me.RemoveBuff(1);
        Assert.Equal(["迟缓"], Names());

        Me.RemoveBuff(2);
        Frames();
        Assert.False(list.Object.IsShown || Shows(Panel, "HeadUI/BuffList"));

        // Reads the rows anew at each call, so the same helper serves before and after a removal.
        IEnumerable<string> Names() => list.Object.GetAllBelow<BuffItem>().Select(row => TextOf(row, "name"));
        static BasicBuff Buff(long id, int model) =>
            BasicBuff.From(new BuffAttribute { buffId = id, modelId = model, bufflv = 1, remain = -1 });
    }

    /// <summary>
    /// The level 3 is what the badge shows, and value1 is a point in server time, not a duration; a
    /// negative argument therefore gives a card that is already over.
    /// </summary>
    private static void GiveCard(long milliseconds) => GameObjectManager.Instance.UpdateRole(
        Me.ID, new AttributeChanged { type = (int)AttributeCode.TrialVip, changevalue = 3, value1 = GameApp.ServerTime + milliseconds });
}
