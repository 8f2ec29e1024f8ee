/*
 * Plays the event windows against the local server: timed activities, carnival, wishes, the
 * snap-up shop and the race. Robot runs scripted clicks and waits, while Do changes the level or
 * the clock or mutes the server; some tests hand a window a made-up list instead. These windows
 * open hidden and appear when their answer arrives, so tests that need content begin with Shown,
 * and those about missing answers use Open.
 */
using com.proto;
using kel.core;

namespace Kel.Tests;

public sealed class EventWindowTests : GoodsTest
{
    private const int Rocket = 1473001, Paper = 1473002, Token = 1488000;

    /// <summary>
    /// UIHappySnapUp is not listed because the test with a muted server covers these three alone;
    /// the other tests append it.
    /// </summary>
    private static readonly UI_ID_ENUM[] Listing = [UI_ID_ENUM.UILimitTimeActivity, UI_ID_ENUM.UIOnlineCarnival, UI_ID_ENUM.UIHappyWish];

    [Fact]
    public void Without_events_or_without_an_answer_a_window_closes_and_leaves_no_overlay()
    {
        // At this level the server has no events to offer, so each window must close soon after
        // opening and take the waiting overlay with it.
        Do("level 9");
        foreach (UI_ID_ENUM id in Listing.Append(UI_ID_ENUM.UIHappySnapUp))
        {
            UIManager.Instance.OpenWindow(id);
            Robot.Play("wait 0.5");
            Assert.False(IsOpen(id) || WindowWaitServer.Instance!.Object.ActiveSelf, $"{id}");
        }

        Do("mute");
        foreach (UI_ID_ENUM id in Listing)
        {
            // Open but not yet visible: the window is active while it waits for its list. It must
            // still wait after 4.5 s and be gone 0.7 s later, which puts the time limit at about
            // five seconds.
            Assert.False(Open<Window>(id).Object.IsShown);
            Robot.Play("wait 4.5");
            Assert.True(IsOpen(id));
            Robot.Play("wait 0.7");
            Assert.False(IsOpen(id) || WindowWaitServer.Instance!.Object.ActiveSelf, $"{id}");
        }
    }

    [Fact]
    public void Open_windows_ask_once_in_two_minutes()
    {
        int answers = 0;
        // The counters are registered before anything opens, or the first answers would be missed.
        // Four windows and one request for the race make five; any repeated request within the 120
        // s would raise the number.
        NetManager.On<ResKaifuKHAllMessage>(_ => answers++);
        NetManager.On<ResHappyBusinessAllMessage>(_ => answers++);
        NetManager.On<ResShowListMessage>(_ => answers++);
        foreach (UI_ID_ENUM id in Listing.Append(UI_ID_ENUM.UIHappySnapUp)) Open<Window>(id);
        MsgManager.Instance.ReqShowChongBangListMessage();
        Robot.Play("wait 120");
        Assert.Equal(5, answers);
    }

    [Fact]
    public void The_menu_is_sorted_by_kind_and_other_modules_change_nothing()
    {
        UILimitTimeActivity window = Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        // Neither message belongs to this window's module: the empty list must not clear the menu,
        // and the claim must not turn the first gift's button from "领取" to claimed.
        window.OnResKaifuKHAllMessage(new() { moduleType = 2 });
        window.OnResLingquMessage(new() { moduleType = 2, type1 = 2, hid = 270101, value1 = 1 });
        Assert.Equal(
            "领取", TextOf(window, "UI_Main/LimitLoginGift/ItemList/ListSV/ListGrid/GiftInfoItem/Claim/GetButton/Label"));

        // The kinds arrive as 9, 4, 4 and must become two entries, 4 before 9, with both pages of
        // kind 4 sharing one. Only active entries are compared, as unused ones may stay in the
        // grid.
        window.OnResKaifuKHAllMessage(
            new() { moduleType = 5, infos = { new() { type1 = 9 }, new() { type1 = 4, type2 = 1 }, new() { type1 = 4, type2 = 2 } } });
        Assert.Equal(
            ["MenuItem_4", "MenuItem_9"],
            window.Find("UI_Main/MenuBtnList/MenuSV/MenuGrid").Children.Where(entry => entry.ActiveSelf).Select(entry => entry.Name));
        Robot.Play("expect shown LimitFireworksV", "click MenuItem_9", "expect hidden LimitFireworksV");
    }

