/*
 * Turns the dungeon tables and a character's progress into the records and red dots that the
 * client shows, and handles buying an entry and sweeping. The entries left are not stored: they
 * are worked out from the dungeon's allowance and the day's Bought and Used counts, so using,
 * buying and giving back only move those counts. A change to them comes before Report, which sends
 * the new record and sets the dots again. The event handlers resend lists or dots when a new day,
 * a level, VIP, the bag or a counted deed may have changed them. Sweeping shares Hindrance with
 * entering, but pays out at once without a run.
 */
using com.proto;

namespace Kel.LocalServer;

// What a player is shown of the dungeons, the day's entries, and sweeping.
public sealed partial class DungeonFeature
{
    /// <summary>How many a result lists.</summary>
    internal const int Fastest = 5;

    /// <summary>
    /// List number of the dungeons that have no tab. OnEntered sends them unasked, and OnEnter
    /// turns a request for one away.
    /// </summary>
    private const int Unlisted = 0;
    private const int SweptResult = 1;

    /// <summary>
    /// The red dot of a list is lit while the player can enter one of its dungeons and the day's calendar still counts
    /// that; that of the button while any is. Further entries are for those who like, and would keep it lit all day.
    /// </summary>
    private const int AnyListFlag = 280;
    private const int TowerFlag = 285;
    /// <summary>
    /// Tab flags are AnyListFlag + tab, so tabs 1 to 4 use 281 to 284. A fifth tab would land on
    /// 285, which is TowerFlag.
    /// </summary>
    private const int LastTab = 4;

    /// <summary>
    /// Entries of 0 means no daily limit, and the answer is then a constant 1. Otherwise a dungeon
    /// that the main line waits for has at least 1: with 2 entries, none bought and 2 used, the
    /// count is 0, but 1 comes out until the quest has what it needs.
    /// </summary>
    public int EntriesLeft(Character character, Dungeon dungeon) => dungeon.Entries == 0 ? 1 : Math.Max(
        CountEntries(character, dungeon),
        IsAwaited(character, dungeon) ? 1 : 0);

    /// <summary>Brings the client's record of it up to date.</summary>
    public void Report(Character character, Dungeon dungeon)
    {
        character.Send(new ResInstanceListByTypeMessage { InstanceInfos = { Describe(character, dungeon) } });
        LightDots(character);
    }

    /// <summary>The best time of each who has won it, the fastest first.</summary>
    internal IEnumerable<(Character Character, int Time)> FastestIn(Dungeon dungeon) => Roster.All
        .Select(character => (character, Time: character.Dungeons.GetValueOrDefault(dungeon.Id)?.BestTime ?? 0))
        .Where(entry => entry.Time > 0).OrderBy(entry => entry.Time).Take(Fastest);

    /// <summary>
    /// Books a use only while a counted entry is left. The extra entry for the main line is
    /// therefore not booked and cannot push the count below zero, and a dungeon without a limit
    /// books nothing as long as no entry was bought for it.
    /// </summary>
    internal void UseEntry(Character character, Dungeon dungeon)
    {
        if (CountEntries(character, dungeon) > 0) character.ProgressIn(dungeon).Used.Add(Calendar);
        LightDots(character);
    }

    /// <summary>After a run that the server has ended.</summary>
    internal void GiveBackEntry(Character character, Dungeon dungeon)
    {
        // With no use counted today nothing is taken back, since a negative count would read in
        // CountEntries as an extra entry.
        DailyCount used = character.ProgressIn(dungeon).Used;
        if (used.Today(Calendar) > 0) used.Add(Calendar, -1);
    }

    /// <summary>What a win gives: the table's reward, and a throw of the dungeon's rows of <c>srv_Drop</c>.</summary>
    internal List<Amount> PrizeOf(Role role, Dungeon dungeon) =>
        [.. dungeon.Reward, .. Server.Get<LootFeature>().Draw(dungeon.Id, dungeon.Level, role)];

    internal IEnumerable<TableRow> PicturesOf(Dungeon dungeon) =>
        Tables["srv_DungeonPicture"].Where(row => row.Int("dungeon") == dungeon.Id);

    internal static IEnumerable<RewardRecord> Records(IEnumerable<Amount> gains) =>
        Amount.Sum(gains).Select(gain => new RewardRecord { modelid = gain.ItemId, num = gain.Count });

