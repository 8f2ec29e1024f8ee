using com.proto;

namespace Kel.LocalServer;

/// <summary>Who is married to whom, what all see of it, the titles that a couple earns, and divorce.</summary>
public sealed partial class MarriageFeature : Feature
{
    private const int MarriageWindow = 591;
    private const long LongAbsence = 30 * Calendar.Day;

    /// <summary>
    /// The first bride price also holds what is common to all: the conditions, the lawn and its hours.
    /// </summary>
    internal TableRow Customs => Tables["MarryTemplate"][0];

    private List<Marriage> Marriages => Server.State<MarriageRegister>().Marriages;

    public override void Start()
    {
        // The save may have lost one of the two.
        Marriages.RemoveAll(marriage => marriage.Partners(Roster).Contains(null));
        Marriages.ForEach(Join);
        Server.Get<BookingFeature>().Bookings.RemoveAll(booking => Roster.Find(booking.PaidBy)?.Marriage?.Id != booking.Marriage);
    }

    public override void AddLooks(Role role, PlayerAttribute record)
    {
        record.marryPerson = role.Character.Spouse?.Id ?? 0;
        record.marryPersonName = role.Character.Spouse?.Name ?? "";
    }

    public override void AddToSnap(Character character, PlayerSnap snap) =>
        snap.marryOtherId = character.Spouse?.Id ?? 0;

    internal static int IntimacyOf(Character partner) => partner.Friends.GetValueOrDefault(partner.Spouse?.Id ?? 0);

    /// <summary>Shows a married character the pop-up, now or as soon as it can be seen.</summary>
    internal void Show(Character partner, MarriageNews news)
    {
        bool isWatching = partner is { IsOnline: true, Player.HasLoadedMap: true };
        partner.UnseenMarriageNews = isWatching || partner.IsBot ? MarriageNews.None : news;
        if (isWatching)
            partner.Send(new ResTiQinInfosMessage { type = (int)news, playerSnaps = Roster.Snap(partner.Spouse!, partner) });
    }

    internal void Proclaim(Marriage marriage, WeddingLink link) =>
        ChatFeature.Deliver(
            ChatFeature.Link(Protos_ChatType.SYSTEM, (int)link, target: null, marriage.Partners(Roster).Select(partner => partner.Name)),
            Server.Players);

    private static void AnnounceSpouse(Character character) => character.Role?.Announce(
        new AttributeChanged
        {
            type = (int)AttributeCode.Spouse,
            value1 = character.Spouse?.Id ?? 0,
            value = character.Spouse?.Name ?? "",
        });

    private void Join(Marriage marriage)
    {
        Character[] two = marriage.Partners(Roster);
        two[0].Marriage = marriage;
        two[0].Spouse = two[1];
        two[1].Marriage = marriage;
        two[1].Spouse = two[0];
    }

    /// <summary>
    /// Clients look a spouse up among their friends, and offer only friends who are single: so all those
    /// lists go out anew.
    /// </summary>
    private void Publish(Character[] two)
    {
        foreach (Character partner in two)
        {
            AnnounceSpouse(partner);
            Attributes.Recalculate(partner);
        }

        Server.Get<FriendFeature>().RefreshFriendsOf(two);
    }

    private void Divorce(Character leaver)
    {
        Marriage marriage = leaver.Marriage!;
        Character left = leaver.Spouse!;
        Marriages.Remove(marriage);
        foreach (Character partner in (Character[])[leaver, left])
        {
            partner.Tell(MarriageText.Parted, partner.Spouse!.Name);
            partner.Marriage = null;
            partner.Spouse = null;
            partner.UnseenMarriageNews = MarriageNews.None;
            foreach (TableRow row in Tables["LovetitleTemplate"])
                Server.Get<TitleFeature>().Revoke(partner, row.Int("q_title"));
        }

        // Or a late yes to a further bride price would marry them again.
        Withdraw(leaver);
        Publish([leaver, left]);
        Server.Get<MailFeature>().Send(left, MarriageText.PartedSubject, MarriageText.PartedLetter, [], leaver.Name);
        Server.Raise(new Divorced(marriage));
    }