    [Fact]
    public void The_login_gifts_begin_with_the_one_that_is_due()
    {
        UILimitTimeActivity window = Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        List<LoginTemplate> days = LoginTemplateData.GetLoginGiftList(LoginTemplateData.Rows[0].q_type);
        KaifuKHDatas gifts = new() { type1 = (int)LimitTimeActivityType.LoginGift, type2 = days[0].q_type };
        // Each day but the last is marked 1, so the last is the one that is due.
        gifts.datas.AddRange(days.Select((day, place) => new KaifuKHData { hdid = day.q_id, value1 = place == days.Count - 1 ? 0 : 1 }));
        window.OnResKaifuKHAllMessage(new() { moduleType = 5, infos = { gifts } });
        Frames(2);
        SceneObject last = window.Find("UI_Main/LimitLoginGift/ItemList/ListSV/ListGrid").Children[days.Count - 1];
        // The click is the only check here: it needs the list to have moved to its last day.
        Click(last.Get<UILimitLoginGiftItem>()!, "Claim/GetButton");
    }

    [Fact]
    public void A_missed_day_of_the_login_gift_does_not_answer_like_one_to_come()
    {
        KaifuKHDatas gifts = new();
        NetManager.On<ResKaifuKHAllMessage>(list => gifts = list.infos.First(page => page.type1 == (int)LimitTimeActivityType.LoginGift));
        UILimitTimeActivity window = Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        Do("clock +1d");
        // With the claim states removed, the window has to judge the days by the clock alone,
        // which now stands one day further on: the first day is over and the next two are still to
        // come.
        gifts.datas.Clear();
        window.OnResKaifuKHAllMessage(new() { moduleType = 5, infos = { gifts } });
        Assert.Equal(
            ["已结束", "未到时候", "未到时候"],
            window.Find("UI_Main/LimitLoginGift/ItemList/ListSV/ListGrid").Children.Take(3)
                .Select(day => day.Find("Claim/GetButton")!.Get<FollowsReadiness>()!.Ask().Reason));
    }

    [Fact]
    public void The_doubled_minutes_count_down_to_their_start_and_then_to_their_end()
    {
        Do("clock 12:39");
        Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        // The given text is only the beginning of the label. With 5x seconds left at 12:39 the
        // start is 12:40, and nine minutes and 5x seconds at 12:50 put the end at 13:00.
        Robot.Play("click MenuItem_6", "expect shown Tex_StartTitle", "expect text Lb_TimeCd \"00:00:5\"");
        Do("clock 12:50");
        Robot.Play("wait text Lb_TimeCd \"00:09:5\"", "expect shown Tex_EndTitle");
        Do("clock 13:00");
        Robot.Play("wait text Lb_TimeCd \"已结束\"");
    }

    [Fact]
    public void A_quick_purchase_starts_one_draw_and_one_that_failed_starts_none_after_closing()
    {
        UILimitTimeActivity window = Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        string[] buy =
        [
            "click MenuItem_4", "click grey BuyOneButton", "wait shown UIMessageTip/*/btn_ok", "click UIMessageTip/*/btn_ok", "wait 0.5",
        ];
        Robot.Play([.. buy, "click UIMessageTip/*/btn_canel"]);      // no gems, and none wanted
        window.Close();
        // A rocket that arrives after the failed purchase must stay in the bag; if the purchase
        // were still pending, it would be spent on a draw.
        Give(Rocket);
        Assert.Equal((1, 0), (Me.GetGoodsNum(Rocket), Me.GetGoodsNum(Token)));

        // Takes that rocket away again, so that the button is grey and leads to the quick purchase
        // once more.
        Server.Get<LocalServer.BagFeature>().TryPay(OnServer, new Data.Amount(Rocket, 1));
        Give(LocalServer.ItemIds.BoundGems, 10);
        Shown<UILimitTimeActivity>(UI_ID_ENUM.UILimitTimeActivity);
        Robot.Play(buy);
        Give(Rocket);
        // The bought rocket went into one draw, which gave one token. The rocket given afterwards
        // is still there, so the purchase did not start a second draw.
        Assert.Equal((1, 1), (Me.GetGoodsNum(Rocket), Me.GetGoodsNum(Token)));
    }

    [Theory]
    [InlineData("BtAutoWish")]
    [InlineData("Btn_Close")]
    public void No_wish_follows_once_automatic_wishing_is_stopped(string button)
    {
        Give(Paper, 10);
        Shown<UIHappyWish>(UI_ID_ENUM.UIHappyWish);
        Robot.Play(
            "click BtAutoWish",
            "click Btn_ConfirmYes",
            "wait text UIHappyWish/*/LbRate \"2/35\"",
            $"click UIHappyWish/*/{button}",
            "wait 2");
        // Two wishes of one paper each were made before the stop, and the two seconds of waiting
        // must not use a third.
        Assert.Equal(8, Me.GetGoodsNum(Paper));
    }

