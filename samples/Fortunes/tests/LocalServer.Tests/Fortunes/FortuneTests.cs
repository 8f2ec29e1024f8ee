/*
 * Plays the daily draw through a test client, from the refusals to the next day's reset and the
 * news of stick 1.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class FortuneTests : GrowthTest
{
    private bool IsLit => Me.RedPoints[FortuneFeature.Flag];

    [Fact]
    public void A_stick_a_day_brings_its_gift_and_puts_the_red_point_out()
    {
        Client.Send(new ReqDrawFortuneMessage());
        AssertTold(Client, FortuneText.LevelTooLow);

        Server.Execute("level 12");
        long money = Held(ItemIds.Money);
        // The refused draw was answered with a ResFortuneMessage too; dropping it lets Single
        // below meet only the next one.
        Client.Discard();
        Client.Send(new ReqDrawFortuneMessage());
        Assert.Equal((Me.Fortune, false), (Client.Take<ResFortuneMessage>().Single().fortune, IsLit));
        Assert.True(Held(ItemIds.Money) > money);

        Client.Send(new ReqDrawFortuneMessage());
        AssertTold(Client, FortuneText.DrawnToday);

        Server.Execute("clock +1d");
        Server.Advance(2);
        Assert.Equal((0, true), (Client.Take<ResFortuneMessage>()[^1].fortune, IsLit));
    }

    [Fact]
    public void The_best_stick_is_told_to_all()
    {
        Server.Execute("level 12");
        // Moves a day on before each draw, since a second on the same day is refused, and stops at
        // stick 1 or after 200 days.
        for (int day = 0; day < 200 && Me.Fortune != 1; day++)
        {
            Server.Execute("clock +1d");
            Client.Send(new ReqDrawFortuneMessage());
        }

        Assert.Single(Client.Take<Chat_ResChatMessage>(), line => line.function == 100);
    }
}
