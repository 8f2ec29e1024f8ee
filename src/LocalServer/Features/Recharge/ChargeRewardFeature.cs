/*
 * Keeps what each character has charged and spent, and derives from it the goals, the daily gems
 * of cards, the red dots and the window. Completed orders arrive as Recharged and spent gems as
 * ItemsSpent; both add to ChargeRecord, and progress is computed from that record on demand.
 * Claims holds goals and cards together by id, so the ids of srv_ChargeGoal and srv_Billing must
 * not overlap. When a day begins, unclaimed daily goals and card days go out by mail before open
 * windows are sent anew. SeesFirstCharge decides which pages a player gets.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The pages of the window of recharge rewards, by their numbers in the messages.</summary>
public enum ChargePage
{
    /// <summary>
    /// These numbers are also the ids of srv_ChargePage, the page column of srv_ChargeGoal and the
    /// offsets of the red dots, so changing one means changing the tables with it.
    /// </summary>
    FirstCharge = 1,
    DailyCharge = 2,
    SingleCharge = 3,
    TotalCharge = 4,
    DailySpending = 5,
    TotalSpending = 6,
    Cards = 7,
    Plan = 9,
    VipInvestment = 10,
}

public enum ChargeText
{
    ChargeGoal = 1290620,
    SingleGoal = 1290621,
    SpendingGoal = 1290622,
    Progress = 1290623,
    WeaponOfLevel = 1290624,
    AndMore = 1290625,
}

/// <summary>Charges count in the catalogue's money, spending in gems.</summary>
public sealed class ChargeRecord
{
    public long Charged { get; set; }
    public long Spent { get; set; }
    public DailyCount ChargedToday { get; init; } = new();
    /// <summary>
    /// A maximum held in a counter: OnRecharged adds only the amount by which a new charge exceeds
    /// it.
    /// </summary>
    public DailyCount LargestToday { get; init; } = new();
    public DailyCount SpentToday { get; init; } = new();

    /// <summary>Of goals and cards.</summary>
    public DailyClaims Claims { get; init; } = [];

    /// <summary>The first day on which each card no longer pays.</summary>
    public Dictionary<int, int> CardEnds { get; init; } = [];
}

public sealed partial class Character
{
    public ChargeRecord Charges { get; init; } = new();
}

public sealed partial class Player
{
    /// <summary>
    /// Whether the window that it last opened was that of the first charge, which has no other pages. Null before any.
    /// </summary>
    internal bool? SeesFirstCharge { get; set; }
}

/// <summary>
/// The rewards for charging and spending, the cards, and the window that shows them with the investments.
/// </summary>
public sealed partial class ChargeRewardFeature : Feature
{
    /// <summary>
    /// Values of resType in this window's message. Changes is 0 here but 2 in the catalogue's
    /// message, so the constants of the two features can't be shared.
    /// </summary>
    private const int WholeList = 1, Changes = 0;
    private const int FirstChargeWanted = 1;
    private const int RewardsIcon = 538, FirstChargeIcon = 539;

    /// <summary>The red flag of the main screen's button. Each page has this plus its number.</summary>
    private const int RedFlag = 290;

    private InvestmentFeature Investments => Server.Get<InvestmentFeature>();

    /// <summary>
    /// An entry of the catalogue is a card when it runs for a number of days.
    /// </summary>
    private IEnumerable<TableRow> Cards => Tables["srv_Billing"].Where(entry => entry.Int("days") > 0);

    /// <summary>Brings the red dots, and the window if it is open, up to date.</summary>
    internal void Report(Character character, bool isWhole = false)
    {
        // The dots come first because the window is skipped for a character without a player, or
        // whose player has opened neither window yet.
        UpdateRedPoints(character);
        if (character.Player is not { SeesFirstCharge: { } seesFirstCharge } player) return;

        var list = new ResBillingActivityMessage { resType = isWhole ? WholeList : Changes };
        // The filter compares two truths: the first-charge window gets that page alone, the other
        // window gets the pages except that one.
        list.groupInfos.AddRange(Tables["srv_ChargePage"]
            .Where(page => (ChargePage)page.Int("id") == ChargePage.FirstCharge == seesFirstCharge)
            .Select(page => DescribePage(character, page)));
        player.Send(list);
    }

    /// <summary>
    /// Works everything out anew from the record, so it can be called after any change and needs no
    /// earlier state.
    /// </summary>
    internal void UpdateRedPoints(Character character)
    {
        ChargePage[] pages = Enum.GetValues<ChargePage>();
        ChargePage[] lit = Array.FindAll(pages, page => page switch
        {
            ChargePage.Cards => Cards.Any(card => DaysLeft(character, card) > 0 && !IsClaimedToday(character, card)),
            ChargePage.Plan or ChargePage.VipInvestment => Investments.HasDue(character, page),
            _ => GoalsOf(page).Any(goal => IsReached(character, goal) && !IsClaimed(character, goal)),
        });
        // Each flag is set to on or off, so a dot also goes out once its reward is claimed. Cards,
        // page 7, uses flag 297.
        foreach (ChargePage page in pages) character.SetRedPoint(RedFlag + (int)page, lit.Contains(page));
        // The first charge has an icon and a window of its own, so it doesn't light the button of
        // the rewards.
        character.SetRedPoint(RedFlag, Array.Exists(lit, static page => page != ChargePage.FirstCharge));
    }

    [Handles(SessionState.Playing, Type = DataGroup.RechargeWelfare)]
    private void OnList(Player player, ReqLoadPlayerDataMessage request)
    {
        // Once all first-charge goals are claimed, a request for that window gets the rewards
        // window instead. This must be set before Report, which sends no list while it is null.
        player.SeesFirstCharge = request.type2 == FirstChargeWanted && HasFirstChargeLeft(player);
        Report(player, isWhole: true);
    }

    /// <summary>
    /// The id is looked up among the goals first and then in the catalogue; an unknown one counts
    /// as not reached. A catalogue entry that isn't a card has no days left and ends the same way.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnClaim(Player player, ReqBillingActivityReplyMessage request)
    {
        Character character = player;
        (bool isReached, bool isClaimed, Amount[] reward) =
            Tables["srv_ChargeGoal"].Find(
                "id", request.bid) is { } goal ? (IsReached(character, goal), IsClaimed(character, goal), RewardOf(character, goal))
            : Tables["srv_Billing"].Find("id", request.bid) is { } card
                ? (DaysLeft(character, card) > 0, IsClaimedToday(character, card), [DailyGems(card)])
                : (false, false, []);
        if (!isReached) player.Tell(BillingText.NotReached);
        else if (isClaimed) player.Tell(BillingText.Claimed);
        else
        {
            // Noted before Report, which reads the claims to show the reward as taken. The icons
            // follow because claiming the last first-charge goal switches that icon off.
            character.Charges.Claims.Note(Calendar, request.bid);
            Bag.Give(character, reward, Reason.Recharge);
            Report(character);
            SendIcons(player);
        }
    }

    [On]
    private void OnRecharged(Recharged recharged)
    {
        ChargeRecord record = recharged.Character.Charges;
        TableRow entry = recharged.Entry;
        int money = entry.Int("money");
        record.Charged += money;
        record.ChargedToday.Add(Calendar, money);
        // Adds just the excess: with 30 as the largest so far, a charge of 98 adds 68 and makes it
        // 98, while a charge of 6 adds 0.
        record.LargestToday.Add(Calendar, Math.Max(0, money - record.LargestToday.Today(Calendar)));
        if (entry.Int("days") > 0)
        {
            // Buying again extends a running card. On day 100 a card of 30 days ends at 130 and
            // pays for days 100 to 129; with 5 days left it would end at 135. DaysLeft is 0 for a
            // card that has run out, so the gap isn't counted.
            record.CardEnds[entry.Int("id")] = Calendar.Today + DaysLeft(recharged.Character, entry) + entry.Int("days");
        }

        Report(recharged.Character);
    }

    /// <summary>
    /// Bound gems don't count as spending. Only the dots are brought up to date here; no new list
    /// is sent to an open window.
    /// </summary>
    [On]
    private void OnSpent(ItemsSpent spent)
    {
        if (spent.Amount.ItemId != ItemIds.Gems) return;

        spent.Character.Charges.Spent += spent.Amount.Count;
        spent.Character.Charges.SpentToday.Add(Calendar, spent.Amount.Count);
        UpdateRedPoints(spent.Character);
    }

    [On]
    private void OnEntering(Entering entering) => UpdateRedPoints(entering.Player);

    [On]
    private void OnEntered(Entered entered) => SendIcons(entered.Player);

    /// <summary>
    /// A new level can make a row of the investment plan due, which lights that page.
    /// </summary>
    [On]
    private void OnLevelGained(LevelGained gained) => UpdateRedPoints(gained.Character);

    // Only a whole list makes a client forget the days that were claimed in an earlier cycle.
    [On]
    private void OnDayBegan(DayBegan began)
    {
        // Goes through the roster and not the connected players, so that characters without a
        // player get their mail too.
        foreach (Character character in Roster.All)
        {
            SendGoalsOf(began.Before, character);
            SendCardDays(began, character);
        }

        foreach (Player player in Server.Players) Report(player, isWhole: true);
    }

    /// <summary>What was reached on a day and not claimed by midnight comes by mail.</summary>
    private void SendGoalsOf(int day, Character character)
    {
        ChargeRecord record = character.Charges;
        // LargestToday needs no check of its own, since it can be above 0 only when something was
        // charged that day.
        if (record.ChargedToday.On(day) + record.SpentToday.On(day) == 0) return;

        TableRow[] left =
        [
            .. Tables["srv_ChargeGoal"]
                .Where(goal => IsDaily((ChargePage)goal.Int("page")))
                .Where(goal => ProgressOn(day, character, (ChargePage)goal.Int("page")) >= goal.Int("needed"))
                .Where(goal => !record.Claims.HasOn(day, goal.Int("id"))),
        ];

        // A clock that was days ahead may bring the same day back.
        foreach (TableRow goal in left) record.Claims[goal.Int("id")] = day;
        // RewardOf is applied per goal, so the mail holds the same items that a claim by hand
        // would have given.
        Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(goal => RewardOf(character, goal))]);
    }

    /// <summary>A card brings all that its tag promises, also for days on which the server didn't run.</summary>
    private void SendCardDays(DayBegan began, Character character)
    {
        ChargeRecord record = character.Charges;
        foreach (TableRow card in Cards)
        {
            int id = card.Int("id");
            // Pays the days from first up to but not including end. If the day goes from 100 to
            // 103 with day 100 claimed and the card ending at 130, first is 101 and end is 103:
            // two days are mailed, and 103 is left to claim by hand. A card never bought has end 0
            // and is skipped.
            int first = Math.Max(began.Before, record.Claims.GetValueOrDefault(id) + 1);
            int end = Math.Min(began.Day, record.CardEnds.GetValueOrDefault(id));
            if (first >= end) continue;

            // Marks the last mailed day as claimed, so that the next run starts after it and no
            // day is paid twice.
            record.Claims[id] = end - 1;
            Server.Get<MailFeature>().SendUnclaimed(character, [DailyGems(card) * (end - first)]);
        }
    }

    /// <summary>
    /// The icon of the first charge gets 1 while any of its goals is unclaimed, reached or not.
    /// </summary>
    private void SendIcons(Player player) => player.Send(new ResShowIconMessage
    {
        icons =
        {
            new iconData { iconId = RewardsIcon, type = 1 },
            new iconData { iconId = FirstChargeIcon, type = HasFirstChargeLeft(player) ? 1 : 0 },
        },
    });

    private static Amount DailyGems(TableRow card) => new(ItemIds.BoundGems, card.Int("daily"));

    /// <summary>
    /// Decides whether a claim lasts for a day or for good, whether leftovers are mailed and
    /// whether the head has an end time. A new daily page also needs its own case in ProgressOn.
    /// </summary>
    private static bool IsDaily(ChargePage page) =>
        page is ChargePage.DailyCharge or ChargePage.SingleCharge or ChargePage.DailySpending;

    private bool HasFirstChargeLeft(Character character) =>
        GoalsOf(ChargePage.FirstCharge).Any(goal => !IsClaimed(character, goal));

    private IEnumerable<TableRow> GoalsOf(ChargePage page) =>
        Tables["srv_ChargeGoal"].Where(goal => goal.Int("page") == (int)page);

    private long Progress(Character character, ChargePage page) => ProgressOn(Calendar.Today, character, page);

    /// <summary>
    /// Takes the day as a parameter because SendGoalsOf asks about one that has ended. The lifetime
    /// totals ignore it; FirstCharge and TotalCharge share the last case.
    /// </summary>
    private static long ProgressOn(int day, Character character, ChargePage page) => page switch
    {
        ChargePage.DailyCharge => character.Charges.ChargedToday.On(day),
        ChargePage.SingleCharge => character.Charges.LargestToday.On(day),
        ChargePage.DailySpending => character.Charges.SpentToday.On(day),
        ChargePage.TotalSpending => character.Charges.Spent,
        _ => character.Charges.Charged,
    };

    private bool IsReached(Character character, TableRow goal) =>
        Progress(character, (ChargePage)goal.Int("page")) >= goal.Int("needed");

    /// <summary>
    /// A daily goal is claimed only if its noted day is today; for the others any entry counts,
    /// whatever its day.
    /// </summary>
    private bool IsClaimed(Character character, TableRow goal) =>
        IsDaily((ChargePage)goal.Int("page"))
            ? IsClaimedToday(character, goal)
            : character.Charges.Claims.ContainsKey(goal.Int("id"));

    private bool IsClaimedToday(Character character, TableRow row) =>
        character.Charges.Claims.HasToday(Calendar, row.Int("id"));

    /// <summary>
    /// Today is included: with an end of 130, day 129 gives 1 and day 130 gives 0. A card never
    /// bought also gives 0.
    /// </summary>
    private int DaysLeft(Character character, TableRow card) =>
        Math.Max(0, character.Charges.CardEnds.GetValueOrDefault(card.Int("id")) - Calendar.Today);

    /// <summary>Of several weapons, the character gets the one of its occupation.</summary>
    private Amount[] RewardOf(Character character, TableRow goal) =>
        Array.FindAll(Amount.ParseBound(goal.Text("items")), item => Bag.Suits(character, item.ItemId));
}