    /// <summary>
    /// EntriesLeft and CostFor both ask this, so a quest's dungeon opens without an entry or a
    /// ticket. Level, unlocking and rest are still checked by Hindrance.
    /// </summary>
    private bool IsAwaited(Character character, Dungeon dungeon) =>
        Server.Get<QuestFeature>().MainLineWaitsFor(character, dungeon.Goal, dungeon.Id);

    /// <summary>Whoever has no ticket left gets in all the same where the main line sends him.</summary>
    private Amount[] CostFor(Character character, Dungeon dungeon) =>
        IsAwaited(character, dungeon) && !Bag.CanPay(character, dungeon.Cost) ? [] : dungeon.Cost;

    /// <summary>
    /// Allowance plus today's purchases minus today's uses: 2 entries, 1 bought and 3 used leave 0.
    /// A character without progress in the dungeon has just the allowance.
    /// </summary>
    private int CountEntries(Character character, Dungeon dungeon) => dungeon.Entries
        + (int)(character.Dungeons.GetValueOrDefault(dungeon.Id) is { } own ? own.Bought.Today(Calendar) - own.Used.Today(Calendar) : 0);

    /// <summary>
    /// A limit of 0 means that no entry is for sale, whatever the VIP level. Otherwise the level is
    /// added to it: 2 purchases at VIP 3 make 5.
    /// </summary>
    private static int PurchasesOf(Character character, Dungeon dungeon) =>
        dungeon.Purchases == 0 ? 0 : dungeon.Purchases + character.VipLevel;

    /// <summary>
    /// After is the id of the dungeon that must have earned at least one star first, or 0 for none.
    /// Without progress there the comparison is with null, which is false, so the dungeon stays
    /// locked.
    /// </summary>
    private static bool IsUnlocked(Character character, Dungeon dungeon) =>
        character.Level >= dungeon.Level
            && (dungeon.After == 0 || character.Dungeons.GetValueOrDefault(dungeon.After)?.Stars > 0);

    private InstanceInfo Describe(Character character, Dungeon dungeon)
    {
        // For a dungeon not yet tried, an empty progress serves for this record alone and is not
        // stored with the character.
        DungeonProgress own = character.Dungeons.GetValueOrDefault(dungeon.Id) ?? new();
        IEnumerable<Amount> pictured = PicturesOf(dungeon).SelectMany(row => Amount.Parse(row.Text("reward")));
        // Only the item ids of these are used below, with zeros and repeats taken out, so the
        // amounts play no part.
        Amount[] rewards = [.. pictured, .. dungeon.Reward, .. dungeon.Stages.SelectMany(stage => stage.Reward), .. dungeon.Cards];
        IEnumerable<int> drops = Tables["srv_Drop"].Where(row => row.Int("source") == dungeon.Id).Select(row => row.Int("item"));
        // A stage whose first wave has level 0 makes the shown power follow the player, though
        // never below the dungeon's level: for a dungeon of level 40 a character of 55 is measured
        // at 55, one of 30 at 40. Each stage checked must have a wave.
        bool followsPlayer = dungeon.Stages.Any(stage => stage.Waves[0].Level == 0);
        return new InstanceInfo
        {
            modelID = dungeon.Id,
            name = dungeon.Name,
            type = (int)dungeon.Kind,
            tab = dungeon.List,
            level = dungeon.Level,
            minPlayers = dungeon.FewestRoles,
            maxPlayers = dungeon.MostRoles,
            challengeLeftCount = EntriesLeft(character, dungeon),
            challengeTimeLimit = (int)dungeon.TimeLimit,
            fightAbility = ExpectedPower(followsPlayer ? Math.Max(dungeon.Level, character.Level) : dungeon.Level, character.Job),
            costs = Amount.Join(CostFor(character, dungeon)),
            rewards = string.Join(',', drops.Concat(rewards.Select(reward => reward.ItemId)).Where(item => item != 0).Distinct()),
            star = own.Stars,
            unlock = IsUnlocked(character, dungeon),
            canSweep = dungeon.SweepCost.Length > 0 && own.Stars >= Dungeon.MostStars,
            canTeam = dungeon.MostRoles > 1,
            canSolo = dungeon.FewestRoles <= 1,
            cdEndTime = own.RestsUntil,
            iot = FastestIn(dungeon)
                .Select(best => new InstanceOneTop
                {
                    job = best.Character.Job,
                    sex = best.Character.Sex,
                    pname = best.Character.Name,
                    bestTime = best.Time,
                })
                .FirstOrDefault(),
            bestTime = own.BestTime,
            challengeBuyToalConut = PurchasesOf(character, dungeon),
            buyNum = (int)own.Bought.Today(Calendar),
            moneyId = dungeon.Price.ItemId,
            moneyNum = dungeon.Price.Count,
            isDouble = Server.Get<DoubleRewardFeature>().TimesOf(dungeon),
        };
    }

