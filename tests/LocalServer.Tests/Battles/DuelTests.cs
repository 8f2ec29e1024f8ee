/*
 * Plays ladder duels and peak fights to their end and checks ranks, entries, rewards and season
 * letters. Offer asks for the opponents on show, Challenge picks one and waits out the countdown,
 * and Fight adds the fall of one side, the way out and the result message. A challenge holds only
 * for an opponent on the current offer, so a test asks anew before a ladder fight. Side 0 is the
 * client and side 1 the opponent. Restarts and clock jumps stand for days and months away.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class DuelTests : BattleTest
{
    public DuelTests()
    {
        // Leaves twenty hours until midnight, so that entries and ranks turn over only when a test
        // wants it.
        Server.Execute("clock +1d");
        Server.Execute("clock 04:00");
    }

    private LadderFeature Ladder => Server.Get<LadderFeature>();

    [Fact]
    public void A_win_takes_the_losers_place_and_a_defeat_or_flight_changes_none()
    {
        HeadlessClient client = Veteran(level: 23);
        Character own = PlayerOf(client);
        // Leaving without a blow is a flight: it costs one of five entries and brings neither rank
        // nor Exploit.
        Challenge(client, Offer(client)[0]);
        Leave(client);
        Assert.Equal((0, 0, 4), (Ladder.RankOf(own), Exploit(own), RecordOf(client, BattleKind.Ladder).challengeLeftCount));

        PlayerSnapInfo first = Offer(client)[2];
        Assert.Equal(first.rankNum, Fight(client, first, loser: 1).tianTiRankNum);
        // The winner had no rank yet, so he is put in and the loser moves down by one.
        Assert.Equal(first.rankNum + 1, Ladder.RankOf(Server.Roster.Find(first.playerSnap!.id)!));

        PlayerSnapInfo second = Offer(client)[0];
        Assert.Equal(second.rankNum, Fight(client, second, loser: 1).tianTiRankNum);
        // Now the winner has a rank, and the loser gets that one in exchange.
        Assert.Equal(first.rankNum, Ladder.RankOf(Server.Roster.Find(second.playerSnap!.id)!));
        Assert.False(Fight(client, Offer(client)[0], loser: 0).successful);
        Assert.Empty(own.Enemies);

        Restart();
        Assert.Equal(second.rankNum, RecordOf(Return(), BattleKind.Ladder).rankNum);
    }

    [Fact]
    public void Only_one_who_is_on_offer_can_be_challenged_and_only_with_an_entry()
    {
        HeadlessClient client = Veteran();
        List<PlayerSnapInfo> offer = Offer(client);
        // Oneself, nobody, and the last of the ladder, who is not on this offer.
        foreach (long id in (long[])[client.RoleId, 0, Ladder.Standings[^1].Id])
        {
            client.Send(new ReqChallengeTianTiMessage { playerId = id });
            AssertTold(client, BattleText.NotOffered);
        }

        Fight(client, offer[0], loser: 0);
        client.Discard();
        // The opponent was on the offer before the fight, and the fight has used that offer up.
        client.Send(new ReqChallengeTianTiMessage { playerId = offer[0].playerSnap!.id });
        AssertTold(client, BattleText.NotOffered);

        // The top of the ladder has three to choose from too. A client proposes the last, who is ahead as long as anybody is.
        for (int fight = 0; fight < 4; fight++)
        {
            offer = Offer(client);
            int own = Ladder.RankOf(PlayerOf(client));
            Assert.True(own <= 1 || offer[^1].rankNum < own);
            Fight(client, offer.MinBy(opponent => opponent.rankNum)!, loser: 1);
        }

        // Four wins after the one defeat have spent the five entries and led to the top, so the
        // offer now lies below: 2, 3 and 4.
        Assert.Equal([2, 3, 4], (offer = Offer(client)).Select(opponent => opponent.rankNum));
        client.Discard();
        client.Send(new ReqChallengeTianTiMessage { playerId = offer[0].playerSnap!.id });
        AssertTold(client, DungeonText.NoEntries);

        // The list may stand open at midnight.
        Server.Execute("clock +1d");
        Server.Advance(1);
        // Taken without a request: the new day's record comes by itself.
        Assert.Equal(
            5, client.Take<ResBattleGroundInfoMessage>()[^1].bg.Single(record => record.battleGroundType == BattleKind.Ladder).challengeLeftCount);
    }

    [Fact]
    public void A_players_double_has_its_look_and_strength_and_falls_without_harm_to_it()
    {
        HeadlessClient ann = Veteran("甲一", 60);
        HeadlessClient bo = Veteran("乙二", 60);
        // A first win puts her on the ladder, so that she can be on offer to the other.
        Fight(ann, Offer(ann)[0], loser: 1);
        PlayerOf(ann).Character.WornLooks[1] = 1101;
        PlayerSnapInfo shown = Offer(bo).Single(opponent => opponent.playerSnap!.id == ann.RoleId);
        BattleRules battle = Challenge(bo, shown);

        Role twin = battle.Combatants[1].Role;
        Assert.Equal((ann.RoleId, PlayerOf(ann).MaxHp, shown.playerSnap!.fight), (twin.Id, twin.MaxHp, twin.Character.Power));
        Assert.Equal(1101, Assert.Single(twin.Describe().artifactWear).modelId);
        Fell(battle, 1);
        Leave(bo);
        AssertOutside(PlayerOf(ann));
        // The double carries her id, so this makes sure that the roster still leads to her own
        // role.
        Assert.Same(PlayerOf(ann), Server.Roster.Find(ann.RoleId)!.Role);
    }

    [Fact]
    public void The_days_rank_is_paid_once_also_when_the_server_was_off_at_midnight()
    {
        HeadlessClient client = Veteran(level: 60);
        Fight(client, Offer(client)[0], loser: 1);
        client.Send(new ReqTianTiRankRewardMessage());
        // The reward asked for on the first day pays nothing: the 20 come from the win. The next
        // day adds 200 once, which makes 220.
        Assert.Equal(20, Exploit(PlayerOf(client)));

        Restart(daysLater: 1);
        client = Return();
        Server.Advance(1);
        client.Send(new ReqTianTiRankRewardMessage());
        client.Send(new ReqTianTiRankRewardMessage());
        Assert.Equal([true, false], client.Take<ResTianTiRankRewardMessage>().Select(answer => answer.isReward));
        Assert.Equal(220, Exploit(PlayerOf(client)));
    }

    [Fact]
    public void A_seasons_end_pays_once_for_what_was_fought_in_it_and_takes_the_points()
    {
        Server.Execute("clock 10th");
        HeadlessClient client = Veteran(level: 60);
        Fight(client, Offer(client)[0], loser: 1);
        long id = client.RoleId;
        Restart();

        // The player is away through both months.
        for (int month = 0; month < 2; month++) Restart(daysLater: 31);

        Character own = Server.Roster.Find(id)!;
        // One pair of letters in spite of two month ends, because no fight fell into the second
        // season.
        Assert.Equal([(BattleText.SeasonRankLetter, "1", 1500), (BattleText.SeasonLadderLetter, "25", 100)],
            own.Mails.Where(mail => mail.SubjectId == (int)BattleText.SeasonSubject)
                .Select(mail => (
                    (BattleText)mail.BodyId, mail.Values[0], (int)mail.Attachments.Single(item => item.ModelId == ItemIds.Exploit).Count)));
        Assert.Equal((0, 1), (own.RecordIn(BattleKind.Ladder).Points, Ladder.RankOf(own)));
    }

    [Fact]
    public void The_peak_fights_experience_grows_with_the_streak_which_running_out_of_time_ends()
    {
        HeadlessClient client = Veteran(level: 50);
        List<(int, long)> results = [];
        // A win pays 1500 and 150 more for each one before it in the streak. The defeat pays 500
        // and sets the streak to 0, so the next win is worth 1500 again.
        foreach (bool wins in (bool[])[true, true, true, false, true])
        {
            client.Send(new ReqPeakFightMessage());
            BattleRules battle = Arrive(client);
            if (wins) Fell(battle, 1);
            else Pass(91, client);
            ResInstanceFinishMessage result = Assert.Single(client.Take<ResInstanceFinishMessage>());
            results.Add((result.winningStreakCount, result.rewardRecords[0].num));
            Leave(client);
        }

        Assert.Equal([(1, 1500), (2, 1650), (3, 1800), (0, 500), (1, 1500)], results);
    }

    [Fact]
    public void Whoever_lays_down_the_weapons_gets_no_beginner_for_the_peak_fight()
    {
        HeadlessClient client = At(Town, 128, 121);
        Server.Execute("level 60");
        Character beginner = Of(Veteran("乙二", 20));
        // Levels the beginner up until his power is at least nine tenths of the client's. He would
        // then match by power, yet the opponent must be of level 60.
        for (int level = 20; beginner.Power * 10 < Of(client).Power * 9; level++) Server.Execute($"@乙二 level {level}");
        Assert.InRange(beginner.Level, 20, 50);

        client.Send(new ReqPeakFightMessage());
        Assert.Equal(60, Arrive(client).Combatants[1].Role.Level);
    }

    [Fact]
    public void A_duel_that_ends_with_the_server_counts_for_nothing()
    {
        HeadlessClient client = HeadlessClient.InWorld(Server, "拾星");
        Server.Execute("@拾星 level 30");
        client.Send(new ReqPeakFightMessage());
        Arrive(client);
        Assert.Equal(4, RecordOf(client, BattleKind.Peak).challengeLeftCount);

        Restart();
        // The entry spent on the unfinished fight is back after the restart.
        Assert.Equal(5, RecordOf(Return("拾星"), BattleKind.Peak).challengeLeftCount);
    }

    private static List<PlayerSnapInfo> Offer(HeadlessClient client)
    {
        client.Send(new ReqTiamTiPlayerInfoMessage());
        return Assert.Single(client.Take<ResTianTiPlayerInfoMessage>()).playerSnapInfo;
    }

    private BattleRules Challenge(HeadlessClient client, PlayerSnapInfo opponent)
    {
        client.Send(new ReqChallengeTianTiMessage { playerId = opponent.playerSnap!.id });
        return Arrive(client);
    }

    private ResInstanceFinishMessage Fight(HeadlessClient client, PlayerSnapInfo opponent, int loser)
    {
        Fell(Challenge(client, opponent), loser);
        Leave(client);
        return Assert.Single(client.Take<ResInstanceFinishMessage>());
    }
}
