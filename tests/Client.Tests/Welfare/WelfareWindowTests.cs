/*
 * Checks the welfare window with its panes, and the treasure draw, from two sides.
 * WelfareWindowTests opens a tab with OpenOn, passes made-up lists to the store through Answer or
 * Receive, and then reads the panes or the requests that went out. Sent also empties its record,
 * so each call sees what was sent since the one before. ServedWelfareTests lets the local server
 * answer instead and counts answers, keys and gems, to show that neither waiting nor double clicks
 * cost more than they should.
 */
using com.proto;
using kel.core;
using static Kel.UIWelfare.ActivityType;

namespace Kel.Tests;

/// <summary>The panes with made-up answers, where the local server would never give them.</summary>
public sealed class WelfareWindowTests : HudTest
{
    private const string Stone = "1400001:2";

    private static readonly int[] Menu = [10, 20, 30, 40, 50, 60, 70, 80, 90];

    /// <summary>
    /// The store has to know the tabs before a window opens, because the tests click their buttons
    /// without having received a menu.
    /// </summary>
    public WelfareWindowTests() => Store.ActivityIDs.AddRange(Menu);

    private static GameObjectManager Store => GameObjectManager.Instance;

    [Fact]
    public void An_answer_with_a_menu_lays_out_the_tabs_and_asks_for_nothing()
    {
        OpenOn(LevelUpAC);
        Assert.Single(Sent<ReqIndexRewardMessage>());
        // Three menu entries make two tabs, as 11 gets none of its own. Tab 40 has to stay chosen
        // although the menu was laid out anew around it.
        Receive(new() { type = (int)LevelUpAC, menus = { 40, 11, 10 }, indexRewards = { Reward(0, 0) } });
        Seconds(5);

        Assert.Empty(Sent<ReqIndexRewardMessage>());
        Robot.Play("expect count UIWelfare/Left/ActivePanel/Grid 2", "expect open UIOnlineTimeReward");
        Assert.True(UIWelfare.Instance!.Find<Toggle>("Left/ActivePanel/Grid/Btn_AC040").Value);
    }

    [Theory]
    [InlineData(EverDaySignAC, 0)]
    [InlineData(EveryDayLoginAC, 0)]
    [InlineData(OnlineTimeAC, 2)]
    [InlineData(LevelUpAC, 0)]
    [InlineData(OperationActive, 0)]
    public void Only_the_online_tab_asks_again_and_no_pane_outlasts_the_window(UIWelfare.ActivityType tab, int inTwoMinutes)
    {
        OpenOn(OnlineTimeAC);
        Answer(OnlineTimeAC, Reward(0, 0));
        Robot.Play($"click UIWelfare/*/Btn_AC0{(int)tab}");
        Answer(tab, Reward(0, 0));
        if (tab == EverDaySignAC) Answer(GrandSignAC, Reward(0, 0));
        // One request for the opening and one for the click. The sign tab gets a second list with
        // GrandSignAC, yet no third request is expected for it.
        Assert.Equal(2, Sent<ReqIndexRewardMessage>().Count);

        // Five seconds more than two minutes, so that a tab asking once a minute has surely asked
        // twice.
        Seconds(125);
        Assert.Equal(inTwoMinutes, Sent<ReqIndexRewardMessage>().Count);

        // The pane of the last tab is still loading.
        UIWelfare.Instance!._OnClick("Btn_AC070", null);
        UIWelfare._Close();
        // Longer than the minute between two requests, so a timer that outlived the window would
        // show up here, and so would a pane that finished loading after the close.
        Seconds(61);
        Assert.Empty(Sent<ReqIndexRewardMessage>());
        Assert.All(
            UIWelfare.Instance.Find("Right").Children, pane => Assert.Null(Ui.GetActiveWindow(pane.Get<UIData>()!.ID)));
    }

    [Fact]
    public void Online_rows_are_sorted_count_down_and_take_no_record_of_another_list()
    {
        OpenOn(LevelUpAC);
        Answer(LevelUpAC, Reward(0, 0), Reward(1, 0), Reward(2, 0));
        // The value is the time spent online and the third argument of Reward the time needed,
        // both in minutes. The row with index 2 therefore has 60 - 40 = 20 minutes to go, and
        // shows 00:19 and some seconds after the half minute below.
        Receive(new()
        {
            type = (int)OnlineTimeAC,
            value = 40,
            indexRewards = { Reward(0, -1, 5), Reward(1, -3, 10), Reward(2, 0, 60), Reward(3, 0, 90) },
        });
        List<UIOnlineTimeRewardItem> rows = UIOnlineTimeReward.Instance!.Object.GetAllBelow<UIOnlineTimeRewardItem>();
        // The row that can be claimed (-3) comes first, then the waiting ones (0) in their order,
        // and the one already taken (-1) last.
        Assert.Equal([1, 2, 3, 0], rows.Select(row => row.rewardItemData!.index));

        // The level list is shown in the same pane and also has an index 2. Its update must not
        // make the online row with that index claimable.
        Receive(new() { type = (int)LevelUpAC, update = true, indexRewards = { Reward(2, -3) } });
        Seconds(30);
        Assert.Matches("^\\[693e18]00:19:..可领取", TextOf(rows[1], "TimeCount"));
        Assert.False(rows[1].Find("Claim").IsShown);

        // Midnight.
        Receive(new() { type = (int)OnlineTimeAC, value = 0, indexRewards = { Reward(0, 0, 5) } });
        Robot.Play("wait text UIOnlineTimeReward/*/OnlineRewardItem/TimeCount \"00:04:5\"");
    }