    /// <summary>
    /// Measures a fresh sheet, not the character's own: the base row for the level, raised to what
    /// is expected there. srv_Role needs a row for whatever level is asked, or this throws.
    /// </summary>
    private int ExpectedPower(int level, int job)
    {
        var sheet = new Sheet();
        sheet.AddBase(Tables["srv_Role"].Find("level", level)!.Value);
        Damage.RaiseToExpected(sheet, level);
        return (int)Attributes.PowerOf(sheet, job);
    }

    /// <summary>
    /// The number may come straight from the client. One that no dungeon has gets an answer without
    /// records.
    /// </summary>
    private void SendList(Player player, int list)
    {
        var message = new ResInstanceListByTypeMessage();
        message.InstanceInfos.AddRange(All.Where(dungeon => dungeon.List == list).Select(dungeon => Describe(player, dungeon)));
        player.Send(message);
    }

    /// <summary>
    /// Takes null so that handlers can pass on a character who has no player at the moment.
    /// </summary>
    private void SendLists(Player? player)
    {
        if (player is null) return;

        foreach (int list in All.Select(static dungeon => dungeon.List).Distinct()) SendList(player, list);
    }

    private void LightDots(Character character)
    {
        if (character.IsBot) return;

        ActivityFeature calendar = Server.Get<ActivityFeature>();
        // Dungeons without a daily limit are left out, as they would never go dark by being used.
        // The Deed is built only to put the question to the calendar; it is not raised.
        Dungeon[] open =
        [
            .. All.Where(dungeon => dungeon.Entries > 0
                && Hindrance(character, dungeon) is null
                && Bag.CanPay(character, CostFor(character, dungeon))
                && calendar.StillCounts(new Deed(character, Goal.Dungeon, dungeon.Id))),
        ];
        for (int tab = 1; tab <= LastTab; tab++)
            character.SetRedPoint(AnyListFlag + tab, open.Any(dungeon => dungeon.List == tab));
        // An open dungeon in list 0 has no tab to lead to, so it does not light the button.
        character.SetRedPoint(AnyListFlag, open.Any(dungeon => dungeon.List is > Unlisted and <= LastTab));
        LightTower(character);
    }

    /// <summary>The one place that takes a ticket, which comes at any time.</summary>
    private void LightTower(Character character)
    {
        // All runs in id order, so this is the tower with the lowest id. The tables must hold one,
        // or First throws.
        Dungeon tower = All.First(static dungeon => dungeon.Kind == DungeonKind.Tower);
        character.SetRedPoint(TowerFlag, Bag.CanPay(character, CostFor(character, tower)) && Hindrance(character, tower) is null);
    }

    /// <summary>
    /// Works out the tower's flag alone, without the pass over all dungeons that LightDots makes.
    /// </summary>
    [On]
    private void OnBagChanged(BagChanged changed)
    {
        if (!changed.Character.IsBot) LightTower(changed.Character);
    }

    [On]
    private void OnEntering(Entering entering) => LightDots(entering.Player);

    // No window asks for these.
    [On]
    private void OnEntered(Entered entered) => SendList(entered.Player, Unlisted);

