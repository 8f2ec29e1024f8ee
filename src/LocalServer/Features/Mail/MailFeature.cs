using com.proto;

namespace Kel.LocalServer;

public enum MailText
{
    OverflowSubject = 1220120,
    OverflowLetter = 1220121,
    SentAfter = 1220122,
    NoRoom = 1220123,
    TheirBoxFull = 1220124,
    TooLong = 1220125,
    TooFast = 1220126,
    NoParcels = 1220127,
    ReplySubject = 1220128,
    ParcelSubject = 1220129,
    ParcelLetter = 1220130,
    UnclaimedSubject = 1220131,
    UnclaimedLetter = 1220132,
}

public sealed partial class Player
{
    internal long NextLetterAt { get; set; }

    /// <summary>The mails that its client keeps a copy of; perhaps also some that it has deleted.</summary>
    internal HashSet<long> MailsHeld { get; private set; } = [];
}

/// <summary>The mailboxes. A client holds thirty mails; the others wait until it has room, and attachments wait for ever.</summary>
public sealed class MailFeature : Feature
{
    public const int HeldByClient = 30;

    // Of the places at the client, so many are kept for mails whose goods have room in the bag.
    private const int KeptForTakeable = 10;
    private const int MostAttachments = 10;
    private const int MostChanged = 100;
    private const int MostUnreadLetters = 100;
    private const int MostUnreadLettersOfOne = 10;
    private const int MostLetters = 300;
    private const int LongestSubject = 20;
    private const int LongestBody = 256;
    private const int PauseMilliseconds = 3000;
    private const long KeptMilliseconds = 30L * 24 * 60 * 60 * 1000;
    private const int MailFlag = 150;
    private const int InboxFunction = 231;

    // The results of a notice.
    private const int WasSent = 1;
    private const int Waits = 2;

    /// <summary>A mail from the post house, with new items. The values fill the "%s" of the body.</summary>
    public void Send(Character to, Enum subject, Enum body, IEnumerable<Amount> attachments, params ReadOnlySpan<object> values) =>
        Send(to, Mail.Of(subject, body, values) with { Attachments = [.. attachments.SelectMany(Bag.Make)] });

    /// <summary>A mail becomes several when it has more attachments than a client shows. Bots keep no mail.</summary>
    public void Send(Character to, Mail mail)
    {
        if (to.IsBot) return;

        to.Wake();
        Server.CheckMarkers(mail.SubjectId, values: 0);
        Server.CheckMarkers(mail.BodyId, mail.Values.Count);
        foreach (Item[] parcel in mail.Attachments.Chunk(MostAttachments).DefaultIfEmpty([]))
        {
            to.Mails.Add(mail with { Id = Server.NextId(), SentAt = Server.Now, Attachments = [.. parcel] });
        }

        to.Send(new ResMailResultMessage { result = Waits });
        UpdateFlag(to);
    }

    /// <summary>A mail without goods that takes the place of an unread one which said the same of the same thing.</summary>
    internal void SendNews(Character to, Mail mail)
    {
        to.Mails.RemoveAll(old => !old.IsRead
            && (old.SenderId, old.BodyId) == (mail.SenderId, mail.BodyId)
            && old.Values.FirstOrDefault() == mail.Values.FirstOrDefault());
        Send(to, mail);
    }

    /// <summary>What somebody has earned and not claimed before its time was over; nothing if there was none.</summary>
    internal void SendUnclaimed(Character to, IReadOnlyCollection<Amount> rewards)
    {
        if (to.IsBot) return;

        List<Item> items = [];
        foreach (Item item in rewards.SelectMany(Bag.Make))
        {
            Bag.FillUp(items, item, []);
            if (item.Count > 0) items.Add(item);
        }

        AddToParcels(to, MailText.UnclaimedLetter, items);
        if (items.Count > 0) Send(to, Mail.Of(MailText.UnclaimedSubject, MailText.UnclaimedLetter) with { Attachments = items });
    }

