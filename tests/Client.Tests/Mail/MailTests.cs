/*
 * Tests the mailbox and its window by filling MailManager, playing the server's answers into
 * Registry and reading the requests that were sent. MailManager holds the mails that the window
 * shows, so an answer given to Registry has to reach both. The list puts the highest id first, and
 * the window opens at the first unread mail in it. Titles are numbered by id, so that a label
 * tells which mail is open.
 */
using com.proto;

namespace Kel.Tests;

public sealed class MailTests : ChatTest
{
    private static MailManager Mailbox => MailManager.Instance;

    /// <summary>
    /// The box holds 30. With 29 mails the first call sends a request that counts them as cached
    /// and the second sends nothing; with 30 neither call does, and HaveNewMail is still set.
    /// </summary>
    [Theory]
    [InlineData(29, 1)]
    [InlineData(30, 0)]
    public void New_mail_is_fetched_once_and_only_into_a_box_with_room(int held, int requests)
    {
        Mailbox.AddNewMail(Enumerable.Range(1, held).Select(id => Mail(id, state: 1)));
        Mailbox.OnReqMailListMessage();
        Mailbox.OnReqMailListMessage();
        Assert.Equal(
            Enumerable.Repeat(held, requests), Sent<ReqMailListMessage>().Select(request => request.cacheIDs.Count));
        Assert.Equal(requests == 0, Mailbox.HaveNewMail);
    }

    [Fact]
    public void The_inbox_reads_its_first_unread_mail_and_deletes_only_what_is_read_and_empty()
    {
        Mailbox.AddNewMail([Mail(1, state: 1), Mail(2, state: 1, attachments: 1), Mail(3, state: 0), Mail(4, state: 0, attachments: 12)]);
        Assert.Equal([4, 3, 2, 1], Mailbox.GetMailList().Select(mail => mail.mailID));
        UIMail window = Open<UIMail>(UI_ID_ENUM.UIMail);
        Assert.Equal(
            10, window.Find("Box/Inbox/Panel_mail/Attachments/Scroll/Grid").Children.Count(cell => cell.IsShown));
        Click(window, "Box/Inbox/Button_delete");
        Click(window, "Box/Inbox/Button_get_All");
        // Opening the window reads mail 4. Deletion asks for mail 1 alone, as 2 still has an
        // attachment and 3 is unread; taking covers 4 and 2 in a single request.
        Assert.Equal(
            ["1: 4", "3: 1", "4: 4 2"],
            Sent<ReqModifyMailMessage>().Select(request => $"{request.type}: {string.Join(' ', request.targetIDs)}"));

        Registry.OnResModifyMail(new ResModifyMailMessage { type = MailOperation.Take, mailIDs = { 4, 2 } });
        Assert.True(window.Find<Widget>("Box/Inbox/Button_get_All").Grey);
        // The id 99 is not in the box and must be passed over. With the open mail 4 gone, the
        // window turns to 3, the next in the list.
        Registry.OnResModifyMail(new ResModifyMailMessage { type = MailOperation.Delete, mailIDs = { 4, 99 } });
        Assert.Equal(("3/30", "信3"), (TextOf(window, "Box/Inbox/Label_num"), TextOf(window, "Box/Inbox/Panel_mail/Label_theme")));
    }

    [Fact]
    public void The_open_letter_stays_when_only_a_part_was_taken_of_it_or_of_another()
    {
        Mailbox.AddNewMail([Mail(1, state: 1, attachments: 9), Mail(2, state: 1, attachments: 9)]);
        UIMail window = Open<UIMail>(UI_ID_ENUM.UIMail);
        Mailbox.ChangeMailState(2, MailOperation.Take);
        // A mail that comes again with 5 of its 9 attachments is known by its id, so the open
        // letter stays, whether it is that mail or another. The unknown id 3 further down is new
        // and gets opened.
        Registry.OnResMailList(new ResMailListMessage { mails = { Mail(1, state: 1, attachments: 5) } });
        Assert.Equal("信2", TextOf(window, "Box/Inbox/Panel_mail/Label_theme"));
        Registry.OnResMailList(new ResMailListMessage { mails = { Mail(2, state: 1, attachments: 5) } });
        Assert.Equal("信2", TextOf(window, "Box/Inbox/Panel_mail/Label_theme"));
        Registry.OnResMailList(new ResMailListMessage { mails = { Mail(3, state: 1, attachments: 1) } });
        Assert.Equal("信3", TextOf(window, "Box/Inbox/Panel_mail/Label_theme"));
    }

    /// <summary>
    /// Sender 1 is the system: its name does not come from sendName, and the number in the body is
    /// replaced by a text of the game. From sender 20 the same body is still whole after Strip, so
    /// its tags were shown as plain characters.
    /// </summary>
    [Theory]
    [InlineData(1, "宗门执事", "信已寄出")]
    [InlineData(20, "客", "[ff0000]<740553>")]
    public void Only_the_system_may_use_markup_and_texts_of_the_game(long sender, string name, string body)
    {
        Mailbox.AddNewMail([new MailItem { mailID = 1, sendID = sender, sendName = "客", content = "[ff0000]<740553>" }]);
        UIMail window = Open<UIMail>(UI_ID_ENUM.UIMail);
        Assert.Equal(
            (name, body),
            (TextOf(window, "Box/Inbox/Panel_mail/Label_name"), Markup.Strip(TextOf(window, "Box/Inbox/Panel_mail/Text/Label_msg"))));
    }

    private static MailItem Mail(long id, int state, int attachments = 0)
    {
        var mail = new MailItem { mailID = id, state = state, titleStr = $"信{id}" };
        mail.goodsList.AddRange(Enumerable.Range(0, attachments).Select(_ => new MailGoods { id = Horn, goodsnum = 1 }));
        return mail;
    }
}