    // A window that is open has no reason to ask again, and would go on refusing what the new day, or a new level, allows.
    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players)
        {
            LightDots(player);
            SendLists(player);
        }
    }

    // Each VIP level brings one more purchase.
    [On]
    private void OnVipRaised(VipRaised raised) => SendLists(raised.Character.Player);

    /// <summary>
    /// The records carry the limit from PurchasesOf, which reads VipLevel, so those sent before may
    /// be out of date.
    /// </summary>
    [On]
    private void OnVipTrialChanged(VipTrialChanged changed) => SendLists(changed.Character.Player);

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        LightDots(character);
        if (character.Player is not { } player) return;

        // Looks at the whole span gained, not just the last level: from 39 to 42 it finds dungeons
        // of 40, 41 and 42, and sends each list concerned once.
        foreach (int list in All.Where(dungeon => dungeon.Level > gained.From && dungeon.Level <= character.Level)
            .Select(static dungeon => dungeon.List).Distinct())
        {
            SendList(player, list);
        }
    }

    // The calendar has counted it by then.
    [On(Order.Late)]
    private void OnDeed(Deed deed)
    {
        if (deed.Goal == Goal.Dungeon) LightDots(deed.Character);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqInstanceListByTypeMessage request) => SendList(player, request.type);

    /// <summary>
    /// The callback given to TryPay runs this handler from the top, so every check is made again
    /// before a purchase is counted.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnBuyEntry(Player player, ReqBuyInstanceCountMessage request)
    {
        if (Find(request.modelID) is not { } dungeon) player.Tell(DungeonText.Unknown);
        else if (!IsUnlocked(player, dungeon))
            player.Tell(player.Level < dungeon.Level ? DungeonText.LevelTooLow : DungeonText.Locked);
        else if (dungeon.Kind == DungeonKind.Couple && player.Character.Spouse is not { IsOnline: true })
        {
            player.Tell(MarriageText.NeedsSpouse);
        }
        else if (player.Character.ProgressIn(dungeon).Bought.Today(Calendar) >= PurchasesOf(player, dungeon))
        {
            player.Tell(DungeonText.NoPurchases);
        }
        else if (Server.Get<BoundGemFeature>().TryPay(player, dungeon.Price, () => OnBuyEntry(player, request)))
        {
            // Has to come before Report, whose record reads Bought for both the entries left and
            // the purchases made.
            player.Character.ProgressIn(dungeon).Bought.Add(Calendar);
            Report(player, dungeon);
            player.Tell(DungeonText.Bought);
        }
    }

    /// <summary>
    /// A dungeon without a sweep cost is answered as unknown, and a line with rules of its own
    /// refuses sweeping. Payment is the last condition, so a sweep refused earlier costs nothing.
    /// It asks for the full Cost, without the waiver in CostFor.
    /// </summary>
    [Handles(SessionState.InWorld)]
    private void OnSweep(Player player, ReqSweepInstanceMessage request)
    {
        if (Find(request.modelID) is not { SweepCost: [_, ..] } dungeon) player.Tell(DungeonText.Unknown);
        else if (player.Line!.Rules is not null) player.Tell(DungeonText.Busy);
        else if (Hindrance(player, dungeon) is { } hindrance) player.Tell(hindrance);
        else if (player.Character.ProgressIn(dungeon).Stars < Dungeon.MostStars) player.Tell(DungeonText.NeedsStars);
        else if (Bag.TryPay(player, [.. dungeon.SweepCost, .. dungeon.Cost])) Sweep(player, dungeon);
    }

    private void Sweep(Player player, Dungeon dungeon)
    {
        int times = Server.Get<DoubleRewardFeature>().TimesOf(dungeon);
        List<Amount> gains = [.. PrizeOf(player, dungeon)
            .Concat(dungeon.Stages.SelectMany(stage => stage.Reward))
            .Select(gain => gain * times)];
        // Added after the multiplication, so the card counts once: at 2 times, a reward of 100
        // becomes 200 while a card of 50 stays 50.
        if (dungeon.Cards is [_, ..] cards) gains.Add(Dice.Pick(cards));

        // Tickets are won by fighting, or sweeping would pay for itself.
        gains.RemoveAll(gain => dungeon.SweepCost.Any(ticket => ticket.ItemId == gain.ItemId));

        UseEntry(player, dungeon);
        Bag.Give(player, gains, Reason.Dungeon, Showing.Quiet);
        // No run stands behind a sweep, so handlers of this event must allow for a null Run.
        Server.Raise(new DungeonWon(player, dungeon.Id, dungeon.Kind, Run: null));

        // The result's button for once more reads the entries that are left.
        Report(player, dungeon);
        // The card is already picked and among the gains, so no cardID is set here, whereas a
        // fought run deals a draw.
        var result = new ResInstanceFinishMessage
        {
            successful = true,
            star = Dungeon.MostStars,
            fightType = SweptResult,
            instanceType = (int)dungeon.Kind,
        };
        // Carries the factor itself, not a yes or no.
        result.isDouble = times;
        result.rewardRecords.AddRange(Records(gains));
        player.Send(result);
    }
}
