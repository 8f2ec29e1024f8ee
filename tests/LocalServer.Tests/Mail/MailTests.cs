/*
 * Checks the mailbox: parcels that a full bag leaves behind, letters between players, the limits
 * on both, and expiry. Fetch and Modify send one request and return the mails or ids of its single
 * answer. Overfull gifts go through Bag.Give, while the limits are tested by filling the
 * character's lists directly. Server.Execute and Restart move the clock and reload the state.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MailTests : SocialTest
{
    private const int Delete = 3;
    private const int Take = 4;
    /// <summary>
    /// Until this function is opened, what does not fit waits in Overflow and no mail is made.
    /// </summary>
    private const int InboxFunction = 231;

    [Fact]
    public void What_does_not_fit_the_bag_waits_in_a_mail_until_it_does_and_is_taken_once()
    {
        Character me = Of(Ann);
        Bag.Give(me, [new Amount(Sword, me.Bag.FreeCells + 11)], Reason.Console);
        Assert.Equal((11, 0), (me.Overflow.Count, me.Mails.Count));

        // The next gift moves the backlog along with it: 11 + 1 = 12 swords, split into mails of
        // 10 and 2.
        me.OpenedFunctions.Add(InboxFunction);
        Bag.Give(me, [new Amount(Sword, 1)], Reason.Console);
        Assert.Equal([10, 2], Fetch(Ann).Select(mail => mail.goodsList.Count));
        long parcel = me.Mails[1].Id;

        Assert.Empty(Modify(Ann, Take, parcel));
        // The bag is still full, so the parcel can be neither taken nor deleted while it holds
        // goods.
        Assert.Empty(Modify(Ann, Delete, parcel));
        Assert.True(Bag.TryPay(me, new Amount(Sword, 5)));
        long swords = Bag.Count(me, Sword);
        Modify(Bo, Take, parcel);
        // Five cells are free. The parcel gives its 2 swords and the first mail 3 of its 10,
        // though it is named first. Only the emptied mail is reported, and naming it twice gives
        // nothing more.
        Assert.Equal([parcel], Modify(Ann, Take, me.Mails[0].Id, parcel, parcel));
        Modify(Ann, Take, parcel);

        // The other has filled the rest of the bag.
        Assert.Equal((swords + 5, 0), (Bag.Count(me, Sword), Bag.Count(Of(Bo), Sword)));

        Restart();
        // The first mail has 10 - 3 = 7 left, and the emptied parcel is now listed ahead of it.
        Assert.Equal([0, 7], Fetch(Return("甲一")).Select(mail => mail.goodsList.Count));
    }

    [Fact]
    public void A_letter_carries_its_true_sender_and_no_items()
    {
        Ann.Send(new ReqSendMailMessage { targetName = "乙二", title = "礼", goods = { new MailGoods { id = Sword, goodsnum = 1 } } });
        AssertTold(Ann, MailText.NoParcels);
        Ann.Send(new ReqSendMailMessage { targetName = "没这人", title = "信" });
        AssertTold(Ann, FriendText.NoSuchPlayer);

        Ann.Send(new ReqSendMailMessage { targetName = "乙二", title = "信", content = "见字如面" });
        // The sender is told 1 and the receiver 2.
        Assert.Equal(
            (1, 2), (Assert.Single(Ann.Take<ResMailResultMessage>()).result, Assert.Single(Bo.Take<ResMailResultMessage>()).result));
        MailItem letter = Assert.Single(Fetch(Bo));
        // The request names no sender, so id and name come from the sending connection.
        Assert.Equal((Ann.RoleId, "甲一", "见字如面"), (letter.sendID, letter.sendName, letter.content));
    }

    [Fact]
    public void A_bot_answers_a_letter_in_words_alone()
    {
        Ann.Send(new ReqSendMailMessage { targetName = Server.Roster.Bots.First().Name, title = "信", content = "晚安" });
        Server.Advance(2.1f);
        Assert.Equal("你也早些歇着，灯我替你看着", Assert.Single(Fetch(Ann)).content);
    }

    [Fact]
    public void A_client_gets_only_what_it_lacks_and_has_room_for_and_only_empty_mails_expire()
    {
        for (int i = 0; i < 32; i++) Server.Get<MailFeature>().Send(Of(Ann), new Mail { Subject = $"{i}" });
        Server.Execute($"@甲一 mail {Flower}");
        List<MailItem> first = Fetch(Ann);
        Assert.Equal(30, first.Count);
        // The client keeps 29 of its 30 mails and so has room for one. With 0 deleted and 1 to 29
        // held, the next is 30.
        long[] kept = [.. first.Skip(1).Select(mail => mail.mailID)];
        Modify(Ann, Delete, first[0].mailID);
        Assert.Equal("30", Assert.Single(Fetch(Ann, kept)).titleStr);

        Server.Execute("clock +31d");
        Restart();
        // Of the mails sent above only the one with goods outlives the 31 days. The filter sets
        // aside letters that the server may have added itself.
        MailItem left = Assert.Single(Fetch(Return("甲一")), mail => mail.contentID != (int)MailText.UnclaimedLetter);
        Assert.Equal(Flower, Assert.Single(left.goodsList).id);
    }

    [Fact]
    public void One_sender_fills_neither_mailbox_nor_inbox_and_strangers_close_them_to_no_friend()
    {
        Of(Bo).Friends[Ann.RoleId] = 0;
        // Leaves one place below 100 letters and 200 whispers. The stranger gets that one of each,
        // while the friend may go past it, up to 10 letters and 20 whispers of 25 tries.
        for (int i = 0; i < 99; i++) Of(Bo).Mails.Add(new Mail { Id = i, SenderId = i + 10 });
        for (int i = 0; i < 199; i++) Of(Bo).Whispers.Add("{}");
        HeadlessClient flooder = InWorld("丙三");
        Restart();
        (flooder, HeadlessClient friend) = (Return("丙三"), Return("甲一"));
        (HeadlessClient, int, int)[] cases = [(flooder, 1, 1), (friend, 10, 20)];
        foreach ((HeadlessClient sender, int letters, int words) in cases)
        {
            for (int i = 0; i < 25; i++)
            {
                sender.Send(new ReqSendMailMessage { targetName = "乙二", title = "信" });
                Whisper(sender, Bo.RoleId, "灯");
                Pass(3.1, flooder, friend);
            }

            Assert.Equal(letters, Of(Bo).Mails.Count(mail => mail.SenderId == sender.RoleId));
            Assert.Equal(words, Of(Bo).Whispers.Count(word => word.Contains($"{sender.RoleId}")));
        }
    }

    [Fact]
    public void A_full_mailbox_drops_its_oldest_read_letter_and_never_a_parcel()
    {
        List<Mail> mails = Of(Bo).Mails;
        mails.Add(new Mail { Id = 1, IsRead = true });
        // Mail 1 is read but has no sender, and mail 2 is unread. Mail 3 is thus the oldest that
        // may go, and the count stays at 301.
        for (int i = 2; i <= 301; i++) mails.Add(new Mail { Id = i, SenderId = 1000, IsRead = i > 2 });
        Ann.Send(new ReqSendMailMessage { targetName = "乙二", title = "信" });
        Assert.Equal([1, 2, 4], mails.Take(3).Select(static mail => mail.Id));
        Assert.Equal((301, Ann.RoleId), (mails.Count, mails[^1].SenderId));
    }

    [Fact]
    public void A_full_bag_fills_one_letter_after_another_and_holds_back_nothing_that_needs_no_room()
    {
        Character me = Of(Ann);
        me.OpenedFunctions.Add(InboxFunction);
        Bag.Give(me, [new Amount(Sword, me.Bag.FreeCells)], Reason.Console);
        for (int i = 0; i < 3; i++) Bag.Give(me, [new Amount(Flower, 1), new Amount(Sword, 1)], Reason.Console);
        MailItem parcel = Assert.Single(Fetch(Ann));
        // The three flowers share one entry, while each sword takes its own.
        Assert.Equal([3, 1, 1, 1], parcel.goodsList.Select(goods => goods.goodsnum));

        Bag.Give(me, [new Amount(Flower, 2)], Reason.Console);
        // The two new flowers join the three in the same mail, and the changed mail is sent
        // without being asked for.
        Assert.Equal(5, Assert.Single(Assert.Single(Ann.Take<ResMailListMessage>()).mails).goodsList[0].goodsnum);

        for (int i = 0; i < 40; i++) Server.Execute($"@甲一 mail {Sword}");
        Server.Execute($"@甲一 mail {ItemIds.Money} 500");
        List<MailItem> listed = Fetch(Ann);
        // Of the 41 mails that wait for room only 20 are listed, so the money, sent last, still
        // gets in and comes first.
        Assert.Equal((ItemIds.Money, 20), (listed[0].goodsList[0].id, listed.Count - 1));
    }

    /// <summary>
    /// The ids in held are mails the client already has, which the answer leaves out.
    /// </summary>
    private static List<MailItem> Fetch(HeadlessClient client, params long[] held)
    {
        var request = new ReqMailListMessage();
        request.cacheIDs.AddRange(held);
        client.Send(request);
        return Assert.Single(client.Take<ResMailListMessage>()).mails;
    }

    /// <summary>
    /// Returns the ids that the server reports as done, so an empty list means that it refused.
    /// </summary>
    private static List<long> Modify(HeadlessClient client, int operation, params long[] ids)
    {
        var request = new ReqModifyMailMessage { type = operation };
        request.targetIDs.AddRange(ids);
        client.Send(request);
        return Assert.Single(client.Take<ResModifyMailMessage>(), answer => answer.type == operation).mailIDs;
    }
}
