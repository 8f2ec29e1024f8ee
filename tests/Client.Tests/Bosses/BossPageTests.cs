/*
 * Checks the boss page inside the activity window. OpenOn opens the window with a link to a boss
 * and then sends the list through Tell, since the page chooses nothing before a list has come. The
 * tests then change the shared Store by messages or by hand, click on the page and compare its
 * texts, its selected boss and the requests sent.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BossPageTests : HudTest
{
    private const int Dragon = 60250;
    private const int Clam = 64050;
    private const int Toad = 64350;

    private static GameObjectManager Store => GameObjectManager.Instance;

    [Fact]
    public void A_link_selects_its_boss_once_and_a_changed_counter_keeps_the_selection()
    {
        // The link is a string here and a number in the other tests, and both forms must select
        // the boss.
        UIBossActive page = OpenOn($"{Dragon}");
        Assert.Equal(Dragon, page.curBossId);

        Click(page, "types/itemSortBtn_1");
        Assert.Equal(Clam, page.curBossId);
        Assert.False(Shows(page, "left/layers"));
        // A counter of -1 means unchanged: enterCount keeps the 4 that Tell sent, while
        // fatiguevalue 2 appears as 2/3. The selection must stay on Clam.
        Store.ResChangeGroupInfoMessage(new() { type = 1, enterCount = -1, fatiguevalue = 2, qangervalue = -1 });
        Assert.Equal((Clam, "2/3", 4), (page.curBossId, TextOf(page, "right/top/facts/counter/Value"), Store.GetBossEnterCount(1)));

        // The window is opened again without a link. Neither the old link to Dragon nor the later
        // choice of Clam may come back, so the page falls to 60150.
        UIActivityNew.Instance!.Close();
        Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 2);
        Tell(1);
        Assert.Equal(60150, page.curBossId);
    }

    [Fact]
    public void A_countdown_follows_an_update_and_ends_by_itself()
    {
        UIBossActive page = OpenOn(Clam);
        // 2500 milliseconds are shown as two whole seconds, on the right and in the list alike.
        Tell(2, reviveTime: GameApp.ServerTime + 2500);
        Assert.Equal(
            ("[FF5858]00:00:02[-]", "00:00:02"), (TextOf(page, "right/top/facts/time/Value"), TextOf(page, "left/List/Grid/ItemBtn/time")));
        Assert.True(Shows(page, "middle/state"));

        // Runs past the 2.5 seconds with no further message. The page must end the countdown
        // itself and also set the stored reviveTime to 0.
        Seconds(3.2f);
        Assert.Equal((BossText.Present.Format(), 0), (TextOf(page, "right/top/facts/time/Value"), Store.GetBossInfo(Clam, 1)!.reviveTime));
        Assert.False(Shows(page, "middle/state") || Shows(page, "left/List/Grid/ItemBtn/time"));

        // The time of a boss for one isn't shown, and runs out all the same.
        Click(page, "types/itemSortBtn_2");
        Store.ResBossInofsAllMessage(new()
        {
            type1 = 1,
            infos = { new GroupInfo { type = 2, infos = { new BossInfos { id = page.curBossId, reviveTime = GameApp.ServerTime + 2500 } } } },
        });
        Click(page, "types/itemSortBtn_2");
        Assert.True(Shows(page, "middle/state"));
        Seconds(3.2f);
        Assert.False(Shows(page, "middle/state"));
    }

    [Fact]
    public void Following_is_asked_about_and_a_no_switches_it_off_again()
    {
        UIBossActive page = OpenOn(Clam);
        // A no has to put the toggle back, since the click has already moved it.
        Click(page, "middle/focusToggle");
        Click(Box, "Box/btn_canel");
        Assert.False(page.Find<Toggle>("middle/focusToggle").Value);

        Click(page, "middle/focusToggle");
        Click(Box, "Box/btn_ok");
        Assert.True(Shows(page, "left/List/Grid/ItemBtn/state"));
        Click(page, "middle/focusToggle");
        // Two requests, 1 for the yes and 2 for switching off, which asks no question. The no
        // before them sent nothing.
        Assert.Equal([(1, Clam), (2, Clam)], Sent<ReqFocusBossMessage>().Select(sent => (sent.focus, sent.bossId)));

        // One that is always there needs no call.
        Click(page, "types/itemSortBtn_2");
        Assert.False(Shows(page, "middle/focusToggle"));
    }

    [Fact]
    public void Until_the_list_has_come_its_blank_buttons_choose_nothing()
    {
        Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 2);
        // No Tell here: the buttons are on the page but have no data behind them, so the click
        // must leave the id at 0.
        Seconds(2.3f);
        Click(UIBossActive.Instance!, "left/layers/layerBtn");
        Assert.Equal(0, UIBossActive.Instance!.curBossId);
    }

    /// <summary>
    /// VIP 0 is neither asked nor let in, VIP 1 is asked and goes after the yes, and VIP 3 goes at
    /// once without a question.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(1, true, 1)]
    [InlineData(3, false, 1)]
    public void Tickets_are_asked_about_only_between_no_VIP_and_enough(int vip, bool isAsked, int visits)
    {
        Me.SetLevel(60);
        Me.VipLevel = vip;
        Me.PackegGoods.Add(new Goods { goodindex = 1468001, Amount = 2 });
        UIBossActive page = OpenOn(Toad);

        // Tickets bring the visits of VIP 3, which are one more.
        Store.BossInfoDic[2] = new GroupInfo { type = 2, enterCount = 2 };
        Click(page, "right/bottom/gotoDirect");
        Assert.Equal(isAsked, Box.Current is not null);
        if (isAsked) Click(Box, "Box/btn_ok");
        Assert.Equal(Enumerable.Repeat(Toad, visits), Sent<ReqGotoMessage>().Select(request => request.bossId));
    }

    [Fact]
    public void The_operator_can_hide_the_kinds_that_cost()
    {
        GameApp.Instance.Gameconfigure.gameShowInfo.HideSensitiveUI = true;
        UIBossActive page = OpenOn(Toad);
        // The names come in the order of the children, so 5 stands before 1. The link to Toad
        // leads to a hidden kind and selects nothing.
        Assert.Equal(
            ["itemSortBtn_5", "itemSortBtn_1"], page.Find("types").Children.Where(button => button.IsShown).Select(button => button.Name));
        Assert.Equal(0, page.curBossId);
    }

    /// <summary>
    /// The list must follow the opening, and the short wait lets the page settle before a test
    /// reads it.
    /// </summary>
    private static UIBossActive OpenOn(object boss)
    {
        Open<UIActivityNew>(UI_ID_ENUM.UI_ActivityNew, 2, 0, boss);
        Tell(1);
        Seconds(0.3f);
        return UIBossActive.Instance!;
    }

    private static void Tell(int kind, long reviveTime = 0) => Store.ResBossInofsAllMessage(new()
    {
        type1 = kind,
        infos = { new GroupInfo { type = 1, enterCount = 4, infos = { new BossInfos { id = Clam, reviveTime = reviveTime } } } },
    });
}
