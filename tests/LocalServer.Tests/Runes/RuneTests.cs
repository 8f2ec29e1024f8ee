/*
 * Checks the rules for placing, raising and resolving runes, and the tower whose floors are
 * climbed one after another. The first test works on bag items and holes through the helpers of
 * RelicTest. The second enters the tower with Climb, clears floors by command and reads the
 * progress from RuneFloor, the prizes and the records of who was first.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class RuneTests : RelicTest
{
    private const int BetterAttackRune = 2301003;
    private const int DefenceRune = 2303002;
    private const int RuneDust = 2399001;
    private const int RuneExp = 1117001;
    private const int RuneEssence = 1118001;

    [Fact]
    public void Runes_keep_to_their_holes_and_floors_and_give_back_what_their_levels_cost()
    {
        long attack = Gain(AttackRune);
        long better = Gain(BetterAttackRune);
        long defence = Gain(DefenceRune);
        long dust = Gain(RuneDust);
        Refused(Inlay(attack, 3), RuneText.HoleLocked);
        // A hole that does not exist is answered like one that is still locked.
        Refused(Inlay(attack, 99), RuneText.HoleLocked);
        Refused(Inlay(defence, 1), RuneText.RuneLocked);
        Refused(Inlay(dust, 1), RuneText.DoesNotFit);
        Refused(new ReqRuneLevelUpMessage { pos = 1 }, RuneText.HoleEmpty);
        Client.Send(Inlay(attack, 1));
        Refused(Inlay(better, 2), RuneText.KindInlaid);

        Server.Execute($"give {RuneExp} 400");
        for (int level = 2; level <= 5; level++) Client.Send(new ReqRuneLevelUpMessage { pos = 1 });
        Refused(new ReqRuneLevelUpMessage { pos = 1 }, RuneText.TopLevel);
        long left = Held(RuneExp);
        // Hole 1 already holds a rune of this kind, which blocks hole 2 but not an exchange in
        // place. The raised rune returns to the bag.
        Client.Send(Inlay(better, 1));

        // One bad entry refuses the whole request: nothing offered, the same rune twice, an inlaid
        // rune, or something that is no rune.
        foreach (long[] unsound in (long[][])[[], [attack, attack], [attack, better], [attack, Gain(Lamp)]])
            Assert.False(Resolve(unsound));
        Assert.True(Resolve(attack, dust));
        // The four levels give back 400, and each of the two resolved items adds 20 and one
        // essence.
        Assert.Equal((left + 400 + 20 + 20, 2L), (Held(RuneExp), Held(RuneEssence)));
    }

    [Fact]
    public void The_tower_is_climbed_in_order_and_a_floor_that_is_left_counts_for_nothing()
    {
        Server.Execute("teleport 600");
        Client.LoadMap();
        Climb();
        Refused(new ReqChallengeRuneTowerMessage(), DungeonText.Busy);
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
        Client.LoadMap();
        // The tower's dungeon cannot be entered by the general request, only by its own.
        Refused(new ReqEnterInstanceMessage { modelID = RuneTowerFeature.DungeonId }, DungeonText.Unknown);
        Assert.Equal(0, Me.RuneFloor);

        for (int floor = 1; floor <= 2; floor++)
        {
            Climb();
            Server.Execute("wave");
            Server.Advance(2);
            Assert.Equal((floor, floor), (Me.RuneFloor, Assert.Single(Client.Take<ResInstanceFinishMessage>()).plies));
        }

        var tower = Server.Get<RuneTowerFeature>();
        // The bot reaches floor 2 after the player, so the record must keep the player's name.
        tower.Record(Server.Roster.Bots.First(), 2);
        Client.Send(new ReqFristFinishedRuneMessage { plies = 2 });
        Assert.Equal(
            (Me.Name, 1L), (Assert.Single(Client.Take<ResFristFinishedRuneMessage>()).name, Held(DefenceRune)));

        // Whoever comes second gets no prize for being first.
        Assert.Equal([true, false], ((int[])[3, 2]).Select(floor => tower.PrizeOf(floor).Any(static prize => prize.ItemId == ItemIds.BoundGems)));

        // Left between the last blow and the result, a floor is paid, and so it is won.
        Climb();
        Server.Execute("wave");
        Server.Get<WorldFeature>().LeaveInstance(PlayerOf(Client));
        Client.LoadMap();
        Assert.Equal((3, 1L), (Me.RuneFloor, Held(2304002)));

        Server.Execute("runefloor 10");
        Refused(new ReqChallengeRuneTowerMessage(), RuneText.TopFloor);
        Client.Send(new ReqRuneTowerRankInfoMessage());
        Assert.Equal(1, Assert.Single(Client.Take<ResRuneTowerRankInfoMessage>()).myRankNum);

        // Enters the next floor, reports the map as loaded and lets six seconds pass, so that the
        // floor is under way when a test acts.
        void Climb()
        {
            Client.Send(new ReqChallengeRuneTowerMessage());
            Client.LoadMap();
            Client.Send(new ReqLoadedInstanceMessage { id = PlayerOf(Client).Line!.Id });
            Server.Advance(6);
        }
    }
}
