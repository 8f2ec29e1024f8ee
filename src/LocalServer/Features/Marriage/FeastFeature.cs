/*
 * Each Tick takes the bookings in the diary one step on: a herald a minute ahead, a feast while
 * the time runs, a reckoning once it is over. The one feast being held lives in _feast with its
 * Lawn, which owns the props and decides who counts as present; the handlers for tables, fireworks
 * and state requests start from it. Courses served and dishes eaten are kept on the Booking
 * instead, so a new Lawn can be built around a feast that is already under way.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>A guest has eaten at a table of a wedding feast.</summary>
public sealed record Feasted(Character Character) : IDeed
{
    public Deed Deed => new(Character, Goal.Feast);
}

/// <summary>
/// A booked wedding from its herald to its end: the ceremony, the courses, the fireworks, and what those who come gain.
/// </summary>
public sealed class FeastFeature : Feature
{
    private const int FireworkSubType = 430;
    private const int NoFeast = -1;
    private const int IntimacyOfFirework = 5;
    private const long HeraldedBefore = Calendar.Minute;
    private const long BetweenCourses = 5 * Calendar.Minute;
    private const long BetweenToasts = 10 * Calendar.Second;

    private static readonly Amount[] Dish = [Amount.Money(52), new(1430003, 1, Bound: true)];

    /// <summary>
    /// Null while no feast is held. The positional patterns below do not match null, so one test
    /// both checks for a feast and unpacks it.
    /// </summary>
    private (Booking Booking, Marriage Marriage, Lawn Lawn)? _feast;
    private long _nextToastAt;

    private MarriageFeature Marriages => Server.Get<MarriageFeature>();

    private BookingFeature Diary => Server.Get<BookingFeature>();

    public override void Tick()
    {
        // The old lawn goes before the bookings are looked at, so that a wedding which begins the
        // moment another ends finds _feast free.
        if (_feast is var (running, _, _) && !running.IsOn(Server.Now)) ClearAway();
        // Backwards, because Conclude takes its booking out of this list.
        for (int i = Diary.Bookings.Count - 1; i >= 0; i--) Advance(Diary.Bookings[i]);
    }

    /// <summary>A quarter of what a monster of the guest's level gives.</summary>
    private static Amount ExpOfToast(Player guest) => Amount.Exp(3 + guest.Level);

    /// <summary>
    /// Reached through the payer, who must still be married; a divorce closes the booking.
    /// </summary>
    private Marriage MarriageOf(Booking booking) => Roster.Find(booking.PaidBy)!.Marriage!;

    private void Advance(Booking booking)
    {
        if (Server.Now >= booking.EndsAt)
        {
            Conclude(booking, MarriageOf(booking));
        }
        else if (booking.IsOn(Server.Now))
        {
            // The first booking to find no feast keeps the lawn until it is cleared, and one that
            // overlaps it is passed over meanwhile.
            _feast ??= (booking, MarriageOf(booking), new Lawn(Server, Dice, MarriageOf(booking).Partners(Roster)));
            if (_feast is var (running, marriage, lawn) && running == booking) Celebrate(booking, marriage, lawn);
        }
        else if (!booking.IsHeralded && Server.Now >= booking.BeginsAt - HeraldedBefore)
        {
            // A wedding at 12:05 is heralded once, from 12:04 on. If the server starts after
            // 12:05, the branch above takes the booking and there is no herald.
            booking.IsHeralded = true;
            Marriages.Proclaim(MarriageOf(booking), WeddingLink.Soon);
        }
    }

    private void Celebrate(Booking booking, Marriage marriage, Lawn lawn)
    {
        // The first course comes at once and another every five minutes: 12 minutes in, 1 + 12 / 5
        // gives 3, provided q_tablenum is at least 18, three for each of the six tables.
        int courses =
            (int)Math.Min(1 + (Server.Now - booking.BeginsAt) / BetweenCourses, Marriages.Customs.Int("q_tablenum") / Lawn.TableCount);
        if (courses > booking.Courses)
        {
            Marriages.Proclaim(marriage, booking.Courses == 0 ? WeddingLink.Begun : WeddingLink.NewCourse);
            booking.Courses = courses;
        }

        lawn.Tick();
        // Once true it stays true: a partner who only looks in keeps the wedding from being given
        // back, since Conclude then solemnises it at the end.
        booking.IsAttended |= Array.Exists(lawn.Couple, partner => lawn.Holds(partner.Player));

        // The ceremony waits for a partner who is in the game, but not for one who is away.
        bool isAnyHere = Array.Exists(lawn.Couple, partner => lawn.Receives(partner.Player));
        bool isNobodyMissing =
            Array.TrueForAll(
                lawn.Couple, partner => partner.IsBot || !partner.IsOnline || lawn.Receives(partner.Player));
        if (!booking.IsSolemnised && isAnyHere && isNobodyMissing)
        {
            // Happens once for a booking. A repeated wedding is entered as solemnised, so it never
            // comes here for a second present.
            Solemnise(booking, marriage);
            lawn.Salute();
        }

        if (Server.Uptime < _nextToastAt) return;

        _nextToastAt = Server.Uptime + BetweenToasts;
        // Asks for Role, not Player as above, so that a bot partner counts too.
        if (Array.TrueForAll(lawn.Couple, partner => lawn.Holds(partner.Role)))
        {
            Server.Get<FriendFeature>().AddIntimacy(lawn.Couple[0], lawn.Couple[1], 1);
        }

        foreach (Player guest in lawn.Players) Bag.Give(guest, [ExpOfToast(guest)], Reason.WeddingFeast, Showing.Quiet);
    }

    private void Solemnise(Booking booking, Marriage marriage)
    {
        booking.IsSolemnised = true;
        Marriages.Present(marriage, Marriages.Customs.Text("q_weddinggift"));
        foreach (Character partner in marriage.Partners(Roster)) Marriages.Show(partner, MarriageNews.Wed);
    }

    private void Conclude(Booking booking, Marriage marriage)
    {
        // Must come before Close, which gives the payer the wedding back while IsSolemnised is
        // false.
        if (booking is { IsAttended: true, IsSolemnised: false }) Solemnise(booking, marriage);
        Diary.Close(booking, marriage);
        if (booking.IsSolemnised) return;

        foreach (Character partner in marriage.Partners(Roster))
        {
            Server.Get<MailFeature>().Send(partner, MarriageText.MissedSubject, MarriageText.MissedLetter, []);
        }
    }

    private void ClearAway()
    {
        _feast?.Lawn.Clear();
        _feast = null;
    }

    /// <summary>
    /// The count runs over all tables: two dishes at table 0 and one at table 3 make 3.
    /// </summary>
    private void SendState(Player player) => player.Send(_feast is var (booking, _, lawn) && lawn.Holds(player)
        ? new ResMarryInTimeInfoMessage
        {
            gatherTableCount = booking.Tasted.GetValueOrDefault(player.Id)?.Count ?? 0,
            curIntimacy = MarriageFeature.IntimacyOf(lawn.Couple[0]),
        }
        : new ResMarryInTimeInfoMessage { gatherTableCount = NoFeast, curIntimacy = NoFeast });

    [Handles(SessionState.Playing)]
    private void OnState(Player player, ReqMarryInTimeInfoMessage request) => SendState(player);

    [On]
    private void OnIntimacyGained(IntimacyGained gained)
    {
        if (_feast is not var (_, _, lawn) || !lawn.Couple.Contains(gained.One)) return;

        foreach (Player guest in lawn.Players) SendState(guest);
    }

    [On]
    private void OnDivorced(Divorced divorced)
    {
        // BookingFeature closes the booking on the same event; without this the lawn would stand
        // until the booked end.
        if (_feast?.Marriage == divorced.Marriage) ClearAway();
    }

    [On(Order.First)]
    private void OnTouched(Touched touched)
    {
        (Player guest, Monster table) = touched;
        if (_feast is not var (booking, _, lawn) || lawn.NumberOf(table) is not { } number) return;

        // Claimed even when the guest is too far off, since the table belongs to the feast.
        touched.IsAnswered = true;
        if (!NpcFeature.IsNear(guest, table)) return;

        // Every table has one dish of each course for everybody.
        if (booking.Tasted.GetValueOrDefault(guest.Id)?.Count(eaten => eaten == number) >= booking.Courses)
        {
            // With 2 courses out, two dishes at table 0 close that table to the guest but not
            // table 1. A guest with no list yet compares as null, which is never >=, and so may
            // eat.
            guest.Tell(MarriageText.TastedAlready);
        }
        else Server.Get<NpcFeature>().Gather(guest, table, MarriageText.Tasting, () => Serve(guest, booking, number));
    }

    private void Serve(Player guest, Booking booking, int table)
    {
        // Recorded before SendState, so that the count sent includes this dish.
        booking.Tasted.TryAdd(guest.Id, []);
        booking.Tasted[guest.Id].Add(table);
        Bag.Give(guest, Dish, Reason.WeddingFeast);
        SendState(guest);
        Server.Raise(new Feasted(guest));
    }

    [UsesItem(FireworkSubType)]
    private bool OnFirework(ItemUse use)
    {
        Player guest = use.Player;
        if (_feast is not var (_, _, lawn) || !lawn.Holds(guest)) return guest.Refuse(MarriageText.OnlyAtFeast);

        lawn.LetOff(guest);
        // At level 40 this is (3 + 40) * 8 = 344. The intimacy below goes to the couple, not to
        // the guest.
        Bag.Give(guest, [ExpOfToast(guest) * 8], Reason.WeddingFeast, Showing.Quiet);
        Server.Get<FriendFeature>().AddIntimacy(lawn.Couple[0], lawn.Couple[1], IntimacyOfFirework);
        return true;
    }
}
