using com.proto;

namespace Kel.LocalServer;

/// <summary>The lawn's diary: one couple to a period, and one booking to a couple.</summary>
public sealed class BookingFeature : Feature
{
    // What a client makes of a period, and of the answer to a booking.
    private const int Refused = -1;
    private const int Own = 0;
    private const int Taken = 1;

    private WeddingPeriod[] Periods =>
        field ??= WeddingPeriod.Parse(Server.Get<MarriageFeature>().Customs.Text("q_time"));

    internal List<Booking> Bookings => Server.State<WeddingDiary>().Bookings;

    /// <summary>Takes it out of the diary. A wedding that has not been held is owed again.</summary>
    internal void Close(Booking booking, Marriage marriage)
    {
        Bookings.Remove(booking);
        if (booking.IsSolemnised) return;

        marriage.Weddings--;
        Roster.Find(booking.PaidBy)!.WeddingsOwed++;
    }

    /// <summary>Books a period of today for a couple that has been wed before, if it is still free.</summary>
    internal void Repeat(Marriage marriage, string period)
    {
        int index = Array.FindIndex(Periods, known => known.Text == period);
        long beginsAt = StartToday(index);
        if (beginsAt < Server.Now || Bookings.Exists(booking => booking.BeginsAt == beginsAt)) return;

        Enter(marriage, marriage.Proposer, index, beginsAt).IsSolemnised = true;
    }

    private Booking Enter(Marriage marriage, long payer, int period, long beginsAt)
    {
        var booking = new Booking
        {
            Marriage = marriage.Id,
            PaidBy = payer,
            Period = period,
            BeginsAt = beginsAt,
            EndsAt = beginsAt + Periods[period].Length,
        };
        Bookings.Add(booking);
        return booking;
    }

    private static (int Used, int Allowed) CountsOf(Character partner) =>
        partner is { Marriage: { } marriage, Spouse: { } spouse }
            ? (marriage.Weddings, marriage.Weddings + partner.WeddingsOwed + spouse.WeddingsOwed)
            : default;

    // The town's old couple gives way to a player until its feast begins.
    private bool IsFirm(Booking booking) => booking.IsOn(Server.Now) || !Roster.Find(booking.PaidBy)!.IsBot;

    private static int StateFor(Character reader, Booking booking) =>
        booking.Marriage == reader.Marriage?.Id ? Own : Taken;

    private Booking? BookingOf(Character partner) => Bookings.Find(booking => booking.Marriage == partner.Marriage?.Id);

    private long StartToday(int period) => Calendar.LastMidnight + Periods[period].From;

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqMarryListsMessage request)
    {
        var list = new ResMarryListsMessage();
        (list.curCount, list.maxCount) = CountsOf(player);
        list.makeInfos.AddRange(Bookings.Where(booking => IsFirm(booking) && Calendar.DayOf(booking.BeginsAt) == Calendar.DayOf(Server.Now))
            .Select(booking => new MakeMarry { marryIndex = booking.Period, make = StateFor(player, booking) }));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnOwnTime(Player player, ReqMarryMeTimesMessage request) =>
        player.Send(new ResMarryMeTimesMessage { marryIndex = BookingOf(player)?.Period ?? Refused });

    [Handles(SessionState.Playing)]
    private void OnBook(Player player, ReqMakeMarryMessage request)
    {
        var answer = new ResMakeMarryMessage { marryIndex = request.marryIndex, make = Book(player, request.marryIndex) };
        (answer.curCount, answer.maxCount) = CountsOf(player);
        player.Send(answer);
    }

    private int Book(Character booker, int period)
    {
        if (period < 0 || period >= Periods.Length || StartToday(period) < Server.Now)
            return Refuse(MarriageText.NoSuchPeriod);

        long beginsAt = StartToday(period);
        if (Bookings.Find(booking => booking.BeginsAt == beginsAt && IsFirm(booking)) is { } earlier) return StateFor(booker, earlier);
        if (BookingOf(booker) is not null) return Refuse(MarriageText.BookedAlready);

        // The client has its own words for having no wedding left.
        if (booker is not { Marriage: { } marriage, Spouse: { } spouse }
            || booker.WeddingsOwed + spouse.WeddingsOwed == 0) return Refused;

        Character payer = booker.WeddingsOwed > 0 ? booker : spouse;
        payer.WeddingsOwed--;
        marriage.Weddings++;
        Bookings.RemoveAll(booking => booking.BeginsAt == beginsAt);
        Enter(marriage, payer.Id, period, beginsAt);
        Server.Get<MailFeature>().Send(
            spouse, MarriageText.BookedSubject, MarriageText.BookedLetter, [], booker.Name, Periods[period].Text);
        Server.Get<MarriageFeature>().Proclaim(marriage, WeddingLink.Booked);
        return Own;

        int Refuse(MarriageText text)
        {
            booker.Tell(text);
            return Refused;
        }
    }

    [On]
    private void OnDivorced(Divorced divorced)
    {
        if (Bookings.Find(booking => booking.Marriage == divorced.Marriage.Id) is { } booking)
            Close(booking, divorced.Marriage);
    }

    // One for a day that is far ahead now would keep the couple from booking another.
    [On]
    private void OnSetBack(SetBack _)
    {
        foreach (Booking booking in Bookings.FindAll(booking => booking.BeginsAt > Server.Now + Calendar.Day))
        {
            Close(booking, Roster.Find(booking.PaidBy)!.Marriage!);
        }
    }
}
