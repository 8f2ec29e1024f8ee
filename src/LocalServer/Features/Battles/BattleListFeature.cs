/*
 * Builds the battle list from each character's records, which are kept by kind of battle, and
 * hands out the daily chests. Note changes points and wins after a fight, and a chest counts as
 * earned once the day's fights reach its number of matches. OnChest gives it on request;
 * OnDayBegan mails what was left from the day before, and the list then goes out again. LightDot
 * must follow whatever can earn or empty a chest, since the dot is set only when it is called.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// What a player is shown of all kinds of battle, their points and dans, and the chests for the day's matches.
/// </summary>
public sealed class BattleListFeature : Feature
{
    private const int RewardFlag = 350;

    private MatchFeature Matches => Server.Get<MatchFeature>();

    private LadderFeature Ladder => Server.Get<LadderFeature>();

    /// <summary>Counts a fight, and gives or takes the points that it is worth.</summary>
    internal BattleRecord Note(Character character, int kind, Outcome outcome, int points)
    {
        // Points stay between 0 and the highest limit of any dan: 10 points less 25 give 0.
        // Fought, which the chests go by, is not raised here.
        BattleRecord record = character.RecordIn(kind);
        record.Points = Math.Clamp(
            record.Points + points, 0, Tables["BattleGroundIntegralTemplate"].Max(dan => dan.Int("q_maxIntegral")));
        // Any outcome but a win ends the streak, and leaves the wins as they are.
        if (outcome != Outcome.Won)
        {
            record.Streak = new();
            return record;
        }

        record.Wins++;
        record.Won.Add(Calendar);
        record.Streak.Add(Calendar);
        return record;
    }

    /// <summary>By the opening times in a kind's row. Without any it is always open.</summary>
    internal bool IsOpen(TableRow kind) =>
        LimitTime.IsOpen(kind.Text("q_startTime"), Calendar.WallClock, lead: 0, out _) == true;

    /// <summary>The character's row of <c>BattleGroundIntegralTemplate</c> in that kind.</summary>
    internal TableRow DanOf(Character character, int kind) =>
        Tables["BattleGroundIntegralTemplate"]
            .Last(dan => dan.Int("q_minIntegral") <= (character.Battles.GetValueOrDefault(kind)?.Points ?? 0));

    /// <summary>Lit while a chest or the ladder's reward waits.</summary>
    internal void LightDot(Character character) => character.SetRedPoint(RewardFlag,
        character.LadderRewardRank != 0
            || character.Battles.Keys.Any(kind => ChestsOf(character, kind).Any(chest => chest is { isOver: true, isGet: false })));

    private IEnumerable<TableRow> ChestRows(int kind) =>
        Tables["srv_BattleChest"].Where(row => row.Int("kind") == kind);

    private IEnumerable<BattleGroundRewards> ChestsOf(Character character, int kind) =>
        ChestRows(kind).Select(row => DescribeChest(character, row));

    /// <summary>
    /// Tells whether a chest is earned today (isOver) and whether it is already taken (isGet).
    /// Without a record both are false, because comparing null with a number gives false.
    /// </summary>
    private BattleGroundRewards DescribeChest(Character character, TableRow chest)
    {
        BattleRecord? record = character.Battles.GetValueOrDefault(chest.Int("kind"));
        int matches = chest.Int("matches");
        return new()
        {
            sessionNum = matches,
            isOver = record?.Fought.Today(Calendar) >= matches,
            isGet = record?.Chests.HasToday(Calendar, matches) == true,
        };
    }

    /// <summary>
    /// Fills in what match kinds and ladder rows have in common; SendList adds the rest.
    /// </summary>
    private BattleGround Describe(Character character, TableRow row)
    {
        int kind = row.Int("q_battletype");
        // A blank record stands in for a kind never fought and isn't stored, so looking at the
        // list changes nothing.
        BattleRecord record = character.Battles.GetValueOrDefault(kind) ?? new();
        TableRow dan = DanOf(character, kind);
        return new BattleGround
        {
            battleGroundType = kind,
            battleGroundModelId = row.Int("q_id"),
            languageId = row.Int("q_languageId"),
            startTime = row.Text("q_startTime"),
            danGradin = dan.Int("q_danGradin"),
            battleGroundNum = record.Points,
            integralMinLimit = dan.Int("q_minIntegral"),
            integralMaxLimit = dan.Int("q_maxIntegral"),
            toDayVictoryCount = (int)record.Won.Today(Calendar),
            toDayGetGxploit = (int)record.Exploit.Today(Calendar),
            fight = character.Power,
        };
    }

    /// <summary>What was earned on a day and not opened by midnight comes by mail.</summary>
    [On]
    private void OnDayBegan(DayBegan began)
    {
        foreach (Character character in Roster.All.Where(static character => character.Battles.Count > 0))
        {
            // The array is needed: the next line marks these chests as taken, and a lazy query run
            // again for the mail would then find none.
            TableRow[] left = [.. Tables["srv_BattleChest"].Where(chest => IsLeft(character, chest, began.Before))];
            // Marked under the day that ended, so the same chest can be earned again today.
            foreach (TableRow chest in left) character.RecordIn(chest.Int("kind")).Chests[chest.Int("matches")] = began.Before;
            Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(chest => Amount.Parse(chest.Text("reward")))]);
        }
    }

    /// <summary>
    /// Earned on that day and not taken on it. A kind without a record has nothing left.
    /// </summary>
    private static bool IsLeft(Character character, TableRow chest, int day) =>
        character.Battles.GetValueOrDefault(chest.Int("kind")) is { } record
        && record.Fought.On(day) >= chest.Int("matches")
        && !record.Chests.HasOn(day, chest.Int("matches"));

    // An open list would go on refusing what the new day allows.
    [On(Order.Late)]
    private void OnNewCounts(DayBegan _)
    {
        foreach (Player player in Server.Players) SendList(player);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqBattleGroundInfoMessage request) => SendList(player);

    /// <summary>
    /// The entries come from two sources: first the kinds of MatchFeature with their chests, then
    /// the rows of HighladderTemplate with the entries left in their dungeons.
    /// </summary>
    private void SendList(Player player)
    {
        var list = new ResBattleGroundInfoMessage();
        foreach (MatchKind kind in Matches.Kinds)
        {
            BattleGround entry = Describe(player, kind.Row);
            entry.exploitLimit = kind.ExploitLimit;
            entry.mappingIcon = (int)Matches.ButtonOf(player, kind);
            entry.punishmentTime = player.Character.BarredUntil;
            // The size of a match kind serves as the kind number in srv_BattleChest.
            entry.br.AddRange(ChestsOf(player, kind.Size));
            list.bg.Add(entry);
        }

        DungeonFeature dungeons = Server.Get<DungeonFeature>();
        foreach (TableRow row in Tables["HighladderTemplate"])
        {
            BattleGround entry = Describe(player, row);
            // Each row must name a dungeon that Find knows, or there is nothing to count entries
            // for.
            entry.challengeLeftCount = dungeons.EntriesLeft(player, dungeons.Find(row.Int("q_instanceId"))!);
            if (entry.battleGroundType == BattleKind.Ladder)
            {
                entry.rankNum = Ladder.RankOf(player);
                // The ladder's reward has no row among the chests, so it is shown as a single
                // chest, earned and not yet taken.
                if (player.Character.LadderRewardRank != 0) entry.br.Add(new BattleGroundRewards { isOver = true });
            }

            list.bg.Add(entry);
        }

        player.Send(list);
    }

    /// <summary>
    /// The request's battleGroundModelId is matched against a chest's kind, not against the q_id
    /// that Describe sends under that name.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnChest(Player player, ReqBattleGroundGetRewardsMessage request)
    {
        // Exactly one row must fit the kind and number of matches; with none or several the player
        // is told so and gets no reply message.
        if (ChestRows(request.battleGroundModelId).Where(row => row.Int("matches") == request.sessionNum).ToArray() is not [var chest])
        {
            player.Tell(BattleText.Unknown);
            return;
        }

        if (DescribeChest(player, chest) is { isOver: true, isGet: false })
        {
            // Noted before the reward is given, so asking again on the same day finds the chest
            // taken. The dot is worked out after that, or it would still count this chest.
            player.Character.RecordIn(request.battleGroundModelId).Chests.Note(Calendar, request.sessionNum);
            Bag.Give(player, Amount.Parse(chest.Text("reward")), Reason.Battle);
            LightDot(player);
        }
        else
        {
            player.Tell(BattleText.NoChest);
        }

        // Described afresh and sent after a refusal too, so the client ends up with the present
        // state either way.
        player.Send(new ResBattleGroundGetRewardsMessage { br = DescribeChest(player, chest) });
    }

    /// <summary>
    /// A chest or ladder reward may have been waiting since before the player came in.
    /// </summary>
    [On]
    private void OnEntering(Entering entering) => LightDot(entering.Player);

    /// <summary>
    /// This fight may have been the one that completes a chest's number of matches.
    /// </summary>
    [On]
    private void OnFought(BattleFought fought) => LightDot(fought.Character);
}