    [Fact]
    public void The_fair_keeps_its_offers_when_another_list_or_day_changes()
    {
        // Both days carry an offer with the id 7, so only the index of the day tells them apart.
        // The status sits on the offer, not on the day.
        IndexReward Day(int index, int status) =>
            new() { index = index, wards = { new OperateReward { id = 7, status = status, award = { Stone }, cost = "" } } };
        OpenOn(LevelUpAC);
        Answer(LevelUpAC, Reward(0, 0));
        Robot.Play("click UIWelfare/*/Btn_AC060");
        Answer(OperationActive, Day(0, 0), Day(1, 0));
        Receive(new() { type = (int)LevelUpAC, update = true, indexRewards = { Reward(0, -3) } });
        // An update names just the days that changed; day 0 has to keep its offer, which is
        // clicked next.
        Receive(new() { type = (int)OperationActive, update = true, indexRewards = { Day(1, -1) } });
        // Called to empty the record, so that Single below sees the claim and not the requests
        // made by opening the tabs.
        Sent<ReqIndexRewardMessage>();

        Robot.Play(
            "click UIOperationActive/*/RewardItem/btn_OK",
            "wait 2.1",
            "click UIOperationActive/*/XXDayBtn_1",
            "click grey UIOperationActive/*/RewardItem/btn_OK");
        // Day 1 was marked as taken by the update. Its grey button gives a message and sends
        // nothing, which leaves the claim for day 0 as the single request.
        Assert.Contains(WelfareText.Exchanged.Format(), UINormalTips.Instance!.Shown);
        Assert.Equal(
            (6, 0, 7), Sent<ReqIndexRewardMessage>().Select(sent => (sent.act, sent.index, sent.operateId)).Single());
    }