    private static void UpdateFlag(Character character) =>
        character.SetRedPoint(MailFlag, character.Mails.Exists(static mail => !mail.IsRead || mail.Attachments.Count > 0));

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqMailListMessage request)
    {
        HashSet<long> held = [.. request.cacheIDs.Take(HeldByClient)];

        // Whatever can't be taken now must not keep back what can.
        ILookup<bool, Mail> takeable = player.Character.Mails
            .ToLookup(mail => mail.Attachments.Count == 0 || Bag.Fits(player.Character.Bag, mail.Attachments));
        List<Mail> missing = [.. takeable[true].Where(IsMissing)];
        int stuckHeld = takeable[false].Count(mail => !IsMissing(mail));
        missing.AddRange(takeable[false].Where(IsMissing).Take(HeldByClient - KeptForTakeable - stuckHeld));

        var list = new ResMailListMessage();
        list.mails.AddRange(missing.Take(HeldByClient - held.Count).Select(Describe));
        player.Send(list);
        player.MailsHeld.Clear();
        player.MailsHeld.UnionWith([.. held, .. list.mails.Select(mail => mail.mailID)]);
        if (player.Character.Mails.Exists(mail => !player.MailsHeld.Contains(mail.Id)))
        {
            player.Send(new ResMailResultMessage { result = Waits });
        }

        bool IsMissing(Mail mail) => !held.Contains(mail.Id);
    }

    [Handles(SessionState.Playing)]
    private void OnModify(Player player, ReqModifyMailMessage request)
    {
        if (request.type is not (MailOperation.Read or MailOperation.Delete or MailOperation.Take)) return;

        var answer = new ResModifyMailMessage { type = request.type };
        long[] asked = [.. request.targetIDs.Distinct().Take(MostChanged)];
        answer.mailIDs.AddRange(asked.Where(id => TryModify(player, id, request.type)));
        if (request.type == MailOperation.Take && answer.mailIDs.Count < asked.Length)
        {
            foreach (Mail left in player.Character.Mails.FindAll(mail => asked.Contains(mail.Id))) TakePart(player, left);
            player.Tell(MailText.NoRoom);
        }

        player.Send(answer);
        UpdateFlag(player);

        // Whoever has taken what a letter brought needs no red dot any more to find it.
        if (request.type != MailOperation.Take || answer.mailIDs.Count == 0) return;

        var reading = new ReqModifyMailMessage { type = MailOperation.Read };
        reading.targetIDs.AddRange(answer.mailIDs);
        OnModify(player, reading);
    }

    // What was done before counts as done, since the answer to it may have been lost.
    private bool TryModify(Character character, long id, int operation)
    {
        if (character.Mails.Find(mail => mail.Id == id) is not { } mail) return true;

        switch (operation)
        {
            case MailOperation.Read:
                mail.IsRead = true;
                return true;
            case MailOperation.Delete:
                return mail.Attachments.Count == 0 && character.Mails.Remove(mail);
            default:
                Item[] items = [.. mail.Attachments];
                if (!Bag.Fits(character.Bag, items)) return false;

                mail.Attachments.Clear();
                Bag.Give(character, items, mail.Reason);
                return true;
        }
    }

    private void TakePart(Character character, Mail mail)
    {
        List<Item> fitting = [];
        foreach (Item item in mail.Attachments)
        {
            if (Bag.Fits(character.Bag, [.. fitting, item])) fitting.Add(item);
        }

        if (fitting.Count == 0) return;

        mail.Attachments.RemoveAll(fitting.Contains);
        Bag.Give(character, fitting, mail.Reason);
        character.Send(new ResMailListMessage { mails = { Describe(mail) } });
    }

    [Handles(SessionState.Playing)]
    private void OnLetter(Player player, ReqSendMailMessage request)
    {
        if (request.goods.Count > 0) player.Tell(MailText.NoParcels);
        else if (request.title.Length > LongestSubject || request.content.Length > LongestBody) player.Tell(MailText.TooLong);
        else if (Server.Uptime < player.NextLetterAt) player.Tell(MailText.TooFast);
        else if (Roster.Named(request.targetName) is not { } receiver) player.Tell(FriendText.NoSuchPlayer);
        else if (receiver.BlackList.Contains(player.Id)) player.Tell(FriendText.Shunned);
        else if (!HasRoomFor(player, receiver)) player.Tell(MailText.TheirBoxFull);
        else
        {
            player.NextLetterAt = Server.Uptime + PauseMilliseconds;
            string subject = ChatFeature.Printable(request.title);
            SendLetter(player, receiver, subject, request.content);
            player.Send(new ResMailResultMessage { result = WasSent });
            if (receiver.IsBot)
            {
                Server.Get<BotFeature>().Ponder(() =>
                    SendLetter(
                        receiver,
                        player,
                        Server.Text(MailText.ReplySubject, subject),
                        ChatFeature.WithoutEmoji(Server.Get<WhisperFeature>().ReplyTo(request.content))));
            }
        }
    }

    /// <summary>Nobody can fill another's mailbox alone, and strangers together can't close it to friends.</summary>
    private static bool HasRoomFor(Character sender, Character receiver)
    {
        List<Mail> unread = receiver.Mails.FindAll(mail => mail is { IsRead: false, SenderId: > Postmark.Auction });
        return unread.Count(letter => letter.SenderId == sender.Id) < MostUnreadLettersOfOne
            && (unread.Count < MostUnreadLetters || receiver.Friends.ContainsKey(sender.Id));
    }

    private void SendLetter(Character from, Character to, string subject, string body)
    {
        // Bots answer whatever comes, and a mailbox of letters that were read must not grow without end.
        List<Mail> letters = to.Mails.FindAll(static mail => mail.SenderId > Postmark.Auction);
        if (letters.Count >= MostLetters) to.Mails.Remove(letters.Find(static letter => letter.IsRead) ?? letters[0]);
        Send(to, new Mail { SenderId = from.Id, SenderName = from.Name, Subject = subject, Body = body });
    }

    [On(Order.Late)]
    private void OnOverflowed(Overflowed overflowed)
    {
        // Until the mailbox can be opened, the bag keeps them and takes them in by itself.
        if (!overflowed.Character.OpenedFunctions.Contains(InboxFunction)) return;

        // An item whose row is lost could never be taken out again.
        List<Item> items = overflowed.Items.FindAll(item => Bag.RowOf(item.ModelId) is not null);
        if (items.Count == 0) return;

        overflowed.Items.RemoveAll(items.Contains);
        AddToParcels(overflowed.Character, MailText.OverflowLetter, items);

        // The items have counted as gained already.
        if (items.Count > 0)
        {
            Send(overflowed.Character, Mail.Of(MailText.OverflowSubject, MailText.OverflowLetter) with
            {
                Attachments = items,
                Reason = Reason.Moved,
            });
        }

        overflowed.Character.Tell(MailText.SentAfter);
    }

    /// <summary>
    /// Moves what it can into earlier letters of that kind, so that neither a full bag nor somebody who claims nothing fills the mailbox.
    /// </summary>
    private void AddToParcels(Character character, MailText letter, List<Item> items)
    {
        List<Mail> parcels = character.Mails.FindAll(mail => mail.BodyId == (int)letter && mail.Attachments.Count > 0);
        if (items.Count == 0 || parcels is not [.., var last]) return;

        character.Wake();
        List<Item> grown = [];
        foreach (Item item in items) Bag.FillUp(parcels.SelectMany(static parcel => parcel.Attachments), item, grown);
        items.RemoveAll(static item => item.Count == 0);

        List<Item> added = [.. items.Take(MostAttachments - last.Attachments.Count)];
        last.Attachments.AddRange(added);
        items.RemoveAll(added.Contains);

        List<Mail> changed = parcels.FindAll(parcel => parcel.Attachments.Intersect([.. grown, .. added]).Any());
        foreach (Mail parcel in changed) parcel.IsRead = false;
        if (character.Player is not { } player) return;

        // A client asks only for mails that it lacks.
        var news = new ResMailListMessage();
        news.mails.AddRange(changed.Where(parcel => player.MailsHeld.Contains(parcel.Id)).Select(Describe));
        if (news.mails.Count > 0) player.Send(news);
    }

    [On]
    private void OnEntering(Entering entering)
    {
        Character character = entering.Player;
        character.Mails.RemoveAll(mail => mail.Attachments.Count == 0 && Server.Now > mail.SentAt + KeptMilliseconds);
        UpdateFlag(character);
    }

    private MailItem Describe(Mail mail)
    {
        var record = new MailItem
        {
            mailID = mail.Id,
            delTime = mail.SentAt + KeptMilliseconds,
            state = mail.IsRead ? MailOperation.Read : 0,
            sendID = mail.SenderId,
            sendName = mail.SenderName,
            titleID = mail.SubjectId,
            titleStr = mail.Subject,
            contentID = mail.BodyId,
            content = mail.Body,
        };
        record.contentPrams.AddRange(mail.Values);
        record.goodsList.AddRange(
            mail.Attachments.Select(item => new MailGoods { id = item.ModelId, goodsnum = item.Count, itemAttr = Bag.Describe(item) }));
        return record;
    }

    [ConsoleCommand("mail", "sends a player items by mail")]
    private void SendByHand(Player player, int item, int count = 1)
    {
        if (Bag.RowOf(item) is null || count < 1) throw new ConsoleException($"{count} of {item} cannot be sent.");

        Send(player, MailText.ParcelSubject, MailText.ParcelLetter, [new Amount(item, count)]);
    }
}
