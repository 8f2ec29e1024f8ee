/*
 * Counts deeds for the calendar's activities, turns the counts into liveness, and pays the chests
 * that liveness opens. OnDeed hands a deed to Count for each activity that it fits; Count stores
 * the tally, pays what is due and notes the change in _news, which Tick sends grouped by player.
 * Tick also watches the activities that have hours, comparing them with their last state in
 * _rounds. When a day begins, the chests left from the day before go out by mail and the players
 * get fresh lists.
 */
using com.proto;

namespace Kel.LocalServer;

public enum ActivityText
{
    ChestNotEarned = 1260050,
    ChestTaken = 1260051,
}

/// <summary>An activity that has hours has just begun.</summary>
/// <param name="Level">What it asks of those who take part.</param>
public sealed record ActivityOpened(string Name, int Level) : IHappening;

public sealed record LivenessGained(Character Character, int Points) : IDeed
{
    /// <summary>
    /// The points become the deed's Times, so a gain of 20 counts as 20 and not as one.
    /// </summary>
    public Deed Deed => new(Character, Goal.Liveness, Times: Points);
}

/// <param name="Period">The day or the week in which it was counted.</param>
public sealed record ActivityTally(int Period, long Times);

public sealed partial class Character
{
    public Dictionary<int, ActivityTally> Activities { get; init; } = [];

    public DailyCount Liveness { get; init; } = new();

    /// <summary>By their thresholds.</summary>
    public DailyClaims LivenessChests { get; init; } = [];
}

/// <summary>The calendar: deeds count for activities, those give liveness, and that opens the day's chests.</summary>
public sealed class ActivityFeature : Feature
{
    public const int ChestFlag = 270;

    private readonly Dictionary<Activity, (long OpensAt, bool IsOpen)> _rounds = [];
    /// <summary>
    /// A set, so an activity that counts several deeds between two ticks is sent once to each
    /// player.
    /// </summary>
    private readonly HashSet<(Player Player, Activity Activity)> _news = [];
    private List<Activity> _activities = [];

    /// <summary>
    /// Each row of srv_Activity needs a partner in ActivityTemplate; a missing one throws here, at
    /// the start.
    /// </summary>
    public override void Start() => _activities =
        [.. Tables["srv_Activity"].Select(row => new Activity(row, Tables["ActivityTemplate"].Find("q_id", row.Int("id"))!.Value))];

    /// <summary>Whether doing this now would count for an activity of today.</summary>
    public bool StillCounts(Deed deed) => _activities.Exists(activity => activity.Counts(deed, Calendar)
        && (activity.Most == 0 || TimesOf(deed.Character, activity) < activity.Most));

    public override void Tick()
    {
        foreach (Activity activity in _activities)
        {
            if (activity.Hours is { } hours) FollowHours(activity, hours);
        }

        if (_news.Count == 0) return;

        // Only now, so that nothing comes between another feature's request and its answer.
        foreach (var changes in _news.GroupBy(news => news.Player, news => news.Activity))
        {
            SendList(changes.Key, changes, isUpdate: _ => true);
            SendLiveness(changes.Key);
        }

        _news.Clear();
    }

    [On]
    private void OnDeed(Deed deed)
    {
        Character character = deed.Character;
        if (character.IsBot) return;

        foreach (Activity activity in _activities)
        {
            if (activity.Counts(deed, Calendar)) Count(character, activity, deed.Times);
        }
    }

    /// <summary>The battle is closed to those whom it has paid, until the next round.</summary>
    [On]
    private void OnOpenBattleFought(OpenBattleFought fought)
    {
        // Nothing is counted here. The activity is sent again because SendList reads the player's
        // OpenBattleRounds, from which the hours to show are worked out.
        if (fought.Character.Player is { } player)
            _news.UnionWith(_activities.Where(activity => activity.Counts(fought.Deed, Calendar)).Select(activity => (player, activity)));
    }

    [On]
    private void OnEntered(Entered entered) => SendAll(entered.Player);

    // Early, since a reward that another feature owes from yesterday may be the new day's first deed.
    [On(Order.Early)]
    private void OnDayBegan(DayBegan began)
    {
        foreach (Character character in Roster.All.Where(character => character.Liveness.On(began.Before) > 0))
        {
            SendChestsOf(began.Before, character);
        }

        // The lists must go out again, since daily tallies from yesterday now read as zero.
        foreach (Player player in Server.Players) SendAll(player);
    }