    [Fact]
    public void The_fair_opens_on_a_day_with_something_to_have_for_what_is_held()
    {
        static IndexReward Day(int index, string cost) =>
            new() { index = index, wards = { new OperateReward { id = index, award = { Stone }, cost = cost } } };
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Money, Amount = 9 });
        Me.PackegGoods.Add(new Goods { goodindex = 1472003, Amount = 9 });
        OpenOn(LevelUpAC);
        Answer(LevelUpAC, Reward(0, 0));
        Robot.Play("click UIWelfare/*/Btn_AC060");
        // Nine of each item are held. Day 1 asks for 10 and is out of reach, day 2 asks for 9 and
        // is the one opened. Day 0 could be paid too, but a price in Money neither draws the page
        // to it nor gives it a red point.
        Answer(OperationActive, Day(0, $"{GoodsId.Money}:1"), Day(1, "1472003:10"), Day(2, "1472003:9"));
        Robot.Play("expect text UIOperationActive/*/RewardItem/DescContain/cosume/*/num \"9/9\"");
        Assert.Equal([false, false, true], UIOperationActive.Instance!.Find("btnPanel/Grid").Children
            .Where(static day => day.ActiveSelf).Select(static day => day.Find("redPoint") is { ActiveSelf: true }));
    }

    [Fact]
    public void Enter_redeems_a_gift_code_but_no_blank()
    {
        OpenOn(ActiveCode);
        // Enter in the empty field must send nothing, or the Single further down would not be the
        // typed code.
        Robot.Play("click UIActiveCode/InputFiled", "key Enter");
        Assert.Empty(Sent<ReqInputGiftCodeMessage>());
        Robot.Play("click UIActiveCode/InputFiled", "type \"lantern\"", "key Enter");
        Assert.Equal("lantern", Sent<ReqInputGiftCodeMessage>().Single().code);
    }

    [Fact]
    public void A_login_day_is_claimed_only_when_the_server_says_so()
    {
        OpenOn(EveryDayLoginAC);
        // Index 1 is the day that can be claimed, and it is shown as day 2 because labels count
        // from one.
        Answer(EveryDayLoginAC, Reward(0, -1), Reward(1, -3), Reward(2, 0));
        Robot.Play(
            "click UIEveryDayLogin/*/Btn_OK", "expect text UIEveryDayLogin/*/LoginMainReward01/Days/DayLabel \"第2天\"");
        Assert.Equal((2, 1), Sent<ReqIndexRewardMessage>().Select(sent => (sent.act, sent.index)).Last());
        // The click sends a request and leaves the stored status at -3; it changes when an answer
        // arrives, and none is given here.
        Assert.Equal(-3, Store.rewardsList[(int)EveryDayLoginAC].indexRewards[1].status);
    }

    /// <summary>
    /// In each row today is the last day whose status is not 0. If it can still be signed (-3) the
    /// sign button shows, and if it is done (-1) the button for missed days does.
    /// </summary>
    [Theory]
    [InlineData(new long[] { -1, -4, -3, 0 }, 2, "Btn_QianDao")]
    [InlineData(new long[] { -2, -1, -1, 0 }, 2, "Btn_BuQian")]
    [InlineData(new long[] { -1, -1, -1, -1, -1, -1 }, 5, "Btn_BuQian")]
    public void Today_is_framed_whatever_month_was_shown_before(long[] days, int today, string button)
    {
        OpenOn(EverDaySignAC);
        // The first month has five days with today on index 0. The second has four or six, so the
        // grid must lose or gain cells and the frame must move off the first one.
        foreach (long[] month in (long[][])[[-3, 0, 0, 0, 0], days])
        {
            Answer(EverDaySignAC, [.. month.Select((status, day) => Reward(day, status))]);
            Answer(GrandSignAC, Reward(0, 0));
        }

        SceneObject grid = UIEveryDaySign.Instance!.Find("SignRewards/SignRewardsPanel/Grid");
        Assert.Equal(
            $"SignReward{today:00}", Assert.Single(grid.Children, cell => cell.Find("SelectFrame")!.IsShown).Name);
        Robot.Play(
            $"expect shown UIEveryDaySign/SignRewards/{button}", $"expect count UIEveryDaySign/*/SignRewardsPanel/Grid {days.Length}");
    }

    [Fact]
    public void An_unknown_item_in_a_price_does_not_stop_the_recovery_from_being_drawn()
    {
        // Item 999 in rateCost is the unknown one. The amount in wholeCost equals the id, so each
        // row can be recognised by its price.
        ResourceRecoveryRecord Record(int id, int times) =>
            new()
            {
                id = id,
                times = times,
                dayCount = 1,
                recovered = times == 0,
                displayName = (int)WelfareText.Smelt,
                rateCost = "999:5",
                wholeCost = $"1101001:{id}",
            };
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.BoundGem, Amount = 2 });
        OpenOn(ResourceFind);
        UIResourceFind.Instance!.OnResReqourceRecoveryList(
            new() { allRecovery = Record(9, 5), records = { Record(3, 1), Record(1, 0), Record(2, 4), new() { id = 4 } } });

        // Open records come first by id and the recovered one last, while record 4, which has
        // nothing but an id, gets no row. With 2 gems held the price of 2 is plain and that of 3
        // is red.
        Assert.Equal(["2", "[FF6A5AFF]3[-]", "1"], UIResourceFind.Instance.Find("ResourceFindPanel/Grid").Children.Select(row =>
            row.Part<Label>("btn_AllFind/AllFindCostSprite/Cost/num").Text));
        Robot.Play("expect text UIResourceFind/*/NeedBangYuanSprite/Cost/num 9");
    }

    private static IndexReward Reward(int index, long status, long needed = 1) =>
        new() { index = index, status = status, value = needed, rewards = { Stone } };

    private static void OpenOn(UIWelfare.ActivityType tab)
    {
        Ui.OpenWindow(UI_ID_ENUM.UI_Welfare, tab);
        Settle();
    }

    private static void Answer(UIWelfare.ActivityType type, params IndexReward[] rewards)
    {
        var list = new ResIndexRewardMessage { type = (int)type };
        list.indexRewards.AddRange(rewards);
        Receive(list);
    }

    private static void Receive(ResIndexRewardMessage list)
    {
        Store.ResActivityMessage(list);
        Settle();
    }

    /// <summary>
    /// Waits for the loading to end before letting time pass, so a caller can use the pane straight
    /// after OpenOn, Answer or Receive.
    /// </summary>
    private static void Settle()
    {
        RunUntil(() => !Ui.IsLoadingWindows);
        Seconds(0.3f);
    }
}

public sealed class ServedWelfareTests : GoodsTest
{
    private const int Key = 1472001, Points = 1487010;