    [Fact]
    public void A_round_that_ends_stops_automatic_wishing_and_the_window_shows_the_next()
    {
        Give(Paper, 10);
        Shown<UIHappyWish>(UI_ID_ENUM.UIHappyWish);
        Robot.Play("click BtAutoWish", "click Btn_ConfirmYes", "wait text UIHappyWish/*/LbRate \"2/35\"");
        // Moves past the end of the round while automatic wishing is still running. The counter
        // must fall to 0/35 and the papers stay at 8, so no wish is carried over into the new
        // round.
        Do("clock +7d");
        Robot.Play(
            "wait text UIHappyWish/*/LbRate \"0/35\"",
            "wait 2",
            "expect text BtAutoWish/Lb_BtText \"自动许愿\"",
            "expect text Currency1/Label \"8\"");
        Assert.Equal((8, false), (Me.GetGoodsNum(Paper), WindowWaitServer.Instance!.Object.ActiveSelf));
    }

    [Fact]
    public void An_open_shop_learns_from_a_purchase_that_the_limit_is_lifted_or_the_phase_over()
    {
        Do("clock 12:01");
        Give(LocalServer.ItemIds.BoundGems, 100);
        Shown<UIHappySnapUp>(UI_ID_ENUM.UIHappySnapUp);
        string[] buy = ["click BtSnapUp", "click Btn_ConfirmYes"];
        Robot.Play("wait text LbSnapUpNum \"0/5\"");
        // The window still shows the limit of 5 when the clock passes the time at which it is
        // lifted; the answer to the purchase brings the new text.
        Do("clock 12:16");
        Robot.Play([.. buy, "wait text LbSnapUpNum \"1/不限\""]);
        Do("clock 12:21");
        Robot.Play(["wait text LbRemainTime/LbValue \"已结束\"", .. buy, "wait text LbPhase \"第2期\"", "expect text LbSnapUpNum \"0/5\""]);
        // 100 less 92 is the price of the purchase at 12:16. The attempt after the end of the
        // phase cost nothing and only moved the window on to phase 2.
        Assert.Equal(92, Me.GetGoodsNum(LocalServer.ItemIds.BoundGems));
    }

    /// <summary>
    /// The rows fit a straight fall from 100 at 15 wishes to 0 at 35, with the spread in
    /// hundredths: 20 wishes give 75, and -249 makes that 72.51. Results beyond the ends come out
    /// as 99.99 and 0.01, while exactly 100 and 0 are kept.
    /// </summary>
    [Theory]
    [InlineData(0, 248, 99.99f)]
    [InlineData(15, 0, 100)]
    [InlineData(20, -249, 72.51f)]
    [InlineData(35, 0, 0)]
    [InlineData(35, -1, 0.01f)]
    public void The_luck_of_a_wish(int wishes, int spread, float percentage) =>
        Assert.Equal(percentage, WishLuck.Percentage(wishes, spread));

    [Fact]
    public void The_luck_is_kept_for_its_round()
    {
        // Zero wishes would give 99.99, so getting the first value back shows that it was stored
        // for the round ending at 100. The round ending at 200 has none yet and is worked out
        // anew.
        string first = WishLuck.Of(7, wishes: 20, roundEnd: 100);
        Assert.Equal(
            (first, "99.99"), (WishLuck.Of(7, wishes: 0, roundEnd: 100), WishLuck.Of(7, wishes: 0, roundEnd: 200)));
    }

    [Fact]
    public void A_race_shows_peak_levels_asks_for_its_ranking_once_a_visit_and_keeps_a_claim_that_is_answered_late()
    {
        int rankings = 0;
        NetManager.On<ResShowTopMessage>(_ => rankings++);
        MsgManager.Instance.ReqShowChongBangListMessage();
        string[] look = ["click UI_ChongBang/*/BtnShowRank", "wait shown UI_ChongBang/Ranking", "click RankClose"];
        // Two looks in one visit share a single request, and the look after returning from the
        // other page makes the second. The claim is sent while that other page is open, and its
        // answer must still show on the first one.
        Robot.Play(["wait open UI_ChongBang", .. look, .. look, "click MenuItem:群雄争锋"]);
        MsgManager.Instance.ReqChongBangLingquMessage(270015);
        Robot.Play(["wait 0.2", "click MenuItem:冲级登高", .. look, "expect text ListItem:达到10级/*/BtnGetGift/Label \"已领取\""]);
        Assert.Equal(2, rankings);

        // Levels above MaxLevel are shown as the excess with the peak mark, so MaxLevel + 12 reads
        // 12; MaxLevel itself has no mark.
        UIChongBang.Instance!.ShowTopRank(
            1, [new() { value1 = MapObject.MaxLevel + 12 }, new() { value1 = MapObject.MaxLevel }], level: 0);
        Robot.Play(
            "expect text RankItem_1/LbValue \"12级\"",
            "expect shown RankItem_1/Sp_peaklevel",
            "expect hidden RankItem_2/Sp_peaklevel",
            "expect text LbMyRank \"未上榜\"");
    }

    private static T Shown<T>(UI_ID_ENUM id) where T : Window
    {
        T window = Open<T>(id);
        RunUntil(() => window.Object.IsShown);
        return window;
    }
}
