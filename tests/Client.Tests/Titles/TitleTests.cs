/*
 * Checks how titles are announced, worn and dated. List plays a server message straight into
 * GameObjectManager; the tests then let time pass with Seconds and read the announcing card, the
 * player's title or the requests in Sent. The card's request goes out when its title has had its
 * time on the screen, so the requests tell how far the queue has come.
 */
using com.proto;

namespace Kel.Tests;

public sealed class TitleTests : HudTest
{
    private const int First = 170001;
    private const int Second = 170002;
    private const int Timed = 170007;

    [Fact]
    public void Two_titles_gained_at_once_take_their_three_seconds_in_turn()
    {
        List(1, new TitleInfo { titleid = First, recvTime = 1 }, new TitleInfo { titleid = Second, recvTime = 1 });
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_GetTitle));
        // 2.5 seconds lie within the first title's three; the further second below takes it past
        // them.
        Seconds(2.5f);
        Assert.Empty(Sent<ReqShowOrHideTitleMessage>());

        Seconds(1);
        Assert.Equal(First, Assert.Single(Sent<ReqShowOrHideTitleMessage>()).titleid);
        // This closes the card of the second title early. Just one request in the next five
        // seconds means that closing neither loses the title's request nor lets the timer send
        // another.
        Click(Ui.GetActiveWindow(UI_ID_ENUM.UI_GetTitle)!, "closeBtn");
        Seconds(5);
        Assert.Equal(Second, Assert.Single(Sent<ReqShowOrHideTitleMessage>()).titleid);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_GetTitle));
    }

    [Fact]
    public void A_title_waits_behind_a_window_and_for_its_place_without_losing_its_seconds()
    {
        Ui.OpenWindow(UI_ID_ENUM.UI_SystemSet);
        List(1, new TitleInfo { titleid = First, recvTime = 1 });
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_GetTitle));
        SceneObject card = Ui.GetActiveWindow(UI_ID_ENUM.UI_GetTitle)!.Object;
        // The card's window is active but hidden. Four seconds are more than a title's three, so a
        // clock that ran on while hidden would have sent the request.
        Seconds(4);
        Assert.False(card.IsShown);

        Ui.CloseWindow(UI_ID_ENUM.UI_SystemSet);
        Seconds(1);
        Assert.True(card.IsShown);

        SceneObject unfolded = new("Unfolded", Main.Object);
        unfolded.Add<Widget>().Size = new Vector2(10);
        unfolded.Position = card.Position;
        // A widget that holds its place on top of the card hides it again. The card has been seen
        // for about one second; were the four that follow counted too, the three would be over.
        unfolded.Add<HoldsPlace>();
        Seconds(4);
        Assert.False(card.IsShown);
        Assert.Empty(Sent<ReqShowOrHideTitleMessage>());

        unfolded.Destroy();
        Seconds(4);
        Assert.Single(Sent<ReqShowOrHideTitleMessage>());
    }

    [Theory]
    [InlineData(2)] // lost
    [InlineData(3)] // a whole list, as the next character gets it
    [InlineData(4)] // no longer worn
    public void A_title_that_is_not_worn_any_more_leaves_the_head(int news)
    {
        List(3, new TitleInfo { titleid = First, recvTime = 1, show = true });
        Assert.Equal(First, Me.TitleData?.titleID);

        // The whole list names only Second, so First is missing from it. The other two kinds of
        // news name First itself, with show left false.
        List(news, new TitleInfo { titleid = news == 3 ? Second : First, recvTime = 1 });
        GameObjectManager.Instance.SetHeadTitleShow();
        Assert.Null(Me.TitleData);
        Assert.Null(Me.Attribute.titleInfo);
    }

    /// <summary>
    /// The title is received at the server time of 1000, so all of its duration is left. 54,309,000
    /// ms are 15 h 5 min 9 s, which from midnight gives 3:05:09 in the afternoon; the 900 ms of the
    /// given time do not show. A duration of -1 has no end.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "168小时")]
    [InlineData(1000, -1, "永久")]
    [InlineData(1000, 9000, "2024年3月5日上午12:00:09到期")]
    [InlineData(1000, 54_309_000, "2024年3月5日下午3:05:09到期")]
    public void A_title_says_how_long_it_lasts(long received, long lasts, string text) => Assert.Equal(
        text,
        TitleLooks.TimeOf(new TitleSerVerData(Timed, false, received, lasts), serverTime: 1000, new DateTime(2024, 3, 5, 0, 0, 0, 900)));

    [Fact]
    public void The_end_of_a_title_goes_by_the_servers_clock_whatever_the_devices_shows()
    {
        Helper.ServerZone = (long)TimeSpan.FromHours(-5).TotalMilliseconds;
        // 3:00 UTC on 6 May is 22:00 on 5 May in a zone of -5 hours. The title lasts 61 minutes
        // and so ends at 23:01, still on 5 May; without the zone it would be 6 May.
        GameApp.ServerTime = new DateTimeOffset(2031, 5, 6, 3, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
        List(3, new TitleInfo { titleid = Timed, recvTime = GameApp.ServerTime, effectiveTime = 3_660_000, show = true });
        Window titles = Open<UITitle>(UI_ID_ENUM.UI_Title);
        // The text is compared only up to the hour, so the minutes and seconds are left open.
        Assert.StartsWith("2031年5月5日下午11:", titles.Find<Label>("model/Panel/titleTime/timeDesc").Text);
    }

    private static void List(int type, params TitleInfo[] titles)
    {
        var message = new ResTitlesMessage { type = type };
        message.titles.AddRange(titles);
        GameObjectManager.Instance.TitlesListMessage(message);
    }
}