    [Theory]
    [InlineData("802|10", 2)]
    [InlineData("802|20", 1)]
    [InlineData("802|30", 3)]
    [InlineData("802|40", 1)]
    [InlineData("802|50", 1)]
    [InlineData("802|60", 1)]
    [InlineData("802|70", 0)]
    [InlineData("802|80", 1)]
    [InlineData("802|90", 1)]
    [InlineData("626|1", 2)]
    [InlineData("626|3", 2)]
    public void An_open_page_asks_for_no_more_than_it_needs_in_two_minutes(string link, int expected)
    {
        // Noon keeps the change of day out of the two minutes, as that could bring answers of its
        // own.
        Do("clock 12:00");
        Frames(4);
        int answers = 0;
        // Updates are left out of the count, since they are changes to a list and not the list
        // that a page asked for.
        NetManager.On<ResIndexRewardMessage>(list => answers += list.update ? 0 : 1);
        NetManager.On<ResResourceRecoveryListMessage>(_ => answers++);
        NetManager.On<ResSingedDataMessage>(_ => answers++);
        NetManager.On<ResXunbaoListMessage>(_ => answers++);
        NetManager.On<ResXunbaoJiluDatasMessage>(_ => answers++);
        NetManager.On<ResXunbaoLingqujiluMessage>(_ => answers++);
        Robot.Play($"link \"{link}\"", "wait 125");
        Assert.Equal(expected, answers);
    }

    [Theory]
    [InlineData(40, 1)]
    [InlineData(0, 0)]
    public void Keys_that_come_after_a_purchase_has_ended_start_no_draw(int gems, int draws)
    {
        if (gems > 0) Do($"give {GoodsId.Gem} {gems}");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_DiscoveringTreasures);
        Robot.Play(
            "wait shown UIDiscovering/*/discoverBtn11",
            "wait 0.3",
            "click grey UIDiscovering/*/discoverBtn11/DiscoverOnece",
            "wait 0.3",
            "click UIMessageTip/*/btn_ok",
            "wait 0.5");
        if (gems == 0) UIDiscoveringTreasures._Close();
        Do($"give {Key} 1");
        Robot.Play("wait 0.5");
        Assert.Equal((draws, 1), (Me.GetGoodsNum(Points), Me.GetGoodsNum(Key)));
    }

    [Fact]
    public void What_is_clicked_twice_before_the_answer_is_paid_once()
    {
        Do($"give {Key} 3");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_DiscoveringTreasures);
        Robot.Play("wait shown UIDiscovering/*/discoverBtn11", "wait 3");
        ClickTwice(UIDiscoveringTreasures.Instance!, "Discovering/btnGrid/discoverBtn11/DiscoverOnece");
        // Three keys less one draw. A second draw would have left one.
        Assert.Equal(2, Me.GetGoodsNum(Key));
        UIDiscoveringTreasures._Close();

        // The first smelting of a day is free.
        Do($"give {GoodsId.Gem} 50");
        Robot.Play("link \"802|90\"", "wait text UIMetallurgy/*/AdvancedBtn_open/btn_Label 免费");
        ClickTwice(UIMetallurgy.Instance!, "MetallurgyList/Grid/AdvancedMetallurgyItem/AdvancedBtn_open");
        // The free smelting is used up and the next costs 5, but all 50 gems remain, so the second
        // click was not taken as a paid one.
        Robot.Play("expect text UIMetallurgy/*/Cost/num 5");
        Assert.Equal(50, Me.GetGoodsNum(GoodsId.Gem));

        // Nobody is told that he has taken before what he has taken just now.
        Robot.Play("click UIWelfare/*/Btn_AC010", "wait shown UIEveryDaySign/*/Btn_QianDao");
        ClickTwice(UIEveryDaySign.Instance!, "SignRewards/Btn_QianDao");
        Assert.Empty(UINormalTips.Instance!.Shown);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Achievement);
        Robot.Play("wait shown UI_Achievement/AkeytogetBtn");
        ClickTwice(UIAchievement.Instance!, "AkeytogetBtn");
        Assert.Empty(UINormalTips.Instance!.Shown);
        UIAchievement._Close();

        // Signing in for a missed day asks first, and once.
        Robot.Play("wait shown UIEveryDaySign/*/Btn_BuQian", "wait 0.5");
        // If the second click had queued another question, cancelling the first would leave one
        // open and the last expectation would fail.
        ClickTwice(UIEveryDaySign.Instance!, "SignRewards/Btn_BuQian");
        Robot.Play("click UIMessageTip/*/btn_canel", "wait 0.5", "expect closed UIMessageTip");

        // No frame runs between the two clicks, so the second comes before any answer can. The
        // half second afterwards gives the server time to reply before the caller counts.
        static void ClickTwice(UIController window, string button)
        {
            window.Find<UIEventSend>(button).OnClick();
            window.Find<UIEventSend>(button).OnClick();
            Seconds(0.5f);
        }
    }
}
