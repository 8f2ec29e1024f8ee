/*
 * Plays the recharge, VIP, welfare and investment windows against the local server, a fake payment
 * channel or hand-made activity messages. Whole flows are Robot scripts that wait for a state
 * before they click. The welfare tests build a group with Group, pass it to Show, which sends it
 * from the server's side, and read the rows that come out. What a window displays depends on that
 * answer, so each test waits or runs frames before it reads.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class RechargeWindowTests : GoodsTest
{
    [Fact]
    public void Windows_that_get_no_answer_give_up()
    {
        // The server has to fall silent before the windows open. Each one then stays hidden,
        // closes by itself, takes the wait window with it and leaves a notice.
        Do("mute");
        foreach (UI_ID_ENUM id in (UI_ID_ENUM[])[UI_ID_ENUM.UIRecharge, UI_ID_ENUM.UIVip, UI_ID_ENUM.UIRechargeWelfare])
        {
            Assert.False(Open<Window>(id).Object.IsShown);
            Robot.Play($"wait closed {id} 9", "wait 0.1");
            Assert.False(WindowWaitServer.Instance!.Object.ActiveSelf);
            Assert.Contains(RechargeText.NoAnswer.Format(), UINormalTips.Instance!.Shown);
        }
    }

    [Fact]
    public void What_led_to_the_recharge_lies_behind_the_vip_page_too()
    {
        // Death opens the first window, the recharge covers it and the VIP page follows from
        // there. Closing the VIP page alone must bring the death window back.
        Do("die");
        Robot.Play("wait open UIDeath");
        UIManager.Instance.OpenRechargeUI();
        Robot.Play(
            "wait shown UIRecharge", "click UIRecharge/*/Btn_VIPWelfare", "wait shown UIVip", "expect hidden UIDeath",
            "click UIVip/*/Btn_close", "expect shown UIDeath");
    }

    [Fact]
    public void An_opening_with_an_entry_orders_it_once_through_the_channel()
    {
        // Channel and login flag are in place before the window opens, because the opening with
        // entry 2 places the order without a click.
        var channel = new FakeChannel("");
        AllSDKManager.Instance.UseBridge(channel);
        GameApp.UseSdkLogin = true;
        UIManager.Instance.OpenRechargeUI(2);
        // The order is for 300, but 600 gems arrive, while the VIP progress counts only 300 of
        // 1000.
        Robot.Play(
            $"wait holding {GoodsId.Gem} 600 600",
            "wait text UIRecharge/VIPInfo/Schedule/Rate \"300/1000\"");
        Robot.Play("click UIRecharge/*/Btn_close");
        // Opened without an entry this time. Two seconds later there must still be a single order,
        // so the entry was not kept from the first opening.
        UIManager.Instance.OpenRechargeUI();
        Robot.Play("wait 2");
        Assert.Matches($@"^1 300  30 2 30元购买300元宝 {Me.ID} \d+ 0 20 1 300元宝 \d* 提灯 ", Assert.Single(channel.Orders));
    }

    [Theory]
    [InlineData(false, "shown")]
    [InlineData(true, "hidden")]
    public void Without_sensitive_content_there_is_no_vip_block_and_no_bonus(bool hides, string state)
    {
        App.Gameconfigure.gameShowInfo.HideSensitiveUI = hides;
        UIManager.Instance.OpenRechargeUI(4);
        // Both cases wait for the same 2560 gems from the 1280 entry: the setting changes what is
        // displayed, not what is credited.
        Robot.Play(
            $"wait holding {GoodsId.Gem} 2560 2560",
            "wait 0.2",
            $"expect {state} UIRecharge/VIPInfo",
            $"expect {state} UIRecharge/*/BillingItem:1280/AwardInfo");
    }

    [Fact]
    public void The_news_of_the_first_charge_opens_its_notice_for_ten_seconds()
    {
        QuickLinks.UserQuickJump(71, "");
        // Nine seconds after it appears the notice must still be there, and within two more it
        // must be gone, which brackets the ten.
        Robot.Play("wait shown UIRechargeGuide 8", "wait 9", "expect shown UIRechargeGuide", "wait closed UIRechargeGuide 2");
    }

    [Fact]
    public void A_vip_knows_how_many_free_teleports_are_left()
    {
        // At noon the test cannot run into the change of day on its own; only the step of one day
        // below crosses it.
        Do("clock 12:00");
        Do("vip 1");
        Assert.Equal(5, Left());
        // ToArray carries out the six attempts in order: five succeed and use up the allowance,
        // the sixth is refused.
        Assert.Equal(
            [true, true, true, true, true, false],
            Enumerable.Range(0, 6).Select(_ => Server.Get<FreeShoeFeature>().TryUse(OnServer)).ToArray());
        Assert.Equal(0, Left());
        // What was used today counts against the new level: vip 2 allows 10, less the 5 already
        // spent leaves 5, and the next day all 10 are back. At vip 4 the client reports -1 instead
        // of a count.
        Do("vip 2");
        Assert.Equal(5, Left());
        Do("clock +1d");
        Assert.Equal(10, Left());
        Do("vip 4");
        Assert.Equal(-1, Left());

        static int Left()
        {
            // The count is read from the client, so frames have to pass until the server's change
            // has reached it.
            Frames(10);
            return GameObjectManager.Instance.VipTranTimes;
        }
    }

    /// <summary>
    /// The last page is the level plus two, but no less than 6 and here no more than 10: level 0
    /// gives 6, 5 gives 7, and 10 stays at 10.
    /// </summary>
    [Theory]
    [InlineData(0, 6)]
    [InlineData(5, 7)]
    [InlineData(10, 10)]
    public void The_vip_pages_reach_two_levels_ahead_and_always_to_the_sixth(int level, int last)
    {
        Do($"vip {level}");
        Window vip = Open<UIVip>(UI_ID_ENUM.UIVip, level);
        // Pages can be turned once the answer has made the window visible. Next is then pressed
        // until its button hides, which leaves the last level in the right label.
        RunUntil(() => vip.Object.IsShown);
        while (vip.Find("VIPDetail/Btn_Next").IsShown) vip._OnClick("Btn_Next", null);
        Assert.Equal($"{last}", TextOf(vip, "VIPDetail/Lb_VipLevel_R"));

        // The next character begins at its own level.
        vip.Close();
        vip.Clear();
        // No level is passed now, so the left label has to come from the character and not from
        // the page reached above.
        Open<UIVip>(UI_ID_ENUM.UIVip);
        RunUntil(() => vip.Object.IsShown);
        Assert.Equal($"{level}", TextOf(vip, "VIPDetail/Lb_VipLevel_L"));
    }

    [Fact]
    public void Goals_are_merged_by_id_and_sorted_and_a_page_that_is_not_there_gives_way_to_the_first()
    {
        // The page asked for is ZKYK, but the message holds only a MRXH group, so the window has
        // to fall back to the first page it has.
        UIRechargeWelfare.defaultType = (int)BillingActivityType.ZKYK;
        UIRechargeWelfare window = Show(
            resType: 1, Group(BillingActivityType.MRXH, Goal(1, 100), Goal(2, 300), Goal(3, 50)));
        // Id 3 arrives a second time, now done and received. It must replace the earlier entry, so
        // three goals and two more make four rows.
        BillingActivityInfo claimed = Goal(3, 50);
        (claimed.done, claimed.receive) = (true, true);
        Show(resType: 0, Group(BillingActivityType.MRXH, claimed, Goal(4, 6.5f)));

        SceneObject rows = window.Find("UI_Main/TotalCharge/ScrollView/Grid");
        // Open goals are sorted by what they need, 6.5 before 100 before 300. The claimed one
        // comes last although its 50 is less than 100.
        Assert.Equal(["6.5 {x", "100 {x", "300 {x", "50 {x"], rows.Children.Select(row => row.Find("Lb_tips")!.Get<Label>()!.Text));
        Assert.False(IsOffered(rows.Children[0].Get<UITotalChargeItem>()!, "GetButton/Btn_GetAward"));

        // The lone brace would make string.Format throw, so the rows also show that {0} is filled
        // in without it.
        static BillingActivityInfo Goal(int id, float needed) =>
            new() { bid = id, type1 = 5, endCondition = needed, describe = "{0} {x" };
    }

    /// <summary>
    /// Grades cost 300, 680 and 1280, and only the difference is due: with 680 invested, 1280 costs
    /// 600 more. A grade below the one reached cannot be bought, the third is the top, and a plan
    /// with type2 of 2 shows no status at all.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "300", "已投入0元宝", true)]
    [InlineData(1, 2, "1280", "已投入680元宝，补足600元宝即可升档", true)]
    [InlineData(1, 2, "300", "已投入680元宝，还可以升档", false)]
    [InlineData(1, 3, "680", "已投入1280元宝，是最高的一档", false)]
    [InlineData(2, 0, null, "", false)]
    public void The_plan_says_what_a_grade_still_costs(int type, int invested, string? chosen, string status, bool canInvest)
    {
        // 1000 gems cover each amount due in the table, so no refusal can come from a lack of
        // gems.
        Give(GoodsId.Gem, 1000);
        BillingActivityInfos group = Group(BillingActivityType.TZJH);
        group.info = new BillingActivityInfo { type2 = type, type3 = invested };
        UIInvestmentPlan plan = Show(resType: 1, group).Find<UIInvestmentPlan>("UI_Main/InvestmentPlan");
        if (chosen is not null) Robot.Play($"click InvestmentPlan/*/BtnGrade:{chosen}");
        Assert.Equal((status, canInvest), (TextOf(plan, "TopInfo/Lb_rate"), IsOffered(plan, "TopInfo/BtnInvestment")));
    }

    /// <summary>
    /// The seven rows cover one week. On day 7 the first row has expired and the last can be
    /// claimed; on day 8 the rows move on and begin with week 2, day 8. Day 0 means nothing is
    /// invested yet.
    /// </summary>
    [Theory]
    [InlineData(0, "第1周 · 第1天", "未投资", "未投资")]
    [InlineData(1, "第1周 · 第1天", "领取", "未到时候")]
    [InlineData(7, "第1周 · 第1天", "已过期", "领取")]
    [InlineData(8, "第2周 · 第8天", "领取", "未到时候")]
    public void The_vip_investment_offers_the_day_that_has_come(int day, string firstRow, string firstButton, string lastButton)
    {
        BillingActivityInfos group = Group(BillingActivityType.VIPTZ);
        group.info = new BillingActivityInfo { type2 = 1, type3 = day };
        List<UIVipInvestmentItem> rows = Show(resType: 1, group).Object.GetAllBelow<UIVipInvestmentItem>();
        Assert.Equal(
            (firstRow, firstButton, lastButton),
            (TextOf(rows[0], "Lb_tips"), EndOf(rows[0]), EndOf(rows[6])));

        static string EndOf(UIVipInvestmentItem row) => TextOf(row, "Claim/GetButton/Label");
    }

    private static BillingActivityInfos Group(BillingActivityType type, params BillingActivityInfo[] entries)
    {
        var group = new BillingActivityInfos { type1 = (int)type, lable = $"{type}" };
        group.infos.AddRange(entries);
        return group;
    }

    /// <summary>
    /// Opens the window only if it is not open, so a second call sends its group to the same window
    /// and can test merging. The frames before the message let the opening settle, and those after
    /// it let the rows be drawn before the caller reads them.
    /// </summary>
    private UIRechargeWelfare Show(int resType, BillingActivityInfos group)
    {
        if (!IsOpen(UI_ID_ENUM.UIRechargeWelfare)) Open<UIRechargeWelfare>(UI_ID_ENUM.UIRechargeWelfare);
        Frames(4);
        OnServer.Send(new ResBillingActivityMessage { resType = resType, groupInfos = { group } });
        Frames(4);
        return UIRechargeWelfare.Instance!;
    }
}
