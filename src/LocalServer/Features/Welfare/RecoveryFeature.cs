using com.proto;

namespace Kel.LocalServer;

/// <summary>How often an activity was left undone on a day.</summary>
public sealed record MissedActivity(int Activity, int Day, int Times);

public sealed class RecoveryRecord
{
    /// <summary>The first day that has not been looked back on; 0 before the character's first.</summary>
    public int Day { get; set; }

    public List<MissedActivity> Missed { get; init; } = [];

    /// <summary>The player has looked at the list since it last grew.</summary>
    public bool IsSeen { get; set; }

    /// <summary>What each activity that was recovered on <see cref="Day"/> has brought.</summary>
    public Dictionary<int, string> Recovered { get; init; } = [];
}

public sealed partial class Character
{
    public RecoveryRecord Recovery { get; init; } = new();
}

/// <summary>
/// Sells what the calendar's activities of the last days would have brought: half for money, or all for bound gems.
/// </summary>
public sealed class RecoveryFeature : Feature
{
    public const int Everything = -1;
    private const int DaysKept = 3;
    private const int Tenths = 10, PartialTenths = 5;

    private IEnumerable<int> Activities => Tables["srv_Recovery"].Select(row => row.Int("id"));

    [On]
    private void OnEntering(Entering entering) => LookBack(entering.Player);

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players)
        {
            LookBack(player);

            // An open page must not go on showing yesterday's prices.
            if (player.WelfareLists.Contains(WelfareKind.Recovery)) SendList(player);
        }
    }

    // The calendar keeps only an activity's latest day, and a deed may come before this has noticed midnight, or while its
    // character is away.
    [On(Order.First)]
    private void OnDeed(Deed deed)
    {
        if (!deed.Character.IsBot) LookBack(deed.Character);
    }

    // What a character was too young for counts as missed once, so that even a first day has something to recover.
    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character.Player is not { } player) return;

        foreach (int id in Activities)
        {
            int level = ActivityOf(id).Int("q_level");
            if (level > gained.From && level <= player.Level)
                Miss(player, new MissedActivity(id, Calendar.Today - 1, Times: 1));
        }

        UpdateDot(player);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqResourceRecoveryListMessage request)
    {
        player.Character.Recovery.IsSeen = true;
        SendList(player);
        UpdateDot(player);
    }

    [Handles(SessionState.Playing)]
    private void OnRecover(Player player, ReqRecoveryResourceMessage request)
    {
        Character character = player;
        List<MissedActivity> missed = MissedOf(character, request.id);
        if (missed.Count == 0) player.Tell(WelfareReplyText.NothingToRecover);

        bool isPaid = missed.Count > 0 && Server.Get<WelfareFeature>().Admits(player)
            && Server.Get<BoundGemFeature>().TryPay(player, PriceOf(missed, request.recoveryAll), () => OnRecover(player, request));
        if (isPaid)
        {
            character.Recovery.Missed.RemoveAll(missed.Contains);
            int share = request.recoveryAll ? Tenths : PartialTenths;
            foreach (var same in missed.GroupBy(each => each.Activity))
            {
                character.Recovery.Recovered[same.Key] = Amount.Join(RewardOf(character, same, share));
            }

            Bag.Give(character, RewardOf(character, missed, share), Reason.Welfare);
            Server.Raise(new WelfareClaimed(character, WelfareKind.Recovery));
            UpdateDot(character);
        }

        player.Send(new ResRecoveryResourceMessage { success = isPaid });
    }

    private void SendList(Player player)
    {
        RecoveryRecord record = player.Character.Recovery;
        var list = new ResResourceRecoveryListMessage { allRecovery = Describe(player, Everything) };
        list.records.AddRange(
            record.Missed.Select(missed => missed.Activity).Union(record.Recovered.Keys).Select(id => Describe(player, id)));
        player.WelfareLists.Add(WelfareKind.Recovery);
        player.Send(list);
    }

    private void LookBack(Character character)
    {
        RecoveryRecord record = character.Recovery;
        int today = Calendar.Today;
        if (record.Day == today) return;

        for (int day = record.Day == 0 ? today : Math.Max(record.Day, today - DaysKept); day < today; day++)
        {
            foreach (int id in Activities)
            {
                TableRow activity = ActivityOf(id);
                long done = character.Activities.GetValueOrDefault(id) is { } tally && tally.Period == day
                    ? tally.Times
                    : 0;
                int times = (int)(activity.Int("q_activenum") - done);
                if (times > 0 && character.Level >= activity.Int("q_level"))
                    Miss(character, new MissedActivity(id, day, times));
            }
        }

        record.Day = today;
        record.Recovered.Clear();
        record.Missed.RemoveAll(missed => missed.Day < today - DaysKept);
        UpdateDot(character);
    }

    private static void Miss(Character character, MissedActivity missed)
    {
        character.Recovery.Missed.Add(missed);
        character.Recovery.IsSeen = false;
    }

    /// <summary>Nearly everybody has missed something, and recovering costs: a look puts the dot out.</summary>
    private static void UpdateDot(Character character) =>
        character.SetRedPoint((int)WelfareDot.Recovery, character.Recovery is { IsSeen: false, Missed.Count: > 0 });

    private static List<MissedActivity> MissedOf(Character character, int id) =>
        character.Recovery.Missed.FindAll(missed => id == Everything || missed.Activity == id);

    private TableRow ActivityOf(int id) => Tables["ActivityTemplate"].Find("q_id", id)!.Value;

    private TableRow TermsOf(MissedActivity missed) => Tables["srv_Recovery"].Find("id", missed.Activity)!.Value;

    private Amount PriceOf(List<MissedActivity> missed, bool isWhole) =>
        new(
            isWhole ? ItemIds.BoundGems : ItemIds.Money,
            missed.Sum(each => (long)each.Times * TermsOf(each).Int(isWhole ? "gems" : "money")));

    private Amount[] RewardOf(Character character, IEnumerable<MissedActivity> missed, int tenths) =>
    [
        .. from each in missed
           from amount in Amount.Parse(TermsOf(each).Text("items")).Prepend(Amount.Exp(TermsOf(each).Int("exp") * character.Level))
           group amount.Count * each.Times by amount.ItemId into same
           select new Amount(same.Key, same.Sum() * tenths / Tenths, Bound: true),
    ];

    private ResourceRecoveryRecord Describe(Character character, int id)
    {
        List<MissedActivity> missed = MissedOf(character, id);
        string? brought = character.Recovery.Recovered.GetValueOrDefault(id);
        return new ResourceRecoveryRecord
        {
            id = id,
            displayName = id == Everything ? 0 : ActivityOf(id).Int("q_namelan"),
            recovered = brought is not null,
            times = missed.Sum(each => each.Times),

            // Clients list a row without times only if it has days.
            dayCount = Math.Max(1, missed.DistinctBy(each => each.Day).Count()),
            rate = PartialTenths,
            rateCost = $"{PriceOf(missed, isWhole: false)}",
            wholeCost = $"{PriceOf(missed, isWhole: true)}",
            dropItems = brought ?? Amount.Join(RewardOf(character, missed, Tenths)),
        };
    }
}
