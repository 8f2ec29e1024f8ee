/*
 * Checks that a timed title lends power until its term is over, that a second copy adds to that
 * term, and that a title given to a disconnected character is put on.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class TitleTests : GrowthTest
{
    private const int TimedTitle = 170007;

    [Fact]
    public void A_timed_title_is_lengthened_by_a_second_one_and_leaves_head_and_power_at_its_end()
    {
        long bare = Me.Power;
        Server.Execute($"title {TimedTitle}");
        Server.Execute($"title {TimedTitle}");
        Client.Send(new ReqShowOrHideTitleMessage { type = 1, titleid = TimedTitle });
        // Thirteen days on, the two terms added together still run; one more day ends them.
        Server.Execute("clock +13d");
        Server.Advance(2);
        Assert.True(Me.Power > bare);

        // Empties the queue, so that each Single below sees only what the title's end sent.
        Client.Discard();
        Server.Execute("clock +1d");
        Server.Advance(2);
        Assert.False(Client.Take<ResShowOrHideTitleMessage>().Single().titleInfo.Single().show);
        Assert.Equal((2, bare), (Client.Take<ResTitlesMessage>().Single().type, Me.Power));
    }

    [Fact]
    public void A_title_that_is_earned_away_from_the_game_is_worn_on_return()
    {
        Character me = Me;
        Client.Dispose();
        Server.Advance(0.1f);
        Server.Get<TitleFeature>().Give(me, TimedTitle);
        Assert.Equal(TimedTitle, me.WornTitle);
    }
}