    /// <summary>What was earned on a day and not opened by midnight comes by mail.</summary>
    private void SendChestsOf(int day, Character character)
    {
        // Gathered in full before the loop below marks them as taken; a query that ran only later
        // would find none left. With 50 points on that day, chests at 20 and 40 qualify unless
        // they were taken then, and one at 60 does not.
        TableRow[] left =
        [
            .. Tables["srv_Liveness"]
                .Where(chest => chest.Int("points") <= character.Liveness.On(day))
                .Where(chest => !character.LivenessChests.HasOn(day, chest.Int("points"))),
        ];

        // A clock that was days ahead may bring the same day back.
        foreach (TableRow chest in left) character.LivenessChests[chest.Int("points")] = day;
        Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(chest => Amount.Parse(chest.Text("reward")))]);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqActivityListByTypeMessage request) =>
        SendList(
            player, _activities.Where(activity => activity.Category == request.type), activity => request.cacheIDs.Contains(activity.Id));

    [Handles(SessionState.Playing)]
    private void OnClaim(Player player, ReqGetActivityRewardMessage request)
    {
        Character character = player.Character;
        // The index is the chest's threshold in points, not its position in a list. The same
        // number finds the row, is the liveness required today, and is the key under which the
        // chest is noted as taken.
        if (Tables["srv_Liveness"].Find("points", request.index) is not { } chest
            || character.Liveness.Today(Calendar) < request.index)
        {
            player.Tell(ActivityText.ChestNotEarned);
        }
        else if (IsTaken(character, request.index))
        {
            player.Tell(ActivityText.ChestTaken);
        }
        else
        {
            character.LivenessChests.Note(Calendar, request.index);
            Bag.Give(character, Amount.Parse(chest.Text("reward")), Reason.Event);
        }

        // Sent after a refusal too, so that the client sees which chests are really open.
        SendLiveness(player);
    }

    /// <summary>
    /// A tally from another day or week reads as zero, which is why nothing has to reset them. One
    /// made on day 10 is void on day 11, while a weekly one holds as long as the week is the same.
    /// </summary>
    private long TimesOf(Character character, Activity activity) =>
        character.Activities.GetValueOrDefault(activity.Id) is { } tally && tally.Period == activity.PeriodOf(Calendar)
            ? tally.Times
            : 0;

    private bool IsTaken(Character character, int threshold) => character.LivenessChests.HasToday(Calendar, threshold);

    private void Count(Character character, Activity activity, long times)
    {
        long before = TimesOf(character, activity);
        // With a limit of 3, a tally of 2 and a deed of 5 times, this gives 3, so only one time is
        // paid below. At the limit nothing changes and the method ends.
        long now = activity.Most == 0 ? before + times : Math.Min(before + times, activity.Most);
        if (now <= before) return;

        character.Activities[activity.Id] = new ActivityTally(activity.PeriodOf(Calendar), now);
        if (character.Player is { } player) _news.Add((player, activity));
        // The difference of two capped totals, so that the cap holds across deeds. At 10 points a
        // time and at most 25, going from 2 times to 3 gives 25 - 20 = 5.
        int points = activity.LivenessOf(now) - activity.LivenessOf(before);
        character.Liveness.Add(Calendar, points);
        if (activity.Prize is [_, ..] prize)
            Bag.Give(character, Array.ConvertAll(prize, amount => amount * (now - before)), Reason.Event);
        // Raised last, when the tally and the liveness are stored, so that whoever hears of it
        // finds the new totals.
        if (points > 0) Server.Raise(new LivenessGained(character, points));
    }

    /// <summary>Tells of the next round when one is over, and calls the players when it begins.</summary>
    private void FollowHours(Activity activity, Schedule hours)
    {
        long opensAt = hours.OpensAt(Calendar);
        bool isOpen = hours.IsOpen(Calendar);
        bool isKnown = _rounds.TryGetValue(activity, out (long OpensAt, bool IsOpen) before);
        _rounds[activity] = (opensAt, isOpen);
        // The first look only records the state, so a server that starts in the middle of a round
        // calls nobody.
        if (!isKnown || before == (opensAt, isOpen)) return;

        // A new opening time means that another round is now the one to show, so the lists are
        // refreshed and nobody is called. The call needs the same opening time with the round now
        // open: from (18:00, closed) to (18:00, open) it goes out. A round that closes with its
        // time unchanged does neither.
        if (before.OpensAt != opensAt)
        {
            foreach (Player player in Server.Players) SendList(player, [activity], isUpdate: _ => true);
        }
        else if (isOpen)
        {
            Server.Raise(new ActivityOpened(Server.Text(activity.NameText), activity.Level));
            // The event above is raised in any case; only the chat call needs a link to offer.
            if (activity.QuickLink == 0) return;

            var call = new Chat_ResChatMessage { chatType = Protos_ChatType.SYSTEM, function = activity.QuickLink };
            ChatFeature.Deliver(call, Server.Players.Where(player => player.Level >= activity.Level));
        }
    }

    private void SendAll(Player player)
    {
        SendList(player, _activities, isUpdate: _ => false);
        SendLiveness(player);
    }

    private void SendList(Player player, IEnumerable<Activity> activities, Func<Activity, bool> isUpdate)
    {
        var list = new ResActivityListByTypeMessage();
        list.activityInfos.AddRange(
            activities.Select(activity => activity.Describe(
                TimesOf(player, activity), player.Character.OpenBattleRounds.GetValueOrDefault(activity.Id), Calendar, isUpdate(activity))));
        player.Send(list);
    }

    private void SendLiveness(Player player)
    {
        var message = new ResActivityActiveMessage { curActive = (int)player.Character.Liveness.Today(Calendar) };
        message.activityRewards.AddRange(Tables["srv_Liveness"].Select(chest =>
            new ActivityRewards
            {
                active = chest.Int("points"),
                rewards = chest.Text("reward"),
                hasGot = IsTaken(player, chest.Int("points")),
            }));
        player.Send(message);
        // Judged from the message just sent, so the flag and the client's chests agree: it is on
        // while some chest is earned and not yet taken.
        player.Character.SetRedPoint(
            ChestFlag, message.activityRewards.Exists(chest => !chest.hasGot && chest.active <= message.curActive));
    }
}
