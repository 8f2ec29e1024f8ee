/*
 * Reads sprite names, labels and visibility back from the realm window after the player or the
 * window has been changed. Most checks follow at once; the last test lets seconds pass without an
 * answer and counts the toasts.
 */
namespace Kel.Tests;

public sealed class RealmWindowTests : GrowthTest
{
    [Fact]
    public void The_nodes_follow_the_realm_and_the_last_one_leads_nowhere()
    {
        UIHoly window = Open<UIHoly>(UI_ID_ENUM.UIHoly);
        // One digit per node, the last character of its sprite name: nodes 0 to 2 end in 3, node 3
        // in 2, nodes 4 to 8 in 1.
        Assert.Equal(
            "333211111",
            string.Concat(Enumerable.Range(0, 9).Select(node => window.Find<Sprite>($"HolyObj/HolyBt{node}/UnActive").SpriteName[^1])));
        Click(window, "HolyObj/HolyBt0");
        Assert.Equal(
            ("生命上限+10", "法术防御+1"), (TextOf(window, "HolyObj/HolyBt0/Label"), TextOf(window, "HolyObj/HolyBt3/Label")));

        // The realm is written straight into the attributes, so the panel has to be redrawn by
        // hand before it is read.
        Me.Attribute.realm = 179;
        window.UpdatePanel(true);
        Assert.Equal((false, false, ""), (Shows(window, "UpBt"), Shows(window, "BottomInfo/BtnUp/UpExpBt"), TextOf(window, "NameRightR")));
        Assert.Equal("0", TextOf(window, "BottomInfo/Slider/Label"));
    }

    [Theory]
    [InlineData(1, "物理攻击+2")]
    [InlineData(2, "法术攻击+2")]
    public void A_node_names_the_attack_that_the_player_uses(int job, string gain)
    {
        Me.Job = job;
        UIHoly window = Open<UIHoly>(UI_ID_ENUM.UIHoly);
        Click(window, "HolyObj/HolyBt1");
        Assert.Equal(gain, TextOf(window, "HolyObj/HolyBt1/Label"));
    }

    [Fact]
    public void Without_an_answer_the_training_tabs_give_the_screen_back_and_a_closed_one_stops_asking()
    {
        UIHoly window = Open<UIHoly>(UI_ID_ENUM.UIHoly);
        Click(window, "BottomInfo/AddBt");
        Assert.True(WindowWaitServer.Instance!.Object.ActiveSelf);
        Seconds(3.2f);
        Assert.False(WindowWaitServer.Instance.Object.ActiveSelf);
        Assert.Single(Toasts);

        // Six seconds outlast the wait of about three that ended in a toast above, so a request
        // that outlived its window would show up here.
        Click(window, "UIQualityPanel/BtnList/Btn_elixir");
        window.Close();
        Seconds(6);
        Assert.Empty(Toasts);
    }
}
