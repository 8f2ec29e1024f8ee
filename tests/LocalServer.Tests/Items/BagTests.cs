/*
 * Calls Bag directly on one character and checks the stacks, cells and counts that remain, along
 * with the messages the client gets. Pauper supplies the client and the character, and each test
 * adds its own gifts. Give sends what finds no room to overflow, TryPay takes a whole cost or
 * nothing, and Take and TryPut move part of a stack between containers.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class BagTests : GroundTest
{
    [Fact]
    public void Gains_fill_stacks_and_costs_take_bound_ones_first_and_the_client_hears_of_each()
    {
        var (client, me) = Pauper();
        Bag.Give(me, [new Amount(Salve, 990), new Amount(Salve, 5, Bound: true), Amount.Money(30)], Reason.Console);
        List<ItemAttribute> first = client.Take<ResAddBackpackMessage>().Single().GoodList;
        Assert.Equal([(990, 0), (5, 1), (30, -1)], first.Select(item => ((int)item.count, item.gridId)));

        Bag.Give(me, [new Amount(Salve, 20)], Reason.Console);
        ResAddBackpackMessage second = client.Take<ResAddBackpackMessage>().Single();
        // A stack ends at 999, so 990 and 20 become 999 and 11. Amount in countChange is the new
        // total, not the gain.
        Assert.Equal(
            (first[0].id, 999, 11), (second.countChange.Single().GoodID, second.countChange[0].Amount, second.GoodList.Single().count));

        // The five bound ones go first and their stack disappears, then 2 of the 11 go and 9 stay.
        // Money that reaches 0 is reported as a change, not a removal.
        Assert.True(Bag.TryPay(me, new Amount(Salve, 7), Amount.Money(30)));
        Assert.Equal([first[1].id], client.Take<ResRemoveBackpackMessage>().Single().GoodID);
        Assert.Equal(
            [9, 0], client.Take<ResAmountChangedMessage>().Single().countChange.Select(change => change.Amount));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(-5, 1)]
    [InlineData(5, 0)]
    [InlineData(-5, -1)]
    [InlineData(long.MinValue, 1)]
    [InlineData(long.MaxValue, 1)]
    [InlineData((1L << 62) + 1, 4)] // wraps round to 4
    public void Odd_counts_change_nothing(long count, long times)
    {
        var (client, me) = Pauper();
        Bag.Give(me, [Amount.Money(100), new Amount(Salve, 100)], Reason.Console);
        client.Discard();
        foreach (int item in new[] { ItemIds.Money, ItemIds.Exp, Salve, Sword })
        {
            Amount odd = new Amount(item, count) * times;
            Assert.False(Bag.TryPay(me, Amount.Money(1), odd, odd));
            // Where count is not 0, a valid 1 of money goes along, and the money must still be
            // 100, so one odd amount spoils the whole gift.
            Bag.Give(me, count == 0 ? [odd] : [Amount.Money(1), odd], Reason.Console);
        }

        Assert.Equal([Amount.Money(100), new Amount(Salve, 100)], me.Bag.Items.Select(item => item.Amount));
        Assert.Equal((0, 0), (me.Exp, me.Overflow.Count));
        Assert.Empty(client.Take<ResAddBackpackMessage>());
    }

    [Fact]
    public void A_cost_is_paid_whole_or_not_at_all_and_never_with_what_has_expired()
    {
        var (client, me) = Pauper();
        Bag.Give(me, [Amount.Money(100), new Amount(Salve, 1)], Reason.Console);
        // Each 60 alone could be paid from 100, but together they make 120, so equal items must be
        // added up first.
        Assert.False(Bag.TryPay(me, Amount.Money(60), Amount.Money(60)));
        AssertTold(client, BagText.NotEnough);

        me.Bag.Items.Single(item => item.ModelId == Salve).ExpiresAt = Server.Now;
        Assert.False(Bag.TryPay(me, Amount.Money(60), new Amount(Salve, 1)));
        Assert.Equal(100, Bag.Count(me, ItemIds.Money));
    }

    [Fact]
    public void What_does_not_fit_is_offered_and_otherwise_kept_until_there_is_room()
    {
        var (_, me) = Pauper();
        // Swords fill all cells but one, and the salves in the last leave room for one more.
        Bag.Give(me, [new Amount(Sword, me.Bag.Cells - 1), new Amount(Salve, 998)], Reason.Console);
        Assert.True(Bag.Fits(me, new Amount(Salve, 1), Amount.Money(5), Amount.Exp(5)));
        Assert.False(Bag.Fits(me, new Amount(Salve, 2)));

        List<Item> offered = [];
        Probe.OnOverflow = overflowed =>
        {
            offered.AddRange(overflowed.Items);
            overflowed.Items.Clear();
        };
        Bag.Give(me, [new Amount(Salve, 4), new Amount(Sword, 1)], Reason.Console);
        Assert.Equal([new Amount(Salve, 3), new Amount(Sword, 1)], offered.Select(item => item.Amount));

        me.Overflow.AddRange(offered);
        Restart();
        me = PlayerOf(Return());
        // Two freed cells let the overflow in: 999 + 3 salves make 1002, and Cells - 1 - 2 + 1
        // swords make Cells - 2.
        Assert.True(Bag.TryPay(me, new Amount(Sword, 2)));
        Server.Advance(1);
        Assert.Equal((1002, me.Bag.Cells - 2, 0), (Bag.Count(me, Salve), Bag.Count(me, Sword), me.Overflow.Count));
        Assert.Equal(Enumerable.Range(0, me.Bag.Cells), me.Bag.Items.Select(item => item.Cell).Order());
    }

    [Fact]
    public void A_stack_is_split_and_moved_only_where_it_fits()
    {
        var (_, me) = Pauper();
        Bag.Give(me, [new Amount(Salve, 10)], Reason.Console);
        long id = me.Bag.Items[0].Id;
        Assert.All(new[] { -1, 0, 11 }, count => Assert.Null(Bag.Take(me, id, count)));

        Item part = Bag.Take(me, id, 4)!;
        var store = new Container { Type = BagType.store, Cells = 0 };
        Assert.False(Bag.TryPut(me, part, store));
        store.Cells = 1;
        Assert.True(Bag.TryPut(me, part, store));
        // The remaining 6 fit in the full store because they join the 4 already there.
        Assert.True(Bag.TryPut(me, Bag.Take(me, id, 6)!, store));
        Assert.Equal((10, 0), (store.Items.Single().Count, me.Bag.Items.Count));
    }

    /// <summary>
    /// A third number is ignored, and an entry with a count of 0 or none is left out.
    /// </summary>
    [Theory]
    [InlineData("1103001:50,1102001:5:3", "1103001:50,1102001:5")]
    [InlineData("1103001,50;1102001,5", "1103001:50,1102001:5")]
    [InlineData("1103001:0,0,1102001:5", "1102001:5")]
    [InlineData("0", "")]
    [InlineData("", "")]
    public void Costs_are_read_in_both_spellings(string text, string read) =>
        Assert.Equal(read, Amount.Join(Amount.Parse(text)));
}