    /// <summary>
    /// There are few bots. Once all of a sex are married, the one whose spouse has stayed away longest is free again.
    /// </summary>
    private void FreeDesertedBots()
    {
        foreach (IGrouping<int, Character> bots in Roster.Bots.Where(bot => !bot.IsSettled).GroupBy(bot => bot.Sex).ToList())
        {
            if (bots.Any(bot => bot.Spouse is null)) continue;

            Character deserted = bots.MinBy(bot => bot.Spouse!.LastSeenAt)!;
            if (Server.Now - deserted.Spouse!.LastSeenAt >= LongAbsence) Divorce(deserted);
        }
    }

    /// <summary>The couple's ring is the finer of the two, so that both earn a title together.</summary>
    private TableRow? RingOfCouple(Character partner) => ((Character?[])[partner, partner.Spouse])
        .Select(Server.Get<RingFeature>().GradeOf).MaxBy(grade => grade?.Int("q_lv") ?? 0);

    private void GrantLoveTitles(Character partner)
    {
        if (partner.Spouse is not { } spouse) return;

        int ringLevel = RingOfCouple(partner)?.Int("q_lv") ?? 0;
        foreach (TableRow row in Tables["LovetitleTemplate"]
            .Where(row => row.Int("q_hunjielevel") <= ringLevel && row.Int("q_qinmidu") <= IntimacyOf(partner)))
        {
            Server.Get<TitleFeature>().Give(partner, row.Int("q_title"));
            Server.Get<TitleFeature>().Give(spouse, row.Int("q_title"));
        }
    }

    [Handles(SessionState.Playing)]
    private void OnInfo(Player player, ReqYinYuanInfosMessage request)
    {
        Character character = player;
        player.Send(new ResYinYuanInfosMessage
        {
            playerSnaps = character.Spouse is { } spouse ? Roster.Snap(spouse, character) : null,
            intimacy = IntimacyOf(character),
            marryDay = Calendar.Today - character.Marriage?.Since + 1 ?? 0,
            ringModelId = RingOfCouple(character)?.Int("q_gradeID") ?? 0,
        });
    }

    [Handles(SessionState.Playing)]
    private void OnDivorce(Player player, ReqLiHunMessage request)
    {
        if (player.Character.Marriage is null) player.Tell(MarriageText.Single);
        else Divorce(player);
    }

    /// <summary>The value of her menu's row is a page of the window.</summary>
    [NpcFunction(MarriageWindow)]
    private bool OnAskedAtMatchmaker(NpcCall call)
    {
        if (call.Player.Level < Customs.Int("q_playerlevel")) return call.Player.Refuse(MarriageText.LevelTooLow);

        call.Player.Send(new ResMenuChoiceMessage { uid = $"{MarriageWindow}", value = $"{call.Value}" });
        return true;
    }

    [On]
    private void OnStarted(Started _) => FreeDesertedBots();

    [On]
    private void OnDayBegan(DayBegan _) => FreeDesertedBots();

    [On(Order.First)]
    private void OnDeleting(Deleting deleting)
    {
        if (deleting.Character.Marriage is not null) Divorce(deleting.Character);
    }

    [On]
    private void OnMapLoaded(MapLoaded loaded)
    {
        // The save may have lost the spouse since.
        if (loaded.Player.Character is { Spouse: not null, UnseenMarriageNews: not MarriageNews.None and var news })
            Show(loaded.Player, news);
    }

    [On]
    private static void OnRenamed(Renamed renamed)
    {
        if (renamed.Character.Spouse is { } spouse) AnnounceSpouse(spouse);
    }

    [On]
    private void OnRingRaised(RingRaised raised) => GrantLoveTitles(raised.Character);

    [On]
    private void OnIntimacyGained(IntimacyGained gained)
    {
        GrantLoveTitles(gained.One);
        BringBotsOfAge(gained.One.IsBot ? gained.Other : gained.One);
    }
}
