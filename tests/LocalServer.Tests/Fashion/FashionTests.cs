/*
 * Lends a fashion for three days and checks that it is taken off when the time is over, though its
 * owner is away, and can then be bought again.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class FashionTests : GrowthTest
{
    [Fact]
    public void A_lent_fashion_goes_back_from_the_shoulders_of_one_who_is_away_and_can_be_lent_again()
    {
        const int KiteWings = 3112;
        Client.Send(Wish(FashionWish.Wear, KiteWings));
        // Wearing what he has not bought does nothing.
        Assert.Empty(Me.WornLooks);
        Give(ItemIds.Money, 4000);
        Client.Send(Wish(FashionWish.Buy, KiteWings));
        Client.Send(Wish(FashionWish.Wear, KiteWings));
        // The end may differ by 60,000 milliseconds, as the clock runs on between purchase and
        // check.
        Assert.Equal(
            Server.Now + 3 * Calendar.Day,
            Client.Take<ResFashionListMessage>()[^1].fashions.Single(look => look.modelID == KiteWings).endTime,
            60_000.0);

        // Held on to, because Client passes to another character while this one is away.
        Character me = Me;
        Client = At(Town, 62, 60, "守夜");
        Server.Execute("clock +3d");
        Server.Advance(2);
        Assert.Empty(me.WornLooks);
        Client = Return();
        Client.Send(Wish(FashionWish.Buy, KiteWings));
        Assert.Equal([KiteWings], Me.Fashions);
        // The 4000 given once pays for both loans, so the second was charged as well.
        Assert.Equal(0, Held(ItemIds.Money));
    }
}
